#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/shop/promotion_behaviour.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

namespace {

// Brews for each guest, and taps the bubbles on the floor. Those that only advertise get a tap about once a day.
class FloorHabit : public Habit {
 public:
  FloorHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Brew() || TakeBubble(); }

 private:
  static bool Brew() {
    return PlayScript::Find("InGame/Brew") &&
           (Finger::Press("InGame/Brew") || Finger::TapOnFloor(DripTower::Get()->Object()));
  }

  static bool Advertises(const SceneObject& thing) {
    auto truck = thing.Get<PaidCheeseTower>();
    return thing.Get<PromotionBehaviour>() || (truck && truck->IsInPromotion);
  }

  bool TakeBubble() {
    for (auto bubble : ContextOf<InGameWindowContext>()->InteractableBubbles) {
      auto& thing = bubble->FollowTarget;
      if (!thing || thing->Get<PickupCase>()) continue;  // its bubble stays after a tap
      auto tap = [&] { return Finger::PressIn(*bubble, "Button"); };
      if (Advertises(*thing) ? _offers.try_emplace(thing->Name, OfferPause).first->second.Try(tap) : tap()) return true;
    }
    return false;
  }

  static constexpr std::chrono::hours OfferPause{20};
  std::map<std::string, NowAndThen> _offers;  // by the name of the object
};
HABIT(FloorHabit)

}  // namespace
