#pragma once

#include "game/app/services/cloud_services_manager.h"
#include "game/progression/photos/photo_manifest.h"

struct CachedPhoto {
  PhotoFileInfo Info;
  Picture Image;  // empty if the file is not a picture
};

// The device's copy of a folder of the cloud storage: a manifest, and the pictures that it lists.
class PhotoFeedCache {
 public:
  explicit PhotoFeedCache(std::string folderName);

  bool IsFetched() const { return _isFetched; }  // in this session
  Task<StorageResult> Fetch();                   // downloads new or missing pictures, and deletes old ones

  // The pictures that have not expired. Empty before a fetch, without a manifest, or if one of them is missing.
  Task<std::optional<std::vector<CachedPhoto>>> ReadPhotos() const;

  std::string StoragePath(const std::string& fileName) const;
  std::filesystem::path LocalPath(const std::string& fileName) const;

 private:
  struct Changes {
    std::vector<std::string> ToDownload, ToRemove;
  };

  Task<StorageResult> Update() const;
  std::vector<PhotoFileInfo> ReadManifest(const std::string& fileName) const;
  Changes FilterFiles() const;
  Task<bool> UpdateLocalFiles(std::vector<std::string> names) const;
  void DeleteLocalFiles(const std::vector<std::string>& names) const;
  void CacheFileManagerToLocal() const;

  const std::string _folderName;
  bool _isFetching = false, _isFetched = false;
};
