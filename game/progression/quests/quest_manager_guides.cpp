#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/tower_upgrade_button_context.h"
#include "game/ui/windows/world/world_button_context.h"

// Shows the way to the current main quest: when its bar is tapped, and to beginners who do not know what to do.

using namespace QuestGuide;

namespace {

constexpr int FirstWaterTowerQuest = 1004;

bool IsTowerUpgradable() { return HomePartOf<TowerUpgradeButtonContext>()->IsTowerUpgradable.Get(); }

Tower* TowerOf(const DataTable::MainQuest& quest) {
  int subIndex = quest.QuestType == MainQuestType::TakePhoto ? 0 : static_cast<int>(quest.Condition_2);
  return Tower::GetTower(static_cast<int>(quest.Condition_1), subIndex);
}

std::vector<Showcase*> ShowcasesWithMenus() {
  auto showcases = Scenes::FindAll<Showcase>();
  std::erase_if(showcases, [](auto showcase) { return showcase->Menus.empty(); });
  return showcases;
}

// ---- when asked

void ShowBuilding(const DataTable::MainQuest& quest) {
  auto order = DataContainer::Instance()->GetBuildOrder(
      static_cast<int>(quest.Condition_0), static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
  if (HasBadge(BadgeType::Facility) || !order) {
    HomeWindowContext::OpenTowerWindow();
    return;
  }
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(order->RequireRecipeIndex);
  if (order->RequireRecipeIndex != 0 && (!recipe || recipe->Level < order->RequireRecipeLevel)) {
    HomeWindowContext::OpenTowerWindow();
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_ContentLockCondition_RecipeLevel::Warning);
    return;
  }
  ContextControl::OpenNotEnoughPopup(Item(ItemType::Coin, order->BuildCost()));
}

void ShowTower(const DataTable::MainQuest& quest) {
  if (auto tower = TowerOf(quest))
    tower->OnClickObject();
  else
    TellMissingTower(static_cast<int>(quest.Condition_1));
}

void ShowUpgradeButton() {
  if (!CheckUnlocked(ContentType::Upgrade)) return;
  if (IsTowerUpgradable()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::QuickUpgrade);
    PointAt("Home/UpgradeButton", Moment);
  } else {
    ContextControl::OpenNotEnoughPopup(Item(ItemType::Coin, 1));
  }
}

void ShowShowcase() {
  if (!CheckUnlocked(ContentType::Showcase)) return;
  auto filled = ShowcasesWithMenus();
  if (filled.empty()) ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::NotEnoughProduct);
  auto showcase = filled.empty() ? Showcase::Get(MainShowcaseOf(SceneControl::CurrentCafeIndex())) : filled[0];
  if (!showcase) return;
  CameraManager::Instance()->Overlook({showcase->Object().Position()}, 1);
  PointAtFloor(showcase->Object(), Moment);
}

// ---- unasked

void PointAtApp(const std::string& name) {
  ContextOf<HomeWindowContext>()->IsPhoneNotificationExpanded.Set(true);
  PointAt("Home/RightButtonLayout/Layout/" + name);
}

void PointAtShowcases() {
  for (auto showcase : ShowcasesWithMenus()) PointAtFloor(showcase->Object());
}

void PointAtCheese() {
  auto towers = TowersWithCheese();
  for (auto tower : towers) PointAtFloor(*tower);
  if (towers.empty()) PointAt("Home/LeftButtonLayout/Cheese");
}

void PointAtBuilding(const DataTable::MainQuest& quest) {
  if (!HasBadge(BadgeType::Facility)) {
    PointAtShowcases();
    return;
  }
  if (PlaceOfMainQuest(quest.QuestIndex) == 0) ContextOf<ConstructWindowContext>()->FlagFirstVisitBuildTutorial();
  PointAtApp("Facility");
}

}  // namespace

bool QuestManager::BeginGuideCoolDown() {
  constexpr double pause = 0.5;
  if (std::exchange(_isGuidePausing, true)) return false;
  After(Seconds(pause), [this] { _isGuidePausing = false; });
  return true;
}

void QuestManager::StartQuestGuide() {
  if (!_mainQuest || _isMainQuestCompleted || !BeginGuideCoolDown()) return;
  switch (_mainQuest->QuestType) {
    case MainQuestType::BuildTower:
      ShowBuilding(*_mainQuest);
      break;
    case MainQuestType::HireWorker:
      ShowHiring();
      break;
    case MainQuestType::MakeDrip:
      ShowBar();
      break;
    case MainQuestType::SellShowcase:
      ShowShowcase();
      break;
    case MainQuestType::GetMouseCoin:
      ShowCheese();
      break;
    case MainQuestType::UpgradeTower:
      ShowTower(*_mainQuest);
      break;
    case MainQuestType::TakePhoto:
      if (CheckUnlocked(ContentType::Photo)) ShowTower(*_mainQuest);
      break;
    case MainQuestType::UpgradeAny:
      ShowUpgradeButton();
      break;
    case MainQuestType::GetTipBox:
      ShowTipBox();
      break;
    case MainQuestType::GetMagician:
      ShowCheeseBox();
      break;
    case MainQuestType::WakeUpWorker:
      ShowLazyWorkers();
      break;
    case MainQuestType::ClearSuddenQuest:
      ShowSuddenQuest();
      break;
    case MainQuestType::OpenCafe:
      if (CheckUnlocked(ContentType::WorldMap)) HomePartOf<WorldButtonContext>()->OpenWorldMap();
      break;
    case MainQuestType::DoResearch:
    case MainQuestType::SeeCoinAd:
      break;
  }
}

void QuestManager::PointAtQuest() const {
  if (!_mainQuest) return;
  if (_isMainQuestCompleted) {
    PointAt("Home/CenterTopLayout/MainQuest");
    return;
  }
  switch (_mainQuest->QuestType) {
    case MainQuestType::BuildTower:
      PointAtBuilding(*_mainQuest);
      break;
    case MainQuestType::HireWorker:
      if (HasBadge(BadgeType::Worker))
        PointAtApp("Staffing");
      else
        PointAtCheese();
      break;
    case MainQuestType::MakeDrip:
      PointAtBar();
      break;
    case MainQuestType::SellShowcase:
      PointAtShowcases();
      break;
    case MainQuestType::GetMouseCoin:
      PointAtCheese();
      break;
    case MainQuestType::UpgradeTower:
      if (auto tower = TowerOf(*_mainQuest)) PointAtFloor(tower->Object());
      break;
    case MainQuestType::TakePhoto:
      for (auto tower : Tower::GetAllTower(static_cast<int>(_mainQuest->Condition_1))) PointAtFloor(tower->Object());
      break;
    case MainQuestType::UpgradeAny:
      if (IsTowerUpgradable())
        PointAt("Home/UpgradeButton");
      else
        PointAtShowcases();
      break;
    case MainQuestType::GetTipBox:
      if (auto box = TipBox::Get()) PointAtFloor(box->Object());
      break;
    case MainQuestType::GetMagician:
      if (auto box = CheeseBox::Get(); box && box->IsFull) PointAtFloor(box->Object());
      break;
    case MainQuestType::WakeUpWorker:
      PointAtLazyWorkers();
      break;
    case MainQuestType::ClearSuddenQuest:
      PointAtSuddenQuest();
      break;
    case MainQuestType::OpenCafe:
      if (HasBadge(BadgeType::WorldMap)) PointAt("Home/WorldButton");
      break;
    case MainQuestType::DoResearch:
    case MainQuestType::SeeCoinAd:
      break;
  }
}

// ---- hints for who does nothing

bool QuestManager::IsGuideRequired() const {
  constexpr int firstQuests = 2, beginnerStars = 2;
  auto second = Saved::Cafes()->CafeModelDict.Find(1);
  return !second || PlaceOfMainQuest(Saved::Quests()->GetMainQuestIndex()) < firstQuests ||
         second->CalculateFameMedalIndex() < beginnerStars;
}

void QuestManager::ResetNoInputTime() {
  ContextControl::DestroyAllHighlightGuide();
  StopRoutine("Hints");
  StopRoutine("FirstWaterTower");
  if (!IsGuideRequired()) return;
  StartRoutine("FirstWaterTower", FirstWaterTowerGuideRoutine());
  StartRoutine("Hints", ShowHintsWhenIdle());
}

// This hint does not wait for the player to be idle: it is there whenever the tower can be paid.
Task<> QuestManager::FirstWaterTowerGuideRoutine() {
  co_await Seconds(1);
  if (!_mainQuest || _mainQuest->QuestIndex != FirstWaterTowerQuest || _isMainQuestCompleted) co_return;
  for (bool isPointing = false; UINavigation::IsCurrent(WindowName::Home); co_await NextFrame()) {
    bool canBuild = HasBadge(BadgeType::Facility);
    if (canBuild && ContextControl::HighlightGuideCount() == 0) PointAtApp("Facility");
    if (std::exchange(isPointing, canBuild) && !canBuild) ContextControl::DestroyAllHighlightGuide();
  }
  ContextControl::DestroyAllHighlightGuide();
}

Task<> QuestManager::ShowHintsWhenIdle() {
  constexpr double shown = 10;
  constexpr int fewTowers = 8;
  auto isAtHome = [] { return UINavigation::IsCurrent(WindowName::Home) && !SceneControl::IsSceneMoving(); };
  bool isPointing = false;  // other guides are left alone
  for (double idle = 0; isAtHome(); co_await NextFrame()) {
    bool isNew = Saved::Towers()->TowerModelDict.Count() <= fewTowers;
    idle = Input::Touches().empty() && idle < shown ? idle + Clock::Delta() : 0;
    if (idle == 0 && std::exchange(isPointing, false)) ContextControl::DestroyAllHighlightGuide();
    if (idle <= (isNew ? 1 : 5) || ContextControl::HighlightGuideCount() > 0) continue;
    PointAtQuest();
    isPointing = ContextControl::HighlightGuideCount() > 0;
  }
  if (isPointing) ContextControl::DestroyAllHighlightGuide();
}
