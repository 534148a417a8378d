/*
 * Feeds deeds done in the game into the saved records of the missions and answers questions about
 * them. A deed comes in through s_counts, passes CountsHere, and Count hands it to the
 * QuestManager method that fits its type; that method finds the rows of the type and changes their
 * records in Saved::Quests(). Whether a mission is cleared is not stored but worked out from its
 * value, its target and its granted mark. InitializeOnboardingQuest has to run first, because a
 * mission without a record cannot become claimable.
 */
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/user_manager.h"

// The missions of the three days that begin with the second cafe: what counts for them, and what can be claimed.

namespace {

// Names the mission type that a deed counts for. One deed can move several missions on, as the
// methods below go through each row of that type.
const DeedTable<OnboardingMission> Deeds = {
    {Deed::LikeCatPost, OnboardingMission::CatbookLike},
    {Deed::OpenSignboard, OnboardingMission::ChangeSignBoard},
    {Deed::ClearSuddenQuest, OnboardingMission::ClearSuddenQuest},
    {Deed::PackBeans, OnboardingMission::DoBeanPackaging},
    {Deed::SignIn, OnboardingMission::DoLogin},
    {Deed::RoastBeans, OnboardingMission::DoRoasting},
    {Deed::DeliverSpecialOrder, OnboardingMission::DoSpecialOrder},
    {Deed::EmptyDutchTower, OnboardingMission::GetDutch},
    {Deed::TakeFreeGems, OnboardingMission::GetFreeGem},
    {Deed::TakeFreePresent, OnboardingMission::GetFreePresent},
    {Deed::EmptyCheeseBox, OnboardingMission::GetMagician},
    {Deed::DrawManager, OnboardingMission::GetManager},
    {Deed::GainFame, OnboardingMission::GetMedal},
    {Deed::GainMouseCoins, OnboardingMission::GetMouseCoin},
    {Deed::EmptyTipBox, OnboardingMission::GetTipBox},
    {Deed::HireWorker, OnboardingMission::HireWorker},
    {Deed::BuyInteriorDraws, OnboardingMission::InteriorGacha},
    {Deed::SellDripCoffee, OnboardingMission::MakeDrip},
    {Deed::BuyManagerDraws, OnboardingMission::ManagerGacha},
    {Deed::LikePhoto, OnboardingMission::PhotoAppLike},
    {Deed::OpenCafe, OnboardingMission::OpenNewCafe},
    {Deed::PlayWithManager, OnboardingMission::PlayManager},
    {Deed::TeaseWorker, OnboardingMission::PlayWorker},
    {Deed::PlaceManager, OnboardingMission::PutManager},
    {Deed::FillShowcase, OnboardingMission::SetShowcase},
    {Deed::SharePhoto, OnboardingMission::SharePhoto},
    {Deed::TakePhoto, OnboardingMission::TakePhotoAny},
    {Deed::DirectManager, OnboardingMission::TouchManagerButton},
    {Deed::LevelUpManager, OnboardingMission::UpgradeManager},
    {Deed::LevelUpTower, OnboardingMission::UpgradeManyTower},
    {Deed::UpgradeRecipe, OnboardingMission::UpgradeRecipe},
    {Deed::PostPhoto, OnboardingMission::UploadPhotoAppFeed},
    {Deed::WakeWorker, OnboardingMission::WakeUpWorker},
    {Deed::WatchCatStory, OnboardingMission::WatchSpecialStory},
};

// Tells whether a deed counts under the present circumstances. Types without a case of their own
// count anywhere.
bool CountsHere(OnboardingMission type, const DeedDone& done) {
  constexpr int cafeToOpen = 2;
  switch (type) {
    case OnboardingMission::MakeDrip:
      return SceneControl::CurrentCafeIndex() != 0;
    case OnboardingMission::OpenNewCafe:
      // Subject is the cafe that was opened: cafe 2 counts, cafe 3 does not.
      return done.Subject == cafeToOpen;
    case OnboardingMission::PlayWorker:
      return GameLogic::Content().IsContentUnlocked(ContentType::OnboardingQuest);
    default:
      return true;
  }
}

// Picks the counting method. Most types add the Amount of the deed; those with a case here need a
// look at the Subject or at the save instead.
void Count(OnboardingMission type, const DeedDone& done) {
  constexpr int cafeOfTheMedal = 1;
  auto quests = QuestManager::Instance();
  if (!CountsHere(type, done)) return;
  switch (type) {
    case OnboardingMission::GetMedal:
      // Reads the saved fame of cafe 1 and not the amount gained, so fame won elsewhere merely
      // leads to the same check again. Without that cafe in the save nothing is counted.
      if (auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeOfTheMedal))
        quests->AddOnboardingQuestGetMedalMissionValue(cafe->Fame, 1);
      break;
    case OnboardingMission::GetManager:
      quests->AddOnboardingQuestGetManagerMissionValue(done.Subject);
      break;
    case OnboardingMission::UpgradeManager:
      quests->AddOnboardingQuestUpgradeManagerMissionValue(done.Subject);
      break;
    case OnboardingMission::UpgradeManyTower:
      quests->AddOnboardingQuestUpgradeTowerMissionValue();
      break;
    case OnboardingMission::PutManager:
      // Sets the count from the save instead of adding to it, so placing managers again and again
      // does not pile up.
      quests->SetOnboardingQuestMissionValue(type, Saved::Managers()->GetMaxPlacedManagerCount());
      break;
    default:
      quests->AddOnboardingQuestMissionValue(type, done.Amount);
  }
}
// Must stay below Deeds: objects at namespace scope in one file are initialized in the order of
// their definition, and this one is given the table.
const CountsDeeds s_counts(Scorekeeper::FirstDays, Deeds, Count);

using Mission = DataTable::OnboardingQuest;

// Returns pointers into the rows of DataContainer, not copies, so they hold only as long as that
// table is left as it is. The list is empty if nothing fits.
std::vector<const Mission*> MissionsWhere(const std::function<bool(const Mission&)>& fits) {
  std::vector<const Mission*> missions;
  for (auto& [index, row] : DataContainer::Instance()->OnboardingQuestDict)
    if (fits(row)) missions.push_back(&row);
  return missions;
}
std::vector<const Mission*> MissionsOf(OnboardingMission type) {
  return MissionsWhere([=](auto& mission) { return mission.QuestType == type; });
}

// AddOnboardingQuestMissionValue turns these types away. Their own methods first compare a fame, a
// manager or a tower, and a plain addition would skip that.
bool HasOwnCounter(OnboardingMission type) {
  return type == OnboardingMission::GetMedal || type == OnboardingMission::UpgradeManyTower ||
         type == OnboardingMission::GetManager;
}

}  // namespace

// Can be run again without harm to progress: the start date is set only if there is none, and
// records are added only for rows that lack one. Rows that are new in the tables thus get their
// records in an old save too.
void QuestManager::InitializeOnboardingQuest() {
  auto saved = Saved::Quests();
  // A year equal to that of a default DateTime stands for a date that was not set yet.
  if (saved->OnboardingQuestStartDate.Year() == DateTime().Year()) saved->SetOnboardingQuestStartDate();
  for (auto& [index, row] : DataContainer::Instance()->OnboardingQuestDict)
    if (!GetOnboardingQuestModel(index)) saved->AddOnboardingQuest(index);
  for (auto& [key, row] : DataContainer::Instance()->OnboardingQuestRewardDict)
    if (!saved->IsOnboardingQuestFinalRewardDict.contains(key)) saved->AddOnboardingQuestFinalReward(key);
  // Towers may have reached their level before the missions began, and no further deed would
  // report them. Comes after the loop above, since clearing is judged by the records made there.
  AddOnboardingQuestUpgradeTowerMissionValue();
  // Players who are signed in already cannot do so again.
  if (!UserManager::Instance()->IsGuest()) AddOnboardingQuestMissionValue(OnboardingMission::DoLogin, 1);
}

// A day is done when its missions and its final reward have been claimed; clearing them is not
// enough.
bool QuestManager::IsFinishedOnboardingQuest() const {
  for (int day = 1; day <= OnboardingDays; day++)
    if (!HasReceivedAllOnboardingChapterRewards(day) || !IsOnboardingQuestFinalRewardGranted(day)) return false;
  return true;
}

// ---- a day

DateTime QuestManager::GetEndDate(int day) const {
  return Saved::Quests()->OnboardingQuestStartDate + std::chrono::days(day - 1);
}

TimeSpan QuestManager::GetChapterOpenTime(int day) const { return ServerClock::TimeUntil(GetEndDate(day)); }

// The first day is open whatever the clock says. Later ones open when less than a full second is
// left: 1 second is still locked, 0.4 is open.
bool QuestManager::IsChapterLocked(int day) const {
  return day != 1 && GetChapterOpenTime(day) >= std::chrono::seconds(1);
}

std::vector<const Mission*> QuestManager::GetAllChapterMission(int day) const {
  return MissionsWhere([=](auto& mission) { return mission.Day() == day; });
}

// False for a day without missions, whereas the two methods below are then true.
bool QuestManager::IsOnboardingQuestMissionGrantableAny(int day) const {
  return std::ranges::any_of(GetAllChapterMission(day),
                             [this](auto mission) { return IsOnboardingQuestMissionGrantable(mission->QuestIndex); });
}

bool QuestManager::HasAllClearedChapterMissions(int day) const {
  return std::ranges::all_of(GetAllChapterMission(day),
                             [this](auto mission) { return IsOnboardingQuestMissionCleared(mission->QuestIndex); });
}

bool QuestManager::HasReceivedAllOnboardingChapterRewards(int day) const {
  return std::ranges::all_of(GetAllChapterMission(day),
                             [this](auto mission) { return IsOnboardingQuestMissionGranted(mission->QuestIndex); });
}

// With 3 of 7 cleared it reads 3 / 7, the 3 in colour. A locked day shows 0 / 7 even if some are
// cleared, which can happen because accumulable types count before their day opens.
std::string QuestManager::GetOnboardingQuestDayMissionProgress(int day) const {
  auto missions = GetAllChapterMission(day);
  auto isCleared = [this](auto mission) { return IsOnboardingQuestMissionCleared(mission->QuestIndex); };
  auto cleared = IsChapterLocked(day) ? 0 : std::ranges::count_if(missions, isCleared);
  return fmt::format("<color=#0CA861>{}</color> / {}", cleared, missions.size());
}

// ---- the final reward of a day

int QuestManager::GetOnboardingQuestFinalRewardItemKey(int day) const {
  auto& config = DataContainer::Instance()->OnboardingQuestRewardConfig;
  if (day == 1) return config.FirstDayFinalReward;
  return day == 2 ? config.SecondDayFinalReward : config.ThirdDayFinalReward;
}

// A key without a row in the reward table counts as granted; otherwise IsFinishedOnboardingQuest
// could never become true for that day.
bool QuestManager::IsOnboardingQuestFinalRewardGranted(int day) const {
  int key = GetOnboardingQuestFinalRewardItemKey(day);
  bool hasReward = DataContainer::Instance()->OnboardingQuestRewardDict.contains(key);
  return !hasReward || Saved::Quests()->GetOnboardingQuestFinalRewardGranted(key);
}

// Keys without an entry in the save are ignored. InitializeOnboardingQuest makes the entries.
void QuestManager::SetOnboardingQuestFinalRewardGranted(int itemKey) {
  if (Saved::Quests()->IsOnboardingQuestFinalRewardDict.contains(itemKey))
    Saved::Quests()->SetOnboardingQuestFinalRewardGranted(itemKey, true);
}

// ---- a mission

const OnboardingQuestModel* QuestManager::GetOnboardingQuestModel(int questIndex) const {
  return Saved::Quests()->OnboardingQuestQuestDict.Find(questIndex);
}

// Can be claimed now. With a target of 5, a value of 4 is not enough and 5 is; once granted, it is
// false again.
bool QuestManager::IsOnboardingQuestMissionGrantable(int questIndex) const {
  auto record = GetOnboardingQuestModel(questIndex);
  auto mission = DataContainer::Instance()->OnboardingQuestDict.Find(questIndex);
  return record && mission && !record->QuestMissionGranted && record->QuestMissionValue >= mission->Target();
}

bool QuestManager::IsOnboardingQuestMissionGranted(int questIndex) const {
  return Saved::Quests()->GetOnboardingQuestMissionGranted(questIndex);
}

// Stays true after the reward is taken: granted takes over when grantable turns false.
bool QuestManager::IsOnboardingQuestMissionCleared(int questIndex) const {
  return IsOnboardingQuestMissionGranted(questIndex) || IsOnboardingQuestMissionGrantable(questIndex);
}

// Does not look at the value, so the caller has to ask IsOnboardingQuestMissionGrantable
// beforehand.
void QuestManager::SetOnboardingQuestMissionGranted(int questIndex) {
  Saved::Quests()->SetOnboardingQuestMissionGranted(questIndex, true);
}

// ---- counting

void QuestManager::AddOnboardingQuestValue(int questIndex, int value) {
  if (!IsOnboardingQuestMissionCleared(questIndex)) Saved::Quests()->AddOnboardingQuestValue(questIndex, value);
}

// The same guard matters more here, as a smaller value set later would otherwise take back a
// mission that can already be claimed.
void QuestManager::SetOnboardingQuestValue(int questIndex, int value) {
  if (!IsOnboardingQuestMissionCleared(questIndex)) Saved::Quests()->SetOnboardingQuestValue(questIndex, value);
}

// Accumulable types count from the start, even for a day still locked; the others wait until their
// chapter is open.
bool QuestManager::IsCounting(const Mission& mission) const {
  return DataContainer::Instance()->OnboardingQuestTypeDict.at(mission.QuestType).IsAccumulable ||
         !IsChapterLocked(mission.Chapter);
}

void QuestManager::AddOnboardingQuestMissionValue(OnboardingMission type, int value) {
  if (HasOwnCounter(type)) return;
  for (auto mission : MissionsOf(type))
    if (IsCounting(*mission)) AddOnboardingQuestValue(mission->QuestIndex, value);
}

// Asks only whether the chapter is open. IsAccumulable plays no part, unlike in IsCounting.
void QuestManager::SetOnboardingQuestMissionValue(OnboardingMission type, int value) {
  for (auto mission : MissionsOf(type))
    if (!IsChapterLocked(mission->Chapter)) SetOnboardingQuestValue(mission->QuestIndex, value);
}

// Condition_1 is the fame needed: a fame of 250 serves a mission that asks for 100 but not one
// that asks for 300. The value is set, so repeated calls do not add up, and a locked day does not
// hold it back.
void QuestManager::AddOnboardingQuestGetMedalMissionValue(int fame, int value) {
  for (auto mission : MissionsOf(OnboardingMission::GetMedal))
    if (fame >= mission->Condition_1) SetOnboardingQuestValue(mission->QuestIndex, value);
}

// Condition_1 has to be this very manager; another one adds nothing. Locked days count as well.
void QuestManager::AddOnboardingQuestGetManagerMissionValue(int managerIndex) {
  for (auto mission : MissionsOf(OnboardingMission::GetManager))
    if (mission->Condition_1 == managerIndex) AddOnboardingQuestValue(mission->QuestIndex, 1);
}

// Condition_1 is the lowest level that counts. Deeds are counted, not managers: if it is 5, one
// manager who rises to 6 and then to 7 adds 2, as long as the mission is not cleared.
void QuestManager::AddOnboardingQuestUpgradeManagerMissionValue(int level) {
  for (auto mission : MissionsOf(OnboardingMission::UpgradeManager))
    if (level >= mission->Condition_1 && IsCounting(*mission)) AddOnboardingQuestValue(mission->QuestIndex, 1);
}

// Needs no deed data, since it goes through the saved towers anew on each call. Whether the
// mission is cleared is asked again for each building, so recording stops as soon as it is.
void QuestManager::AddOnboardingQuestUpgradeTowerMissionValue() {
  for (auto mission : MissionsOf(OnboardingMission::UpgradeManyTower))
    for (int buildIndex : mission->Conditions)
      if (!IsOnboardingQuestMissionCleared(mission->QuestIndex) && HasReachedTower(*mission, buildIndex))
        Saved::Quests()->AddOnboardingQuestReachedTower(mission->QuestIndex, buildIndex);
}

// If there are several such towers, any of them will do.
bool QuestManager::HasReachedTower(const Mission& mission, int buildIndex) const {
  auto record = GetOnboardingQuestModel(mission.QuestIndex);
  // A tower once recorded stays reached, whatever its level in the save is now.
  if (record && record->ReachedTowers.contains(buildIndex)) return true;
  auto& order = DataContainer::Instance()->BuildOrderDict.at(buildIndex);
  // Cafe, tower and target must all match the build order. With a Condition_0 of 10 and two
  // matching towers at levels 7 and 12, the second one is enough.
  return std::ranges::any_of(Saved::Towers()->TowerModelDict, [&](auto& tower) {
    return tower.CafeIndex == order.CafeId() && tower.TowerIndex == order.TowerIndex &&
           tower.TargetTowerIndex == order.TargetTowerIndex && tower.Level >= mission.Condition_0;
  });
}

// Sets the full count from the save, so it can be called at any time and as often as needed
// without counting an order twice.
void QuestManager::SetOnboardingQuestDoSpecialOrderMissionValue() {
  for (auto mission : MissionsOf(OnboardingMission::DoSpecialOrder))
    SetOnboardingQuestValue(mission->QuestIndex, GetClearedSpecialOrderCount());
}

// An order counts as cleared when the save holds its cat book feed. For orders with feeds 4, 9 and
// 12 and a save with 4 and 12, the result is 2.
int QuestManager::GetClearedSpecialOrderCount() const {
  auto stories = Saved::Stories();
  return static_cast<int>(std::ranges::count_if(DataContainer::Instance()->SpecialOrderQuestDict, [&](auto& entry) {
    return stories->CatBookFeeds.contains(entry.second.CatBookIndex);
  }));
}
