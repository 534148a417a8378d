/*
 * Turns a mission row into a Guide: what must be unlocked, what to do, what to say if it cannot be
 * done, and which cafe it needs. StartOnboardingQuestGuide gets that record from GuideOf, then
 * either shows the toast or starts Follow as a routine. Follow goes back to the home window,
 * awaits the right cafe and calls Lead, which opens a window or focuses something on the floor.
 * Pointing at an element inside a window goes through Soon, as the window has to be there first.
 * While _guiding holds a routine, no second guide starts.
 */
#include "engine/scene/object_tree.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_profile_window_context.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/manager_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/photos/photo_buttons_context.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/system/setting_window_context.h"

// Takes the player from a mission of the first days to where it is done. The table at the end has a row for each type.

namespace {

using namespace QuestGuide;
using ContextControl::ToastSystemMessageAsTerm;
using Home = HomeWindowContext;
using Mission = DataTable::OnboardingQuest;

constexpr int MissionCafe = 1;  // in which the towers of the missions stand
constexpr double Glance = 2;    // seconds that a ring stays in a window

// When the window has come.
void Soon(Action point) { QuestManager::Instance()->After(Seconds(1), std::move(point)); }

// The lambda copies path, because callers pass a string built on the spot that is gone long before
// the second is over.
void PointSoonAt(const std::string& path, double seconds = Glance) {
  Soon([=] { PointAt(path, seconds); });
}

// ---- on the floor

void OpenColdBrew() {
  if (auto tower = Tower::GetAnyTower(TowerId::Dutch))
    tower->Focus(true);
  else
    Home::OpenTowerWindow();
}

// The box can be shown only where a RestTower stands, so without one the player is sent to build
// it.
void ShowCheeseOrBuild() {
  if (Tower::GetAll<RestTower>().empty())
    Home::OpenTowerWindow();
  else
    ShowCheese();
}

void ShowBarOrBuild() {
  if (Tower::GetAnyTower(TowerId::Drip))
    ShowBar();
  else
    Home::OpenTowerWindow();
}

// Does nothing if the current cafe has no showcase.
void FocusShowcase() {
  if (auto showcase = Showcase::Get(MainShowcaseOf(SceneControl::CurrentCafeIndex()))) showcase->Focus(true);
}

// Without workers there is nobody to touch, so hiring comes first and no toast is shown. Lazy ones
// are dropped from the local list before one is picked: of three workers with two lazy, the third
// gets the focus. If all are lazy none is focused, but the toast still appears.
void TickleWorker() {
  auto workers = Scenes::FindAll<WorkerMouse>();
  if (workers.empty()) {
    Home::OpenWorkerWindow();
    return;
  }
  std::erase_if(workers, [](auto worker) { return worker->State == MouseState::Lazy; });
  if (!workers.empty()) AnyOf(workers)->Focus(true);
  ToastSystemMessageAsTerm("UI/OnboardingQuest/Guide/MouseTouch/0");
}

// The first one that does not stand, else the first one that is too low.
void ShowTowerToUpgrade(const Mission& mission) {
  std::vector<Tower*> towers;
  for (int buildIndex : mission.Conditions) {
    auto& order = DataContainer::Instance()->BuildOrderDict.at(buildIndex);
    towers.push_back(Tower::GetTower(order.TowerIndex, order.TowerSubIndex));
  }
  // Has to come before the search for a low tower, which dereferences each pointer.
  if (std::ranges::count(towers, nullptr) > 0) {
    Home::OpenTowerWindow();
    return;
  }
  auto low = std::ranges::find_if(towers, [&](auto tower) { return tower->Model()->Level < mission.Condition_0; });
  if (low != towers.end()) (*low)->OnClickObject();
}

// ---- managers and the shop

bool FocusManager() {
  auto managers = ManagerMouse::GetAllManagerMice();
  if (managers.empty())
    ManagerWindowContext::OpenManagerPlacement();
  else
    AnyOf(managers)->Focus(true);
  return !managers.empty();
}

void TickleManager() {
  if (FocusManager()) ToastSystemMessageAsTerm("UI/OnboardingQuest/Guide/MouseTouch/1");
}

void OpenManagerGacha() { ShopGachaWindowContext::Open(GachaCategory::ManagerGacha); }
void OpenInteriorGacha() { ShopGachaWindowContext::Open(GachaCategory::InteriorGacha); }
void OpenFreeGems() { ShopWindowContext::Open(ShopCategory::Currency); }
void OpenDailyGift() { ShopWindowContext::Open(ShopCategory::Item); }

// ---- in the phone

void OpenAccountAt(const std::string& element) {
  // The setting window must be open before its context is asked for, and the account page before
  // the pointing is scheduled. OpenAccountAt("Logo") ends with a ring at
  // AccountSettings/Contents/Logo.
  PhoneApp::OpenWithPhone(AppType::Setting);
  ContextOf<SettingWindowContext>()->PressAccountSettingsButton();
  PointSoonAt("AccountSettings/Contents/" + element);
}

// Each step needs the one before: the cat book gives the context that opens the profile, and the
// profile then gives the context returned here. Callers use the reference at once and do not keep
// it.
CatBookProfileWindowContext& OpenCatProfile() {
  Home::OpenCatBook();
  ContextOf<CatBookWindowContext>()->OpenCatBookProfile(CatId::Drizzle);
  return *ContextOf<CatBookProfileWindowContext>();
}

// Below a cell that the profile finds, if it is still open then.
void PointSoonInProfile(SceneObject* (CatBookProfileWindowContext::*findCell)() const, const std::string& name) {
  // The cell is looked up when the second is over, not when this is called, since opening the
  // profile and scrolling come just before. findCell and name are copied into the lambda for that
  // reason.
  Soon([=] {
    // The player may have closed the profile within that second, and its context is dereferenced
    // below.
    if (!UINavigation::IsCurrent(WindowName::CatBookProfile)) return;
    auto cell = std::invoke(findCell, ContextOf<CatBookProfileWindowContext>());
    // Either the cell or the element may be missing; then no ring is drawn.
    if (auto element = cell ? ObjectFiles::FindBelow(cell->Children(), name) : nullptr)
      ContextControl::PointAt(*element, Glance);
  });
}

// Also the guide for special orders, which are found among the posts.
void ShowCatPosts() { OpenCatProfile().ScrollToFirstFeed(); }

void ShowCatLike() {
  ShowCatPosts();
  PointSoonInProfile(&CatBookProfileWindowContext::GetFirstFeedCellTransform, "Like");
}

void ShowCatStory() {
  OpenCatProfile().SelectStory();
  PointSoonInProfile(&CatBookProfileWindowContext::GetStoryTapFirstFeedTransform, "Tale");
}

void OpenCamera() { PhoneApp::OpenWithPhone(AppType::Photo); }

void OpenPhotoFeedAt(const std::string& element) {
  HomePartOf<PhotoButtonsContext>()->OpenPhotoAppFeed();
  PointSoonAt("PhotoApp/FeedView/" + element);
}

// ---- elsewhere

void GoToRoastery() { SceneControl::ChangeToRoasteryScene(); }
void GoToPackaging() { RoastHomeWindowContext::MoveToPackaging(); }

// ---- why a guide cannot begin: the term that says so, or none

const char* NoSuddenQuest() {
  return QuestManager::Instance()->HasSuddenQuest() ? nullptr : ScriptTerms::UI_Guide_Warning::NoSuddenQuest;
}
const char* NoLazyWorker() { return LazyWorkers().empty() ? ScriptTerms::UI_Guide_Warning::NoSlackOffWorker : nullptr; }
const char* NoRenovation() {
  return GameLogic::Cafe().DidPrestigeAtLeastOnce() ? nullptr : ScriptTerms::UI_OnboardingQuest_Guide::InteriorGacha;
}

// ---- the guides

// The first cafe has no boxes, and its coffee does not count.
enum class Place { Here, NotFirstCafe, MissionCafe };

// Content is checked first, then Hindrance, then Lead. A Guide with none of them does nothing.
struct Guide {
  std::optional<ContentType> Content;  // that has to be open
  Action Lead;                         // from the home screen
  const char* Hindrance = nullptr;     // is told in its place, and the missions stay open
  Place Where = Place::Here;
};

// While cafe 2 is not in the save, the record carries no Content, so the player gets the
// explanation and the check for unlocked content is passed over.
Guide RecipeGuide() {
  constexpr int teachingCafe = 2;
  if (!Saved::Cafes()->CafeModelDict.Has(teachingCafe))
    return {.Hindrance = ScriptTerms::UI_OnboardingQuest_Guide::UpgradeRecipe};
  return {ContentType::RecipeUpgrade, Home::OpenRecipe};
}

// Builds the record at the moment of asking. Calls such as NoSuddenQuest() in the chosen row run
// at once, so a hindrance reflects the state before any travel, while Lead is merely stored for
// Follow.
Guide GuideOf(const Mission& mission) {
  using enum OnboardingMission;
  using Content = ContentType;
  switch (mission.QuestType) {
      // clang-format off
    case CatbookLike:        return {Content::CatBook, ShowCatLike};
    case ChangeSignBoard:    return {Content::Logo, [] { OpenAccountAt("Logo"); }};
    case ClearSuddenQuest:   return {Content::SuddenQuest, ShowSuddenQuest, NoSuddenQuest()};
    case DoBeanPackaging:    return {Content::Roasting, GoToPackaging};
    case DoLogin:            return {{}, [] { OpenAccountAt("SignIn"); }};
    case DoRoasting:         return {Content::Roasting, GoToRoastery};
    case DoSpecialOrder:     return {Content::CatBook, ShowCatPosts};
    case GetDutch:           return {Content::OfflineReward, OpenColdBrew};
    case GetFreeGem:         return {Content::Shop, OpenFreeGems};
    case GetFreePresent:     return {Content::Shop, OpenDailyGift};
    case GetMagician:        return {Content::Cheese, ShowCheeseBox, {}, Place::NotFirstCafe};
    case GetManager:         return {Content::Manager, OpenManagerGacha};
    // Has no place to lead to, so the toast is the whole guide.
    case GetMedal:           return {{}, {}, ScriptTerms::UI_PhotoApp_BranchInfo::MedalInfoDesc};
    case GetMouseCoin:       return {{}, ShowCheeseOrBuild};
    case GetTipBox:          return {Content::TipBox, ShowTipBox, {}, Place::NotFirstCafe};
    case HireWorker:         return {Content::Staffing, ShowHiring};
    case InteriorGacha:      return {{}, OpenInteriorGacha, NoRenovation()};
    case MakeDrip:           return {{}, ShowBarOrBuild, {}, Place::NotFirstCafe};
    case ManagerGacha:       return {Content::Manager, OpenManagerGacha};
    case PhotoAppLike:       return {Content::PhotoAppFeed, [] { OpenPhotoFeedAt("Feed/Like"); }};
    // Stays for Moment instead of the default Glance.
    case OpenNewCafe:        return {{}, [] { PointSoonAt("Home/WorldButton", Moment); }};
    case PlayManager:        return {Content::Manager, TickleManager};
    case PlayWorker:         return {Content::Staffing, TickleWorker};
    case PutManager:         return {Content::Manager, ManagerWindowContext::OpenManagerPlacement};
    case SetShowcase:        return {Content::Showcase, FocusShowcase, {}, Place::NotFirstCafe};
    case SharePhoto:
    case TakePhotoAny:       return {Content::Photo, OpenCamera};
    case TouchManagerButton: return {Content::Manager, FocusManager};
    case UpgradeManager:     return {Content::Manager, Home::OpenManagerList};
    // The lambda keeps a reference to the row and runs after the travel, so the row must outlive
    // the routine. Conditions are read at that time.
    case UpgradeManyTower:   return {{}, [&mission] { ShowTowerToUpgrade(mission); }, {}, Place::MissionCafe};
    case UpgradeRecipe:      return RecipeGuide();
    case UploadPhotoAppFeed: return {Content::PhotoAppFeed, [] { OpenPhotoFeedAt("Bottom/New"); }};
    case WakeUpWorker:       return {Content::Staffing, ShowLazyWorkers, NoLazyWorker()};
    case WatchSpecialStory:  return {Content::CatBook, ShowCatStory};
      // clang-format on
  }
  return {};
}

// Takes the Guide by value, because the routine goes on after StartOnboardingQuestGuide has
// returned and its local record is gone.
Task<> Follow(Guide guide) {
  UINavigation::PopUntil(WindowName::Home);
  int here = SceneControl::CurrentCafeIndex();
  // From cafe 0, a guide with NotFirstCafe goes to cafe 1; from cafe 3 it stays there. One with
  // Place::MissionCafe goes to cafe 1 from either. The plain MissionCafe below is the index, not
  // the enumerator.
  bool mustTravel = guide.Where == Place::MissionCafe || (guide.Where == Place::NotFirstCafe && here == 0);
  // Lead is skipped if the cafe was not reached, since it would act on the wrong floor.
  if (co_await Reach(mustTravel ? MissionCafe : here)) guide.Lead();
}

}  // namespace

void QuestManager::StartOnboardingQuestGuide(const Mission& mission) {
  // The order matters: BeginGuideCoolDown comes last, so a tap on a cleared mission or during a
  // running guide does not call it.
  if (IsOnboardingQuestMissionCleared(mission.QuestIndex) || _guiding || !BeginGuideCoolDown()) return;
  auto guide = GuideOf(mission);
  // Locked content ends the matter before a hindrance is told, so a toast about a missing lazy
  // worker cannot appear while staffing is still locked.
  if (guide.Content && !CheckUnlocked(*guide.Content)) return;
  if (guide.Hindrance)
    ToastSystemMessageAsTerm(guide.Hindrance);
  else if (guide.Lead)
    _guiding = StartRoutine(Follow(guide));
}
