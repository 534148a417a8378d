#pragma once

// The tables in content/tables, for tools that run without starting the game.
namespace PackagedTables {

std::optional<std::string> Text(const std::string& tableName);
void Load();  // into the data container

}  // namespace PackagedTables
