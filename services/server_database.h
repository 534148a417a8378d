#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

namespace engine {

// A database in the server's folder, which the games of several players may share. If it is damaged, it is set aside.
SQLite::Database OpenServerDatabase(const std::string& path);

}  // namespace engine
