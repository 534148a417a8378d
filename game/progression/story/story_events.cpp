#include "game/app/scenes/scene_control.h"
#include "game/app/services/store_review_manager.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/data/data_container.h"
#include "game/data/tables/manager_id.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"
#include "game/ui/windows/boxes/speed_boost_box_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/roastery_button_context.h"
#include "game/ui/windows/story/story_window_context.h"
#include "game/ui/windows/world/world_button_context.h"
#include "game/ui/windows/world/world_window_context.h"

namespace {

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
// The guide may still point at what the line before has told.
void CloseStoryWindow() {
  while (UINavigation::IsCurrent(WindowName::Story) || UINavigation::IsCurrent(WindowName::TutorialGuide))
    UINavigation::Pop();
}

void HideStory() { ContextOf<StoryWindowContext>()->SetInvisible(); }
// The story goes on over the map.
Task<> OpenWorldMap() {
  Answer<> opened;
  HomePartOf<WorldButtonContext>()->OpenWorldMapWithAction([opened] { opened.Give(); });
  co_await opened;
  UINavigation::PushToTop(WindowName::Story);
}
Task<> FocusSecondCafeOnMap() {
  constexpr double looking = 1, gliding = 0.8;
  if (!Scenes::FindFirst<TilemapController>()) co_await OpenWorldMap();
  co_await Seconds(looking);
  if (auto map = Scenes::FindFirst<TilemapController>()) map->SelectCafeTile(1);
  co_await Seconds(gliding);
}
void OpenLogos() {
  StoryManager::Instance()->PauseStory();  // first: it makes the change a present
  UINavigation::Push(WindowName::Logo);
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
  ContextOf<SpeedBoostBoxWindowContext>()->Refresh();
}
void FillForFree(RewardBox* box, RewardBoxWindowContext& popup) {
  if (!box) return;
  box->ForceFill();
  box->SetFreeAd();
  popup.Refresh();
}
void ActivateCheeseBox() {
  ActivateBox<ContentType::Cheese>();
  FillForFree(CheeseBox::Get(), *ContextOf<CheeseBoxWindowContext>());
}
void ActivateTipBox() {
  ActivateBox<ContentType::TipBox>();
  FillForFree(TipBox::Get(), *ContextOf<TipBoxWindowContext>());
}
void ActivateRoastery() { HomePartOf<RoasteryButtonContext>()->IsUnlocked.Set(true); }

void InstallShowcase() {
  ActivateBox<ContentType::Showcase>();
  for (auto showcase : Scenes::FindAll<Showcase>()) showcase->OnBuild();
}
Task<> ShowShowcase() {
  constexpr double unpacking = 2;
  co_await Seconds(unpacking);
  UINavigation::PopAll();
  UINavigation::OpenHome();
  UINavigation::Push(WindowName::Story);
  CameraManager::Instance()->Move(CameraAnchorType::Showcase, 1, {.EnablesPanZoomAfter = false});
}

// ---- towers, workers and recipes

void BuildDripBar() {
  if (auto order = DataContainer::Instance()->GetBuildOrder(TowerId::Drip, 0);
      order && !Tower::GetAnyTower(TowerId::Drip))
    TowerConstructManager::Instance()->BeginConstruction(*order);
}
void SupportShotMachine() {
  auto order = DataContainer::Instance()->GetBuildOrder(TowerId::ShotMachine, 0);
  if (!order) return;
  auto cost = order->BuildCost();
  if (Saved::CurrentCafe()->Coin < cost) Saved::CurrentCafe()->AddCoin(cost);
}
template <int TowerIndex>
void AddWorkers() {
  constexpr int crew = 6;
  if (auto towers = IngredientTower::GetIngredientTowersByIngredientIndex(TowerIndex); !towers.empty())
    for (int i = 0; i < crew; i++) towers[0]->GiveWorker();
}
void OfferFreeWorker() {
  if (auto& cells = ContextOf<WorkerWindowContext>()->WorkerCells; cells.Count() > 0) cells[0]->OfferFreeWorker();
}
void UnlockEspresso() { Saved::Recipes()->UnlockRecipe(RecipeId::Espresso); }
void SellFromBarShowcase() {
  if (auto showcase = Showcase::GetHandDripShowcase()) showcase->SellMenu(Showcase::SellType::Click);
}
void MovePatissier() {
  if (auto manager = ManagerMouse::GetManagerMouse(ManagerId::Crumb)) manager->SetState(MouseState::Move);
}
void FinishPackaging() {
  TimeManager::CompleteTimer(SkippableContent::BeanPackaging);
  auto timer = TimeManager::GetCountDownTimeModelBySkippableContent(SkippableContent::BeanPackaging);
  if (timer && !timer->IsExecuted) timer->Execute();  // the next line shows it done
  if (auto window = ContextOf<BeanPackagingWindowContext>()) window->Refresh();
}

// ---- the story itself

void KillStory() {
  CloseStoryWindow();  // before the next story may open it again
  StoryManager::Instance()->KillStory(true, UINavigation::ContainsWindow(WindowName::FocusMode));
  if (!UINavigation::Current()) UINavigation::OpenHome();  // the story had closed them all
}
void PauseStory() {
  CloseStoryWindow();
  if (!UINavigation::Current()) UINavigation::OpenHome();  // there is something to do now
  HideStory();
  StoryManager::Instance()->PauseStory();
}
Task<> UntilResumed() {
  co_await Until([] { return !StoryManager::Instance()->IsStoryPaused(); });
  UINavigation::Push(WindowName::Story);
}

struct StoryEvent {
  void (*Begin)();
  Task<> (*Finish)() = nullptr;  // the line waits for it
};

const std::map<std::string, StoryEvent> Events = {
    {"SmartPhoneOpen", {OpenSmartPhone}},
    {"SmartPhoneClose", {CloseSmartPhone}},
    {"InstallShowcase", {InstallShowcase, ShowShowcase}},
    {"RequestReview", {[] { StoreReviewManager::Instance()->RequestReview(); }}},
    {"ActivateSpeedBoostBox", {ActivateSpeedBoostBox}},
    {"ActivateCheeseBox", {ActivateCheeseBox}},
    {"ActivateTipBox", {ActivateTipBox}},
    {"ActivateRoastery", {ActivateRoastery}},
    {"AddWaterWorker", {AddWorkers<TowerId::Water>}},
    {"AddMilkWorker", {AddWorkers<TowerId::Milk>}},
    {"StaffingCostFree", {OfferFreeWorker}},
    {"UnlockEspressoRecipe", {UnlockEspresso}},
    {"DripBuild", {BuildDripBar}},
    {"ShotMachineCoinSupport", {SupportShotMachine}},
    {"SellDripCoffee", {SellFromBarShowcase}},
    {"ManagerMoveToSafeWaypoint", {MovePatissier}},
    {"ManagerGachaCostFree", {ShopGachaWindowContext::OfferFreeDraw}},
    {"BeanPackagingSkip", {FinishPackaging}},
    {"LogoOpen", {OpenLogos}},
    {"KillStory", {KillStory}},
    {"PauseStory", {PauseStory, UntilResumed}},
    {"WorldMapFocusCafe1", {HideStory, FocusSecondCafeOnMap}},
};

// Events that bring a part of a window into view that lies further down.
struct ScrollStep {
  std::string Event;
  WindowName Window;
  std::string View;
  float Offset;
};
const std::vector<ScrollStep> Scrolls = {
    {"CatBookFeedScrollDown", WindowName::CatBookProfile, "Contents/Scroll View - Timeline", 325},
    {"BeanCardScrollDown", WindowName::BeanCard, "Contents/Scroll View", 1500},
    {"BeanCardScrollDown", WindowName::BeanPackaging, "Contents/CardListPanel/List", 1000},
    {"ShopScrollDown", WindowName::Shop, "Contents/Scroll Views", 1300},
    {"ManagerListScrollDown", WindowName::ManagerList, "Contents/Scroll View", 2850}};

Task<> ScrollDown(std::string event) {
  constexpr double pause = 0.5, scrolling = 0.5;
  HideStory();
  co_await Seconds(pause);
  for (auto& step : Scrolls) {
    if (step.Event != event || !UINavigation::ContainsWindow(step.Window)) continue;
    auto view = UIWindow::Get(step.Window)->Object().Find(step.View);
    if (auto scroll = view ? view->GetBelow<Scroll>() : nullptr) scroll->ScrollTo({0, step.Offset}, scrolling);
  }
  co_await Seconds(pause);
}

void OpenTerrain(int stage) {
  Saved::CurrentCafe()->SetTerrainStage(stage);
  auto terrain = TerrainManager::Instance();
  terrain->BakeTerrain();
  terrain->StartRoutine("Reveal", terrain->UnlockTerrainFeedback());
}

// ---- features that open in a story

const std::map<ContentType, AppType> InstalledApps = {
    {ContentType::Facility, AppType::Facility}, {ContentType::Staffing, AppType::Staffing},
    {ContentType::Recipe, AppType::Recipe},     {ContentType::CatBook, AppType::CatBook},
    {ContentType::BeanCard, AppType::BeanCard}, {ContentType::Mastery, AppType::Mastery},
    {ContentType::PhotoApp, AppType::PhotoApp}};

Task<> UnlockContent(ContentType content) {
  if (auto app = InstalledApps.find(content); app != InstalledApps.end()) {
    HideStory();
    auto cell = ContextOf<MainWindowContext>()->GetAppCellContext(app->second);
    if (cell && UINavigation::ContainsWindow(WindowName::Main)) co_await cell->InstallApp();
  }
  if (content == ContentType::Interior) GameLogic::Skin().ObtainBranch0Skin();
  GameLogic::Content().Unlock(content);
  if (content == ContentType::Roasting) ContextOf<WorldWindowContext>()->WorldCafes[0]->IsRoasteryMovable.Set(true);
}
}  // namespace

Task<> StoryManager::RunScript(StoryType type, const DataTable::Story& line) {
  if (type == StoryType::MainStory)
    for (auto& [content, row] : DataContainer::Instance()->ContentUnlockDict)
      if (row.UnlockCafeId == SceneControl::CurrentCafeIndex() && row.UnlockMainStoryIndex == line.StoryIndex)
        co_await UnlockContent(content);
  co_await RunEvent(line.Event);
}

// A story that was left goes on here.
Task<> StoryManager::RunCheckpointEvent(std::string name) {
  if (name == "WorldMap") co_await OpenWorldMap();
}

// A name that is not known is passed over: the story goes on.
Task<> StoryManager::RunEvent(std::string name) {
  const std::string terrain = "TerrainStage_";
  if (name.starts_with(terrain)) OpenTerrain(std::stoi(name.substr(terrain.size())));
  if (std::ranges::find(Scrolls, name, &ScrollStep::Event) != Scrolls.end()) {
    co_await ScrollDown(name);
    co_return;
  }
  auto event = Events.find(name);
  if (event == Events.end()) co_return;
  event->second.Begin();
  if (event->second.Finish) co_await event->second.Finish();
}
