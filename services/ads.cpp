/*
 * Imitates rewarded ads with a card that closes by itself after a few seconds. Loading marks a
 * unit as ready, and showing it uses that mark up, so each showing needs a load before it. The
 * reward depends on whether the player waited.
 */
#include "services/ads.h"

#include "services/card.h"
#include "services/faults.h"

namespace engine::Ads {
namespace {

struct State {
  std::set<std::string> Ready;
  bool IsDebugging = false;
};
Static<State> s_state;

constexpr double AdSeconds = 3, AdRevenue = 0.01;

void Tell(const std::string& unit, std::string_view what) {
  if (s_state->IsDebugging) Log::Info("[Ads] {}: {}", unit, what);
}

Task<AdResult> Play(std::string unit) {
  // The mark goes before the card appears, so the unit is not ready again until the next load,
  // even if the player leaves early.
  s_state->Ready.erase(unit);
  int closed =
      co_await Card::Ask("Ad", "Mice of the world, unite: buy more cheese!", {"Leave without reward"}, AdSeconds);
  // The card answers -1 when its time runs out and 0 for its one button, which forgoes the reward.
  bool isSeenToTheEnd = closed < 0;
  Tell(unit, isSeenToTheEnd ? "seen to its end" : "closed early");
  co_return AdResult{.IsShown = true,
                     .IsRewarded = isSeenToTheEnd,
                     .Network = "CheeseAds",
                     .Placement = "default",
                     .Format = "REWARDED",
                     .Revenue = AdRevenue};
}

}  // namespace

Answer<bool> Load(const std::string& unit) {
  auto disturbance = Faults::Of("Ads.Load");
  return Faults::Reply(disturbance, [=] {
    if (!disturbance.IsFailing) s_state->Ready.insert(unit);
    Tell(unit, disturbance.IsFailing ? "no fill" : "loaded");
    return !disturbance.IsFailing;
  });
}

bool IsReady(const std::string& unit) { return s_state->Ready.contains(unit); }

Answer<AdResult> Show(const std::string& unit) {
  auto disturbance = Faults::Of("Ads.Show");
  if (disturbance.IsFailing || !IsReady(unit))
    return Faults::Reply(disturbance, [] { return AdResult{.Error = "The ad cannot be shown"}; });
  return Begin(Play(unit));
}

void ShowMediationDebugger() { s_state->IsDebugging = true; }

}  // namespace engine::Ads
