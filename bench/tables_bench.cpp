#include "bench/measure.h"
#include "game/data/data_container.h"

// Loads all tables of the game, from JSON to typed rows.
static void LoadTables(benchmark::State& state) {
  std::map<std::string, std::string> documents;
  for (const auto& [file, time] : Files::List(CONTENT_FOLDER "/tables", ".json"))
    documents[std::filesystem::path(file).stem()] = Files::Read(file).value();
  for (auto _ : state) {
    DataContainer data;
    for (const auto& [name, text] : documents) data.AddDataTableJson(name, text);
    data.ProcessData();
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);
