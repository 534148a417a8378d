/*
 * Carries out the events that story lines name, by changing windows, the cafe, or the save data.
 * StoryManager::RunEvent looks the name up in kEvents, calls its Begin, and waits for its Finish
 * if it has one. Terrain events carry a number in their name and are therefore handled apart from
 * the table. PlayLine runs the event after the scene is set and before the text is read, so
 * handlers that clear the windows push the story window again.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/speed_boost_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "services/notifications.h"

namespace {
constexpr int kWaterTower = 10000, kMilkTower = 10001, kShotMachine = 20000, kEspressoRecipe = 20000;

Ref<CafeModel> CurrentCafe() { return SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel(); }

// ---- windows

void OpenSmartPhone() {
  UINavigation::OpenPhone(true);
  UINavigation::Push(WindowName::Story);
}
void CloseSmartPhone() {
  UINavigation::ClosePhone();
  UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
}
// Pops story windows from the top until another window or nothing is there, so one pushed twice is
// closed too. A story window below another one stays.
void CloseStoryWindow() {
  while (UINavigation::Current() && UINavigation::Current()->WindowName == WindowName::Story) UINavigation::Pop();
}

// ---- boxes and furniture

template <ContentType Content>
void ActivateBox() {
  CafeSceneManager::Instance()->ActiveObject(Content);
}
void ActivateSpeedBoostBox() {
  ActivateBox<ContentType::SpeedBoostBox>();
  auto& box = GameLogic::GetSpeedBoostLogic(SceneControl::CurrentCafeIndex());
  box.ForceFillSpeedBoostBox();
  box.SetAsFreeAd();
}
void ActivateRoastery() { WindowContextContainer::Instance()->Get<HomeWindowContext>()->IsRoasteryActive.Set(true); }
// Runs after the box is activated and lets two seconds pass first. The windows are then stacked
// anew with the story on top, and panning stays off because the story goes on.
Task<> ShowShowcase() {
  constexpr double unpacking = 2;
  co_await Seconds(unpacking);
  UINavigation::PopAll();
  UINavigation::Push(WindowName::InGame);
  UINavigation::Push(WindowName::Home, {.KeepsBeforeInteractable = true});
  UINavigation::Push(WindowName::Story);
  CameraManager::Instance()->Move(CameraAnchorType::Showcase, 1, {.EnablesPanZoomAfter = false});
}

// ---- towers, workers and recipes

void BuildDripBar() {
  if (auto order = DataContainer::Instance()->GetBuildOrder(Tower::DripIndex, 0);
      order && !Tower::GetAnyTower(Tower::DripIndex))
    TowerConstructManager::Instance()->BeginConstruction(*order);
}
void SupportShotMachine() {
  auto order = DataContainer::Instance()->GetBuildOrder(kShotMachine, 0);
  if (!order) return;
  BigNumber cost(order->BuildCostAmount, order->BuildCostId);
  // Adds the whole cost and not the difference: with 30 coins and a cost of 100 the player has 130
  // afterwards. Whoever can already pay gets nothing.
  if (CurrentCafe()->Coin < cost) CurrentCafe()->AddCoin(cost);
}
// The tower is a template argument so that each version is a plain function without parameters, as
// the table needs. If the tower is absent or of another type, the cast gives null and nobody is
// added.
template <int TowerIndex>
void AddWorkers() {
  constexpr int crew = 6;
  if (auto tower = dynamic_cast<IngredientTower*>(Tower::GetAnyTower(TowerIndex)))
    for (int i = 0; i < crew; i++) tower->AddWorker(false);
}
void OfferFreeWorker() {
  auto window = WindowContextContainer::Instance()->Get<WorkerWindowContext>();
  if (window->WorkerCells.Count() > 0) window->WorkerCells[0]->OfferFreeWorker();
}
void UnlockEspresso() { SaveDataContainer::Instance()->RecipeDataModel()->UnlockRecipe(kEspressoRecipe); }
void FinishPackaging() { TimeManager::CompleteTimer(SkippableContent::BeanPackaging); }

// ---- the story itself

void KillStory() {
  CloseStoryWindow();  // before the next story may open it again
  StoryManager::Instance()->KillStory(true, UINavigation::ContainsWindow(WindowName::FocusMode));
}
void PauseStory() {
  CloseStoryWindow();
  StoryManager::Instance()->PauseStory();
}
// Holds the line that paused the story, then brings back the window that PauseStory closed.
Task<> UntilResumed() {
  co_await Until([] { return !StoryManager::Instance()->IsStoryPaused(); });
  UINavigation::Push(WindowName::Story);
}

// Both are plain function pointers, so a lambda in the table must not capture anything. Without
// Finish the story goes on as soon as Begin returns.
struct StoryEvent {
  void (*Begin)();
  Task<> (*Finish)() = nullptr;  // the line waits for it
};

const std::map<std::string, StoryEvent> kEvents = {
    {"SmartPhoneOpen", {OpenSmartPhone}},
    {"SmartPhoneClose", {CloseSmartPhone}},
    {"InstallShowcase", {ActivateBox<ContentType::Showcase>, ShowShowcase}},
    {"RequestReview", {[] { Notifications::AskReview(); }}},
    {"ActivateSpeedBoostBox", {ActivateSpeedBoostBox}},
    {"ActivateCheeseBox", {ActivateBox<ContentType::Cheese>}},
    {"ActivateTipBox", {ActivateBox<ContentType::TipBox>}},
    {"ActivateRoastery", {ActivateRoastery}},
    {"AddWaterWorker", {AddWorkers<kWaterTower>}},
    {"AddMilkWorker", {AddWorkers<kMilkTower>}},
    {"StaffingCostFree", {OfferFreeWorker}},
    {"UnlockEspressoRecipe", {UnlockEspresso}},
    {"DripBuild", {BuildDripBar}},
    {"ShotMachineCoinSupport", {SupportShotMachine}},
    {"BeanPackagingSkip", {FinishPackaging}},
    {"KillStory", {KillStory}},
    {"PauseStory", {PauseStory, UntilResumed}},
};

// The stage is stored in the cafe model before the terrain is baked. The reveal is started as a
// routine and not awaited, so the text of the line does not wait for it.
void OpenTerrain(int stage) {
  CurrentCafe()->SetTerrainStage(stage);
  auto terrain = TerrainManager::Instance();
  terrain->BakeTerrain();
  terrain->StartRoutine("Reveal", terrain->UnlockTerrainFeedback());
}
}  // namespace

// A name that is not known is passed over: the story goes on.
Task<> StoryManager::RunEvent(std::string name) {
  const std::string terrain = "TerrainStage_";
  // "TerrainStage_3" opens stage 3. Such a name is not in the table, so the function then returns
  // at the lookup, as it does for the empty name of a line without an event.
  if (name.starts_with(terrain)) OpenTerrain(static_cast<int>(ReadNumber(name.substr(terrain.size()))));
  auto event = kEvents.find(name);
  if (event == kEvents.end()) co_return;
  event->second.Begin();
  if (event->second.Finish) co_await event->second.Finish();
}
