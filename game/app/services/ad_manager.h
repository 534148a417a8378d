#pragma once

#include "services/ads.h"

#include "game/foundation/singleton.h"

// Where in the game an ad is watched.
ENUM(AdEntryPoint, Tip, Dutch, Jazz, Magician, RoastingStart, RoastingResult, Shop, Mail, ShortCutCoin, ShortCutCheese,
     ShortCutTime, ManagerSkillRefresh, SeasonalEventMission, Achievement, Prestige)

// Fail: it broke off, or the player closed it early. FillRateError: there was none.
ENUM(RewardAdResult, WatchingAD, Fail, FillRateError, Complete)

// The game's only access to ads. From the start on, one is always kept ready.
class AdManager : public Singleton<AdManager> {
 public:
  // Returns true if the player has earned the reward. Players who have bought ad removal earn it at once.
  Answer<bool> ShowRewardAd(AdEntryPoint entryPoint);
  Answer<RewardAdResult> ShowRewardedAd();  // only shows the ad, without counting it
  void LoadRewardedAd();

 protected:
  void OnAwake() override;

 private:
  Task<> LoadUntilReady();
  Task<bool> ShowForReward();
  Task<RewardAdResult> ShowRewarded();
  void TrackAdRevenue(const AdResult& impression) const;
  static void OnAdComplete();

  std::string _rewardedAdUnitId;  // empty: the game has no account for ads
  AdEntryPoint _lastAdEntryPoint{};
  int _retryAttempt = 0;
  bool _isShowing = false;
};
