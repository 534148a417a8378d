#include "game/server/backend_failure_reasons.h"

namespace {
using State = BackendCallbackState;

bool Has(const std::string& text, std::initializer_list<std::string_view> parts) {
  return std::ranges::all_of(parts, [&](auto part) { return text.find(part) != std::string::npos; });
}

// An answer fits a rule by its status, its error and the words of its message.
struct Rule {
  const char *Status, *Error;
  std::initializer_list<std::string_view> Words;
  State Reason;
};

State FirstFitting(const ServerResult& result, std::initializer_list<Rule> rules) {
  if (!result.Status.empty() && !result.ErrorCode.empty())
    for (auto& rule : rules)
      if (result.Status == rule.Status && Has(result.ErrorCode, {rule.Error}) && Has(result.Message, rule.Words))
        return rule.Reason;
  return GetBackendFailureReason_Common(result);
}
}  // namespace

BackendCallbackState GetBackendFailureReason_Common(const ServerResult& result) {
  switch (result.Fault) {
    case ServerFault::RequestFailed:
      return State::ClientRequestFailed;
    case ServerFault::ServerError:
      return State::ServerError;
    case ServerFault::Maintenance:
      return State::ServerClosed;
    case ServerFault::TooManyRequests:
      return State::TooManyRequest;
    case ServerFault::BadToken:
      return State::BadAccessToken;
    default:
      break;
  }
  bool isDateRefused = result.Status == "401" && Has(result.ErrorCode, {"BadUnauthorizedException"}) &&
                       Has(result.Message, {"bad", "client_date"});
  return isDateRefused ? State::DeviceTimeManipulated : State::Unknown;
}

BackendCallbackState GetBackendFailureReason_Initialize(const ServerResult& result) {
  return FirstFitting(result, {{"400", "InitializeFail", {}, State::InitializationError},
                               {"404", "NotFoundException", {}, State::InitializationError}});
}

BackendCallbackState GetBackendFailureReason_GuestLogin(const ServerResult& result) {
  if (result.Fault == ServerFault::DeviceBlocked) return State::BlockedDevice;
  return FirstFitting(result,
                      {{"400", "UndefinedParameterException", {}, State::DeviceInfoNotFound},
                       {"401", "BadUnauthorizedException", {"bad", "client_date"}, State::DeviceTimeManipulated},
                       {"401", "BadUnauthorizedException", {}, State::UserInfoNotFound},
                       {"403", "ForbiddenException", {"blocked", "device"}, State::BlockedDevice},
                       {"403", "ForbiddenException", {"Active", "User", "exceed"}, State::Fail},
                       {"403", "", {"forbidden", "blocked", "user"}, State::BlockedUser},
                       {"410", "GoneResourceException", {}, State::AccountWithdrawn}});
}

BackendCallbackState GetBackendFailureReason_AuthorizeFederation(const ServerResult& result) {
  if (result.Fault == ServerFault::DeviceBlocked) return State::BlockedDevice;
  return FirstFitting(result, {{"400", "UndefinedParameterException", {}, State::DeviceInfoNotFound},
                               {"403", "ForbiddenException", {"blocked", "device"}, State::BlockedDevice},
                               {"403", "", {"forbidden", "blocked", "user"}, State::BlockedUser},
                               {"410", "GoneResourceException", {}, State::AccountWithdrawn}});
}

BackendCallbackState GetBackendFailureReason_ChangeCustomToFederation(const ServerResult& result) {
  return FirstFitting(
      result, {{"400", "BadParameterException", {}, State::AlreadyChangedToFederation},
               {"400", "UndefinedParameterException", {"undefined", "federation_access_token"}, State::TokenNotValid},
               {"400", "UndefinedParameterException", {"undefined", "access_token"}, State::CustomLoginRequired},
               {"409", "DuplicatedParameterException", {}, State::DuplicatedFederationId}});
}

BackendCallbackState GetBackendFailureReason_UpdateNickname(const ServerResult& result) {
  return FirstFitting(result,
                      {{"400", "UndefinedParameterException", {}, State::NicknameNotValid},
                       {"400", "BadParameterException", {"bad", "nickname", "too", "long"}, State::NicknameNotValid},
                       {"400",
                        "BadParameterException",
                        {"bad", "beginning", "end", "nickname must not be blank"},
                        State::NicknameNotValid},
                       {"409", "DuplicatedParameterException", {}, State::NicknameDuplicated}});
}
