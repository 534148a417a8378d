#pragma once

#include "game/ui/logo_context.h"

// Who plays: name, level and account, for any window that shows the player.
class UserInfoContext : public Context {
 public:
  Property<std::shared_ptr<::LogoContext>> LogoContext;
  Property<std::string> NickName;  // the player may edit it
  Property<std::string> Level;
  Property<float> LevelSliderValue;  // the way to the next level
  Property<bool> IsFederationLoggedIn;

  void Refresh();
  void PressNickNameEditButton(SceneObject& button);  // begins to type, or ends it
  void BeginNickName();
  void SubmitNickName();
  void LeaveNickName();  // takes what was typed; the old one when nothing was
  void PressLevelInfoButton(SceneObject& button);

 private:
  void OnNickNameAnswered(const std::string& refusal);
  std::string _requestedNickName;  // until it is answered
};
