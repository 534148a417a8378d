/*
 * Shows the player's logo, level and nickname, and handles renaming. NickName holds the text being
 * edited and BackendManager the accepted name, so a difference between them means an edit to
 * submit. Leaving the field or pressing the edit button sends it, and the answer sets the field to
 * the accepted name again.
 */
#include "game/ui/windows/home/user_info_context.h"

#include "engine/canvas/fingers.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/account_requests.h"
#include "game/server/backend_manager.h"
#include "game/server/user_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/guest_name.h"
#include "game/ui/level_text.h"
#include "texts/UI.h"

FIELDS(UserInfoContext, LogoContext, NickName, Level, LevelSliderValue, IsFederationLoggedIn, PressNickNameEditButton,
       BeginNickName, SubmitNickName, LeaveNickName, PressLevelInfoButton)

void UserInfoContext::Refresh() {
  LogoContext.Set(::LogoContext::Shared());
  auto resources = Saved::Resources();
  // Has to come first, since the level and its ratio are read from the result.
  resources->RecalculateUserLevel();
  Level.Set(LevelBadgeOf(resources->Level));
  LevelSliderValue.Set(resources->GetUserLevelRatio());
  NickName.Set(BackendManager::UserNickName());
  IsFederationLoggedIn.Set(!UserManager::Instance()->IsGuest());
}

void UserInfoContext::PressNickNameEditButton(SceneObject& button) {
  if (NickName.Get() != BackendManager::UserNickName()) {
    SubmitNickName();
    return;
  }
  BeginNickName();
  Fingers::Select(button.Parent()->Find("Name/NickName"));
}
void UserInfoContext::BeginNickName() { GuestName::Hide(NickName); }
void UserInfoContext::SubmitNickName() {
  auto name = NickName.Get();
  // Leaving the field and pressing the button can both submit one edit. The remembered request
  // lets only the first through until the answer arrives.
  if (name == BackendManager::UserNickName() || name == _requestedNickName) return;
  _requestedNickName = name;
  Listen(AccountRequests::UpdateNickName(name), &UserInfoContext::OnNickNameAnswered);
}
void UserInfoContext::LeaveNickName() {
  GuestName::Return(NickName);
  SubmitNickName();
}
void UserInfoContext::OnNickNameAnswered(const std::string& refusal) {
  // Forgetting the request allows the same name to be tried again after a refusal.
  _requestedNickName.clear();
  NickName.Set(BackendManager::UserNickName());
  if (!refusal.empty()) ContextControl::ToastSystemMessageAsTerm(refusal);
}

void UserInfoContext::PressLevelInfoButton(SceneObject& button) {
  ContextControl::OpenTooltipWithTerm(button, {ScriptTerms::UI_PhotoApp_Profile_Level::Information});
}
