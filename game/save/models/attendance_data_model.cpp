/*
 * Keeps the attendance card: the daily rewards, the counters for days in a row and for stamps, and
 * the dates they depend on. Daily rewards are stored as two texts of digits, one for each side of
 * the pair, and are built anew from them on reading. Whether a reward can be claimed is not
 * stored; conditions work it out from the start date and the counters when asked. Changes made
 * through the methods go through Set or mark the table themselves.
 */
#include "game/save/models/attendance_data_model.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"

// Both conditions read the counters of this very object when they are asked, so a changed counter
// needs no further update. They hold only while the count equals the maximum.
AttendanceDataModel::AttendanceDataModel()
    : RewardForConsecutiveAttendanceCompletion(
          false, {}, [this] { return ConsecutiveAttendanceCountOfThisTerm == ConsecutiveAttendanceMaxCountPerTerm; }),
      RewardForConsecutiveAttendanceStampCompletion(false, {}, [this] {
        return ConsecutiveAttendanceStampCountOfThisTerm == ConsecutiveAttendanceStampMaxCountPerTerm;
      }) {}

// ---- the stored form

namespace {
// One digit for each day: 1 if its reward was claimed. Empty if none was.
std::string WriteFlags(const Records<PairedRewardItemModel>& pairs, RewardItemModel PairedRewardItemModel::* side) {
  std::string flags;
  // With days 1 and 3 of three claimed, this gives "101".
  for (auto& pair : pairs) flags += (pair.*side).IsGranted ? '1' : '0';
  return flags.find('1') == std::string::npos ? "" : flags;
}
}  // namespace

void AttendanceDataModel::Store(SaveFields& save) {
  save("att_s_tm", AttendanceStartedUtcDt, "lst_lg_tm", LastLoginUtcDt);
  save("lst_cs_rwd_gtd_tm", LastConsecutiveRewardGranted, "rt_usr", IsReturnUser);
  save("cs_c_cnt", ConsecutiveAttendanceCompletionCount, "cs_cnt", ConsecutiveAttendanceCountOfThisTerm);
  save("css_c_cnt", ConsecutiveAttendanceStampCompletionCount, "css_cnt", ConsecutiveAttendanceStampCountOfThisTerm);
  save("rwd_cht_vsn", RewardChartVersion);
  // The same function writes and reads, so the texts are made before the call that stores them,
  // and after reading they are turned back into rewards.
  auto freeFlags = WriteFlags(AttendanceRewards, &PairedRewardItemModel::ItemA);
  auto paidFlags = WriteFlags(AttendanceRewards, &PairedRewardItemModel::ItemB);
  save("f_rwd_gtd", freeFlags, "p_rwd_gtd", paidFlags);
  if (save.IsReading()) ReadRewards(freeFlags, paidFlags);
}

// If there are paid flags, their number is the number of days. Free flags that are missing then count as claimed.
void AttendanceDataModel::ReadRewards(std::string freeFlags, std::string paidFlags) {
  // Free "11" without paid flags gives paid "00", so both days exist and neither paid reward is
  // claimed.
  if (paidFlags.empty()) paidFlags.resize(freeFlags.size(), '0');
  // Free "1" with paid "000" becomes "111", but empty free flags become "000". Free flags beyond
  // the paid ones are cut off. If both texts are empty, no day is left.
  freeFlags.resize(paidFlags.size(), freeFlags.empty() ? '0' : '1');
  AttendanceRewards.Clear();
  // Only the claimed state is stored, so these rewards come back without items or a lock
  // condition.
  for (int day = 1; day <= std::ssize(paidFlags); day++)
    AttendanceRewards.Add(
        std::make_shared<PairedRewardItemModel>(day, MakeAttendanceReward(day, freeFlags[day - 1] == '1'),
                                                MakeAttendanceReward(day, paidFlags[day - 1] == '1')));
}

// ---- days

void AttendanceDataModel::AddAttendanceReward(std::shared_ptr<PairedRewardItemModel> pair) {
  // The first reward of a day is kept; a second one is dropped with a warning.
  if (AttendanceRewards.Has(pair->Index)) {
    Log::Warning("{} with index({}) already registered.", "PairedRewardItemModel", pair->Index);
    return;
  }
  AttendanceRewards.Add(std::move(pair));
  Changed(true);
}

void AttendanceDataModel::RemoveAttendanceReward(int day) {
  if (!AttendanceRewards.Remove(day)) {
    Log::Warning("{} with index({}) not found.", "PairedRewardItemModel", day);
    return;
  }
  Changed(true);
}

RewardItemModel AttendanceDataModel::MakeAttendanceReward(int day, bool isGranted, std::vector<Item> items,
                                                          RewardItemModel::Condition lockCondition) const {
  // The time is worked out at each call, so the reward follows AttendanceStartedUtcDt if a new
  // term begins.
  auto hasCome = [this, day] { return ServerClock::DateTimeUtcNow() >= AttendanceRewardGrantableTime(day); };
  return {isGranted, std::move(items), hasCome, std::move(lockCondition)};
}

DateTime AttendanceDataModel::AttendanceRewardGrantableTime(int day) const {
  // Days count from 1 but the offset from 0: day 1 passes 0, day 4 passes 3.
  return DateTimeUtil::ToLocal00AMInUtc(AttendanceStartedUtcDt, day - 1);
}

// ---- counters; every change is critical

template <class T>
void AttendanceDataModel::Set(T& field, T value) {
  // Marks the table even if the value is the same; SetIfNew avoids that.
  field = value;
  Changed(true);
}
template <class T>
void AttendanceDataModel::SetIfNew(T& field, T value) {
  if (field != value) Set(field, value);
}

void AttendanceDataModel::SetAttendanceStartedTime(DateTime utcDt) { Set(AttendanceStartedUtcDt, utcDt); }
void AttendanceDataModel::SetLastLoginTime(DateTime utcDt) { Set(LastLoginUtcDt, utcDt); }
void AttendanceDataModel::SetLastConsecutiveRewardGranted(DateTime utcDt) { Set(LastConsecutiveRewardGranted, utcDt); }
void AttendanceDataModel::SetReturnUser(bool isReturnUser) { SetIfNew(IsReturnUser, isReturnUser); }
void AttendanceDataModel::SetRewardChartVersion(int version) { SetIfNew(RewardChartVersion, version); }

// The count is not limited here. It must not exceed 3, because the condition of the reward tests
// for equality.
void AttendanceDataModel::SetConsecutiveAttendanceCountOfThisTerm(int count) {
  SetIfNew(ConsecutiveAttendanceCountOfThisTerm, count);
}
void AttendanceDataModel::SetConsecutiveAttendanceStampCountOfThisTerm(int count) {
  SetIfNew(ConsecutiveAttendanceStampCountOfThisTerm, count);
}
void AttendanceDataModel::AddConsecutiveAttendanceCountOfThisTerm() {
  // A full count stays at 3 and marks nothing; it has to be set back before counting can go on.
  if (ConsecutiveAttendanceCountOfThisTerm < ConsecutiveAttendanceMaxCountPerTerm)
    Set(ConsecutiveAttendanceCountOfThisTerm, ConsecutiveAttendanceCountOfThisTerm + 1);
}
void AttendanceDataModel::AddConsecutiveAttendanceStampCountOfThisTerm() {
  if (ConsecutiveAttendanceStampCountOfThisTerm < ConsecutiveAttendanceStampMaxCountPerTerm)
    Set(ConsecutiveAttendanceStampCountOfThisTerm, ConsecutiveAttendanceStampCountOfThisTerm + 1);
}
// Leaves the count of the term alone, so starting the next term is a separate call.
void AttendanceDataModel::AddConsecutiveAttendanceCompletionCount() {
  Set(ConsecutiveAttendanceCompletionCount, ConsecutiveAttendanceCompletionCount + 1);
}
void AttendanceDataModel::AddConsecutiveAttendanceStampCompletionCount() {
  Set(ConsecutiveAttendanceStampCompletionCount, ConsecutiveAttendanceStampCompletionCount + 1);
}
