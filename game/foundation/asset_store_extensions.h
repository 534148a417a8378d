#pragma once

namespace AssetStoreExtensions {

// The innermost cause of a failed download. Empty while it runs, and if it has succeeded.
std::optional<std::string> GetDownloadError(const Answer<>& download);

}  // namespace AssetStoreExtensions
