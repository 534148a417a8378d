#include "game/logic/reward_logic.h"

#include "game/save/models/post_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/user_manager.h"

bool RewardLogic::ShouldPromoteFirstSignInReward() { return UserManager::Instance()->IsGuest(); }

void RewardLogic::GrantFirstSignInReward() {
  constexpr int gems = 200;
  auto save = SaveDataContainer::Instance();
  save->UserDataModel()->AddConfigFlag(UserDataModel::ConfigFlag::SignInRewardGranted);
  save->PostDataModel()->AddPost(PostDataModel::MakeInGameRewardPost(
      "BonusGem", ScriptLocalization::UI::LoginPromotion(), "",
      BackendManager::DateTimeUtcNow() + std::chrono::days(300), {{"Gem", 0, gems}}));
}
