/*
 * Reads the JSON tables into a map from file stem to text, can replace each text with an empty
 * array, and hands such a map to a DataContainer, which processes it once all are added.
 */
#include "tests/data/tables.h"

Documents RealTables() {
  Documents documents;
  for (const auto& [file, time] : Files::List(CONTENT_FOLDER "/tables", ".json"))
    documents[std::filesystem::path(file).stem()] = Files::Read(file).value();
  return documents;
}

Documents EmptyTables() {
  Documents documents = RealTables();
  for (auto& [name, text] : documents) text = "[]";
  return documents;
}

void LoadTables(const Documents& documents, DataContainer& into) {
  for (const auto& [name, text] : documents) into.AddDataTableJson(name, text);
  into.ProcessData();
}
