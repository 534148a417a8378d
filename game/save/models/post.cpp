/*
 * Turns items into rewards and implements the two kinds of post that the game makes itself:
 * presents and the ad post. Both answer through the callback given to Receive, with an error or
 * with rewards, and leave the granting to that callback. A received present is removed from the
 * mailbox, whereas the ad post stays and counts up, so its title and rewards must be refreshed for
 * the new count.
 */
#include "game/save/models/post.h"

#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/unknown_gifts.h"
#include "texts/UI.h"

std::vector<RewardPayload> RewardPayload::ConvertToRewardPayload(const std::vector<Item>& items) {
  std::vector<RewardPayload> rewards;
  for (auto& item : items) rewards.push_back({EnumName(item.ItemType), item.Id, static_cast<int>(item.Amount)});
  return rewards;
}

// Equality ignores the amount: 5 merged into an equal reward of 10 gives 15. A negative amount
// adds nothing to an equal reward, but is appended as it is if there is none.
void RewardPayload::MergeInto(std::vector<RewardPayload>& rewards) const {
  auto same = std::ranges::find(rewards, *this);
  if (same == rewards.end())
    rewards.push_back(*this);
  else
    same->AddAmount(RewardAmount);
}

// ---- presents

namespace {
struct StoredReward : SaveRecord {
  RewardPayload Reward{.RewardIndex = -1};
  void Store(SaveFields& save) override {
    save("typ", Reward.RewardType, "idx", Reward.RewardIndex, "amt", Reward.RewardAmount);
  }
};
}  // namespace

void InGameRewardPostPayload::Store(SaveFields& save) {
  save("id", Id, "title", Title, "ctnt", Content, "s_tm", SentDate, "exp_tm", ExpirationDate);
  save("t_term", TitleTerm, "t_cnt", TitleCount);
  // Each reward travels in a wrapper that can be saved. When reading, the wrappers are filled
  // first and Rewards is then rebuilt from them.
  std::vector<StoredReward> rewards;
  for (auto& reward : Rewards) rewards.emplace_back().Reward = reward;
  save("rwds", rewards);
  if (!save.IsReading()) return;
  Rewards.clear();
  for (auto& stored : rewards) Rewards.push_back(stored.Reward);
}

void InGameRewardPostPayload::Receive(PostReceiveCallback onComplete) {
  if (ExpirationDate < ServerClock::DateTimeUtcNow()) {
    if (onComplete) onComplete({false, "Expired"});
    return;
  }
  if (UnknownGifts::AreIn(*this)) {
    if (onComplete) onComplete({false, UnknownGifts::Refusal});
    return;
  }
  // Copied because RemovePost may destroy this object and its Rewards. No member may be used after
  // that call.
  auto rewards = Rewards;
  IsReceived = true;
  Saved::Posts()->RemovePost(Id);  // may destroy this object
  if (onComplete) onComplete({true, "", rewards});
}

void InGameRewardPostPayload::UpdateTitle() {
  if (TitleTerm.empty()) return;
  auto title = Localization::Fill(Localization::Text(TitleTerm), {{LocalizeParams::Count, std::to_string(TitleCount)}});
  if (Content == Title) Content = title;  // some contents only repeat the title
  Title = title;
}

// ---- ads

RewardedAdPostPayload::RewardedAdPostPayload() { Id = PostDataModel::RewardedAdPostId; }

void RewardedAdPostPayload::Store(SaveFields& save) {
  // The id comes from the constructor, and title and rewards follow from the count, so none of
  // them is saved.
  save("s_tm", SentDate, "exp_tm", ExpirationDate, "w_cnt", WatchCount);
}

void RewardedAdPostPayload::Receive(PostReceiveCallback onComplete) {
  if (!IsAvailable()) {
    if (onComplete) onComplete({false, "AdWatchCountExceeded"});
    return;
  }
  WatchCount++;
  Changed(true);
  // Rewards is not recalculated here: these are the ones that the last refresh chose, before the
  // count went up.
  if (onComplete) onComplete({true, "", Rewards});
}

std::string RewardedAdPostPayload::GetRewardedAdPostTitle(int watchCount) {
  return Localization::Fill(ScriptLocalization::UI_Mail_Ad::Title(),
                            {{LocalizeParams::Value1, std::to_string(WatchCountMax - watchCount)},
                             {LocalizeParams::Value2, std::to_string(WatchCountMax)}});
}

std::vector<RewardPayload> RewardedAdPostPayload::GetRewardsOfRewardedAdPost(int watchCount) {
  // The reward names count from 1: after 0, 1 or 2 ads the next is 1, 2 or 3. A count of 3, or one
  // out of range, falls back to 1.
  int next = watchCount >= 0 && watchCount < WatchCountMax ? watchCount + 1 : 1;
  return RewardPayload::ConvertToRewardPayload(
      DataContainer::Instance()->GetPostRewards(fmt::format("AdReward_{}", next)));
}

void RewardedAdPostPayload::Refresh() {
  UpdateTitle();
  UpdateRewards();
}
