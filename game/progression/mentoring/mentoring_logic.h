#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"
#include "game/progression/mentoring/mentor_status.h"

struct MentoringResult {
  bool IsSuccess = false;
  std::string Message = {};      // why it failed, for the player
  MentorStatus Player = {};      // the player asked about
  std::vector<Item> Items = {};  // what was granted
};

// A player can register another as mentor, earns points for what the mentor does, and spends them on draws. The mentor
// earns honours for the number of apprentices.
class MentoringLogic : public FeatureLogic {
 public:
  Event<> OnMentorStatusChanged, OnMenteeCountChanged;

  MentoringLogic();
  void Renew();  // asks the server for news of the mentor and the apprentices

  // ---- the mentor, as last fetched: each morning, at start-up and on request. A new fetch cancels the one before it
  bool HasMentor() const;
  const MentorStatus& GetMentorStatus() const { return _mentorStatus; }
  Answer<MentoringResult> FetchMentorStatus();

  // ---- choosing a mentor. After leaving one, the player has to wait before choosing the next, longer each time
  Answer<MentoringResult> ValidateUserInfoAsync(const std::string& nickName);  // only looks the player up
  MentoringResult CanRegister() const;
  Answer<MentoringResult> RegisterMentor(const std::string& nickName);  // one at a time, and never cancelled
  MentoringResult UnregisterMentor();
  int GetRegisterMentorCount() const;
  static int GetRegisterDelayMinutes(int registerCount);

  // ---- points
  int GetRetainedPoints() const;
  int ReceivablePointFromMentor() const;
  static int GetReceivableMentoringPointMax();
  void ApplyMentorStatusToMyData();  // collects them; points above the maximum are lost
  MentoringResult DrawGacha(int drawCount);

  // ---- apprentices and honours. Honours are numbered from 0
  int GetMenteeCount() const;
  static int GetMenteeCountForHonorReward(int index);
  static int GetMenteeCountForFirstHonorReward() { return GetMenteeCountForHonorReward(0); }
  static int GetMenteeMaxCount() { return GetMenteeCountForHonorReward(GetHonorRewardCount() - 1); }
  static int GetHonorRewardCount();
  static std::vector<Item> GetHonorRewards(int index);
  bool IsHonorRewardGranted(int index) const;
  bool IsHonorRewardGrantable(int index) const;
  MentoringResult GrantHonorReward(int index);  // the caller shows the rewards
  float GetHonorRewardProgress() const;         // from 0 to 1; each honour is an equal part

 private:
  Answer<MentoringResult> Request(Task<MentoringResult> request);
  Task<MentoringResult> FetchMentorStatusAsync();
  Task<MentoringResult> CountApprentices();
  Task<MentoringResult> RegisterMentorAsync(std::string nickName);
  void SetMentorStatus(const MentorStatus& status);

  MentorStatus _mentorStatus;
  int _fetches = 0;  // only the latest one takes effect
  std::optional<Answer<MentoringResult>> _registration;
};
