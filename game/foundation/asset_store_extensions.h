#pragma once

namespace AssetStoreExtensions {

// Why a download has failed, by the innermost cause; none while it runs and when it has succeeded.
std::optional<std::string> GetDownloadError(const Answer<>& download);

}  // namespace AssetStoreExtensions
