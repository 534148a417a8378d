/*
 * Works out everything about a cafe's pass from its saved experience and the level table, and
 * stores no level of its own. Deeds arrive through Count and raise the mission values of the
 * current cafe; a finished mission is only marked here, so its experience has to be added by the
 * caller. Rewards go through PassTrack, which needs InitializeCafePass to have given the saved
 * pairs their items and conditions. The special package is a separate path: a timer records that
 * it was earned, and a purchase count that it was taken.
 */
#include "game/logic/pass_logic.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/rows_under.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/pass_track.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace {

const DeedTable<PassMissionType> Deeds = {
    {Deed::SellProduct, PassMissionType::SellProduct},
    {Deed::GainMouseCoins, PassMissionType::GetMouseCoin},
    {Deed::EmptyTipBox, PassMissionType::CollectTip},
    {Deed::EmptyDutchTower, PassMissionType::CollectDutch},
};

// The deed can come before the game logic exists, so the count waits until it is ready. The lambda
// copies its captures because `done` may be gone by then.
void Count(PassMissionType type, const DeedDone& done) {
  GameLogic::WhenReady([=] { GameLogic::Pass().AddCafePassMissionValue(type, done.Amount); });
}
// Has to stand below Deeds, since objects at this level are initialized in the order in which they
// are written.
const CountsDeeds s_counts(Scorekeeper::Pass, Deeds, Count);

PassModel* PassOf(int cafeIndex) { return Saved::Passes()->CafePassModelDict.Find(cafeIndex); }
PassModel* CurrentPass() { return PassOf(SceneControl::CurrentCafeIndex()); }

const auto& LevelsOf(int cafeIndex) { return RowsUnder(DataContainer::Instance()->CafePassDict, cafeIndex); }
const auto& CurrentMissions() {
  return RowsUnder(DataContainer::Instance()->CafePassMissionDict, SceneControl::CurrentCafeIndex());
}

std::string EarnedKey(int cafeIndex) { return TimeDataModel::TimerKey::CafePassEarned + std::to_string(cafeIndex); }

// A story key holds the cat and the story in one number: 30012 is story 12 of cat 3.
bool IsCatStoryWatched(int storyKey) {
  constexpr int storiesPerCat = 10000;
  return Saved::Stories()->GetWatchedCatStoryIndex(storyKey / storiesPerCat).contains(storyKey % storiesPerCat);
}

}  // namespace

void PassLogic::AddCafePass(int cafeIndex) {
  // A second unlock must not touch the pass that the player already has.
  if (IsCafePassUnlocked(cafeIndex)) return;
  Saved::Passes()->AddCafePassModel(cafeIndex);
  InitializeCafePass(cafeIndex);
}

void PassLogic::InitializeCafePass() {
  for (auto& pass : Saved::Passes()->CafePassModelDict) InitializeCafePass(pass.Index);
}

void PassLogic::InitializeCafePass(int cafeIndex) {
  auto pass = PassOf(cafeIndex);
  if (!pass) return;
  std::vector<PassTrack::Level> levels;
  for (auto& [number, row] : LevelsOf(cafeIndex)) {
    // Asks for the experience at the time of the call, so a reward opens as soon as enough is
    // gained, without preparing the track again. The pass is looked up anew each time instead of
    // keeping a pointer to it.
    auto isReached = [cafeIndex, exp = row.CumulativeExp] { return PassOf(cafeIndex)->Exp >= exp; };
    levels.push_back({number, row.FreeReward, row.PaidReward, isReached});
  }
  PassTrack::Prepare(*pass, levels, [=, this] { return IsPaidCafePassPurchased(cafeIndex); });
  EarnSpecialPackage(cafeIndex);  // for saves from before this was recorded
}

// ---- how far the player has come

bool PassLogic::IsCafePassUnlocked(int cafeIndex) const { return PassOf(cafeIndex); }

// The last row that the experience covers wins, so the rows have to be in ascending order. With
// cumulative amounts of 10, 30 and 60, an experience of 35 gives level 2. Below the first amount,
// or without a pass, the level is 0.
int PassLogic::GetCafePassLevel(int cafeIndex) const {
  auto pass = PassOf(cafeIndex);
  int level = 0;
  for (auto& [number, row] : LevelsOf(cafeIndex))
    if (pass && row.CumulativeExp <= pass->Exp) level = number;
  return level;
}

std::optional<std::pair<int, int>> PassLogic::GetExpOfLevel(int cafeIndex) const {
  auto pass = PassOf(cafeIndex);
  int level = GetCafePassLevel(cafeIndex);
  // At level 0 there is normally no current row, so nothing is subtracted below.
  auto current = LevelsOf(cafeIndex).Find(level), next = LevelsOf(cafeIndex).Find(level + 1);
  if (!pass || !next) return {};
  // With 35 experience, 30 of it used up by the levels so far, and a next level that requires 30,
  // this is 5 of 30.
  return std::pair(pass->Exp - (current ? current->CumulativeExp : 0), next->RequireExp);
}

float PassLogic::GetCafePassExpRatio(int cafeIndex) const {
  if (auto exp = GetExpOfLevel(cafeIndex)) return ShareOf(exp->first, exp->second);
  // No next level means either a finished pass, shown as full, or a locked one, whose level is 0
  // and whose bar stays empty.
  return GetCafePassLevel(cafeIndex) > 0 ? 1 : 0;
}

int PassLogic::GetMissingExp(int cafeIndex) const {
  auto& levels = LevelsOf(cafeIndex);
  // The number of rows serves as the number of the last level, so levels must be numbered from 1
  // without gaps. IsPassMaxLevel relies on the same.
  auto last = levels.Find(static_cast<int>(std::ssize(levels)));
  return last ? std::max(last->CumulativeExp - Saved::Passes()->GetExp(cafeIndex), 0) : 0;
}

int PassLogic::GemsForExp(double exp) {
  auto& config = DataContainer::Instance()->Config;
  // Rounds up, so that a part of a gem costs a whole one: at 10 gems for 100 experience, 101
  // experience costs 11.
  return static_cast<int>(std::ceil(exp * config.CafePassPurchaseExpGemCost / config.CafePassPurchaseExp));
}

bool PassLogic::IsPassMaxLevel(int cafeIndex) const {
  return IsCafePassUnlocked(cafeIndex) && GetCafePassLevel(cafeIndex) >= std::ssize(LevelsOf(cafeIndex));
}

TimeSpan PassLogic::GetRemainCafePassSpecialRewardTime(int cafeIndex) const {
  auto pass = PassOf(cafeIndex);
  auto cafe = DataContainer::Instance()->CafeDict.Find(cafeIndex);
  if (!pass || !cafe) return {};
  return ServerClock::TimeUntil(pass->PassStartDate + std::chrono::days(cafe->CafePassDayDuration));
}

// Should be called after experience was gained, while the time still runs. The timer is used only
// as a mark: nothing here reads its time, and once set it stays, so the package can still be taken
// after the deadline.
void PassLogic::EarnSpecialPackage(int cafeIndex) {
  bool isInTime = GetRemainCafePassSpecialRewardTime(cafeIndex) > TimeSpan::zero();
  if (isInTime && IsPassMaxLevel(cafeIndex) && !Saved::Times()->HasTimer(EarnedKey(cafeIndex)))
    Saved::Times()->SaveTimerNow(EarnedKey(cafeIndex));
}

// The purchase count doubles as the sign that the package was taken.
bool PassLogic::HasEarnedSpecialPackage(int cafeIndex) const {
  return Saved::Times()->HasTimer(EarnedKey(cafeIndex)) &&
         !Saved::Shop()->IsPurchased(ProductId::GetCafePassSpecialPackageShopIndex(cafeIndex));
}

std::vector<Item> PassLogic::TakeSpecialPackage(int cafeIndex) {
  if (!HasEarnedSpecialPackage(cafeIndex)) return {};
  int package = ProductId::GetCafePassSpecialPackageShopIndex(cafeIndex);
  // Counted before the items are granted. From here on HasEarnedSpecialPackage is false, so a
  // second call returns nothing.
  Saved::Shop()->AddPurchaseCount(package);
  return GrantItems(DataContainer::Instance()->ShopDict.at(package).RewardItems, ItemChangeReason::Shop);
}

// ---- the track

std::vector<PairedRewardItemModel*> PassLogic::GetPairedRewards(int cafeIndex) const {
  return PassTrack::PairsOf(PassOf(cafeIndex));
}

bool PassLogic::IsPaidCafePassPurchased(int cafeIndex) const {
  return GameLogic::Shop().IsPurchasedAndReceived(ProductId::GetCafePassPackageShopIndex(cafeIndex));
}

bool PassLogic::HasGrantableReward(int cafeIndex) const { return PassTrack::HasGrantableReward(PassOf(cafeIndex)); }

GrantResult PassLogic::GrantAllRewards(int cafeIndex) {
  return PassTrack::GrantAllRewards(PassOf(cafeIndex), ItemChangeReason::CafePass);
}

// ---- missions

void PassLogic::AddCafePassMissionValue(PassMissionType type, int value) {
  auto pass = CurrentPass();
  if (!pass || type == PassMissionType::WatchCatStory) return;  // these are read from the watched stories
  // Each mission of this type advances, not just the first. A deed counts only for the cafe that
  // is open at this moment.
  for (auto& [index, mission] : CurrentMissions())
    if (mission.PassMissionType == type) pass->AddMissionValue(index, value);
}

bool PassLogic::IsCafePassMissionGrantable(int missionIndex) const {
  auto pass = CurrentPass();
  auto mission = CurrentMissions().Find(missionIndex);
  // A mission that was already granted is refused before its progress is looked at.
  if (!pass || !mission || pass->GetMissionGranted(missionIndex)) return false;
  // The parameter is the story key, and the goal plays no part for these missions.
  if (mission->PassMissionType == PassMissionType::WatchCatStory) return IsCatStoryWatched(mission->MissionTypeParam);
  return pass->GetMissionValue(missionIndex) >= mission->MissionGoal;
}

bool PassLogic::IsCafePassMissionGrantableAny() const {
  return !IsCafePassCleared(SceneControl::CurrentCafeIndex()) &&
         std::ranges::any_of(CurrentMissions(),
                             [this](auto& entry) { return IsCafePassMissionGrantable(entry.first); });
}

bool PassLogic::IsCafePassMissionGranted(int missionIndex) const {
  return Saved::Passes()->GetPassMissionGranted(SceneControl::CurrentCafeIndex(), missionIndex);
}

// Sets the mark and nothing else. It does not check whether the mission is finished, so ask
// IsCafePassMissionGrantable first.
void PassLogic::SetCafePassMissionGranted(int missionIndex) {
  Saved::Passes()->SetPassMissionGranted(SceneControl::CurrentCafeIndex(), missionIndex, true);
}
