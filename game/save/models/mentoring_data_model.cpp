/*
 * Keeps the player's mentoring state on both sides: as a mentee with a mentor, and as a mentor
 * whom others register. Changes go through small setters that end in Changed(true); most use
 * SetIfNew, which skips equal values, or Add, which reports each call. The count of mentees is
 * special, because the server's row can be ahead of this copy: it is named as a shared column,
 * merged by maximum and limited after loading.
 */
#include "game/save/models/mentoring_data_model.h"

#include "game/data/data_container.h"

namespace {
// Store and SharedColumns must use the same key, or the shared column would not be the one that is
// saved.
constexpr auto RegisteredAsMentorKey = "rg_as_mt_cnt";
}

void MentoringDataModel::Store(SaveFields& save) {
  save("pnt", MentoringPoint, "rg_mt_cnt", RegisterMentorCount, RegisteredAsMentorKey, RegisteredAsMentorCount);
  save("mt_idt", MentorInDate, "mt_lst_ad_cnt", MentorLastWatchAdCount, "mt_lst_pchs_cnt", MentorLastPurchaseCount);
  save("my_ad_cnt", MyWatchAdCount, "my_pchs_cnt", MyPurchaseCount, "mt_lv", MentorLevel);
  save("urg_tm", UnregisterMentorTime, "mt_lst_lg_tm", MentorLastLoginTime);
  // Empty collections are left out when writing. When reading, their size must not decide, since
  // this call is what fills them.
  if (save.IsReading() || !CountedMentors.empty()) save("mt_cntd", CountedMentors);
  if (save.IsReading() || !UnansweredMentors.empty()) save("mt_unansw", UnansweredMentors);
  // One digit for each honour reward; empty if none was granted.
  std::string flags;
  for (bool isGranted : HonorRewardGrantedFlags) flags += isGranted ? '1' : '0';
  // With the first and third reward granted the text is "101000"; "000000" is shortened to an
  // empty one.
  if (flags.find('1') == std::string::npos) flags.clear();
  save("h_rwd_gtd", flags);
  if (!save.IsReading()) return;
  // Digits that are missing count as not granted, so an empty or shorter text is fine.
  for (int i = 0; i < HonorRewardCount; i++) HonorRewardGrantedFlags[i] = i < std::ssize(flags) && flags[i] == '1';
}

// Other players raise this count, but only in the server's row.
std::vector<std::string> MentoringDataModel::SharedColumns() const { return {RegisteredAsMentorKey}; }

void MentoringDataModel::TakeFrom(const SaveDataModel& dropped) {
  // The cast is unchecked: the caller must pass a model of this same type.
  auto& other = static_cast<const MentoringDataModel&>(dropped);
  // Takes the larger count, not the sum: 3 here and 5 there give 5.
  RegisteredAsMentorCount = std::max(RegisteredAsMentorCount, other.RegisteredAsMentorCount);
}

void MentoringDataModel::CalculateOnInitialize() {
  int most = DataContainer::Instance()->MentoringConfig.HonorRewardCondition6;
  // The sixth honour reward's condition is the upper limit: with 50, a count of 53 becomes 50. The
  // field is assigned directly, so this correction alone reports no change.
  RegisteredAsMentorCount = std::clamp(RegisteredAsMentorCount, 0, most);
}

// Every change is critical.
template <class T>
void MentoringDataModel::SetIfNew(T& field, const T& value) {
  // Setting the same value again causes no critical change.
  if (field == value) return;
  field = value;
  Changed(true);
}
void MentoringDataModel::Add(int& field, int value) {
  field += value;
  Changed(true);
}

void MentoringDataModel::SetMentoringPoint(int val) { SetIfNew(MentoringPoint, val); }
void MentoringDataModel::AddMentoringPoint(int val) { Add(MentoringPoint, val); }
// Sets no lower bound: taking 30 from 20 leaves -10, so callers need to know that the points
// suffice.
void MentoringDataModel::SubtractMentoringPoint(int val) { Add(MentoringPoint, -val); }
void MentoringDataModel::SetRegisterMentorCount(int val) { SetIfNew(RegisterMentorCount, val); }
void MentoringDataModel::AddRegisterMentorCount(int val) { Add(RegisterMentorCount, val); }
void MentoringDataModel::SetRegisteredAsMentorCount(int val) { SetIfNew(RegisteredAsMentorCount, val); }
void MentoringDataModel::SetMentorInDate(const std::string& val) { SetIfNew(MentorInDate, val); }
void MentoringDataModel::SetMentorLevel(int val) { SetIfNew(MentorLevel, val); }
void MentoringDataModel::SetMentorLastWatchAdCount(int val) { SetIfNew(MentorLastWatchAdCount, val); }
void MentoringDataModel::SetMentorLastPurchaseCount(int val) { SetIfNew(MentorLastPurchaseCount, val); }
void MentoringDataModel::SetMentorLastLoginTime(DateTime val) { SetIfNew(MentorLastLoginTime, val); }
void MentoringDataModel::SetUnregisterMentorTime(DateTime val) { SetIfNew(UnregisterMentorTime, val); }
void MentoringDataModel::SetMyWatchAdCount(int val) { SetIfNew(MyWatchAdCount, val); }
void MentoringDataModel::AddMyWatchAdCount(int val) { Add(MyWatchAdCount, val); }
void MentoringDataModel::SetMyPurchaseCount(int val) { SetIfNew(MyPurchaseCount, val); }
void MentoringDataModel::AddMyPurchaseCount(int val) { Add(MyPurchaseCount, val); }
void MentoringDataModel::SetHonorRewardFlag(int idx, bool isGranted) {
  // Indexes run from 0 to 5; at() throws for others.
  SetIfNew(HonorRewardGrantedFlags.at(idx), isGranted);
}
void MentoringDataModel::AddUnansweredMentor(const std::string& mentor, int menteeCount) {
  // A repeated request replaces the count noted before.
  UnansweredMentors[mentor] = menteeCount;
  Changed(true);
}
void MentoringDataModel::AddCountedMentor(const std::string& mentor) {
  // Moves the mentor from waiting to counted and reports it once, when both collections are up to
  // date. A mentor who was not waiting is simply added.
  UnansweredMentors.erase(mentor);
  CountedMentors.insert(mentor);
  Changed(true);
}
