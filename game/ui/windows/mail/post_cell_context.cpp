/*
 * Turns one post into what its cell in the list shows. Initialize settles the type, date and
 * picture, and has to run first because IsAd and the content text read CellType. UpdatePostStatus
 * then copies what can change, and SetRewardCells follows it because it reads NeedsNewerVersion.
 */
#include "game/ui/windows/mail/post_cell_context.h"

#include "game/foundation/server_clock.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_post.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(PostCellContext, CellType, Name, Content, Expiration, Sprite, IsReceived, IsRegularPost, NeedsNewerVersion,
       AdRemovalContext, ItemCellContexts, IsSlidable, IsSlided, SlideBackTrigger, PressSelectButton, PressRemoveButton,
       SetSlided)

namespace {
PostCellType TypeOf(const IPost& post) {
  if (dynamic_cast<const AdminPostPayload*>(&post)) return PostCellType::AdminPost;
  if (dynamic_cast<const CouponPostPayload*>(&post)) return PostCellType::CouponPost;
  if (dynamic_cast<const RewardedAdPostPayload*>(&post)) return PostCellType::RewardedAdPost;
  if (dynamic_cast<const InGameRewardPostPayload*>(&post)) return PostCellType::InGameRewardPost;
  // A new kind of post has to be added to the tests above, or making its cell throws here.
  throw std::invalid_argument(fmt::format("Invalid post type({})", typeid(post).name()));
}

const char* SpriteOf(PostCellType type, bool isRepeating) {
  if (type == PostCellType::AdminPost) return isRepeating ? "UI_Post_Rep_Mail_NotRead" : "UI_Post_Mail_NotRead";
  if (type == PostCellType::CouponPost) return "UI_Post_Coupon";
  return "UI_Post_Reward";
}
}  // namespace

void PostCellContext::Initialize() {
  constexpr auto longestShown = std::chrono::years(10);
  auto admin = dynamic_cast<AdminPostPayload*>(Post.get());
  CellType.Set(TypeOf(*Post));
  // A post that ends in 30 days shows its date; one that ends in ten years or more shows none, and
  // neither does an ad.
  if (!IsAd() && Post->ExpirationDate - ServerClock::DateTimeUtcNow() < longestShown)
    Expiration.Set("⏳ " + Post->ExpirationDate.ToLocal().Text("yyyy-MM-dd"));
  IsRegularPost.Set(admin && admin->IsRepeating());
  Sprite.Set(Assets::Get<Picture>(SpriteOf(CellType.Get(), IsRegularPost.Get())));
  AdRemovalContext.Set(Make<::AdRemovalContext>());
}

void PostCellContext::UpdatePostStatus() {
  Name.Set(Post->Title);
  NeedsNewerVersion.Set(UnknownGifts::AreIn(*Post));
  auto content =
      CellType.Get() == PostCellType::CouponPost ? ScriptLocalization::UI_Mail::CouponTitle() : Post->Content;
  if (NeedsNewerVersion.Get()) content += "\n\n" + ScriptLocalization::Backend::Newer_Version();
  Content.Set(content);
  IsReceived.Set(Post->IsReceived);
  IsSlidable.Set(Post->IsReceived);
  SlideBack();
  AdRemovalContext.Get()->UpdateStatus();
}

void PostCellContext::SetRewardCells(int maxCellCount) {
  // The old cells go even when the return below follows, so a post with an unknown reward shows no
  // items at all.
  DisposeAll(ItemCellContexts);
  if (NeedsNewerVersion.Get()) return;
  for (auto& item : ItemsOf(Post->Rewards))
    if (ItemCellContexts.Count() < maxCellCount) ItemCellContexts.Add(Make<ItemCellContext>(item));
}

std::vector<Item> PostCellContext::ItemsOf(const std::vector<RewardPayload>& rewards) {
  // Merging happens in a separate list: rewards of 30 and 20 with the same type and index become
  // one item of 50, and amounts of 0 or less are dropped.
  std::vector<RewardPayload> merged;
  for (auto& reward : rewards)
    if (reward.RewardAmount > 0) reward.MergeInto(merged);
  std::vector<Item> items;
  for (auto& reward : merged)
    if (auto item = UnknownGifts::ItemOf(reward)) items.push_back(*item);
  return items;
}

bool PostCellContext::IsOver() const {
  if (IsAd()) return !static_cast<RewardedAdPostPayload&>(*Post).IsAvailable();
  // A received post is not over, whatever its date. An unreceived one is over from the exact
  // moment of its expiration.
  return !Post->IsReceived && Post->ExpirationDate <= ServerClock::DateTimeUtcNow();
}

bool PostCellContext::IsLasting() const {
  return Post->ExpirationDate - ServerClock::DateTimeUtcNow() >= std::chrono::days(100);
}

void PostCellContext::SetSlided(bool isSlided) {
  IsSlided.Set(isSlided);
  // Raised only when the cell opens. SlideBack does not raise it, so closing the other cells in
  // response cannot start a loop.
  if (isSlided) OnSlided.Raise(this);
}

void PostCellContext::SlideBack() {
  if (!IsSlided.Get()) return;
  IsSlided.Set(false);
  SlideBackTrigger.Raise();
}
