/*
 * Runs three stopwatches, one glance a second: for the window on top, for an idle bar, and for
 * each bubble. Away from the home screen only the first one runs, and the others pause without
 * being reset.
 */
#pragma once

#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/shop/promotion_behaviour.h"
#include "game/cafe/showcase/pickup_case.h"
#include "tests/simulated_player.h"
#include "tests/month/watcher.h"

// Nothing gets stuck: the player can leave every window, the bar keeps brewing, and no bubble stays because it is out
// of reach.
class WaitWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    auto place = Place();
    // A story's place includes its number, so each story has its own 150 seconds.
    if (std::exchange(_place, place) != place) _placeSince = Now.Seconds;
    bool isAtHome = place == "Home";
    if (!isAtHome && Now.Seconds - _placeSince > LongestStay) Complain("the player is stuck in the window " + place);
    if (!isAtHome) return;
    WatchBar();
    WatchBubbles();
  }

  // Bubbles are timed within one visit only.
  void AfterVisit() override { _secondsOfBubble.clear(); }

 private:
  static constexpr int LongestStay = 150;  // seconds
  static constexpr int LongestWait = 300;  // seconds on the home screen

  void WatchBar() {
    auto bar = DripTower::Get();
    _secondsOfIdleBar = bar && !bar->IsCooking ? _secondsOfIdleBar + 1 : 0;
    if (_secondsOfIdleBar > LongestWait) Complain("nothing is brewed at the bar");
  }

  static bool MayStay(const SceneObject& thing) {
    auto truck = thing.Get<PaidCheeseTower>();
    return thing.Get<PickupCase>() || thing.Get<PromotionBehaviour>() || (truck && truck->IsInPromotion);
  }

  void WatchBubbles() {
    // Only bubbles that still stand are carried over, so one that was taken, lost its target or
    // may stay starts again from 0.
    decltype(_secondsOfBubble) standing;
    for (auto& bubble : ContextOf<InGameWindowContext>()->InteractableBubbles) {
      if (!bubble->FollowTarget || MayStay(*bubble->FollowTarget)) continue;
      standing[bubble] = _secondsOfBubble[bubble] + 1;
      if (standing[bubble] > LongestWait) Complain("nobody takes the bubble of " + bubble->FollowTarget->Name);
    }
    _secondsOfBubble = std::move(standing);
  }

  std::string _place;
  int _placeSince = 0;
  int _secondsOfIdleBar = 0;
  // Weak keys keep no bubble alive, and ordering by owner still works after a bubble is gone.
  std::map<std::weak_ptr<InteractableBubbleContext>, int, std::owner_less<>> _secondsOfBubble;
};
