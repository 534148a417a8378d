#include "game/server/login_failure.h"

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
  auto& refusal = result.Refusal;
  if (auto found = std::ranges::find(cases, result.State, &Case::State); found != std::end(cases)) {
    LoginFailure failure{found->Reason, found->Title, found->Text};
    if (failure.Reason == QUIT_REQUESTED && refusal) failure.Text += fmt::format("\n({})", refusal->ErrorCode);
    return failure;
  }
  LoginFailure failure{RESTART_REQUESTED, EnumName(result.State), "Error:RestartRequested"};
  if (refusal) {
    failure.Title += fmt::format("({}, {})", refusal->Status, refusal->ErrorCode);
    failure.Text += "\n" + refusal->Message;
  }
  return failure;
}

bool IsAccountRefused(const LoginResult& result, bool isGuest) {
  using enum BackendCallbackState;
  if (isGuest) return result.State == UserInfoNotFound || result.State == AccountWithdrawn;
  static const std::set passing = {ClientRequestFailed, ServerError, ServerClosed, TooManyRequest,
                                   DeviceTimeManipulated};
  return result.Refusal && !passing.contains(result.State);
}
