#pragma once

#include "game/save/models/reward_item_model.h"
#include "game/save/save_data_model.h"

// The player's attendance card: a reward for each day of a term, for days in a row and for a full card of stamps.
class AttendanceDataModel : public SaveDataModel {
 public:
  static constexpr int ConsecutiveAttendanceMaxCountPerTerm = 3, ConsecutiveAttendanceStampMaxCountPerTerm = 10;
  // A player returns after this many rewards for days in a row, and an absence of more than this many days.
  static constexpr int ConsecutiveAttendanceCompletionMinCountToCheckIfReturnUser = 3,
                       AbsentDaysCountToCheckIfReturnUser = 10;

  DateTime AttendanceStartedUtcDt, LastLoginUtcDt, LastConsecutiveRewardGranted;  // IsNever() until then
  bool IsReturnUser = false;
  int ConsecutiveAttendanceCompletionCount = 0, ConsecutiveAttendanceCountOfThisTerm = 0;
  int ConsecutiveAttendanceStampCompletionCount = 0, ConsecutiveAttendanceStampCountOfThisTerm = 0;
  int RewardChartVersion = 1;
  Records<PairedRewardItemModel> AttendanceRewards{this, &PairedRewardItemModel::Index};  // by day, from 1
  RewardItemModel RewardForConsecutiveAttendanceCompletion, RewardForConsecutiveAttendanceStampCompletion;

  AttendanceDataModel();
  SaveDataName TableName() const override { return SaveDataName::AttendanceData; }
  void Store(SaveFields& save) override;

  void SetAttendanceStartedTime(DateTime utcDt);
  void SetLastLoginTime(DateTime utcDt);
  void SetLastConsecutiveRewardGranted(DateTime utcDt);
  void SetReturnUser(bool isReturnUser);
  void SetRewardChartVersion(int version);
  void SetConsecutiveAttendanceCountOfThisTerm(int count);
  void SetConsecutiveAttendanceStampCountOfThisTerm(int count);
  // Up to the maximum.
  void AddConsecutiveAttendanceCountOfThisTerm();
  void AddConsecutiveAttendanceStampCountOfThisTerm();
  void AddConsecutiveAttendanceCompletionCount();
  void AddConsecutiveAttendanceStampCompletionCount();

  void AddAttendanceReward(std::shared_ptr<PairedRewardItemModel> pair);
  void RemoveAttendanceReward(int day);
  // A reward that can be claimed from its day on.
  RewardItemModel MakeAttendanceReward(int day, bool isGranted, std::vector<Item> items = {},
                                       RewardItemModel::Condition lockCondition = {}) const;
  DateTime AttendanceRewardGrantableTime(int day) const;

 private:
  template <class T>
  void Set(T& field, T value);
  template <class T>
  void SetIfNew(T& field, T value);
  void ReadRewards(std::string freeFlags, std::string paidFlags);
};
