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
