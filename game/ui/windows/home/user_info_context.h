#pragma once

#include "game/ui/logo_context.h"

// The player's name, level and account, for any window that shows them.
class UserInfoContext : public Context {
 public:
  Property<std::shared_ptr<::LogoContext>> LogoContext;
  Property<std::string> NickName;  // the player may edit it
  Property<std::string> Level;
  Property<float> LevelSliderValue;  // the progress towards the next level
  Property<bool> IsFederationLoggedIn;

  void Refresh();
  void PressNickNameEditButton(SceneObject& button);  // starts or ends typing
  void BeginNickName();
  void SubmitNickName();
  void LeaveNickName();  // takes what was typed, or the old name if nothing was
  void PressLevelInfoButton(SceneObject& button);

 private:
  void OnNickNameAnswered(const std::string& refusal);
  std::string _requestedNickName;  // until it is answered
};
