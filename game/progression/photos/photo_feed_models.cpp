/*
 * Changes the like state of a picture together with its count, and recognises promotions for the
 * hall of fame by their file names.
 */
#include "game/progression/photos/photo_feed_models.h"

#include "game/foundation/text_util.h"

void HallOfFameFeedModel::SetLiked(bool isLiked) {
  ShowLiked(isLiked);
  OnLikeStatusChanged.Raise(Id, isLiked);
}

void HallOfFameFeedModel::ShowLiked(bool isLiked) {
  IsLiked = isLiked;
  LikeCount = CountAfter(LikeCount, isLiked);
}

int64_t HallOfFameFeedModel::CountAfter(int64_t likeCount, bool isLiked) {
  if (!isLiked) return std::max<int64_t>(likeCount, 1) - 1;
  // Clamped before the addition, so the maximum cannot overflow and -5 becomes 0.
  return std::clamp<int64_t>(likeCount, -1, std::numeric_limits<int64_t>::max() - 1) + 1;
}

bool PromotionFeedModel::IsIncludedInHallOfFame() const {
  return TextUtil::ToLower(Id).find("hof") != std::string::npos;
}
