#include "game/foundation/red_dot_controller.h"
#include "game/ui/notification_context.h"
#include "game/ui/red_dot_rules.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/story/guide_spot.h"

// The ways to the window that builds towers.

namespace {

// A tower can be built.
class FacilityNotificationContext : public NotificationContext {
  bool IsLit() override { return RedDotController::Instance()->GetStatus<TowerRedDotSO>(); }
  bool Concerns(ChangeEventType change) const override {
    if (UINavigation::ContainsWindow(WindowName::Construct)) return false;  // it shows by itself what can be built
    return change == ChangeEventType::Coin || change == ChangeEventType::TowerAdded;
  }
};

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
