#pragma once

// How a request to the game server ended.
ENUM(BackendCallbackState, None, Success, Fail, Unknown, InitializationError, UserInfoNotFound, DeviceInfoNotFound,
     TokenNotValid, AlreadyChangedToFederation, CustomLoginRequired, AccountWithdrawn, InternetNotConnected,
     NotSignedIn, NicknameNotValid, ServerClosed, DeviceTimeManipulated, AppVersionOutdated, ClientRequestFailed,
     ServerError, TooManyRequest, BadAccessToken, BlockedUser, BlockedDevice, DuplicatedFederationId, ChartNotValid,
     BadRefreshToken, NicknameDuplicated, UUIDNotFound)
