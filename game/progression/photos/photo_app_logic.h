#pragma once

#include "game/logic/feature_logic.h"
#include "game/progression/photos/photo_feed_cache.h"
#include "game/progression/photos/photo_feed_models.h"

// What the photo feed shows besides the player's own posts: the hall of fame, whose likes all players share, and
// promotions. Each is fetched from the cloud storage and then loaded, completely or not at all.
class PhotoAppLogic : public FeatureLogic {
 public:
  using HallOfFameModels = std::vector<std::shared_ptr<HallOfFameFeedModel>>;
  using PromotionModels = std::vector<std::shared_ptr<PromotionFeedModel>>;

  Event<> OnLikeFailed;  // the model has gone back to what it showed before

  // ---- the hall of fame
  bool IsHallOfFameStorageFetched() const { return _hallOfFame.IsFetched(); }
  Answer<StorageResult> FetchHallOfFameStorageFilesIfNeeded();
  Answer<bool> LoadHallOfFameFeedModels();  // false if it could not be loaded
  const HallOfFameModels& HallOfFameFeedModels() const { return _hallOfFameFeedModels; }
  std::shared_ptr<HallOfFameFeedModel> GetHallOfFameFeedModel(const std::string& id) const;  // or null

  // ---- promotions
  bool IsPromotionStorageFetched() const { return _promotions.IsFetched(); }
  Answer<StorageResult> FetchPromotionStorageFilesIfNeeded();
  Answer<bool> LoadPromotionFeedModels();  // false if they could not be loaded
  const PromotionModels& PromotionFeedModels() const { return _promotionFeedModels; }
  std::shared_ptr<PromotionFeedModel> GetPromotionFeedModel(const std::string& id) const;  // or null

  // ---- likes
  std::string CheckIfLikedValueChangeable() const;                              // the reason if not, or empty
  Answer<bool> UpdateHallOfFameLikeCount(const std::string& id, bool isLiked);  // one at a time
  void GrantLikeRewardIfDue();  // now and then, liking a post from the cafe earns coins
  static BigNumber GetLikeRewardOfCoin(int cafeIndex);

 private:
  template <class T>
  Answer<T> Start(Task<T> task) {  // it ends with this service
    Answer<T> answer;
    StartRoutine(GiveWhenDone(std::move(task), answer));
    return answer;
  }
  Answer<bool> JoinOrStart(std::optional<Answer<bool>>& running, Task<bool> (PhotoAppLogic::*load)());

  Task<bool> LoadHallOfFame();
  Task<bool> LoadPromotions();
  void RefreshSavedHallOfFameFeedModels();
  void OnHallOfFameFeedLikeStatusChanged(const std::string& id, bool isLiked);
  Task<bool> StoreLike(std::string id, bool isLiked);

  PhotoFeedCache _hallOfFame{"hall_of_fame"}, _promotions{"promotion"};
  HallOfFameModels _hallOfFameFeedModels;
  PromotionModels _promotionFeedModels;
  std::optional<Answer<bool>> _hallOfFameLoad, _promotionLoad, _likeUpdate;
};
