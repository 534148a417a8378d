/*
 * Turns deeds that the game reports into progress on tracks of numbered steps. A deed goes through
 * s_counts to Count, which adds to the track's saved value or sets it; if the value meets the
 * condition of the current step, that step enters _grantableSteps. Claiming takes two calls:
 * GrantReward hands out the rewards of a step, and SetNextAchievementIndex then moves the track
 * on. The saved trophy matters too, since it tells whether the final step has been claimed. The
 * texts at the end are derived from the same saved tracks and the table of steps.
 */
#include "game/logic/achievement_logic.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/save/models/achievement_data_model.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "texts/UI.h"

namespace {

using DataTable::AchievementType;

// The constructor checks this table: a track whose type has no row here is logged as an error.
const DeedTable<AchievementType> Deeds = {
    {Deed::SellProduct, AchievementType::SellProduct},
    {Deed::HireWorker, AchievementType::HireWorker},
    {Deed::RoastBeans, AchievementType::Roasting},
    {Deed::GainFame, AchievementType::ReachMaxFame},
    {Deed::EmptyTipBox, AchievementType::CollectTip},
    {Deed::EmptyCheeseBox, AchievementType::CollectCheeseBox},
    {Deed::EmptyDutchTower, AchievementType::CollectDutch},
    {Deed::Draw, AchievementType::UseGachaTicket},
    {Deed::GainManagerCard, AchievementType::CollectManager},
    {Deed::GainBeanCard, AchievementType::CollectBeanCard},
};

// The value of tracks that follow what the player owns. Other tracks add up deeds.
std::optional<int> OwnedFor(AchievementType type) {
  // These are totals at the time of the call. Setting a total again does no harm, whereas adding
  // for each deed could drift from what is owned.
  switch (type) {
    case AchievementType::ReachMaxFame:
      return Saved::Cafes()->CalculateRubyMedalAmountByCafe();
    case AchievementType::CollectManager:
      return Saved::Managers()->ManagerModelDict.Count();
    case AchievementType::CollectBeanCard:
      return Saved::BeanCards()->BeanCardModelDict.Count();
    default:
      return std::nullopt;
  }
}

void Count(AchievementType type, const DeedDone& done) {
  // The lambda copies type and done, so it may run after Count has returned. The owned total is
  // read inside it and is thus the one of that later moment.
  GameLogic::WhenReady([=] {
    if (auto owned = OwnedFor(type))
      GameLogic::Achievement().SetAchievementValue(TrackOf(type), *owned);
    else
      GameLogic::Achievement().AddAchievementValue(TrackOf(type), done.Amount);
  });
}
// Must stay below Deeds, because the globals of a file are initialized from top to bottom.
const CountsDeeds s_counts(Scorekeeper::Trophies, Deeds, Count);

constexpr auto DefaultColor = "#000000", LevelUpColor = "#19aa66";

// Name is also part of a text key, see GetTrophyGradeText, so renaming a grade needs a matching
// text.
struct Grade {
  const char *Name, *Color;
};
Grade GradeOf(int trophyIndex) {
  constexpr Grade grades[] = {
      {"Bronze", "#824F00"}, {"Silver", "#A6A6A6"}, {"Gold", "#EFC326"}, {"Platinum", "#0097D4"}, {"Ruby", "#E33333"}};
  int grade = GradeOfTrophy(trophyIndex);
  // LastGrade must not exceed 4, the last position in the array. A grade outside the range falls
  // back to Bronze in black.
  return grade >= 0 && grade <= LastGrade ? grades[grade] : Grade{"Bronze", DefaultColor};
}

// Null for an index that the table lacks. The numbering functions below use this to find where a
// grade or a track ends.
const DataTable::Achievement* StepOf(int achievementIndex) {
  return DataContainer::Instance()->AchievementDict.Find(achievementIndex);
}

// Finds the first reward that is a trophy, or the first that is not. Further ones of the same sort
// are not seen here, although GrantReward hands them out.
const Item* RewardOf(int achievementIndex, bool isTrophy) {
  if (auto step = StepOf(achievementIndex))
    for (auto& item : step->AchievementRewards)
      if ((item.ItemType == ItemType::Trophy) == isTrophy) return &item;
  return nullptr;
}

auto& SavedTracks() { return Saved::Achievements()->AchievementModelDict; }
// Accepts any step of a track, since the index is first reduced to the track's own number.
// SavedTracks().Find needs that number directly.
AchievementModel* SavedTrack(int achievementIndex) { return SavedTracks().Find(TrackOfAchievement(achievementIndex)); }

// Null as long as no trophy is saved for the track.
const int* SavedTrophy(int achievementIndex) {
  return Saved::Resources()->TrophyDict.Find(TrackOfAchievement(achievementIndex));
}

std::string MissionText(int achievementIndex, const std::string& color) {
  auto step = StepOf(achievementIndex);
  if (!step) return "";
  return Localization::Fill(Localization::Text("Achievement/AchievementType/" + EnumName(step->AchievementType)),
                            {{LocalizeParams::Value, std::to_string(step->Condition)}, {LocalizeParams::Color, color}});
}

}  // namespace

AchievementLogic::AchievementLogic() {
  for (auto& [index, step] : DataContainer::Instance()->AchievementDict) {
    // A track has the number of its first step, so this keeps one entry per track and skips the
    // later steps.
    if (index != TrackOfAchievement(index)) continue;
    Saved::Achievements()->AddAchievementModel(index);
    if (std::ranges::none_of(Deeds, [&](auto& deed) { return TrackOf(deed.second) == index; }))
      Log::Error("[AchievementLogic] No deed counts for {}", EnumName(step.AchievementType));
  }
}

// ---- what the game reports

void AchievementLogic::AddAchievementValue(int achievementType, int value) {
  auto track = SavedTracks().Find(achievementType);
  if (!track) return;
  track->AddAchievementValue(value);
  int step = track->AchievementIndex;
  if (!IsAchievementGrantable(step)) return;
  TryAddRewardIndexToGrantableList(step);
  // _toldSteps is separate from _grantableSteps because SetNextAchievementIndex may have listed
  // the step without raising the event. The next deed then still announces it, once.
  if (_toldSteps.insert(step).second) OnStepReached->Raise(step);
}

void AchievementLogic::SetAchievementValue(int achievementType, int value) {
  auto track = SavedTracks().Find(achievementType);
  if (!track) return;
  track->SetAchievementValue(value);
  // The event follows a new entry in the list, so setting the same total again stays silent while
  // the step waits to be claimed.
  if (TryAddRewardIndexToGrantableList(track->AchievementIndex)) OnStepReached->Raise(track->AchievementIndex);
}

// ---- how steps are numbered

int AchievementLogic::CalculateNextGradeFirstIndex(int achievementIndex) {
  // The division drops the position within the grade. If StepsPerGrade were 10, both 20 and 23
  // would give (2 + 1) * 10 = 30.
  return (achievementIndex / StepsPerGrade + 1) * StepsPerGrade;
}

// Tries the next step of the same grade, then the first of the next grade. Getting the argument
// back means that there is no further step, which HasCompletedAllMissions relies on.
int AchievementLogic::GetNextAchievementIndex(int achievementIndex) {
  for (int next : {achievementIndex + 1, CalculateNextGradeFirstIndex(achievementIndex)})
    if (StepOf(next)) return next;
  return achievementIndex;
}

// The first step of a track is its own predecessor, so callers get a valid step even before
// anything is claimed.
int AchievementLogic::GetPreviousAchievementIndex(int achievementIndex) {
  if (achievementIndex == TrackOfAchievement(achievementIndex)) return achievementIndex;
  if (StepOf(achievementIndex - 1)) return achievementIndex - 1;
  // Here the index is the first of its grade, so the walk starts at the first step of the grade
  // before and goes on to its last. With 10 steps per grade and 10 to 13 in the table, 20 leads to
  // 10 and then up to 13.
  int previous = achievementIndex - StepsPerGrade;
  while (StepOf(previous + 1)) previous++;
  return previous;
}

int AchievementLogic::GetAchievementCondition(int achievementIndex) {
  auto step = StepOf(achievementIndex);
  // The 0 for an unknown step makes ShareOf return 0 in GetTotalProgress instead of dividing by
  // it.
  return step ? step->Condition : 0;
}

// ---- how far the player has come

std::vector<int> AchievementLogic::GetAchievementTypeKeys() const {
  std::vector<int> types;
  for (auto& track : SavedTracks()) types.push_back(track.Track);
  return types;
}

int AchievementLogic::GetAchievementIndex(int achievementType) const {
  auto track = SavedTrack(achievementType);
  return track ? track->AchievementIndex : TrackOfAchievement(achievementType);
}

int AchievementLogic::GetAchievementValue(int achievementIndex) const {
  auto track = SavedTrack(achievementIndex);
  return track ? track->AchievementValue : 0;
}

int AchievementLogic::GetAchievementLevel(int achievementIndex) const {
  auto step = StepOf(achievementIndex);
  if (!step) return 0;
  // The current step is still being worked on, so the level reached is one lower until the whole
  // track is done.
  return HasCompletedAllMissions(achievementIndex) ? step->Level : step->Level - 1;
}

// A finished track stays on its last step, so the index alone cannot tell "reached" from
// "claimed". The saved trophy of the last grade settles that.
bool AchievementLogic::HasCompletedAllMissions(int achievementIndex) const {
  auto step = StepOf(achievementIndex);
  return step && step->Grade == LastGrade && GetNextAchievementIndex(achievementIndex) == achievementIndex &&
         GradeOfTrophy(GetSavedTrophyIndex(achievementIndex)) == LastGrade;
}

// Averages the tracks with equal weight, each capped at 1 because a value can exceed the last
// condition. Values of 50 out of 100 and 300 out of 200 give (0.5 + 1) / 2 = 0.75.
float AchievementLogic::GetTotalProgress() const {
  float sum = 0;
  for (auto& track : SavedTracks())
    sum += std::min(1.f, ShareOf(track.AchievementValue, GetAchievementCondition(LastStepOfTrack(track.Track))));
  return ShareOf(sum, SavedTracks().Count());
}

int AchievementLogic::GetTotalPercent() const { return static_cast<int>(std::lrint(GetTotalProgress() * 100)); }

// ---- claiming

bool AchievementLogic::IsAchievementGrantable(int achievementIndex) const {
  auto step = StepOf(achievementIndex);
  // The value belongs to the whole track, so steps already passed meet their condition too. Ask
  // about the track's current step.
  return step && GetAchievementValue(achievementIndex) >= step->Condition && !HasCompletedAllMissions(achievementIndex);
}

bool AchievementLogic::TryAddRewardIndexToGrantableList(int achievementIndex) {
  // True just when the step is newly listed; a step that is not grantable is not inserted at all.
  return IsAchievementGrantable(achievementIndex) && _grantableSteps.insert(achievementIndex).second;
}

// Does not check whether the step is grantable, so the caller has to. An unknown index throws from
// at(). The result leaves out trophies, which are announced by OnReceiveTrophy instead.
std::vector<Item> AchievementLogic::GrantReward(int achievementIndex) {
  std::vector<Item> items;
  for (auto& item : DataContainer::Instance()->AchievementDict.at(achievementIndex).AchievementRewards) {
    Item::AddItem(item, ItemChangeReason::Achievement);
    // The date is set before the event, so a listener that reads it gets the new one.
    SetTrophyGrantedDate(TrackOfAchievement(achievementIndex));
    if (item.ItemType == ItemType::Trophy)
      OnReceiveTrophy.Raise();
    else
      items.push_back(item);
  }
  _grantableSteps.erase(achievementIndex);
  return items;
}

// Any step of the track is accepted and nothing is paid out here. The event comes last, so
// listeners find the new step and the updated list.
void AchievementLogic::SetNextAchievementIndex(int nextAchievementIndex) {
  auto track = SavedTrack(nextAchievementIndex);
  if (!track) return;
  track->SetAchievementIndex(nextAchievementIndex);
  TryAddRewardIndexToGrantableList(nextAchievementIndex);  // the value may already be enough for that one, too
  OnStepChanged.Raise();
}

// ---- trophies

bool AchievementLogic::HasTrophyReward(int achievementIndex) const { return RewardOf(achievementIndex, true); }

// This is the trophy that the table promises for the step, while GetSavedTrophyIndex gives the one
// the player holds. Both fall back to the track's number.
int AchievementLogic::GetTrophyIndex(int achievementIndex) const {
  auto trophy = RewardOf(achievementIndex, true);
  return trophy ? trophy->Id : TrackOfAchievement(achievementIndex);
}

int AchievementLogic::GetSavedTrophyIndex(int achievementIndex) const {
  auto trophy = SavedTrophy(achievementIndex);
  return trophy ? *trophy : TrackOfAchievement(achievementIndex);
}

// Unlike GetSavedTrophyIndex, this lets the caller see that there is no trophy yet.
std::optional<std::string> AchievementLogic::TryGetChildTrophyName(int achievementType) const {
  auto trophy = SavedTrophy(achievementType);
  return trophy ? std::optional(std::to_string(*trophy)) : std::nullopt;
}

void AchievementLogic::SetTrophyGrantedDate(int achievementType) {
  if (auto track = SavedTracks().Find(achievementType)) track->SetTrophyGrantedDate();
}

std::optional<Item> AchievementLogic::GetItemReward(int achievementIndex) {
  auto item = RewardOf(achievementIndex, false);
  return item ? std::optional(*item) : std::nullopt;
}

// ---- texts

std::string AchievementLogic::GetTrophyGradeText(int trophyIndex) {
  return Localization::Text(fmt::format("UI/{}Medal", GradeOf(trophyIndex).Name));
}
std::string AchievementLogic::GetTextColor(int trophyIndex) { return GradeOf(trophyIndex).Color; }

std::string AchievementLogic::GetTrophyTypeText(int achievementIndex) const {
  // Titles exist per grade, so the index is rounded down to the grade's first step: with 10 steps
  // per grade, 23 becomes 20.
  return Localization::Text(fmt::format("Achievement/Title/{}", achievementIndex / StepsPerGrade * StepsPerGrade));
}

// A track points at the step to be claimed next, so the last claimed one is before it, except on a
// finished track, which does not move on. With nothing claimed yet, this is the first step.
int AchievementLogic::LastClaimedStep(int trophyIndex) const {
  int step = GetAchievementIndex(trophyIndex);
  return HasCompletedAllMissions(step) ? step : GetPreviousAchievementIndex(step);
}

std::string AchievementLogic::GetGrantedTrophyNameText(int trophyIndex) const {
  return GetTrophyTypeText(LastClaimedStep(trophyIndex));
}

std::string AchievementLogic::GetTrophyGrantedDate(int achievementIndex) const {
  auto track = SavedTrack(achievementIndex);
  auto date = track ? track->TrophyGrantedDate : DateTime();
  return ScriptLocalization::UI_Miniroom::GrantedDate() + " : " + date.ToLocal().Text("yyyy/MM/dd");
}

std::string AchievementLogic::GetMissionTextWithDefaultColor(int trophyIndex) const {
  return MissionText(GetAchievementIndex(trophyIndex), DefaultColor);
}

// The index serves twice: it finds the track, and its own grade gives the colour.
std::string AchievementLogic::GetGrantedMissionText(int trophyIndex) const {
  return MissionText(LastClaimedStep(trophyIndex), GetTextColor(trophyIndex));
}

std::string AchievementLogic::GetGrantedMissionTextWithDefaultColor(int trophyIndex) const {
  return MissionText(GetPreviousAchievementIndex(GetAchievementIndex(trophyIndex)), DefaultColor);
}

// Uses the given step itself, not the current step of its track.
std::string AchievementLogic::GetGrantedMissionTextInLevelUp(int achievementIndex) const {
  return MissionText(achievementIndex, LevelUpColor);
}

std::string AchievementLogic::GetRewardText(int achievementIndex) {
  auto item = GetItemReward(achievementIndex);
  if (!item) return "0";
  // The sprite is looked up by the name of the item type, so each type used as a reward needs a
  // sprite of that name.
  return fmt::format("<size=170%><sprite=\"{}\" index=0></size>\n{}", EnumName(item->ItemType), item->Amount);
}

std::string AchievementLogic::GetAdRewardText() {
  return WithValue(ScriptLocalization::UI_Achievement::GetAdReward(),
                   DataContainer::Instance()->Config.AchievementAdCash);
}
