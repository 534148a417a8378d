#pragma once

#include "game/save/transaction_request_processor.h"

// The door from the save system to the game server: what is not well formed, or cannot reach the server, fails here.
namespace BackendFacade {

Answer<SaveResult> RemoteSave(bool isAsync, std::vector<SavePayload> payloads);
Answer<LoadResult> RemoteLoad(bool isAsync, std::vector<std::string> tableNames);
// Those of the tables that certainly have no row for the signed-in player. Fails when that cannot be told.
Answer<std::vector<std::string>> FilterTableNamesWithoutAnyRow(std::vector<std::string> tableNames);
// Rows that are damaged and will be overwritten, in a log of the server. False when they have not arrived there.
Answer<bool> KeepForSupport(Json rows);

DateTime GetServerTimeUtc();        // the device's clock, corrected by the server's
std::string GetServerTimeString();  // the stamp of a save

}  // namespace BackendFacade
