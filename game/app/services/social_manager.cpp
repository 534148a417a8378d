/*
 * Starts the social SDK unless it already runs; both cases pass through the same handler, so
 * activation is reported either way.
 */
#include "game/app/services/social_manager.h"

#include "services/social.h"

FIELDS(SocialManager)

void SocialManager::OnAwake() {
  Listen(Social::OnGameShown, [](bool isShown) { Clock::SetScale(isShown ? 1 : 0); });
  Listen(Social::IsStarted() ? Given(true) : Social::Start(), [](bool isStarted) {
    if (isStarted)
      Social::ActivateApp();
    else
      Log::Warning("[SocialManager] Failed to initialize the social SDK");
  });
}
