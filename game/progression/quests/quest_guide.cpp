#include "game/progression/quests/quest_guide.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

namespace QuestGuide {

namespace Warning = ScriptTerms::UI_Guide_Warning;
using ContextControl::ToastSystemMessageAsTerm;

bool HasBadge(BadgeType type) { return NotificationContainerContext::IsActive(type); }

Task<bool> Reach(int cafeIndex) {
  if (cafeIndex != SceneControl::CurrentCafeIndex()) {
    bool hasArrived = co_await SceneControl::ChangeToCafeScene(cafeIndex);
    if (!hasArrived) co_return false;
  }
  auto isAtRest = [] { return !CameraManager::Instance()->IsCameraMoving(); };
  if (!isAtRest()) co_await Until(isAtRest);
  co_return true;
}

// ---- pointing

void PointAt(const std::string& path, double seconds) {
  if (auto element = GuideSpot{.Path = path}.FindElement()) ContextControl::PointAt(*element, seconds);
}

void PointAtFloor(const SceneObject& object, double seconds) {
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

void PointAtSuddenQuest() { PointAt("Home/RightTopButtonLayout/SuddenQuestButtons/#0", Moment); }

void PointAtLazyWorkers() {
  for (auto worker : LazyWorkers()) PointAtFloor(*worker, Moment);
}

// ---- what there is to point at

std::vector<SceneObject*> TowersWithCheese() {
  std::vector<SceneObject*> towers;
  for (auto& bubble : ContextOf<InGameWindowContext>()->InteractableBubbles)
    if (auto target = bubble->FollowTarget.Get(); target && target->Get<RestTower>()) towers.push_back(target);
  return towers;
}

std::vector<SceneObject*> LazyWorkers() {
  std::vector<SceneObject*> lazy;
  for (auto worker : Scenes::FindAll<WorkerMouse>())
    if (worker->State == MouseState::Lazy) lazy.push_back(&worker->Object());
  return lazy;
}

// ---- whole guides

void ShowBar() {
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
  if (GameLogic::Shop().HasBarista())
    ToastSystemMessageAsTerm(Warning::AutoDrip);
  else if (auto bar = DripTower::Get(); bar && !bar->IsCookable && !bar->IsCooking)
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_Guide_Warning::NoGuest());
  else
    PointAtBar();
}

void ShowCheese() {
  auto towers = TowersWithCheese();
  auto rest = Tower::GetAll<RestTower>();
  if (rest.empty()) {
    TellMissingTower(FirstTowerOfKind(DataTable::TowerType::Rest));
    return;
  }
  for (auto tower : towers) PointAtFloor(*tower, Moment);
  CameraManager::Instance()->Overlook({(towers.empty() ? rest[0]->Object() : *towers[0]).Position()}, 1);
  ToastSystemMessageAsTerm(towers.empty() ? Warning::HowToCheese : Warning::GetCheese);
}

void ShowHiring() {
  if (HasBadge(BadgeType::Worker))
    HomeWindowContext::OpenWorkerWindow();
  else
    ShowCheese();
}

void ShowTipBox() {
  if (auto box = TipBox::Get(); CheckUnlocked(ContentType::TipBox) && box) box->OnClickObject();
}

void ShowCheeseBox() {
  if (!CheckUnlocked(ContentType::Cheese)) return;
  if (auto box = CheeseBox::Get(); box && box->IsFull)
    box->OnClickObject();
  else
    ToastSystemMessageAsTerm(Warning::NoMagician);
}

void ShowSuddenQuest() {
  if (!CheckUnlocked(ContentType::SuddenQuest)) return;
  PointAtSuddenQuest();
  ToastSystemMessageAsTerm(QuestManager::Instance()->HasSuddenQuest() ? Warning::ClearSuddenQuest
                                                                      : Warning::NoSuddenQuest);
}

void ShowLazyWorkers() {
  auto lazy = LazyWorkers();
  if (!lazy.empty()) CameraManager::Instance()->Overlook({lazy[0]->Position()}, 1);  // they doze in far corners
  PointAtLazyWorkers();
  ToastSystemMessageAsTerm(lazy.empty() ? Warning::NoSlackOffWorker : Warning::HowToWakeUpWorker);
}

// ---- why there is nothing to show

bool CheckUnlocked(ContentType content) {
  if (GameLogic::Content().IsContentUnlocked(content)) return true;
  int fame = DataContainer::Instance()->ContentUnlockDict.at(content).RoadMapFame;
  ContextControl::ToastSystemMessage(WithValue(ScriptLocalization::UI::RequireLevel_WorldMap(), fame));
  return false;
}

void TellMissingTower(int towerIndex) {
  auto name = TowerNameOf(towerIndex);
  ContextControl::ToastSystemMessage(WithValue(ScriptLocalization::UI::Require_Exp(), name));
}

}  // namespace QuestGuide
