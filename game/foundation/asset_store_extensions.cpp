/*
 * Turns a failed download into text by following nested exceptions inwards.
 */
#include "game/foundation/asset_store_extensions.h"

namespace {
std::string InnermostText(std::exception_ptr failure) {
  try {
    // An exception_ptr can't be read directly, so it is thrown again to get at what it holds.
    std::rethrow_exception(failure);
  } catch (const std::exception& error) {
    auto outer = dynamic_cast<const std::nested_exception*>(&error);
    return outer && outer->nested_ptr() ? InnermostText(outer->nested_ptr()) : error.what();
  }
}
}  // namespace

std::optional<std::string> AssetStoreExtensions::GetDownloadError(const Answer<>& download) {
  if (!download.HasFailed()) return std::nullopt;
  return InnermostText(download.Error());
}
