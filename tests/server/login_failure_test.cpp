/*
 * Checks how answers of the game server turn into backend states, and how those turn into sign-in
 * popups and error texts. A table pairs an answer with the translator of one request. One loop
 * sends each row through its translator and, for sign-ins, passes the state and the answer on to
 * LoginFailure::Of and IsAccountRefused. The other tests feed answers to the API message builders
 * and try lists of table names. The first two tests run between Program::Start and Program::End.
 */
#include "game/server/login_failure.h"

#include <gtest/gtest.h>

#include "game/server/backend_extension.h"

namespace {

// Every failure that the server can return, what it means for each request, and what a player who signs in sees.
TEST(LoginFailure, MapsEachAnswerToWhatThePlayerSees) {
  using enum BackendCallbackState;
  using enum LoginFailReason;
  // The table stores these as function pointers. A single auto declaration compiles only if all
  // six have the same type, so changing the signature of one translator breaks the build here.
  auto common = GetBackendFailureReason_Common, start = GetBackendFailureReason_Initialize,
       guest = GetBackendFailureReason_GuestLogin, account = GetBackendFailureReason_AuthorizeFederation,
       link = GetBackendFailureReason_ChangeCustomToFederation, name = GetBackendFailureReason_UpdateNickname;
  struct Case {
    decltype(common) Request;
    ServerResult Answer;
    BackendCallbackState State;
    std::string Title = "";  // of the popup; empty if the request is no sign-in
    LoginFailReason Reason = RESTART_REQUESTED;
    bool IsRefused = false;  // the next start asks the player to sign in
  };
  // Rows give the error without its suffix: "Teapot" is sent as "TeapotException". Without a named
  // fault, the translator has only the status, error code and message to go by.
  auto answer = [](const char* status, const char* error, const char* message = "",
                   ServerFault fault = ServerFault::None) {
    return ServerResult{false, status, std::string(error) + "Exception", message, fault, {}};
  };
  // The same error can mean different things: UndefinedParameter is DeviceInfoNotFound at sign-in
  // but NicknameNotValid for a nickname. The message decides too: for a guest, BadUnauthorized
  // with "bad client_date" blames the clock, with "bad customId" the account. Keep both link rows
  // whose messages end in access_token, since a search for that word alone would match both.
  const std::vector<Case> cases = {
      {guest, answer("500", "InternalServerError", "", ServerFault::RequestFailed), ClientRequestFailed,
       "Sign-in failed"},
      {account, answer("500", "InternalServerError", "", ServerFault::ServerError), ServerError, "Sign-in failed"},
      {account, answer("503", "ServiceUnavailable", "", ServerFault::Maintenance), ServerClosed, "Cleaning day",
       SERVER_CLOSED},
      {account, answer("429", "TooManyRequest", "", ServerFault::TooManyRequests), TooManyRequest, "Sign-in failed"},
      {guest, answer("401", "BadUnauthorized", "bad client_date"), DeviceTimeManipulated, "Clocks disagree",
       DEVICE_TIME_MANIPULATED},
      {account, answer("401", "BadUnauthorized", "bad client_date"), DeviceTimeManipulated, "Clocks disagree",
       DEVICE_TIME_MANIPULATED},
      {guest, answer("401", "BadUnauthorized", "bad customId"), UserInfoNotFound, "Sign-in failed", RESTART_REQUESTED,
       true},
      {account, answer("401", "BadUnauthorized", "bad refresh_token", ServerFault::BadToken), BadAccessToken,
       "Sign-in failed", RESTART_REQUESTED, true},
      {guest, answer("400", "UndefinedParameter"), DeviceInfoNotFound, "Sign-in failed", ACCESS_TOKEN_NOT_VALID},
      {account, answer("400", "UndefinedParameter"), DeviceInfoNotFound, "Sign-in failed", ACCESS_TOKEN_NOT_VALID,
       true},
      {guest, answer("403", "Forbidden", "Active User exceed"), Fail, "Sign-in failed"},
      {guest, answer("403", "Forbidden", "blocked device"), BlockedDevice, "Cafe closed", QUIT_REQUESTED},
      {account, answer("403", "Forbidden", "", ServerFault::DeviceBlocked), BlockedDevice, "Cafe closed",
       QUIT_REQUESTED, true},
      {account, answer("403", "Forbidden", "forbidden blocked user"), BlockedUser, "Cafe closed", QUIT_REQUESTED, true},
      {guest, answer("410", "GoneResource"), AccountWithdrawn, "Sign-in failed", ACCOUNT_WITHDRAWN, true},
      {account, answer("410", "GoneResource"), AccountWithdrawn, "Sign-in failed", ACCOUNT_WITHDRAWN, true},
      {start, answer("400", "InitializeFail"), InitializationError},
      {start, answer("404", "NotFound"), InitializationError},
      {link, answer("400", "BadParameter"), AlreadyChangedToFederation},
      {link, answer("400", "UndefinedParameter", "undefined federation_access_token"), TokenNotValid},
      {link, answer("400", "UndefinedParameter", "undefined access_token"), CustomLoginRequired},
      {link, answer("409", "DuplicatedParameter"), DuplicatedFederationId},
      {name, answer("400", "UndefinedParameter"), NicknameNotValid},
      {name, answer("400", "BadParameter", "bad nickname is too long"), NicknameNotValid},
      {name, answer("400", "BadParameter", "bad beginning or end of the nickname must not be blank"), NicknameNotValid},
      {name, answer("409", "DuplicatedParameter"), NicknameDuplicated},
      {common, answer("418", "Teapot"), Unknown},
      {common, {}, Unknown}};

  Program::Start(CONTENT_FOLDER, testing::TempDir() + "login_failure");
  for (auto& row : cases) {
    auto text = row.Answer.Status + " " + row.Answer.ErrorCode + " " + row.Answer.Message;
    EXPECT_EQ(EnumName(row.Request(row.Answer)), EnumName(row.State)) << text;
    if (row.Title.empty()) continue;
    LoginResult result{row.State, row.Answer};
    auto failure = LoginFailure::Of(result);
    EXPECT_EQ(failure.Title, row.Title) << text;
    // A row with a title needs an error code: find on an empty string returns 0, not npos, so this
    // check would fail.
    EXPECT_EQ(failure.Text.find(row.Answer.ErrorCode), std::string::npos) << "codes are for the log";
    EXPECT_NE(failure.Cause.find(row.Answer.ErrorCode), std::string::npos) << text;
    EXPECT_EQ(EnumName(failure.Reason), EnumName(row.Reason)) << text;
    // The answer alone does not settle this: UndefinedParameter refuses an account but not a
    // guest, so the second argument tells the two apart.
    EXPECT_EQ(IsAccountRefused(result, row.Request == guest), row.IsRefused) << text;
  }
  // EXPECT lets the loop go on after a failed row, so End is still reached; an ASSERT would return
  // before it.
  Program::End();
}

TEST(LoginFailure, ExpectedRefusalsShowTheCommonTextAndOthersTheirReason) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "failure_messages");
  const ServerResult noTable{false, "404", "NotFoundException", "table not found"};
  const ServerResult forbidden{false, "403", "ForbiddenException", "", ServerFault::ServerError};
  for (auto build : {BackendGetUserInfoAPIErrorMessage, BackendGetAPIErrorMessage, BackendUpdateAPIErrorMessage,
                     BackendTransactionWriteAPIErrorMessage}) {
    EXPECT_EQ(build(noTable), GetCommonAPIFailureMessage());
    // Here the builders differ: the transaction builder gives the common text for this 403, while
    // the other three name the state.
    EXPECT_EQ(build(forbidden),
              build == BackendTransactionWriteAPIErrorMessage ? GetCommonAPIFailureMessage() : "ServerError");
    EXPECT_EQ(build({}), "Unknown");
  }
  Program::End();
}

// One unknown name rejects the whole list, and so does naming no table at all.
TEST(BackendExtension, KnowsTheTablesOfTheSave) {
  EXPECT_TRUE(BackendExtension::ValidateTableNames({"UserData", "PostData"}));
  EXPECT_FALSE(BackendExtension::ValidateTableNames({"UserData", "Nothing"}));
  EXPECT_FALSE(BackendExtension::ValidateTableNames({}));
}

}  // namespace
