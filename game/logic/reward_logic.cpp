#include "game/logic/reward_logic.h"

#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/user_manager.h"
#include "texts/UI.h"

using ConfigFlag = UserDataModel::ConfigFlag;

// The last run may have ended between the link of the account and its present.
RewardLogic::RewardLogic() {
  After(NextFrame(), [this] {
    bool hasBegun = Saved::User()->ContainsConfigFlag(ConfigFlag::SignInBegun);
    if (hasBegun && !UserManager::Instance()->IsGuest()) GrantFirstSignInReward();
  });
}

// The present comes by mail.
bool RewardLogic::ShouldPromoteFirstSignInReward() {
  return UserManager::Instance()->IsGuest() && GameLogic::Content().IsContentUnlocked(ContentType::Post);
}

void RewardLogic::NoteSignInBegun() { Saved::User()->AddConfigFlag(ConfigFlag::SignInBegun); }

void RewardLogic::GrantFirstSignInReward() {
  constexpr int gems = 200;
  if (Saved::User()->ContainsConfigFlag(ConfigFlag::SignInRewardGranted)) return;
  Saved::User()->AddConfigFlag(ConfigFlag::SignInRewardGranted);
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      "BonusGem", ScriptTerms::UI::LoginPromotion, "", BackendManager::DateTimeUtcNow() + PostDataModel::PresentsWait,
      {{"Gem", 0, gems}}));
}

// A manager and gems, or only gems for who had the manager before.
void RewardLogic::GrantPreOrderReward() {
  constexpr int manager = 12010, gems = 500;
  auto user = Saved::User();
  if (user->ContainsConfigFlag(ConfigFlag::NewPreOrderRewardGranted)) return;
  bool hasManager = user->ContainsConfigFlag(ConfigFlag::DeprecatedPreOrderRewardGranted);
  user->RemoveConfigFlag(ConfigFlag::DeprecatedPreOrderRewardGranted);
  user->AddConfigFlag(ConfigFlag::NewPreOrderRewardGranted);
  std::vector<RewardPayload> rewards;
  if (!hasManager) rewards.push_back({"Manager", manager, 1});
  rewards.push_back({"Gem", 0, gems});
  auto id = hasManager ? "BonusGem" : fmt::format("{}_{}", PostDataModel::RewardedManagerId, manager);
  Saved::Posts()->AddPost(
      PostDataModel::MakeInGameRewardPost(id, ScriptTerms::UI_Preregistration::Title, "",
                                          BackendManager::DateTimeUtcNow() + PostDataModel::PresentsWait, rewards));
}
