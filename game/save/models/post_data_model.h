#pragma once

#include "services/game_server.h"

#include "game/save/models/post.h"
#include "game/save/save_data_model.h"

// The mailbox: the game's own posts, which are saved here, and those of the server.
class PostDataModel : public SaveDataModel {
 public:
  // Ids for MakeInGameRewardPost, except the first one.
  static constexpr auto RewardedAdPostId = "REWARDED_AD", DailyGemPostId = "DAILY_GEM",
                        RewardedLogoId = "REWARDED_LOGO", RewardedManagerId = "REWARDED_MANAGER",
                        SeasonEndPostId = "SEASON_END";

  static constexpr std::chrono::days PresentsWait{300};  // usually

  static inline const Static<Event<>> OnLetterAdded;  // for all posts except the daily ad

  std::vector<std::shared_ptr<IPost>> Posts;
  // Posts of the server whose rewards are in this save. The server deletes a post only when it has that save, so each
  // is granted once, even if the game ends early or the player continues on another device.
  std::set<std::string> UnconfirmedPostIds;
  std::map<std::string, InGameRewardPostPayload> ReceivedPosts;  // the latest ones, confirmed or not, by their ids
  static constexpr size_t RememberedPosts = 50;

  SaveDataName TableName() const override { return SaveDataName::PostData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  bool AddPost(std::shared_ptr<IPost> post);  // false if it is already there
  void AddBackendPosts();                     // those that BackendManager has fetched
  bool RemovePost(const std::string& id);
  template <class T>
  bool HasPost(std::function<bool(const T&)> predicate = {}) const {
    return std::ranges::any_of(Posts, [&](auto& post) {
      auto found = dynamic_cast<const T*>(post.get());
      return found && (!predicate || predicate(*found));
    });
  }

  void TakeGiftsFrom(const PostDataModel& dropped);  // takes posts that only the dropped copy has received

  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  void NoteReceived(const std::vector<std::shared_ptr<IBackendPost>>& posts);  // in the step that grants their rewards
  void UpdateInGameRewardPost();  // removes expired posts, translates the others
  void UpdateRewardedAdPost();    // a new one each day

  // For AddPost. The post's id consists of `id` and the time. If the title is a term, it follows the player's language.
  static std::shared_ptr<InGameRewardPostPayload> MakeInGameRewardPost(const std::string& id, const std::string& title,
                                                                       const std::string& content, DateTime expiration,
                                                                       std::vector<RewardPayload> rewards,
                                                                       int titleCount = 0);

  // Sent now, and valid for a year.
  static std::shared_ptr<RewardedAdPostPayload> MakeRewardedAdPost(int watchCount);

 private:
  void NoteReceived(const IPost& post);
  Task<> ConfirmOnceSaved();
  void ReceiveInGameRewardPosts(PostReceiveResult& result);
};
