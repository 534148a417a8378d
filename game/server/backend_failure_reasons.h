#pragma once

#include "services/game_server.h"

#include "game/server/backend_callback_state.h"

// What a failed answer of the server means, by the kind of request.
BackendCallbackState GetBackendFailureReason_Common(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_Initialize(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_GuestLogin(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_AuthorizeFederation(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_ChangeCustomToFederation(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_UpdateNickname(const ServerResult& result);

// The common text for what such a request expects, else the reason's name. The player reads only the first: codes are
// for the log.
std::string GetCommonAPIFailureMessage();
std::string BackendGetUserInfoAPIErrorMessage(const ServerResult& result);
std::string BackendGetAPIErrorMessage(const ServerResult& result);
std::string BackendUpdateAPIErrorMessage(const ServerResult& result);
std::string BackendTransactionWriteAPIErrorMessage(const ServerResult& result);
