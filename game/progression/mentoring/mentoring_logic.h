#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"
#include "game/progression/mentoring/mentor_status.h"

struct MentoringResult {
  bool IsSuccess = false;
  std::string Message = {};      // why not, for the player
  MentorStatus Player = {};      // who was asked for
  std::vector<Item> Items = {};  // what was granted
};

// A player can register another as mentor, earns points for what the mentor does, and spends them on draws. The mentor
// earns honours for the number of apprentices.
class MentoringLogic : public FeatureLogic {
 public:
  Event<> OnMentorStatusChanged;

  MentoringLogic();

  // ---- the mentor, as last fetched: at the start, and whenever somebody asks. A later fetch cancels an earlier one
  bool HasMentor() const;
  const MentorStatus& GetMentorStatus() const { return _mentorStatus; }
  Answer<MentoringResult> FetchMentorStatus();

  // ---- choosing one. After each release the wait for the next one is longer
  Answer<MentoringResult> ValidateUserInfoAsync(const std::string& nickName);  // only looks
  MentoringResult CanRegister() const;
  Answer<MentoringResult> RegisterMentor(const std::string& nickName);  // one at a time, and never cancelled
  MentoringResult UnregisterMentor();
  int GetRegisterMentorCount() const;
  static int GetRegisterDelayMinutes(int registerCount);

  // ---- points
  int GetRetainedPoints() const;
  int ReceivablePointFromMentor() const;
  static int GetReceivableMentoringPointMax();
  void ApplyMentorStatusToMyData();  // collects them; what is above the most is lost
  MentoringResult DrawGacha(int drawCount);

  // ---- apprentices and honours, which count from 0
  int GetMenteeCount() const;
  static int GetMenteeCountForHonorReward(int index);
  static int GetMenteeCountForFirstHonorReward() { return GetMenteeCountForHonorReward(0); }
  static int GetMenteeMaxCount() { return GetMenteeCountForHonorReward(GetHonorRewardCount() - 1); }
  static int GetHonorRewardCount();
  static std::vector<Item> GetHonorRewards(int index);
  bool IsHonorRewardGranted(int index) const;
  bool IsHonorRewardGrantable(int index) const;
  MentoringResult GrantHonorReward(int index);  // who calls it shows what was received
  float GetHonorRewardProgress() const;         // each honour is an equal part of the way

 private:
  Answer<MentoringResult> Request(Task<MentoringResult> request);
  Task<MentoringResult> FetchMentorStatusAsync();
  Task<MentoringResult> RegisterMentorAsync(std::string nickName);
  void SetMentorStatus(const MentorStatus& status);

  MentorStatus _mentorStatus;
  int _fetches = 0;  // the last one counts
  std::optional<Answer<MentoringResult>> _registration;
};
