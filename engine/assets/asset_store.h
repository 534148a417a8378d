#pragma once

namespace engine::Assets {

// Everything is on the device: sizes are 0 unless SetMissing says otherwise, which plays a download.
Answer<int64_t> DownloadSize(const std::vector<std::string>& keys);
Answer<> Download(const std::vector<std::string>& keys);
int64_t Downloaded();
void SetMissing(const std::vector<std::string>& keys, int64_t bytes);

}  // namespace engine::Assets
