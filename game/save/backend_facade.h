#pragma once

#include "game/save/transaction_request_processor.h"

// The save system's access to the game server. Malformed requests, and those that cannot reach the server, fail here.
namespace BackendFacade {

Answer<SaveResult> RemoteSave(bool isAsync, std::vector<SavePayload> payloads);
Answer<LoadResult> RemoteLoad(bool isAsync, std::vector<std::string> tableNames);
// Returns the tables that certainly have no row for the signed-in player. Fails if this cannot be determined.
Answer<std::vector<std::string>> FilterTableNamesWithoutAnyRow(std::vector<std::string> tableNames);
// Stores damaged rows, which will be overwritten, in a log on the server. Returns false if they did not arrive.
Answer<bool> KeepForSupport(Json rows);

DateTime GetServerTimeUtc();        // the device's clock, corrected by the server's
std::string GetServerTimeString();  // the time stamp of a save

}  // namespace BackendFacade
