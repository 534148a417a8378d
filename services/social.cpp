/*
 * Keeps whether the start succeeded, as the fault settings decide, for IsStarted to report; an
 * activation of the app is only recorded in the analytics.
 */
#include "services/social.h"

#include "services/analytics.h"
#include "services/faults.h"

namespace engine::Social {

Event<bool> OnGameShown;

namespace {
Static<bool> s_isStarted;
}

Answer<bool> Start() {
  auto disturbance = Faults::Of("Social.Start");
  return Faults::Reply(disturbance, [=] { return *s_isStarted = !disturbance.IsFailing; });
}

bool IsStarted() { return *s_isStarted; }

void ActivateApp() { Analytics::Record("social", "ActivateApp"); }

}  // namespace engine::Social
