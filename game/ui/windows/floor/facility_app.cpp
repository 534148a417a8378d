/*
 * Connects the construction window to what leads the player there: a red dot, a phone app, a home
 * button and two spots for story guides. The red dot does no counting of its own but asks the
 * window's context, so it works without the window being open, as long as that context exists and
 * the feature is unlocked.
 */
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/story/guide_spot.h"

// The entry points to the window that builds towers.

// A tower can be built.
struct TowerRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int>) override {
    auto window = ContextOf<ConstructWindowContext>();
    if (!window || !GameLogic::Content().IsContentUnlocked(ContentType::Facility)) return false;
    // The cells are brought up to date first, so that the answer reflects coins, towers and
    // recipes as they are now and not as they were at the last opening.
    window->RefreshAllCanBuild();
    return window->IsAnyBuildable();
  }
  RedDotCauses DependsOn() override {
    return {ChangeEventType::Coin, ChangeEventType::TowerAdded, ChangeEventType::Recipe,
            UINavigation::OnCurrentWindowChanged};
  }
};
FIELDS(TowerRedDotSO)

namespace {

class FacilityNotificationContext : public RuleNotificationContext<TowerRedDotSO> {
  bool IsLit() override {
    // The badge does not change while its window is open, because the window itself shows what can be built.
    if (UINavigation::ContainsWindow(WindowName::Construct)) return IsNotificationActive.Get();
    return RuleNotificationContext::IsLit();
  }
};

// Stands in for the player's tap on the first menu cell. With an empty list nothing is selected,
// but IsConstructTower is still cleared, and after the selection, so a value set during it does
// not last.
void ChooseFirstMenuTower() {
  auto& cells = ContextOf<ConstructWindowContext>()->MenuCell;
  if (cells.Count() > 0) cells[0]->SelectConstructTower();
  ContextOf<UnderConstructionWindowContext>()->IsConstructTower.Set(false);
}

}  // namespace

ANNOUNCE(Badge::Of<FacilityNotificationContext>(BadgeType::Facility, Badge::AlsoOnPhoneButton));
ANNOUNCE(PhoneApp{.Type = AppType::Facility,
                  .Content = ContentType::Facility,
                  .Window = WindowName::Construct,
                  .Badge = BadgeType::Facility,
                  .IsInstalledInStory = true});
ANNOUNCE(HomePart{.Layout = "facility_button", .Place = HomePlace::Right, .Order = 50});
ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneFacility, AppType::Facility,
                          [] { ContextOf<ConstructWindowContext>()->SelectMenuTowerLayout(); }));
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneShotMachine,
                   .Path = "Construct/Scroll View - Menu/Layout/#0/ButtonSpace",
                   .Click = ChooseFirstMenuTower,
                   .ShowsStoryAgain = true});
