/*
 * Sorts failed answers from the server into reasons that the game can act on. Each kind of request
 * has its own list of rules, tried from top to bottom, and an answer that fits none of them gets
 * the reason common to all requests. The message functions use the same rules only to ask whether
 * a failure is expected, and then choose between the text for players and the reason's name for
 * the log.
 */
#include "game/server/backend_failure_reasons.h"

#include "texts/Backend.h"

namespace {
using State = BackendCallbackState;

// The parts may stand in any order, but their case must match. An empty list fits any text, and so
// does an empty part, which lets a rule leave its words or its error open.
bool Has(const std::string& text, std::initializer_list<std::string_view> parts) {
  return std::ranges::all_of(parts, [&](auto part) { return text.find(part) != std::string::npos; });
}

// A rule matches an answer with this status and error, if its message contains all the words.
struct Rule {
  const char *Status, *Error;
  // These lists refer to arrays that live only as long as the call they are written in, so a Rule
  // must not be stored for later.
  std::initializer_list<std::string_view> Words;
  State Reason = State::Unknown;
};

// The first match wins, so a narrow rule must stand above a wider one with the same status. The
// status must be equal, while the error only has to contain the rule's text. The result points
// into the caller's list: use it before that call ends.
const Rule* Fitting(const ServerResult& result, std::initializer_list<Rule> rules) {
  // An answer without a status or an error fits no rule, not even one that leaves the error open.
  if (result.Status.empty() || result.ErrorCode.empty()) return nullptr;
  for (auto& rule : rules)
    if (result.Status == rule.Status && Has(result.ErrorCode, {rule.Error}) && Has(result.Message, rule.Words))
      return &rule;
  return nullptr;
}

// Lists only need the reasons special to their request, since faults such as maintenance or a bad
// token are found by the common function.
State FirstFitting(const ServerResult& result, std::initializer_list<Rule> rules) {
  auto rule = Fitting(result, rules);
  return rule ? rule->Reason : GetBackendFailureReason_Common(result);
}

// An unexpected failure gives a name such as ServerClosed, which is meant for the log.
std::string MessageOf(const ServerResult& result, bool isExpected) {
  return isExpected ? GetCommonAPIFailureMessage() : EnumName(GetBackendFailureReason_Common(result));
}

// Only whether a rule fits matters here, so the rules name no reason. A 404 for a missing table is
// expected, for instance, but a 404 with neither of the two words is not.
bool IsExpectedOfAnyWrite(const ServerResult& result) {
  if (!result.Message.empty() && Fitting(result, {{"400", "BadParameterException"}})) return true;
  return Fitting(result, {{"404", "NotFoundException", {"table"}},
                          {"404", "NotFoundException", {"gameInfo"}},
                          {"405", ""},
                          {"412", ""},
                          {"413", ""}});
}
}  // namespace

// The fault that the connection has recognised decides first. Status and text are read only if it
// is none of those listed, and what is left becomes Unknown.
BackendCallbackState GetBackendFailureReason_Common(const ServerResult& result) {
  switch (result.Fault) {
    case ServerFault::RequestFailed:
      return State::ClientRequestFailed;
    case ServerFault::ServerError:
      return State::ServerError;
    case ServerFault::Maintenance:
      return State::ServerClosed;
    case ServerFault::TooManyRequests:
    case ServerFault::TooManyRequestsLocal:
      return State::TooManyRequest;
    case ServerFault::BadToken:
      return State::BadAccessToken;
    default:
      break;
  }
  // A 401 counts as a wrong device clock only if its message names client_date. Any other 401
  // stays Unknown here.
  bool isDateRefused = result.Status == "401" && Has(result.ErrorCode, {"BadUnauthorizedException"}) &&
                       Has(result.Message, {"bad", "client_date"});
  return isDateRefused ? State::DeviceTimeManipulated : State::Unknown;
}

BackendCallbackState GetBackendFailureReason_Initialize(const ServerResult& result) {
  return FirstFitting(result, {{"400", "InitializeFail", {}, State::InitializationError},
                               {"404", "NotFoundException", {}, State::InitializationError}});
}

// The rule for client_date must stay above the general 401 rule, which would otherwise report a
// wrong clock as UserInfoNotFound.
BackendCallbackState GetBackendFailureReason_GuestLogin(const ServerResult& result) {
  // The common function has no case for a blocked device, so it must be caught before the rules
  // run.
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

// Has no rules for 401: a refused client_date is still recognised by the common function.
BackendCallbackState GetBackendFailureReason_AuthorizeFederation(const ServerResult& result) {
  if (result.Fault == ServerFault::DeviceBlocked) return State::BlockedDevice;
  return FirstFitting(result, {{"400", "UndefinedParameterException", {}, State::DeviceInfoNotFound},
                               {"403", "ForbiddenException", {"blocked", "device"}, State::BlockedDevice},
                               {"403", "", {"forbidden", "blocked", "user"}, State::BlockedUser},
                               {"410", "GoneResourceException", {}, State::AccountWithdrawn}});
}

// The order of the two token rules matters, because "federation_access_token" also contains
// "access_token". With the rules swapped, a missing federation token would be reported as
// CustomLoginRequired.
BackendCallbackState GetBackendFailureReason_ChangeCustomToFederation(const ServerResult& result) {
  return FirstFitting(
      result, {{"400", "BadParameterException", {}, State::AlreadyChangedToFederation},
               {"400", "UndefinedParameterException", {"undefined", "federation_access_token"}, State::TokenNotValid},
               {"400", "UndefinedParameterException", {"undefined", "access_token"}, State::CustomLoginRequired},
               {"409", "DuplicatedParameterException", {}, State::DuplicatedFederationId}});
}

// The last text of the third rule is a whole phrase and must appear exactly so, while the other
// words may be scattered. AccountRequests shows a text of its own only for NicknameNotValid and
// NicknameDuplicated, so any other reason ends in the common text.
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

// ---- error messages

std::string GetCommonAPIFailureMessage() { return ScriptLocalization::Backend::Common_Fail(); }

// Any 404 with an error code is expected here, whatever its message says.
std::string BackendGetUserInfoAPIErrorMessage(const ServerResult& result) {
  return MessageOf(result, Fitting(result, {{"404", ""}}));
}

// Reading also expects 412, in addition to 404.
std::string BackendGetAPIErrorMessage(const ServerResult& result) {
  return MessageOf(result, Fitting(result, {{"404", ""}, {"412", ""}}));
}

// Every ValidationException is expected for a single update, unlike in a transaction, where its
// message has to fit as well.
std::string BackendUpdateAPIErrorMessage(const ServerResult& result) {
  return MessageOf(result, IsExpectedOfAnyWrite(result) || Fitting(result, {{"400", "ValidationException"}}));
}

// A ValidationException is expected only if it is about multiple operations or the size. With any
// other message it yields the reason's name, unless the rules for all writes fit.
std::string BackendTransactionWriteAPIErrorMessage(const ServerResult& result) {
  bool isExpected = Fitting(result, {{"400", "ValidationException", {"multiple", "operations"}},
                                     {"400", "ValidationException", {"size", "exceeded"}},
                                     {"400", "TransactionDataError", {"Not", "Support", "Type"}},
                                     {"400", "TransactionDataError", {"must", "use", "indate"}},
                                     {"400", "TransactionSizeError"},
                                     {"403", "ForbiddenException"}});
  return MessageOf(result, isExpected || IsExpectedOfAnyWrite(result));
}
