#pragma once

#include "game/save/save_data_model.h"

// Players can register another player as their mentor and get points for what the mentor does. Other players read these
// columns of this player's row: "my_ad_cnt", "my_pchs_cnt" and "mt_lv".
class MentoringDataModel : public SaveDataModel {
 public:
  static constexpr int HonorRewardCount = 6;

  int MentoringPoint = 0;
  int RegisterMentorCount = 0;
  int RegisteredAsMentorCount = 0;                              // each new mentee adds 1 to the server's row
  std::string MentorInDate;                                     // the mentor's id; empty without a mentor
  int MentorLastWatchAdCount = 0, MentorLastPurchaseCount = 0;  // the mentor's counts, as far as they were paid out
  int MyWatchAdCount = 0, MyPurchaseCount = 0;
  int MentorLevel = 0;                                 // what others see as this player's level
  DateTime UnregisterMentorTime, MentorLastLoginTime;  // IsNever() until then
  std::array<bool, HonorRewardCount> HonorRewardGrantedFlags{};
  std::set<std::string> CountedMentors;            // those whose rows already count this player
  OrderedMap<std::string, int> UnansweredMentors;  // those whose rows may do so, with their counts before the request

  SaveDataName TableName() const override { return SaveDataName::MentoringData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;
  void TakeFrom(const SaveDataModel& dropped) override;
  std::vector<std::string> SharedColumns() const override;

  void SetMentoringPoint(int val);
  void AddMentoringPoint(int val);
  void SubtractMentoringPoint(int val);
  void SetRegisterMentorCount(int val);
  void AddRegisterMentorCount(int val);
  void SetRegisteredAsMentorCount(int val);
  void SetMentorInDate(const std::string& val);
  void SetMentorLevel(int val);
  void SetMentorLastWatchAdCount(int val);
  void SetMentorLastPurchaseCount(int val);
  void SetMentorLastLoginTime(DateTime val);
  void SetUnregisterMentorTime(DateTime val);
  void SetMyWatchAdCount(int val);
  void AddMyWatchAdCount(int val);
  void SetMyPurchaseCount(int val);
  void AddMyPurchaseCount(int val);
  void SetHonorRewardFlag(int idx, bool isGranted);
  void AddUnansweredMentor(const std::string& mentor, int menteeCount);
  void AddCountedMentor(const std::string& mentor);

 private:
  template <class T>
  void SetIfNew(T& field, const T& value);
  void Add(int& field, int value);
};
