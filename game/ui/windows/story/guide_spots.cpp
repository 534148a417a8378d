/*
 * Holds the table of guide spots and the functions its rows refer to: places on the floor and what
 * a tap does. A row gives name, path, click, whether the story shows again, place and size, in
 * that order, and trailing fields may be left out. GuideSpot::Find looks a row up by name, Prepare
 * opens the windows it needs, and FindBelow walks its path inside the window. Click functions work
 * on the windows that are open when the tap comes, so several first bring the window stack into
 * the state they need.
 */
#include "game/ui/windows/story/guide_spots.h"

#include "engine/scene/object_tree.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/components/click_commands.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"

namespace {
constexpr bool kAgain = true;
// A null function pointer, unlike Nothing, which can be called and does nothing. Code that runs a
// click has to test for it.
constexpr void (*NotYet)() = nullptr;
constexpr vec2 kWholeScreen{9900};

// ---- places on the floor

std::optional<vec3> Over(const Component* thing, float height = 3) {
  // A seat or tower that isn't there gives no place instead of a wrong one. Otherwise the point
  // lies above the thing: (2, 0, 5) with height 3 gives (2, 3, 5).
  if (!thing) return {};
  return thing->Object().Position() + vec3(0, height, 0);
}
// Looked up at each call, because the seat depends on the cafe the player is in.
TowerSpace* SeatOfBar() { return TowerSpace::GetTowerSeat(SeatOfDripTower(SceneControl::CurrentCafeIndex())); }
std::optional<vec3> BarSeat() { return Over(SeatOfBar()); }
std::optional<vec3> FirstSeat() { return Over(TowerSpace::GetTowerSeat(0)); }
std::optional<vec3> Bar() { return Over(DripTower::Get()); }
std::optional<vec3> ShotMachine() { return Over(Tower::GetAnyTower(TowerId::ShotMachine), 6); }
// A fixed point: no guest is looked up, so this place exists even in an empty cafe.
std::optional<vec3> Guest() { return vec3(0, 8, 20); }
std::optional<vec3> Tips() {
  auto box = CafeSceneManager::Instance()->Find("Boxes/TipBox");
  return box ? std::optional(box->Position() + vec3(0, 2, 0)) : std::nullopt;
}

// ---- what a tap does

void Nothing() {}  // the story goes on

// Turns a method of a window context into a plain function without arguments, as a row needs. The
// lambda is there only to deduce the class T from the type of Method; the context is fetched when
// the tap comes. A method inherited from a base class would deduce the base, not the window's own
// class.
template <auto Method>
void Call() {
  [&]<class T>(void (T::*)()) { (ContextOf<T>().get()->*Method)(); }(Method);
}

// Pops to the main window before asking it for the app's cell. Without that cell nothing opens,
// but the windows above are closed all the same.
template <AppType Type>
void OpenApp() {
  UINavigation::PopUntil(WindowName::Main);
  if (auto app = ContextOf<MainWindowContext>()->GetAppCellContext(Type)) app->OpenApp();
}

void TapBar() {
  auto seat = SeatOfBar();
  // Before the bar is built the tap goes to the empty seat, afterwards to the tower standing on
  // it.
  if (seat->Tower)
    seat->Tower->OnClickObject();
  else
    seat->OnClickObject();
  // Comes after the tap, so that windows it opened are closed as well.
  UINavigation::PopAll();
}
void Brew() {
  auto bar = DripTower::Get();
  if (!bar) return;
  bar->CheckFocusInterrupted();
  // A bar that isn't cooking has no sale to wait for, so the story is not paused.
  if (!bar->IsCooking) return;
  StoryManager::Instance()->PauseStory();  // until the coffee is sold
  if (auto camera = CameraManager::Instance()->GetCamera(CameraType::Main))
    CameraManager::Instance()->Move(camera->Object().Position() + camera->Object().Forward() * 10.f, 5);
}
void OpenMenuTowers() {
  OpenApp<AppType::Facility>();
  ContextOf<ConstructWindowContext>()->SelectMenuTowerLayout();
}
void HireMouse() {
  // Hires from the first cell, the one that the path of PhoneStaffingHire reaches with #0. An
  // empty list hires nobody, yet the story is still ended below.
  if (auto& cells = ContextOf<WorkerWindowContext>()->WorkerCells; cells.Count() > 0) cells[0]->AddWorker();
  StoryManager::Instance()->KillStory(true, true);
}
void ChooseShotMachine() {
  // Takes the first cell for the shot machine, as the path of PhoneShotMachine does with #0. The
  // order of the menu towers therefore matters here.
  auto& cells = ContextOf<ConstructWindowContext>()->MenuCell;
  if (cells.Count() > 0) cells[0]->SelectConstructTower();
  ContextOf<UnderConstructionWindowContext>()->IsConstructTower.Set(false);
}
void BuildOnFirstSeat() {
  // Seat 0 is also the one that FirstSeat points at. The two have to agree, or the guide would
  // mark one seat and the tap use another.
  TowerSpace::GetTowerSeat(0)->OnClickObject();
  UINavigation::PopAll();
}
void CollectQuestReward() {
  UINavigation::PopAll();
  // PopAll has closed the story's window too, so it is pushed again before the reward is
  // collected; the row for MainQuestReward doesn't ask for the story to be shown again.
  UINavigation::Push(WindowName::Story);
  MainQuestContext::Shared()->CollectMainQuestItem();
}
void PressMakeOrder() {
  UINavigation::PopUntil(WindowName::FocusMode);
  ContextOf<FocusModeWindowContext>()->PressMakeOrderButton();
}
void ExplainFame() {
  // Uses the path of the FameMedal row, so the tooltip belongs to the very element the guide
  // points at. The row and the home window have to exist; a missing element or tooltip just means
  // that nothing is shown.
  auto fame = GuideSpot::Find("FameMedal")->FindBelow(UIWindow::Get(WindowName::Home)->Object());
  if (auto tooltip = fame ? fame->Get<TooltipClickCommand>() : nullptr) tooltip->Invoke();
}
void PhotographShotMachine() {
  if (auto tower = Tower::GetAnyTower(TowerId::ShotMachine)) GameLogic::Photo().SelectPhotoTarget(*tower);
}
// Needs a tower in focus: its context does the upgrade.
void LevelUpFocusedTower() { ContextOf<FocusModeWindowContext>()->TowerFocusContext.Get()->LevelUp(); }
void LeaveFocusMode() {
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  UINavigation::PopAll();
}
void GoBackOnPhone() {
  // The story's window may lie on top of the page to leave. With Main, Recipe and Story open, the
  // first pop removes Story and the second Recipe; with just Main and Recipe, only the second pop
  // runs.
  if (UINavigation::IsCurrent(WindowName::Story)) UINavigation::Pop();
  UINavigation::Pop();
}
Task<> TravelToSecondCafe() {
  StoryManager::Instance()->PauseStory();  // it goes on there
  // Cafe indexes start at 0, so 1 is the second. The story is resumed here only if the change of
  // scene fails.
  if (!co_await SceneControl::ChangeToCafeScene(1)) StoryManager::Instance()->ResumeStory(false, true);
}
// The routine is started on StoryManager, under a name, rather than on a window that may close
// during the journey.
void MoveToSecondCafe() { StoryManager::Instance()->StartRoutine("Travel", TravelToSecondCafe()); }
void ConfirmReward() {
  UINavigation::PopUntil(WindowName::ReceiveItem);
  ContextOf<ReceiveItemWindowContext>()->OnClickConfirm();
}

// clang-format off
const std::vector<GuideSpot> kSpots = {
    {"UpgradeButton", "Home/UpgradeButton", Call<&HomeWindowContext::UpgradeTower>},
    {"Drip", "", TapBar, kAgain, BarSeat},
    {"DripSell", "", Nothing},
    {"Showcase", "", Nothing},
    {"WorldMap", "Home/WorldButton", Call<&HomeWindowContext::OpenWorldMap>, kAgain},
    {"Phone", "Home/PhoneButton", Call<&HomeWindowContext::OpenPhone>, kAgain},
    {"PhoneFacility", "Main/Layout/Layout/#0", OpenMenuTowers, kAgain},
    {"PhoneShotMachine", "Construct/Scroll View - Menu/Layout/#0/ButtonSpace", ChooseShotMachine, kAgain},
    {"MainQuestReward", "Home/MainQuest/QuestComplete", CollectQuestReward},
    {"Brewing", "", Brew, false, Bar},
    {"ShotMachineInstall", "", BuildOnFirstSeat, kAgain, FirstSeat},
    {"ShotMachine", "", PhotographShotMachine, false, ShotMachine, vec2(200)},
    {"TipBox", "", NotYet, kAgain, Tips, {500, 700}},
    {"TipBoxAdButton", "TipBox/AdButton", NotYet, kAgain},
    {"CheeseBox", "Home/LeftButtonLayout/CheeseBox", NotYet, kAgain},
    {"CheeseBoxAdButton", "CheeseBox/AdButton", NotYet},
    {"PhoneRecipe", "Main/Layout/Layout/#2", NotYet, kAgain},
    {"PhoneRecipeGet", "Recipe/Scroll View/Layout/#0/Space", NotYet, kAgain},
    {"PhoneDonut", "Recipe/Scroll View/Layout/#0/Space", Nothing},
    {"FameMedal", "Home/Fame", ExplainFame},
    {"FocusUpgradeButton", "FocusMode/LevelUp", LevelUpFocusedTower},
    {"PhoneCatBook", "Main/Layout/Layout/#3", NotYet, kAgain},
    {"PhoneCatBookFirstCat", "CatBook/Scroll View/Content/#0", NotYet, kAgain},
    {"PhoneCatBookFeed", "CatBookProfile/Scroll View - Timeline/Timeline/#0", Nothing},
    {"PhoneCatBookStory", "CatBookProfile/StoryButton", Nothing},
    {"PhoneStaffing", "Main/Layout/Layout/#1", OpenApp<AppType::Staffing>, kAgain},
    {"PhoneStaffingHire", "Worker/Scroll View/Layout/#0/ButtonSpace", HireMouse},
    {"FocusModeExit", "FocusMode/Leave", LeaveFocusMode, kAgain},
    {"DutchInfo", "OfflineReward/Rewards", Nothing},
    {"PhoneRecipeMenu", "Recipe/TutorialBox", Nothing},
    {"MakeOrderButton", "FocusMode/MakeOrder", PressMakeOrder, kAgain},
    {"MakeOrderLayout", "MakeOrder/MakeOrder/Info", Nothing},
    {"PhoneMastery", "Main/Layout/Layout/#6", NotYet, kAgain},
    {"HomeRoastery", "Home/RoasteryButton", NotYet},
    {"RoastingSelectBean", "RoastHome/RoasteryStatus/Roasting/StartButton", NotYet},
    {"RoastingStart", "BeanSelect/StartButton", NotYet},
    {"RoastingProbability", "Roasting/RoastingProbability", Nothing},
    {"RoastingOrStop", "Roasting/Panel/Buttons", Nothing},
    {"RoastingMore", "Roasting/Panel/Buttons/#1", NotYet},
    {"RoastingGet", "Roasting/Panel/Buttons/#0", NotYet, kAgain},
    {"WorldMapCafe1", "World/Scroll View/Content/#1/MoveButton", MoveToSecondCafe},
    {"DripCoffeeBean", "HandDrip/Panel", Nothing},
    {"PhoneBeanCard", "Main/Layout/Layout/#5", NotYet, kAgain},
    {"PhoneBeanCardSelect", "BeanCard/Scroll View/Content", NotYet, kAgain},
    {"PhoneBeanCardOverall", "BeanCard/CoreFlavors/BeanStat/Overall", Nothing},
    {"PhoneBeanCardSkill", "BeanCard/Skills", Nothing},
    {"PurchaseCafe", "WorldMap/PurchaseCafe", NotYet},
    {"PhoneRecipeInfo", "Recipe/Scroll View/Layout/#1", NotYet, kAgain},
    {"PhoneRecipeUpgrade", "RecipeInfo/Contents/Button", NotYet, kAgain},
    {"PhoneRecipeUpgradeCondition", "RecipeUpgrade/Conditions", Nothing},
    {"PhoneRecipeUpgradeButton", "RecipeUpgrade/Contents/Button", Nothing},
    {"PhoneBack", "Phone/MainButton", GoBackOnPhone, kAgain},
    {"PhoneRecipeUpgradeBonus", "RecipeInfo/UpgradeIncomeBonusGuideArea", Nothing},
    {"PhoneShop", "", Nothing, false, {}, kWholeScreen},
    {"PhoneManager", "Main/Layout/Layout/#7", NotYet, kAgain},
    {"PhoneManagerPlace", "Manager/Buttons/#1", NotYet},
    {"PhoneManagerCafe1", "ManagerPlacementList/Scroll View/Content/#0", NotYet, kAgain},
    {"PhoneManagerSlot", "ManagerPlacement/Skill/Layout/#0/#0", NotYet, kAgain},
    {"ManagerChooseList", "ManagerChoose/Panel", Nothing},
    {"ManagerChoosePatisserie", "ManagerChoose/Panel/Scroll View/Content/#0", NotYet},
    {"ManagerChooseConfirm", "ManagerChoose/Confirm", NotYet, kAgain},
    {"ManagerSkill", "ManagerFocus/Contents/Content/#0", NotYet, kAgain},
    {"PhoneManagerPatisserie", "ManagerList/Scroll View/Layout", NotYet, kAgain},
    {"PhoneManagerLevelUpInfo", "ManagerInfo/Info/LevelInfoGuide", Nothing},
    {"PhoneManagerSkillInfo", "ManagerInfo/Info/SkillInfoGuide", Nothing},
    {"PhoneManagerUniqueAct", "ManagerInfo/TabButtons/#0/#0/#1", NotYet},
    {"PhoneManagerSkill", "ManagerInfo/TabButtons/#0/#1/#1", NotYet},
    {"PhonePhotoApp", "Main/Layout/Layout/#4", NotYet, kAgain},
    {"PhonePhotoAppUserLevel", "PhotoApp/ProfileView/UserInfo/TutorialGuideArea", Nothing},
    {"PhonePhotoAppNewFeed", "PhotoApp/FeedView/Buttons/#1/TutorialGuideArea", NotYet, kAgain},
    {"CameraPhotoApp", "Photo/PhotoAppButton/ButtonImage", NotYet, kAgain},
    {"CameraTakeAPhoto", "Photo/CenterButton/TakeAPhotoImage", NotYet, kAgain},
    {"PhonePhotoAppNewFeedMood", "PhotoAppNewFeed/Adjective/TutorialGuideArea", Nothing},
    {"PhonePhotoAppCafe1", "PhotoApp/ProfileView/CafeList/Content/#0", NotYet, kAgain},
    {"PhonePhotoAppCafeInfo", "PhotoApp/ProfileView/Cafe/Image/TutorialGuideArea", Nothing},
    {"Gacha", "Home/RightTopButtonLayout/ShopGachaButton", NotYet, kAgain},
    {"GachaStart", "ShopGacha/GachaStart", NotYet},
    {"BeforeDrip", "RoastHome/BeforeCafeButton", NotYet},
    {"ShopStorage", "Shop/StorageButton", NotYet, kAgain},
    {"VisitorCat", "", Nothing, false, Guest, {1000, 500}},
    {"BeanPackaging", "RoastHome/PackagingButton", NotYet},
    {"OpenBeanPackaging", "RoastHome/CoffeeBeanPackaging/IdleButton", NotYet, kAgain},
    {"BeanCardSelectArea", "BeanPackaging/SelectedCardPanel/CardLayout", NotYet, kAgain},
    {"BeanCardSelect", "BeanPackaging/CardListPanel/List/Content", NotYet, kAgain},
    {"BeanPackagingFlavor", "BeanPackaging/Flavor/FlavorLayout", Nothing},
    {"BeanCardRecommend", "BeanPackaging/CardListPanel/RecommendButton", Nothing},
    {"BeanCardSelectConfirm", "BeanPackaging/CardListPanel/SelectButton", NotYet, kAgain},
    {"BeanPackagingCenterButton", "BeanPackaging/SelectedCardPanel/StartButton", NotYet, kAgain},
    {"ReceiveConfirm", "ReceiveItem/Confirm", ConfirmReward, kAgain},
    {"AssetLayout", "BeanPackaging/AssetLayout", Nothing},
    {"ShowcaseMenuList", "Showcase/Main/MenuSpace", Nothing},
    {"ShowcaseLevelUp", "Showcase/Main/LevelSpace", Nothing},
    {"ShowcaseSynergy", "Showcase/SynergyPreview", Nothing},
    {"SkinTypeButtons", "Skin/SkinTypeButtons", Nothing},
    {"InteriorWallpaperTypeButton", "Skin/SkinTypeButtons", NotYet, kAgain},
    {"InteriorWallpaperSelect", "Skin/SkinPanel", NotYet, kAgain},
    {"SkinSelectedSpace", "Skin/SkinSelectedSpace", Nothing},
    {"SkinPanel", "Skin/SkinPanel", Nothing},
    {"WorkerSkinSelect", "Skin/SkinPanel", NotYet, kAgain},
    {"FittingRoomWorker", "", Nothing},
    {"WorkerSkinFittingRoom", "", Nothing},
    {"WorkerSkinMenuTowerSelect", "Skin/SkinTypeButtons", NotYet, kAgain},
    {"SelectNonSelectedWorkerSkin", "Skin/SkinPanel", NotYet, kAgain},
    {"CashierObject", "", Nothing},
    {"Prestige", "WorldMap/Prestige", NotYet, kAgain},
};
// clang-format on
}  // namespace

const std::vector<GuideSpot>& GuideSpot::All() { return kSpots; }
const GuideSpot* GuideSpot::Find(const std::string& name) {
  // Names are compared exactly and the first match is returned. The pointer stays valid, because
  // the table is const and never grows.
  auto spot = std::ranges::find(kSpots, name, &GuideSpot::Name);
  return spot == kSpots.end() ? nullptr : &*spot;
}

void GuideSpot::Prepare() const {
  // Recognises the brewing spot by its click function. Only the Brewing row uses Brew; another row
  // that did would be prepared the same way.
  bool isBrewing = Click == Brew;
  if (isBrewing && DripTower::Get()) {
    UINavigation::PopAll();
    UINavigation::Push(WindowName::InGame);
    // Cooking is allowed before the guide opens, because Brew pauses the story only if the bar is
    // cooking.
    DripTower::Get()->SetCookable(true);
  } else if (Window() == WindowName::Home && !UINavigation::ContainsWindow(WindowName::Home)) {
    UINavigation::PopAll();
    UINavigation::OpenHome();
  }
  // Comes last in every case, so that the story's window ends up on top.
  UINavigation::Push(WindowName::Story);
}

// The first step of the path is the window: Home/Fame gives Home.
std::optional<WindowName> GuideSpot::Window() const { return ParseEnum<WindowName>(Path.substr(0, Path.find('/'))); }

SceneObject* GuideSpot::FindBelow(SceneObject& window) const {
  // Follows the steps after the window's name. In Main/Layout/Layout/#2 the second Layout is
  // searched below the first, because each search starts from the children of the object found so
  // far, and #2 then takes a child by number. What follows a # has to start with a number, or
  // std::stoi throws. A step that finds nothing ends the walk with null.
  auto object = &window;
  std::istringstream steps(Path.substr(Path.find('/') + 1));
  for (std::string step; object && std::getline(steps, step, '/');)
    object =
        step[0] == '#' ? object->Child(std::stoi(step.substr(1))) : ObjectFiles::FindBelow(object->Children(), step);
  return object;
}
