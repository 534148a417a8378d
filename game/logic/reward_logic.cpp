/*
 * Sends presents by mail, each guarded by a flag in the save so that it goes out once. For the
 * sign-in present, NoteSignInBegun has to be called before signing in; if the game ends before
 * GrantFirstSignInReward runs, the constructor finds the flag at the next start and catches up.
 * The pre-order present depends on two flags, one of which tells whether the manager was already
 * given earlier.
 */
#include "game/logic/reward_logic.h"

#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/user_manager.h"
#include "texts/UI.h"

using ConfigFlag = UserDataModel::ConfigFlag;

// The last session may have ended after the account was linked, but before the present was sent.
RewardLogic::RewardLogic() {
  After(NextFrame(), [this] {
    bool hasBegun = Saved::User()->ContainsConfigFlag(ConfigFlag::SignInBegun);
    // Both are needed: the flag alone may come from an attempt that was given up, which leaves the
    // player a guest. Later starts get here as well, but the granted flag stops them.
    if (hasBegun && !UserManager::Instance()->IsGuest()) GrantFirstSignInReward();
  });
}

// The present is sent by mail, so that has to be unlocked.
bool RewardLogic::ShouldPromoteFirstSignInReward() {
  return UserManager::Instance()->IsGuest() && GameLogic::Content().IsContentUnlocked(ContentType::Post);
}

void RewardLogic::NoteSignInBegun() { Saved::User()->AddConfigFlag(ConfigFlag::SignInBegun); }

void RewardLogic::GrantFirstSignInReward() {
  if (Saved::User()->ContainsConfigFlag(ConfigFlag::SignInRewardGranted)) return;
  // Set together with the post, so that a call from the running game and the one at the next start
  // cannot both send it.
  Saved::User()->AddConfigFlag(ConfigFlag::SignInRewardGranted);
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      "BonusGem", ScriptTerms::UI::LoginPromotion, "", ServerClock::DateTimeUtcNow() + PostDataModel::PresentsWait,
      RewardPayload::ConvertToRewardPayload(DataContainer::Instance()->GetPostRewards("FirstSignIn"))));
}

// A manager and gems, or only gems for players who already had the manager.
void RewardLogic::GrantPreOrderReward() {
  auto user = Saved::User();
  if (user->ContainsConfigFlag(ConfigFlag::NewPreOrderRewardGranted)) return;
  // Has to be read before the next line removes the flag, since the choice of present below
  // depends on it.
  bool hasManager = user->ContainsConfigFlag(ConfigFlag::DeprecatedPreOrderRewardGranted);
  user->RemoveConfigFlag(ConfigFlag::DeprecatedPreOrderRewardGranted);
  user->AddConfigFlag(ConfigFlag::NewPreOrderRewardGranted);
  auto rewards = DataContainer::Instance()->GetPostRewards(hasManager ? "PreOrderGem" : "PreOrder");
  // The id of the mail names the manager, taken from the first reward. The "PreOrder" rewards must
  // therefore not be empty, and the manager has to come first.
  auto id = hasManager ? "BonusGem" : fmt::format("{}_{}", PostDataModel::RewardedManagerId, rewards.front().Id);
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      id, ScriptTerms::UI_Preregistration::Title, "", ServerClock::DateTimeUtcNow() + PostDataModel::PresentsWait,
      RewardPayload::ConvertToRewardPayload(rewards)));
}
