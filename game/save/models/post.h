#pragma once

#include "game/data/items/item.h"
#include "game/save/save_record.h"

// A reward of a post. Rewards with the same type and index are equal, whatever their amount.
struct RewardPayload {
  std::string RewardType;  // the name of an `Item::Type`
  int RewardIndex = 0, RewardAmount = 0;

  void AddAmount(int amount) { RewardAmount += std::max(0, amount); }
  void MergeInto(std::vector<RewardPayload>& rewards) const;  // adds its amount to an equal one, or else itself
  bool operator==(const RewardPayload& other) const {
    return RewardType == other.RewardType && RewardIndex == other.RewardIndex;
  }
  static std::vector<RewardPayload> ConvertToRewardPayload(const std::vector<Item>& items);
};

struct PostReceiveResult {
  bool IsSuccess = false;
  std::string ErrorMsg;
  std::vector<RewardPayload> Rewards;
};

// Grants the rewards. It is called in the same step that removes the post, so that no save can happen in between.
using PostReceiveCallback = std::function<void(const PostReceiveResult&)>;

// A post in the mailbox. Posts with the same id are the same.
class IPost {
 public:
  std::string Id, Title, Content;
  bool IsReceived = false;
  DateTime SentDate, ExpirationDate;  // UTC
  std::vector<RewardPayload> Rewards;

  virtual ~IPost() = default;
  virtual void Receive(PostReceiveCallback onComplete) = 0;
  bool operator==(const IPost& other) const { return Id == other.Id; }
};

// A post from the game server. BackendManager keeps these.
class IBackendPost : public IPost {};

// A post that the game itself made. The mailbox saves these.
class InGamePost : public IPost, public SaveRecord {};

class InGameRewardPostPayload : public InGamePost {
 public:
  std::string TitleTerm;  // older posts have none, and keep their original words
  int TitleCount = 0;     // the number in the title

  void Store(SaveFields& save) override;
  void Receive(PostReceiveCallback onComplete) override;
  void UpdateTitle();  // in the player's language
};

// The permanent post that gives a reward for each of three ads a day.
class RewardedAdPostPayload : public InGamePost {
 public:
  static constexpr int WatchCountMax = 3;
  int WatchCount = 0;

  RewardedAdPostPayload();
  void Store(SaveFields& save) override;
  void Receive(PostReceiveCallback onComplete) override;  // after the ad

  bool IsAvailable() const { return WatchCount < WatchCountMax; }

  // ---- title and rewards depend on the count: they are those of the next ad
  static std::string GetRewardedAdPostTitle(int watchCount);
  static std::vector<RewardPayload> GetRewardsOfRewardedAdPost(int watchCount);
  void UpdateTitle() { Title = GetRewardedAdPostTitle(WatchCount); }
  void UpdateRewards() { Rewards = GetRewardsOfRewardedAdPost(WatchCount); }
  void Refresh();  // both
};
