/*
 * Supplies the real tables as text, or the same tables without rows, and loads them into a
 * container.
 */
#include "tests/game/data/tables.h"

Documents RealTables() {
  Documents documents;
  for (const auto& file : std::filesystem::directory_iterator(CONTENT_FOLDER "/tables")) {
    // The file name without its extension is the key.
    documents[file.path().stem()] = Files::Read(file.path()).value();
  }
  return documents;
}

Documents EmptyTables() {
  Documents documents = RealTables();
  for (auto& [name, text] : documents) text = "[]";
  return documents;
}

void LoadTables(const Documents& documents, DataContainer& into) {
  for (const auto& [name, text] : documents) into.AddDataTableJson(name, text);
  // Processing has to wait until all tables are added.
  into.ProcessData();
}
