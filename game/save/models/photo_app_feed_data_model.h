#pragma once

#include "game/save/save_record.h"

ENUM(PhotoAppFeedTargetType, Cafe, Worker, Tower, Manager, CheeseBox, SpeedBoostBox)

// NotAllowed: the player has refused the permission too often, and can now only grant it in the phone's settings.
ENUM(GalleryResult, Saved, Failed, NotAllowed)

// A photo that the player posted. It gathers likes for some hours.
class PhotoAppFeedModel : public SaveRecord {
 public:
  using Type = PhotoAppFeedTargetType;

  static inline const Static<Event<GalleryResult>> OnSavedOnDevice;

  int Index = 0;  // also of its photo file
  bool IsLiked = false;
  int LikeCount = 0;  // unused: the count shown follows from the time
  DateTime SavedAt;
  PhotoAppFeedTargetType TargetType{};
  int TargetIndex = 0;
  int AdjectiveIndex = -1;         // the mood; -1: none
  std::vector<int> LikedManagers;  // drawn when they are first shown
  int MaxLikeCount = 0, RandomLikeRiseCount = 0;
  Picture LoadedPhotoTexture;
  bool IsPhotoWanted = false;

  void Store(SaveFields& save) override;
  void SetDataOnFeedAdded();  // draws how many likes it will get, and how fast

  void SetLiked(bool isLiked);
  float GetLikedPercentage() const;
  int GetLikeCount() const;
  std::string GetLikeDescription();
  int GetLikedManager(int listIndex);  // -1 if the player has too few
  std::string GetFeedText() const;

  Answer<Picture> LoadPhoto();
  void ReleasePhoto();                 // also one that is still loading
  Answer<> SavePhotoOnDevice() const;  // into the player's gallery

 private:
  std::string GetTargetName() const;
};

// Whether the player likes a post of the hall of fame.
class PhotoAppHallOfFameFeedModel : public SaveRecord {
 public:
  std::string Id;
  bool IsLiked = false;

  void Store(SaveFields& save) override;
  void SetLiked(bool isLiked);
};

// The player's photo feed. It stays on the device, in a file of its own that is written after every change.
class PhotoAppFeedDataModel : public SaveRecord {
 public:
  Records<PhotoAppFeedModel> PhotoAppFeeds{this, &PhotoAppFeedModel::Index};  // the oldest first
  Records<PhotoAppHallOfFameFeedModel, std::string> PhotoAppHallOfFameFeeds{this, &PhotoAppHallOfFameFeedModel::Id};
  int FeedPostCount = 0;  // ever made, which is also the index of the last one
  Event<bool> OnDirty;    // true if a post was added or removed

  void Store(SaveFields& save) override;
  void LocalLoad();
  void LocalSave() const;
  static std::filesystem::path FilePath();
  void Dispose();  // clears the feed and its listeners; the file stays

  // Returns false if the photo could not be written.
  bool AddFeed(const Picture& photo, int adjectiveIndex, PhotoAppFeedTargetType targetType, int targetIndex);
  void DeleteFeed(int feedIndex);
  void DeleteAllFeed();
  void AddHallOfFameFeed(const std::string& id, bool isLiked);
  void DeleteHallOfFameFeed(const std::string& id);

  void Changed(bool isCritical = false, std::optional<ChangeEventType> property = {}, std::any details = {}) override;

 private:
  void Clear();
};
