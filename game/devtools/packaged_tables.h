#pragma once

// The tables as they stand in content/tables, for the tools that run without the game's start.
namespace PackagedTables {

std::optional<std::string> Text(const std::string& tableName);
void Load();  // into the data container

}  // namespace PackagedTables
