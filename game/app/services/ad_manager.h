#pragma once

#include "game/foundation/singleton.h"

// Where in the game an ad is watched.
ENUM(AdEntryPoint, Tip, Dutch, Jazz, Magician, RoastingStart, RoastingResult, Shop, Mail, ShortCutCoin, ShortCutCheese,
     ShortCutTime, ManagerSkillRefresh, SeasonalEventMission, Achievement, Prestige)

// The game's only door to ads. One is always kept ready.
class AdManager : public Singleton<AdManager> {
 public:
  // True: the player has earned the reward, at once for who has bought the ads away.
  Answer<bool> ShowRewardAd(AdEntryPoint entryPoint);

 protected:
  void OnAwake() override { StartRoutine("Load", LoadRewardedAd()); }

 private:
  Task<> LoadRewardedAd();
  Task<bool> Show(AdEntryPoint entryPoint);
  static void OnAdComplete();
};
