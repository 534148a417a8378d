#pragma once

#include "game/logic/attendance_reward_chart_payload.h"
#include "game/logic/feature_logic.h"
#include "game/logic/grant_result.h"

class PairedRewardItemModel;
class RewardItemModel;

// Rewards for coming back: a card with a present for each day, a present for three days in a row, which also earns a
// stamp, and a present for ten stamps. Days follow the player's local time.
class AttendanceLogic : public FeatureLogic {
 public:
  Event<> OnUpdated;  // a day has begun, perhaps with a new card, which deletes the pairs of the old one

  AttendanceLogic();

  // ---- the card. Without a chart it has no days
  int CurDaySinceStarted() const;  // 0 on its first day
  int RewardDaysCount() const { return _chart.RewardCount(); }
  std::vector<PairedRewardItemModel*> Rewards() const;
  RewardItemModel* FindRewardItemModel(int day, bool isPaidReward) const;  // or null
  std::vector<RewardItemModel*> GetGrantableRewardItemModels() const;      // the free ones first
  bool HasGrantableReward() const { return !GetGrantableRewardItemModels().empty(); }
  bool IsAllRewardsGranted(bool includePaidReward) const;
  static bool IsPaidAttendancePurchased();
  bool HasItemsToShow() const;  // among those to grant. Drawn managers have their own reveal, and are in no result
  GrantResult GrantAllRewards();
  GrantResult GrantReward(int day, bool isPaidReward);
  GrantResult GrantReward(RewardItemModel& reward);

  // ---- days in a row
  int ConsecutiveAttendanceCountOfThisTerm() const;
  int ConsecutiveAttendanceCompletionCount() const;
  RewardItemModel& ConsecutiveAttendanceCompletionReward() const;
  std::vector<Item> GetRewardsForConsecutiveAttendanceCompletion() const;
  bool HasGrantableRewardForConsecutiveAttendanceCompletion() const;
  GrantResult GrantRewardForConsecutiveAttendanceCompletion();

  // ---- stamps
  int ConsecutiveAttendanceStampCountOfThisTerm() const;
  std::vector<Item> GetRewardsForConsecutiveAttendanceStampCompletion() const;
  bool HasGrantableRewardForConsecutiveAttendanceStampCompletion() const;
  GrantResult GrantRewardForConsecutiveAttendanceStampCompletion();

  // ---- after a long time away
  void CheckIfReturnUser();
  bool IsReturnUser() const;
  std::vector<Item> GetRewardsForReturnUser() const;
  std::vector<Item> GrantRewardForReturnUser();

  static int GetLatestRewardChartVersion();

 private:
  void CacheRewardChart();
  void InitializeRewards();
  void InitializeAttendance(DateTime utcNow);
  void UpdateRewardModels();  // a fresh card
  void FillRewardModels();

  void UpdateAttendance();
  void CheckConsecutiveAttendance(DateTime utcNow, DateTime lastLogin);
  bool IsAttendanceResettable(DateTime utcNow, DateTime lastLogin) const;
  void ResetAttendance(DateTime utcNow);

  AttendanceRewardChartPayload _chart;
};
