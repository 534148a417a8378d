/*
 * Turns the result of a sign-in into the reason, title and text for the player, and tells from the
 * same result whether the stored account is lost. Both functions only read the result, so a caller
 * may use them in either order.
 */
#include "game/server/login_failure.h"

#include "game/server/backend_extension.h"
#include "texts/Backend.h"

namespace Backend = ScriptLocalization::Backend;

LoginFailure LoginFailure::Of(const LoginResult& result) {
  using enum BackendCallbackState;
  using enum LoginFailReason;
  struct Case {
    BackendCallbackState State;
    LoginFailReason Reason;
    std::string Title, Text;
  };
  const Case cases[] = {
      {DeviceInfoNotFound, ACCESS_TOKEN_NOT_VALID, Backend::Login_Fail(), Backend::Restart()},
      {BadRefreshToken, ACCESS_TOKEN_NOT_VALID, Backend::Login_Fail(), Backend::Restart()},
      {AccountWithdrawn, ACCOUNT_WITHDRAWN, Backend::Login_Fail(), Backend::Login_Fail_Delete()},
      {ServerClosed, SERVER_CLOSED, Backend::Server_Closed(), Backend::CheckCondition()},
      {DeviceTimeManipulated, DEVICE_TIME_MANIPULATED, Backend::Adjust_Time(), Backend::Adjust_Time_Exp()},
      {AppVersionOutdated, VERSION_UPDATE_REQUIRED, Backend::ForceUpdate_T(), Backend::ForceUpdate_Exp()},
      {BlockedUser, QUIT_REQUESTED, Backend::Blocked(), Backend::Blocked_Exp()},
      {BlockedDevice, QUIT_REQUESTED, Backend::Blocked(), Backend::Blocked_Exp()}};
  auto cause = EnumName(result.State);
  // The cause is the name of the state, followed by a colon and the refusal's text if there is a
  // refusal.
  if (auto& refusal = result.Refusal) cause += ":" + BackendExtension::ToResultString(*refusal);
  if (auto found = std::ranges::find(cases, result.State, &Case::State); found != std::end(cases))
    return {found->Reason, found->Title, found->Text, cause};
  // States without a row in the table, such as TooManyRequest, end here with a restart.
  return {RESTART_REQUESTED, Backend::Login_Fail(), Backend::Restart(), cause};
}

bool IsAccountRefused(const LoginResult& result, bool isGuest) {
  using enum BackendCallbackState;
  if (isGuest) return result.State == UserInfoNotFound || result.State == AccountWithdrawn;
  // A refusal that comes with one of these states does not cost the player the account. The same
  // holds if there is no refusal at all.
  static const std::set passing = {ClientRequestFailed, ServerError, ServerClosed, TooManyRequest,
                                   DeviceTimeManipulated};
  return result.Refusal && !passing.contains(result.State);
}
