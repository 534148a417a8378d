/*
 * Keeps a local copy of one storage folder of pictures in step with its manifest and reads the
 * pictures from it. Fetch downloads the new manifest beside the old one, compares the two,
 * downloads and deletes pictures, and puts the new manifest in place last. ReadPhotos needs one
 * successful Fetch in this object's life and then works from the local files alone.
 */
#include "game/progression/photos/photo_feed_cache.h"

#include "game/save/backend_facade.h"
#include "texts/UI.h"

namespace {
namespace fs = std::filesystem;
using PhotoManifest::FileManagerName;
using PhotoManifest::TempFileManagerName;

StorageResult UpdateFailure() { return {.Message = ScriptLocalization::UI_PhotoApp_Fetch::UpdateFailed()}; }

// The pointer leads into the given list, so it must not outlive that list. Null means not listed.
const PhotoFileInfo* FindIn(const std::vector<PhotoFileInfo>& infos, const std::string& name) {
  auto info = std::ranges::find(infos, name, &PhotoFileInfo::FileName);
  return info == infos.end() ? nullptr : &*info;
}

// Goes by server time, so the device's clock does not matter. A picture that expires at this very
// moment is already out.
std::vector<PhotoFileInfo> Unexpired(std::vector<PhotoFileInfo> infos) {
  std::erase_if(infos, [now = BackendFacade::GetServerTimeUtc()](auto& info) { return info.ExpirationDate <= now; });
  return infos;
}

// No manifest can list such a name.
std::string PartName(const std::string& name) { return "." + name + ".part"; }

void Report(const std::error_code& error, const std::string& name) {
  if (error) CrashLog::LogCrashReportException(name + ": " + error.message());
}
}  // namespace

PhotoFeedCache::PhotoFeedCache(std::string folderName) : _folderName(std::move(folderName)) {}

std::string PhotoFeedCache::StoragePath(const std::string& fileName) const { return _folderName + "/" + fileName; }

fs::path PhotoFeedCache::LocalPath(const std::string& fileName) const {
  return fs::path(Files::Folder()) / _folderName / fileName;
}

std::vector<PhotoFileInfo> PhotoFeedCache::ReadManifest(const std::string& fileName) const {
  return PhotoManifest::GetFileInfos(PhotoManifest::ParseCSVFile(LocalPath(fileName)));
}

// ---- fetching

Task<StorageResult> PhotoFeedCache::Fetch() {
  if (_isFetching) co_return StorageResult{.Message = Localization::Text("UI/PhotoApp/Fetch/Running/" + _folderName)};
  _isFetching = true;
  // Starts as a failure, so an exception in Update leaves the right answer to return.
  auto result = UpdateFailure();
  try {
    result = co_await Update();
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
  }
  // Reached after an exception too; otherwise every later fetch would be refused as still running.
  _isFetching = false;
  // A later failed fetch does not take this back, so the pictures can still be read.
  if (result.IsSuccess) _isFetched = true;
  co_return result;
}

Task<StorageResult> PhotoFeedCache::Update() const {
  auto fresh = LocalPath(TempFileManagerName);
  fs::create_directories(fresh.parent_path());
  auto manifest = co_await CloudServicesManager::FetchStorageFileOnLocal(StoragePath(FileManagerName), fresh);
  if (!manifest.IsSuccess) co_return StorageResult{.Message = ScriptLocalization::UI_PhotoApp_Fetch::Failed()};
  auto changes = FilterFiles();
  // Stops before the old manifest is touched, so the next fetch compares with it again and retries
  // what is missing.
  if (!co_await UpdateLocalFiles(changes.ToDownload)) co_return UpdateFailure();
  DeleteLocalFiles(changes.ToRemove);
  CacheFileManagerToLocal();
  co_return StorageResult{.IsSuccess = true};
}

// If the old manifest lists A and B, and the new one a newer B and C, then A is removed and B and
// C are downloaded. Expired pictures count as unlisted. A picture whose file has vanished is
// downloaded even if its date is unchanged.
PhotoFeedCache::Changes PhotoFeedCache::FilterFiles() const {
  auto cached = ReadManifest(FileManagerName), wanted = Unexpired(ReadManifest(TempFileManagerName));
  Changes changes;
  for (auto& old : cached)
    if (!FindIn(wanted, old.FileName)) changes.ToRemove.push_back(old.FileName);
  for (auto& info : wanted) {
    auto old = FindIn(cached, info.FileName);
    if (!old || !fs::exists(LocalPath(info.FileName)) || info.UpdateDate > old->UpdateDate)
      changes.ToDownload.push_back(info.FileName);
  }
  return changes;
}

// Downloads all at once, each into a temporary file, so a broken download spoils no picture.
Task<bool> PhotoFeedCache::UpdateLocalFiles(std::vector<std::string> names) const {
  std::vector<Answer<>> downloads;
  for (auto& name : names)
    downloads.push_back(
        CloudServicesManager::FetchStorageFileOnLocalTask(StoragePath(name), LocalPath(PartName(name))));
  bool isWhole = true;
  // Goes on after a failure, so that each download is awaited and its part file renamed or
  // deleted. Pictures that arrived are kept even when the result is false.
  for (size_t i = 0; i < names.size(); i++) {
    try {
      co_await downloads[i];
      fs::rename(LocalPath(PartName(names[i])), LocalPath(names[i]));
    } catch (const std::exception& error) {
      CrashLog::LogCrashReportException(error);
      DeleteLocalFiles({PartName(names[i])});
      isWhole = false;
    }
  }
  co_return isWhole;
}

// Uses the form of remove that does not throw, so one stubborn file does not stop the rest. A file
// that is not there is no error.
void PhotoFeedCache::DeleteLocalFiles(const std::vector<std::string>& names) const {
  for (auto& name : names) {
    std::error_code error;
    fs::remove(LocalPath(name), error);
    Report(error, name);
  }
}

void PhotoFeedCache::CacheFileManagerToLocal() const {
  std::error_code error;
  fs::rename(LocalPath(TempFileManagerName), LocalPath(FileManagerName), error);
  Report(error, FileManagerName);
}

// ---- reading

Task<std::optional<std::vector<CachedPhoto>>> PhotoFeedCache::ReadPhotos() const {
  // Nothing means that the feed cannot be shown. A manifest whose pictures have all expired gives
  // an empty list instead.
  if (!_isFetched) co_return std::nullopt;
  auto listed = ReadManifest(FileManagerName);
  if (listed.empty()) co_return std::nullopt;
  // Checked again because pictures may have expired since the fetch.
  auto infos = Unexpired(listed);
  std::vector<Answer<std::optional<std::string>>> reads;
  // The path is captured by value, as the worker may read it after this loop has moved on.
  for (auto& info : infos) reads.push_back(OnWorker([path = LocalPath(info.FileName)] { return Files::Read(path); }));
  std::vector<CachedPhoto> photos;
  for (size_t i = 0; i < infos.size(); i++) {
    auto file = co_await reads[i];
    // One unreadable file fails the whole read, so callers do not get a feed with gaps.
    if (!file) co_return std::nullopt;
    photos.push_back({infos[i], Picture::Decode(*file)});
  }
  co_return photos;
}
