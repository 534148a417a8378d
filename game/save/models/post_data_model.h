#pragma once

#include "services/game_server.h"

#include "game/save/models/post.h"
#include "game/save/save_data_model.h"

// The mailbox: the game's own posts, which are saved here, and those of the server.
class PostDataModel : public SaveDataModel {
 public:
  // For MakeInGameRewardPost, but for the first one.
  static constexpr auto RewardedAdPostId = "REWARDED_AD", DailyGemPostId = "DAILY_GEM",
                        RewardedLogoId = "REWARDED_LOGO", RewardedManagerId = "REWARDED_MANAGER",
                        SeasonEndPostId = "SEASON_END";

  static constexpr std::chrono::days PresentsWait{300};  // as a rule

  static inline const Static<Event<>> OnLetterAdded;  // anything but the day's ad

  std::vector<std::shared_ptr<IPost>> Posts;
  // Posts of the server whose rewards are in this save. The server gives a post up only once it has that save, so that
  // it is paid once, whenever the game ends and wherever the player goes on.
  std::set<std::string> UnconfirmedPostIds;
  std::map<std::string, InGameRewardPostPayload> ReceivedPosts;  // the latest ones, confirmed or not, by their ids
  static constexpr size_t RememberedPosts = 50;

  SaveDataName TableName() const override { return SaveDataName::PostData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  bool AddPost(std::shared_ptr<IPost> post);  // false for one that is there already
  void AddBackendPosts();                     // what the server's client has fetched
  bool RemovePost(const std::string& id);
  template <class T>
  bool HasPost(std::function<bool(const T&)> predicate = {}) const {
    return std::ranges::any_of(Posts, [&](auto& post) {
      auto found = dynamic_cast<const T*>(post.get());
      return found && (!predicate || predicate(*found));
    });
  }

  void TakeGiftsFrom(const PostDataModel& dropped);  // of two copies that have parted: what only that one received

  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  void NoteReceived(const std::vector<std::shared_ptr<IBackendPost>>& posts);  // in the step that grants their rewards
  void UpdateInGameRewardPost();  // drops what has expired, translates the rest
  void UpdateRewardedAdPost();    // a new one each day

  // For AddPost. The id is this one and the time. A title that is a term follows the player's language.
  static std::shared_ptr<InGameRewardPostPayload> MakeInGameRewardPost(const std::string& id, const std::string& title,
                                                                       const std::string& content, DateTime expiration,
                                                                       std::vector<RewardPayload> rewards,
                                                                       int titleCount = 0);

  // Sent now, for a year.
  static std::shared_ptr<RewardedAdPostPayload> MakeRewardedAdPost(int watchCount);

 private:
  void NoteReceived(const IPost& post);
  Task<> ConfirmOnceSaved();
  void ReceiveInGameRewardPosts(PostReceiveResult& result);
};
