#pragma once

#include "services/game_server.h"

#include "game/server/backend_callback_state.h"

// What a failed answer from the server means, for each kind of request.
BackendCallbackState GetBackendFailureReason_Common(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_Initialize(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_GuestLogin(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_AuthorizeFederation(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_ChangeCustomToFederation(const ServerResult& result);
BackendCallbackState GetBackendFailureReason_UpdateNickname(const ServerResult& result);

// The common text if such a request may fail like this, otherwise the reason's name. Players only see the common text:
// codes are for the log.
std::string GetCommonAPIFailureMessage();
std::string BackendGetUserInfoAPIErrorMessage(const ServerResult& result);
std::string BackendGetAPIErrorMessage(const ServerResult& result);
std::string BackendUpdateAPIErrorMessage(const ServerResult& result);
std::string BackendTransactionWriteAPIErrorMessage(const ServerResult& result);
