#pragma once

#include "game/foundation/singleton.h"

// Tells the social network that the game has started, and stops game time while one of its pages hides the game.
class SocialManager : public Singleton<SocialManager> {
 protected:
  void OnAwake() override;
};
