#include "engine/scene/object_tree.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/tower_upgrade_button_context.h"
#include "game/ui/windows/world/world_button_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"

// Shows the way to the current main quest: when its bar is tapped, and to beginners who do not know what to do.

namespace {
constexpr double Moment = 4;  // seconds that a ring stays after a tap on the quest

std::shared_ptr<HomeWindowContext> Home() { return ContextOf<HomeWindowContext>(); }
bool HasBadge(BadgeType type) { return NotificationContainerContext::IsActive(type); }
bool IsTowerUpgradable() { return HomePartOf<TowerUpgradeButtonContext>()->IsTowerUpgradable.Get(); }

void PointAtHome(const std::string& element, double seconds = 0) {
  auto home = UIWindow::Get(WindowName::Home);
  if (auto object = home ? ObjectFiles::FindBelow(home->Object().Children(), element) : nullptr)
    ContextControl::PointAt(*object, seconds);
}
void PointAtApp(const std::string& name) {
  Home()->IsPhoneNotificationExpanded.Set(true);
  PointAtHome("RightButtonLayout/Layout/" + name);
}
void PointAtFloor(const SceneObject& object, double seconds = 0) {
  constexpr float gap = 3;  // metres between the arrow and what it points at
  auto guide = ContextControl::CreateHighlightGuide(object.Position(), GuideCanvas::InGame, seconds);
  auto arrow = guide ? guide->Find("Arrow") : nullptr;
  auto box = object.Get<TouchBox>();
  if (arrow && box) arrow->LocalPosition.y = box->Center.y + box->Size.y / 2 + gap;
}

void PointAtBar() {
  auto bar = DripTower::Get();
  if (bar && !GameLogic::Shop().HasBarista() && bar->IsCookable && !bar->IsCooking) PointAtFloor(bar->Object(), Moment);
}

std::vector<SceneObject*> TowersWithCheese() {
  std::vector<SceneObject*> towers;
  for (auto& bubble : ContextOf<InGameWindowContext>()->InteractableBubbles)
    if (auto target = bubble->FollowTarget.Get(); target && target->Get<RestTower>()) towers.push_back(target);
  return towers;
}
void LookForCheese() {
  auto towers = TowersWithCheese();
  auto rest = Tower::GetAll<RestTower>();
  if (towers.empty() && rest.empty()) return;
  CameraManager::Instance()->FocusMove((towers.empty() ? rest[0]->Object() : *towers[0]).Position(), 1);
  ContextControl::ToastSystemMessageAsTerm(towers.empty() ? ScriptTerms::UI_Guide_Warning::HowToCheese
                                                          : ScriptTerms::UI_Guide_Warning::GetCheese);
}

Tower* TowerOf(const DataTable::MainQuest& quest) {
  return Tower::GetTower(static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
}
void TellPrice(const DataTable::MainQuest& quest) {
  auto order = DataContainer::Instance()->GetBuildOrder(
      static_cast<int>(quest.Condition_0), static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
  if (order)
    ContextControl::OpenNotEnoughPopup(Item(ItemType::Coin, BigNumber(order->BuildCostAmount, order->BuildCostId)));
}
}  // namespace

void QuestManager::StartQuestGuide() {
  constexpr double pause = 0.5;
  if (!_mainQuest || _isMainQuestCompleted || _isGuidePausing) return;
  _isGuidePausing = true;
  After(Seconds(pause), [this] { _isGuidePausing = false; });
  switch (_mainQuest->QuestType) {
    case MainQuestType::BuildTower:
      if (HasBadge(BadgeType::Facility))
        Home()->OpenTowerWindow();
      else
        TellPrice(*_mainQuest);
      break;
    case MainQuestType::HireWorker:
      if (HasBadge(BadgeType::Worker))
        Home()->OpenWorkerWindow();
      else
        LookForCheese();
      break;
    case MainQuestType::GetMouseCoin:
      LookForCheese();
      break;
    case MainQuestType::MakeDrip:
      CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
      if (GameLogic::Shop().HasBarista())
        ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::AutoDrip);
      PointAtBar();
      break;
    case MainQuestType::UpgradeTower:
      if (auto tower = TowerOf(*_mainQuest)) tower->OnClickObject();
      break;
    case MainQuestType::UpgradeAny:
      if (!IsTowerUpgradable()) {
        ShortCutWindowContext::Open(ShortCutType::CoinNotEnough);
        return;
      }
      ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::QuickUpgrade);
      PointAtHome("UpgradeButton", Moment);
      break;
    case MainQuestType::GetTipBox:
      if (auto box = TipBox::Get()) box->OnClickObject();
      break;
    case MainQuestType::GetMagician:
      if (auto box = CheeseBox::Get(); box && box->IsFull)
        box->OnClickObject();
      else
        ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::NoMagician);
      break;
    case MainQuestType::OpenCafe:
      if (auto world = HomePartOf<WorldButtonContext>(); world->IsUnlocked.Get()) world->OpenWorldMap();
      break;
    default:
      break;
  }
}

void QuestManager::PointAtQuest() const {
  if (!_mainQuest) return;
  if (_isMainQuestCompleted) {
    PointAtHome("CenterTopLayout/MainQuest");
    return;
  }
  switch (_mainQuest->QuestType) {
    case MainQuestType::BuildTower:
      if (!HasBadge(BadgeType::Facility)) return;
      if (PlaceOfMainQuest(_mainQuest->QuestIndex) == 0)
        ContextOf<ConstructWindowContext>()->FlagFirstVisitBuildTutorial();
      PointAtApp("Facility");
      break;
    case MainQuestType::HireWorker:
      if (HasBadge(BadgeType::Worker)) {
        PointAtApp("Staffing");
        return;
      }
      [[fallthrough]];
    case MainQuestType::GetMouseCoin:
      for (auto tower : TowersWithCheese()) PointAtFloor(*tower);
      break;
    case MainQuestType::MakeDrip:
      PointAtBar();
      break;
    case MainQuestType::UpgradeTower:
      if (auto tower = TowerOf(*_mainQuest)) PointAtFloor(tower->Object());
      break;
    case MainQuestType::UpgradeAny:
      if (IsTowerUpgradable()) PointAtHome("UpgradeButton");
      break;
    case MainQuestType::GetTipBox:
      if (auto box = TipBox::Get()) PointAtFloor(box->Object());
      break;
    case MainQuestType::GetMagician:
      if (auto box = CheeseBox::Get(); box && box->IsFull) PointAtFloor(box->Object());
      break;
    case MainQuestType::OpenCafe:
      if (HasBadge(BadgeType::WorldMap)) PointAtHome("WorldButton");
      break;
    default:
      break;
  }
}

// ---- hints for who does nothing

bool QuestManager::IsGuideRequired() const {
  constexpr int firstQuests = 2, beginnerStars = 2;
  auto save = SaveDataContainer::Instance();
  auto second = save->CafeDataModel()->CafeModelDict.Find(1);
  return !second || PlaceOfMainQuest(save->QuestDataModel()->GetMainQuestIndex()) < firstQuests ||
         second->CalculateFameMedalIndex() < beginnerStars;
}

void QuestManager::ResetNoInputTime() {
  ContextControl::DestroyAllHighlightGuide();
  StopRoutine("Hints");
  if (IsGuideRequired()) StartRoutine("Hints", ShowHintsWhenIdle());
}

Task<> QuestManager::ShowHintsWhenIdle() {
  constexpr double shown = 10;
  constexpr int fewTowers = 8;
  auto isAtHome = [] { return UINavigation::IsCurrent(WindowName::Home) && !SceneControl::IsSceneMoving(); };
  bool isPointing = false;  // other guides are left alone
  for (double idle = 0; isAtHome(); co_await NextFrame()) {
    bool isNew = SaveDataContainer::Instance()->TowerDataModel()->TowerModelDict.Count() <= fewTowers;
    idle = Input::Touches().empty() && idle < shown ? idle + Clock::Delta() : 0;
    if (idle == 0 && std::exchange(isPointing, false)) ContextControl::DestroyAllHighlightGuide();
    if (idle <= (isNew ? 1 : 5) || ContextControl::HighlightGuideCount() > 0) continue;
    PointAtQuest();
    isPointing = ContextControl::HighlightGuideCount() > 0;
  }
  if (isPointing) ContextControl::DestroyAllHighlightGuide();
}
