/*
 * Ties the manager and draw windows to the home screen, the phone, stories and missions, through
 * declarations that name a function to run for each spot or mission. The functions keep no state:
 * they look up the window context when they are called, and several first pop the navigation back
 * to the window they act on. Together the guide steps lead from opening the draws through a free
 * draw, the first cafe and desk and the choice of a manager to using a skill. Paths in the
 * declarations and the cells clicked in the functions have to agree.
 */
#include "game/data/tables/manager_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/manager_choose_window_context.h"
#include "game/ui/windows/managers/manager_focus_window_context.h"
#include "game/ui/windows/managers/manager_info_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

// The entry points to managers and draws: the app, badge, home button, and the spots that stories point at.

class ShopGachaButtonContext : public HomePartContext {
 public:
  Property<bool> HasTicket;

  void OpenShopGacha() { UINavigation::Push(WindowName::ShopGacha, {.HidesBefore = true}); }

 private:
  void Refresh() override {
    // One ticket of either kind is enough.
    HasTicket.Set(Item::HasEnough({ItemType::NormalGachaTicket, 1}) ||
                  Item::HasEnough({ItemType::SpecialGachaTicket, 1}));
  }
};
FIELDS(ShopGachaButtonContext, HasTicket, OpenShopGacha)

namespace {

// A manager can be promoted.
class ManagerNotificationContext : public NotificationContext {
  // While managers are locked the badge stays dark, and the list is not asked at all.
  bool IsLit() override { return IsUnlocked(ContentType::Manager) && ManagerListWindowContext::HasNotification(); }
  RedDotCauses DependsOn() override { return {SaveDataName::ManagerData}; }
};

void ShowAllManagers() { ContextOf<ManagerWindowContext>()->OnClickManagement(); }

// ---- the first draw

void OpenDraws() {
  // Back to Home first, so that the draws open directly above it and not above whatever the player
  // had open.
  UINavigation::PopUntil(WindowName::Home);
  ShopGachaWindowContext::Open(GachaCategory::ManagerGacha);
}

// The story may have been resumed at this line.
void EnsureDrawsAreOpen() {
  // In the usual course OpenDraws has already opened the window, and it is left as it is.
  if (UINavigation::ContainsWindow(WindowName::ShopGacha)) return;
  // Rebuilds what the earlier steps leave behind: Home, the draws above it, and the free offer
  // that the story event ManagerGachaCostFree otherwise makes.
  UINavigation::PopAll();
  UINavigation::OpenHome();
  ShopGachaWindowContext::Open(GachaCategory::ManagerGacha);
  ShopGachaWindowContext::OfferFreeDraw();
}

// The story continues in the cafe.
void DrawForFree() {
  // The story is held before anything else, so that it does not run on during the draw; the shop
  // window goes before the pick starts.
  StoryManager::Instance()->PauseStory();
  UINavigation::PopWhile(WindowName::ShopGacha);
  RandomPickManager::Instance()->ManagerRandomPick(true, 1);
}

// ---- the first desk

template <class Cell>
std::shared_ptr<Cell> FirstOf(const Collection<Cell>& cells) {
  // An empty list gives null, and the callers then skip the click.
  return cells.Count() > 0 ? cells[0] : nullptr;
}

void OpenFirstCafe() {
  // Closes what lies above the list, since the click is meant for a cell of that window.
  UINavigation::PopUntil(WindowName::ManagerPlacementList);
  if (auto cafe = FirstOf(ContextOf<ManagerPlacementListWindowContext>()->Cells)) cafe->OnClickInPlacementList();
}

void OpenFirstDesk() {
  UINavigation::PopUntil(WindowName::ManagerPlacement);
  if (auto desk = FirstOf(ContextOf<ManagerPlacementWindowContext>()->Managers)) desk->OnClickInPlacement();
}

void PutCrumbFirst() {
  auto& cells = ContextOf<ManagerChooseWindowContext>()->Managers;
  // With Crumb at 3, the cells at 0 to 2 move down by one. Without Crumb in the list the order
  // stays. The move lasts only until SetSelectedManager rebuilds and sorts the list.
  for (int i = 0; i < cells.Count(); i++)
    if (cells[i]->ManagerIndex == ManagerId::Crumb) cells.Move(i, 0);
}

void SelectFirstManager() {
  // Takes whoever is first, so this is Crumb only because PutCrumbFirst ran for the spot before.
  if (auto cell = FirstOf(ContextOf<ManagerChooseWindowContext>()->Managers)) cell->OnClickInChooseManager();
}

void ConfirmChoice() {
  // OnClickChoose ignores the click unless its window is the current one, so anything above must
  // be closed first.
  UINavigation::PopUntil(WindowName::ManagerChoose);
  ContextOf<ManagerChooseWindowContext>()->OnClickChoose();
}

void UseSkill() {
  UINavigation::PopUntil(WindowName::ManagerFocus);
  if (auto skill = FirstOf(ContextOf<ManagerFocusWindowContext>()->Cells)) skill->OnClick();
}

void OpenCrumb() {
  UINavigation::PopUntil(WindowName::ManagerList);
  // Looked up by index and not by position, as the place in this list is not arranged beforehand.
  if (auto cell = ContextOf<ManagerListWindowContext>()->CellOf(ManagerId::Crumb)) cell->OnClickInManagerList();
}

// ---- missions

void OpenManagerDraws() { ShopGachaWindowContext::Open(GachaCategory::ManagerGacha); }
void OpenInteriorDraws() { ShopGachaWindowContext::Open(GachaCategory::InteriorGacha); }
std::string NoRenovation() {
  // Gives the reason why the mission cannot be followed yet, which holds until the first prestige.
  return GameLogic::Cafe().DidPrestigeAtLeastOnce() ? ""
                                                    : ScriptLocalization::UI_OnboardingQuest_Guide::InteriorGacha();
}

}  // namespace

ANNOUNCE(Badge::Of<ManagerNotificationContext>(BadgeType::Manager, Badge::AlsoOnPhoneButton));
// OnOpen makes the app go straight on to the management of all managers.
ANNOUNCE(PhoneApp{.Type = AppType::Manager,
                  .Content = ContentType::Manager,
                  .Window = WindowName::Manager,
                  .Badge = BadgeType::Manager,
                  .OnOpen = ShowAllManagers});
ANNOUNCE(HomePart{
    .Layout = "shop_gacha_button", .Place = HomePlace::RightTop, .Order = 20, .Content = ContentType::Manager});

// The click is run by OpenDraws and not by the button itself, so the window stack is the same each
// time.
ANNOUNCE(GuideSpot{
    .Type = GuideType::Gacha, .Path = "Home/ShopGachaButton", .Click = OpenDraws, .ShowsStoryAgain = true});
// Does not ask for the story to show again, unlike the spot above: DrawForFree has just paused it.
ANNOUNCE(GuideSpot{.Type = GuideType::GachaStart,
                   .Path = "ShopGacha/Draws/#0/Buy",
                   .SetUp = EnsureDrawsAreOpen,
                   .Click = DrawForFree});

ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneManager, AppType::Manager));
// The context is looked up inside the lambda, at the click, because the window need not exist when
// this is declared.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerPlace,
                   .Path = "Manager/Buttons/Placement",
                   .Click = [] { ContextOf<ManagerWindowContext>()->OnClickPlacement(); },
                   .ShowsStoryAgain = true});
// The #0 in the path and FirstOf in OpenFirstCafe mean the same cell; change them together.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerCafe1,
                   .Path = "ManagerPlacementList/Cafes/#0",
                   .Click = OpenFirstCafe,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerSlot,
                   .Path = "ManagerPlacement/Desks/#0",
                   .Click = OpenFirstDesk,
                   .ShowsStoryAgain = true});
// The list is reordered before this spot is looked up, which also prepares #0 for the next one.
ANNOUNCE(GuideSpot{.Type = GuideType::ManagerChooseList, .Path = "ManagerChoose/Panel", .BeforeLookUp = PutCrumbFirst});
ANNOUNCE(GuideSpot{
    .Type = GuideType::ManagerChoosePatisserie, .Path = "ManagerChoose/Candidates/#0", .Click = SelectFirstManager});
ANNOUNCE(GuideSpot{.Type = GuideType::ManagerChooseConfirm,
                   .Path = "ManagerChoose/Confirm",
                   .Click = ConfirmChoice,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{
    .Type = GuideType::ManagerSkill, .Path = "ManagerFocus/Skills/#0", .Click = UseSkill, .ShowsStoryAgain = true});

// The cell is found by its manager, so the spot holds wherever Crumb stands in the list. OpenCrumb
// must pick the same one.
ANNOUNCE(GuideSpot{
    .Type = GuideType::PhoneManagerPatisserie,
    .Path = "ManagerList/Layout",
    .Cell = CellOf<ManagerListCellContext>([](auto& cell) { return cell.ManagerIndex == ManagerId::Crumb; }),
    .Click = OpenCrumb,
    .ShowsStoryAgain = true});
// This spot and the next have no click of their own; they only point at a part of the window.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerLevelUpInfo, .Path = "ManagerInfo/LevelInfoGuide"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerSkillInfo, .Path = "ManagerInfo/SkillInfoGuide"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerUniqueAct, .Path = "ManagerInfo/TabButtons/UniqueAct", .Click = [] {
                     ContextOf<ManagerInfoWindowContext>()->OnClickUniqueActTab();
                   }});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneManagerSkill, .Path = "ManagerInfo/TabButtons/Skill", .Click = [] {
                     ContextOf<ManagerInfoWindowContext>()->OnClickSkillTab();
                   }});

// The same offer that EnsureDrawsAreOpen repeats for a resumed story.
ANNOUNCE(StoryEvent{"ManagerGachaCostFree", ShopGachaWindowContext::OfferFreeDraw});
// The list is addressed by its path in the layout, so renaming a node there means changing it
// here.
ANNOUNCE(StoryEvent{.Name = "ManagerListScrollDown", .ListMoves = {{"ManagerList/Contents/Scroll View", 2850}}});

ANNOUNCE(MissionWay{.Type = OnboardingMission::GetManager, .Content = ContentType::Manager, .Lead = OpenManagerDraws});
ANNOUNCE(MissionWay{
    .Type = OnboardingMission::ManagerGacha, .Content = ContentType::Manager, .Lead = OpenManagerDraws});
// Held back by the prestige check, where the other missions here depend on the unlock of managers.
ANNOUNCE(MissionWay{.Type = OnboardingMission::InteriorGacha, .WhyNot = NoRenovation, .Lead = OpenInteriorDraws});
ANNOUNCE(MissionWay{.Type = OnboardingMission::PutManager,
                    .Content = ContentType::Manager,
                    .Lead = ManagerWindowContext::OpenManagerPlacement});
ANNOUNCE(MissionWay{.Type = OnboardingMission::UpgradeManager,
                    .Content = ContentType::Manager,
                    .Lead = HomeWindowContext::OpenManagerList});
