/*
 * Builds the hall of fame and promotion models from cached pictures, and keeps the shared like
 * counts in the metadata of the stored pictures. A feed has to be fetched before it can be loaded,
 * because the caches hand out no photos until then. Loads and like updates run as answers held in
 * optional members, which show whether one is still pending. A changed like travels from the
 * model's event to the storage and then into the save; if it cannot be stored, the model is turned
 * back. Coin rewards for likes are separate and depend on a saved timer.
 */
#include "game/progression/photos/photo_app_logic.h"

#include <charconv>

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/pending.h"
#include "game/foundation/text_util.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace {

// The metadata that the storage keeps with each picture of the hall of fame.
namespace MetadataKey {
// Pictures already stored carry these keys, so changing one would lose sight of the values saved
// under it.
constexpr auto LikeCount = "lk_cnt";
constexpr auto NickName = "nk_name";
constexpr auto Logo = "l_sym";
constexpr auto LogoColor = "l_scol";
constexpr auto LogoBackgroundColor = "l_bcol";
}  // namespace MetadataKey

constexpr auto BadLikeCount = "Failed to parse like count(hall of fame)";

// Returns a shared pointer, so the model stays alive for the caller even if the list is replaced.
template <class Model>
std::shared_ptr<Model> FindById(const std::vector<std::shared_ptr<Model>>& models, const std::string& id) {
  auto model = std::ranges::find(models, id, &Model::Id);
  return model == models.end() ? nullptr : *model;
}

// Reports an exception and returns false instead.
Task<bool> Reported(Task<bool> work) {
  try {
    co_return co_await std::move(work);
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
  }
  co_return false;
}

// Waits for all of them, and reports each failure.
template <class T>
Task<bool> AllSucceed(std::vector<Answer<T>> calls) {
  // The calls are already running when they get here, so waiting in turn does not make them run
  // one by one. A failure does not end the loop, or later ones would go unreported.
  bool isWhole = true;
  for (auto& call : calls) {
    try {
      co_await call;
    } catch (const std::exception& error) {
      CrashLog::LogCrashReportException(error);
      isWhole = false;
    }
  }
  co_return isWhole;
}

// 0 if there is no count yet, empty if the count is not a number.
std::optional<int64_t> LikeCountIn(const TextMap& metadata) {
  auto text = metadata.Find(MetadataKey::LikeCount);
  if (!text) return 0;
  int64_t count = 0;
  auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), count);
  // Parsing stops at the first character that is no digit, so the end is checked too: "12a" would
  // otherwise pass as 12. An empty text is an error as well.
  if (error != std::errc() || end != text->data() + text->size()) return std::nullopt;
  return count;
}

Answer<> StoreLikeCount(const std::string& storagePath, int64_t count) {
  return CloudServicesManager::UpdateStorageFileMetadataTask(storagePath,
                                                             {{MetadataKey::LikeCount, std::to_string(count)}});
}

std::shared_ptr<HallOfFameFeedModel> MakeHallOfFameFeedModel(const CachedPhoto& photo, const TextMap& metadata) {
  auto text = [&](const char* key) { return metadata.contains(key) ? metadata.at(key) : std::string(); };
  auto number = [&](const char* key) { return TextUtil::TryParseInt(text(key)).value_or(0); };
  auto likes = LikeCountIn(metadata);
  // An unreadable count is reported and shown as 0, but the picture still appears. StoreLike
  // refuses to write over such a count.
  if (!likes) CrashLog::LogCrashReportException(BadLikeCount);
  auto saved = Saved::PhotoFeed().PhotoAppHallOfFameFeeds.Find(photo.Info.FileName);

  auto model = std::make_shared<HallOfFameFeedModel>();
  model->Id = photo.Info.FileName;
  model->Image = photo.Image;
  // Whether this player likes the picture comes from the save; the storage knows only the total.
  model->IsLiked = saved && saved->IsLiked;
  model->LikeCount = std::max<int64_t>(likes.value_or(0), 0);
  model->NickName = text(MetadataKey::NickName);
  model->LogoIndex = number(MetadataKey::Logo);
  model->LogoColorIndex = number(MetadataKey::LogoColor);
  model->LogoBackgroundColorIndex = number(MetadataKey::LogoBackgroundColor);
  return model;
}

}  // namespace

// While a load is pending, callers share its answer. A finished one is replaced, so a failed load
// can be tried again, and after a successful one the new load returns at once because the models
// exist.
Answer<bool> PhotoAppLogic::JoinOrStart(std::optional<Answer<bool>>& running, Task<bool> (PhotoAppLogic::*load)()) {
  if (!IsPending(running)) running = Start(Reported((this->*load)()));
  return *running;
}

// ---- the hall of fame

Answer<StorageResult> PhotoAppLogic::FetchHallOfFameStorageFilesIfNeeded() { return Start(_hallOfFame.Fetch()); }

Answer<bool> PhotoAppLogic::LoadHallOfFameFeedModels() {
  return JoinOrStart(_hallOfFameLoad, &PhotoAppLogic::LoadHallOfFame);
}

std::shared_ptr<HallOfFameFeedModel> PhotoAppLogic::GetHallOfFameFeedModel(const std::string& id) const {
  return FindById(_hallOfFameFeedModels, id);
}

Task<bool> PhotoAppLogic::LoadHallOfFame() {
  if (!_hallOfFameFeedModels.empty()) co_return true;
  auto photos = co_await _hallOfFame.ReadPhotos();
  if (!photos) co_return false;
  std::vector<Answer<TextMap>> reads;
  // All reads start before the first is awaited. They stay in the order of the photos, so reads[i]
  // belongs to photos[i] below.
  for (auto& photo : *photos)
    reads.push_back(CloudServicesManager::FetchStorageFileMetadataTask(_hallOfFame.StoragePath(photo.Info.FileName)));
  if (!co_await AllSucceed(reads)) co_return false;

  HallOfFameModels models;
  std::vector<Answer<>> firstCounts;
  for (size_t i = 0; i < reads.size(); i++) {
    auto metadata = reads[i].Get();
    models.push_back(MakeHallOfFameFeedModel((*photos)[i], metadata));
    // Gives a new picture a stored count of 0. If this fails, the whole load fails and the models
    // made so far are dropped.
    if (!metadata.contains(MetadataKey::LikeCount))
      firstCounts.push_back(StoreLikeCount(_hallOfFame.StoragePath(models.back()->Id), 0));
  }
  if (!co_await AllSucceed(firstCounts)) co_return false;

  // Listening starts once nothing can fail any more, so a failed load leaves no listeners behind.
  for (auto& model : models) Listen(model->OnLikeStatusChanged, &PhotoAppLogic::OnHallOfFameFeedLikeStatusChanged);
  _hallOfFameFeedModels = std::move(models);
  // Looks ids up in _hallOfFameFeedModels, so it must follow the move; before it, every saved like
  // would seem to belong to a vanished picture.
  RefreshSavedHallOfFameFeedModels();
  co_return true;
}

// Keeps the player's likes only for pictures that are still in the hall of fame.
void PhotoAppLogic::RefreshSavedHallOfFameFeedModels() {
  auto& feed = Saved::PhotoFeed();
  // The ids are gathered first because deleting inside the loop would change the collection being
  // walked.
  std::vector<std::string> gone;
  for (auto& saved : feed.PhotoAppHallOfFameFeeds)
    if (!GetHallOfFameFeedModel(saved.Id)) gone.push_back(saved.Id);
  for (auto& id : gone) feed.DeleteHallOfFameFeed(id);
  // Each picture gets an entry, since StoreLike saves a like only where it finds one.
  for (auto& model : _hallOfFameFeedModels)
    if (!feed.PhotoAppHallOfFameFeeds.Has(model->Id)) feed.AddHallOfFameFeed(model->Id, false);
}

// ---- promotions

Answer<StorageResult> PhotoAppLogic::FetchPromotionStorageFilesIfNeeded() { return Start(_promotions.Fetch()); }

Answer<bool> PhotoAppLogic::LoadPromotionFeedModels() {
  return JoinOrStart(_promotionLoad, &PhotoAppLogic::LoadPromotions);
}

std::shared_ptr<PromotionFeedModel> PhotoAppLogic::GetPromotionFeedModel(const std::string& id) const {
  return FindById(_promotionFeedModels, id);
}

// Nothing is awaited once the photos are there, so the list is filled in one go and cannot be seen
// half full.
Task<bool> PhotoAppLogic::LoadPromotions() {
  if (!_promotionFeedModels.empty()) co_return true;
  auto photos = co_await _promotions.ReadPhotos();
  if (!photos) co_return false;
  for (auto& [info, image] : *photos)
    _promotionFeedModels.push_back(
        std::make_shared<PromotionFeedModel>(PromotionFeedModel{info.FileName, info.Url, image, info.HeaderDict}));
  co_return true;
}

// ---- likes

std::string PhotoAppLogic::CheckIfLikedValueChangeable() const {
  if (IsPending(_likeUpdate)) return ScriptLocalization::UI_Mail_Alert_Warning_Reason::Common();
  return Device::IsOnline() ? "" : ScriptLocalization::Backend::Network_Required();
}

// The model already shows the new state when this runs. A failure, including a refusal because
// another update is pending, sets it back. The id is captured by value because the answer comes
// later.
void PhotoAppLogic::OnHallOfFameFeedLikeStatusChanged(const std::string& id, bool isLiked) {
  Listen(UpdateHallOfFameLikeCount(id, isLiked), [this, id, isLiked](bool isStored) {
    if (isStored && isLiked) Tell(Deed::LikePhoto);
    if (isStored) return;
    Log::Info("Failed to update like status of hall of fame feed({}).", id);
    if (auto model = GetHallOfFameFeedModel(id)) model->ShowLiked(!isLiked);
    OnLikeFailed.Raise();
  });
}

Answer<bool> PhotoAppLogic::UpdateHallOfFameLikeCount(const std::string& id, bool isLiked) {
  // Does not join the running update, which may concern another picture or the opposite choice.
  if (IsPending(_likeUpdate)) return Given(false);
  _likeUpdate = Start(Reported(StoreLike(id, isLiked)));
  return *_likeUpdate;
}

Task<bool> PhotoAppLogic::StoreLike(std::string id, bool isLiked) {
  if (!GetHallOfFameFeedModel(id)) {
    Log::Error("HallOfFameFeedModel not found for {}.", id);
    co_return false;
  }
  auto path = _hallOfFame.StoragePath(id);
  // Reads the count afresh because other players change it too. If the model shows 10 but the
  // storage says 14 by now, the new count is worked out from 14.
  auto count = LikeCountIn(co_await CloudServicesManager::FetchStorageFileMetadataTask(path));
  if (!count) {
    Log::Error("{}", BadLikeCount);
    co_return false;
  }
  co_await StoreLikeCount(path, HallOfFameFeedModel::CountAfter(*count, isLiked));
  // Saved after the storage has taken the count. If storing throws, this is skipped and Reported
  // turns the exception into false.
  if (auto saved = Saved::PhotoFeed().PhotoAppHallOfFameFeeds.Find(id)) saved->SetLiked(isLiked);
  co_return true;
}

// The multiplier acts as seconds of income: a cafe that yields 20 a second with a multiplier of 30
// gives 600 coins.
BigNumber PhotoAppLogic::GetLikeRewardOfCoin(int cafeIndex) {
  return GameLogic::Cafe().YieldPerSecond(ItemType::Coin, cafeIndex) *
         DataContainer::Instance()->Config.SnsLikeRewardMultiplier;
}

void PhotoAppLogic::GrantLikeRewardIfDue() {
  constexpr auto timer = TimeDataModel::TimerKey::LastSnsLikeTime;
  auto times = Saved::Times();
  auto& config = DataContainer::Instance()->Config;
  // Without a timer the reward is due at once. Otherwise more than the interval must have passed:
  // with 60 seconds, 60 is too early and 61 pays.
  if (times->HasTimer(timer) && times->GetTimerPassedSeconds(timer) <= config.SnsLikeRewardInterval) return;
  Item coins(ItemType::Coin, GetLikeRewardOfCoin(GameLogic::Cafe().CurrentCafeIndex()));
  // Returns before the timer is saved, so an empty reward does not use up the interval.
  if (!coins.GetBigNumber().HasValue()) return;  // a new cafe earns nothing yet
  Saved::CurrentCafe()->AddCoin(coins.GetBigNumber());
  times->SaveTimerNow(timer);
  CollectEffect::ExecuteEffectWithText(coins);
}
