#include "services/game_server.h"

namespace engine::GameServer {
namespace {
std::string s_folder;
}

void SetFolder(const std::string& folder) { s_folder = folder; }

}  // namespace engine::GameServer
