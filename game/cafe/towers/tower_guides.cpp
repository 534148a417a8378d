/*
 * Leads the player from a quest or mission to the tower, window or guest that fulfils it, and
 * carries out what some story events give. The ANNOUNCE lines at the end tie a quest type, mission
 * type or event name to the functions above them: Lead takes the player there or says what stands
 * in the way, and Hint marks the next thing to touch. Tower quests keep their target in the
 * Condition fields. The functions hold no state of their own and look at badges, the save and the
 * loaded towers anew on each call.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_event.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "texts/UI.h"

// How quests lead to the towers, and what stories do with them.

namespace {

namespace Warning = ScriptTerms::UI_Guide_Warning;
using namespace QuestGuide;
using ContextControl::ToastSystemMessageAsTerm;
using DataTable::MainQuest;
using Home = HomeWindowContext;

// Expands the phone's notifications before pointing, since the target is one of the entries in
// that layout. The name is the last part of the entry's path, so "Facility" becomes
// Home/RightButtonLayout/Layout/Facility.
void PointAtApp(const std::string& name) {
  ContextOf<Home>()->IsPhoneNotificationExpanded.Set(true);
  PointAt("Home/RightButtonLayout/Layout/" + name);
}

// ---- building

// Towers of an older cafe are built there.
void ShowBuilding(const MainQuest& quest) {
  // Condition_0 is the cafe, Condition_1 the tower and Condition_2 which one of its kind. The seat
  // count and badge below concern the loaded cafe, so a quest for another cafe is handed to the
  // way of OpenCafe before they are read. That way must have been announced with a Lead.
  if (static_cast<int>(quest.Condition_0) != SceneControl::CurrentCafeIndex()) {
    QuestWay::Find(MainQuestType::OpenCafe)->Lead(quest);
    return;
  }
  auto order = DataContainer::Instance()->GetBuildOrder(
      static_cast<int>(quest.Condition_0), static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
  // The obstacles are tested in a fixed order: no free seat, then a recipe, then coins. Only the
  // first one found is told, so a full floor hides a missing recipe.
  if (TowerSpace::GetRemainTowerSeatCount(KindOfTower(static_cast<int>(quest.Condition_1))) == 0) {
    bool isRenovated = GameLogic::Cafe().GetPrestigeCount() > 0;  // the floor grows in stories that come afterwards
    ToastSystemMessageAsTerm(isRenovated ? ScriptTerms::UI::No_Space : ScriptTerms::UI_Skin_Warning::NoRemodeling);
    return;
  }
  // A quest without a build order also ends here, which lets the lines below use the order without
  // asking again.
  if (NotificationContainerContext::IsActive(BadgeType::Facility) || !order) {
    Home::OpenTowerWindow();
    return;
  }
  if (!GameLogic::Recipe().HasRecipeFor(*order)) {
    Home::OpenTowerWindow();
    ToastSystemMessageAsTerm(ScriptTerms::UI_ContentLockCondition_RecipeLevel::Warning);
    return;
  }
  // With a seat free, the badge off and the recipe present, the price is taken to be what is
  // lacking, so the popup names the full build cost.
  ContextControl::OpenNotEnoughPopup(Item(ItemType::Coin, order->BuildCost()));
}

// If the player cannot afford it, points to where coins come from.
void PointAtBuilding(const MainQuest& quest) {
  // The badge stands for something that can be built now. Without it the hint of MakeDrip takes
  // over, and that one stays silent unless a guest waits at the bar.
  if (!NotificationContainerContext::IsActive(BadgeType::Facility)) {
    QuestWay::Find(MainQuestType::MakeDrip)->Hint(quest);
    return;
  }
  // Only the very first main quest, at place 0, sets off the building tutorial. The flag is set
  // before the player is pointed to the window.
  if (PlaceOfMainQuest(quest.QuestIndex) == 0) ContextOf<ConstructWindowContext>()->FlagFirstVisitBuildTutorial();
  PointAtApp("Facility");
}

// ---- one tower

void ShowTower(int towerIndex, int subIndex) {
  // Goes through the tower's own click, so the quest has the same effect as a tap on it.
  if (auto tower = Tower::GetTower(towerIndex, subIndex))
    tower->OnClickObject();
  else
    TellMissingTower(towerIndex);
}

void ShowTowerToUpgrade(const MainQuest& quest) {
  ShowTower(static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
}
// Unlike the Lead, this says nothing when the tower is missing; it just marks nothing.
void PointAtTowerToUpgrade(const MainQuest& quest) {
  auto tower = Tower::GetTower(static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
  if (tower) PointAtFloor(tower->Object());
}

// The Lead opens the first tower of the kind, sub index 0, whereas the hint below marks every one
// of them, as a photo quest names no sub index.
void ShowTowerToPhotograph(const MainQuest& quest) { ShowTower(static_cast<int>(quest.Condition_1), 0); }
void PointAtTowersToPhotograph(const MainQuest& quest) {
  for (auto tower : Tower::GetAllTower(static_cast<int>(quest.Condition_1))) PointAtFloor(tower->Object());
}

// Shows the first one that is not built, or else the first one whose level is too low.
void ShowOneOfManyTowers(const DataTable::OnboardingQuest& mission) {
  std::vector<Tower*> towers;
  for (int buildIndex : mission.Conditions) {
    // Towers that already meet the mission are left out. If three are listed and the first is
    // done, the list holds two entries, with null for one that is not built.
    if (QuestManager::Instance()->HasReachedTower(mission, buildIndex)) continue;
    auto& order = DataContainer::Instance()->BuildOrderDict.at(buildIndex);
    towers.push_back(Tower::GetTower(order.TowerIndex, order.TowerSubIndex));
  }
  // Nulls are dealt with first, so towers[0] is a real tower in the second branch. An empty list
  // means that all are done, and nothing happens.
  if (std::ranges::count(towers, nullptr) > 0)
    Home::OpenTowerWindow();
  else if (!towers.empty())
    towers[0]->OnClickObject();
}

void OpenColdBrew() {
  if (auto tower = Tower::GetAnyTower(TowerId::Dutch))
    tower->Focus(true);
  else
    Home::OpenTowerWindow();
}

// ---- the bar, while a guest waits there

void PointAtBar() {
  // Marks the brew button only if the player has to press it: the bar exists, no barista does the
  // work, a guest can be served and no cup is in the making. Otherwise it does nothing.
  auto bar = DripTower::Get();
  if (bar && !GameLogic::Shop().HasBarista() && bar->IsCookable && !bar->IsCooking) PointAt("InGame/Brew", Moment);
}

void ShowBar() {
  // The camera moves in all cases. A barista is asked about first because the player has nothing
  // to press then. The message about missing guests needs an idle bar; while a cup is being made
  // neither a message nor a pointer appears.
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
  if (GameLogic::Shop().HasBarista())
    ToastSystemMessageAsTerm(Warning::AutoDrip);
  else if (auto bar = DripTower::Get(); bar && !bar->IsCookable && !bar->IsCooking)
    ToastSystemMessageAsTerm(Warning::NoGuest);
  else
    PointAtBar();
}

void ShowBarOrBuild() {
  if (Tower::GetAnyTower(TowerId::Drip))
    ShowBar();
  else
    Home::OpenTowerWindow();
}

// ---- cheese, and the workers that it pays

void ShowCheese() {
  // Two lists are needed: the towers that hold cheese now, and all rest towers to fall back on.
  // With no rest tower at all the player is told so, and the early return guarantees that the [0]
  // below exists.
  auto towers = RestTower::GetTowersWithCheese();
  auto rest = Tower::GetAll<RestTower>();
  if (rest.empty()) {
    TellMissingTower(FirstTowerOfKind(TowerType::Rest));
    return;
  }
  for (auto tower : towers) PointAtFloor(tower->Object(), Moment);
  // Looks at the first tower with cheese. If two rest towers stand there and only the second has
  // cheese, the camera goes to the second; if neither has, it goes to the first and the message
  // explains how cheese is made.
  CameraManager::Instance()->LookAt((towers.empty() ? rest : towers)[0]->Object().Position(), 1);
  ToastSystemMessageAsTerm(towers.empty() ? Warning::HowToCheese : Warning::GetCheese);
}

// Missions open the tower window when there is no rest tower, where the quest's Lead only tells
// that it is missing.
void ShowCheeseOrBuild() {
  if (Tower::GetAll<RestTower>().empty())
    Home::OpenTowerWindow();
  else
    ShowCheese();
}

void PointAtCheese() {
  auto towers = RestTower::GetTowersWithCheese();
  for (auto tower : towers) PointAtFloor(tower->Object());
  // With no cheese to collect on the floor, the cheese entry of the home window is marked instead.
  if (towers.empty()) PointAt("Home/LeftButtonLayout/Cheese");
}

// The worker badge decides both the Lead and the hint below, so the two agree: hiring if it is on,
// otherwise gathering cheese first.
void ShowHiring() {
  if (NotificationContainerContext::IsActive(BadgeType::Worker))
    Home::OpenWorkerWindow();
  else
    ShowCheese();
}

void PointAtHiring() {
  if (NotificationContainerContext::IsActive(BadgeType::Worker))
    PointAtApp("Staffing");
  else
    PointAtCheese();
}

// ---- gifts in stories

void BuildBar() {
  auto order = DataContainer::Instance()->GetBuildOrder(TowerId::Drip, 0);
  // The check for an existing bar keeps a second run of the story from starting another one.
  if (order && !Tower::GetAnyTower(TowerId::Drip)) TowerConstructManager::Instance()->BeginConstruction(*order);
}

void PayForShotMachine() {
  auto order = DataContainer::Instance()->GetBuildOrder(TowerId::ShotMachine, 0);
  if (!order) return;
  auto cost = order->BuildCost();
  // Gives the whole price, not the difference. With a cost of 500 and 200 coins the player ends up
  // with 700; with 500 or more nothing is added.
  if (Saved::CurrentCafe()->Coin < cost) Saved::CurrentCafe()->AddCoin(cost);
}

// The tower index is a template argument, so that each instance is a plain function without
// parameters and fits StoryEvent's Begin. All six workers go to the first tower found; without one
// the gift does nothing.
template <int TowerIndex>
void GiveCrew() {
  constexpr int crew = 6;
  if (auto towers = IngredientTower::GetIngredientTowersByIngredientIndex(TowerIndex); !towers.empty())
    for (int i = 0; i < crew; i++) towers[0]->GiveWorker();
}

}  // namespace

ANNOUNCE(QuestWay{.Type = MainQuestType::BuildTower, .Lead = ShowBuilding, .Hint = PointAtBuilding});
ANNOUNCE(QuestWay{.Type = MainQuestType::UpgradeTower, .Lead = ShowTowerToUpgrade, .Hint = PointAtTowerToUpgrade});
ANNOUNCE(QuestWay{.Type = MainQuestType::TakePhoto,
                  .Content = ContentType::Photo,
                  .Lead = ShowTowerToPhotograph,
                  .Hint = PointAtTowersToPhotograph});
ANNOUNCE(QuestWay{.Type = MainQuestType::MakeDrip, .Lead = ShowBar, .Hint = PointAtBar});
ANNOUNCE(QuestWay{.Type = MainQuestType::GetMouseCoin, .Lead = ShowCheese, .Hint = PointAtCheese});
ANNOUNCE(QuestWay{.Type = MainQuestType::HireWorker, .Lead = ShowHiring, .Hint = PointAtHiring});

ANNOUNCE(MissionWay{
    .Type = OnboardingMission::UpgradeManyTower, .Lead = ShowOneOfManyTowers, .Place = QuestPlace::SecondCafe});
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetDutch, .Content = ContentType::OfflineReward, .Lead = OpenColdBrew});
ANNOUNCE(MissionWay{.Type = OnboardingMission::MakeDrip, .Lead = ShowBarOrBuild, .Place = QuestPlace::NotFirstCafe});
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetMouseCoin, .Lead = ShowCheeseOrBuild});
ANNOUNCE(MissionWay{.Type = OnboardingMission::HireWorker, .Content = ContentType::Staffing, .Lead = ShowHiring});

ANNOUNCE(StoryEvent{"DripBuild", BuildBar});
ANNOUNCE(StoryEvent{.Name = "ShotMachineCoinSupport", .Begin = PayForShotMachine, .IsGift = true});
ANNOUNCE(StoryEvent{.Name = "AddWaterWorker", .Begin = GiveCrew<TowerId::Water>, .IsGift = true});
ANNOUNCE(StoryEvent{.Name = "AddMilkWorker", .Begin = GiveCrew<TowerId::Milk>, .IsGift = true});
