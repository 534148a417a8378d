/*
 * Compares the time of saving one change of coins with that of SQLite alone writing the cafe
 * table's bytes, and then with the same change after ten thousand towers have been added to
 * another table. Everything happens in one temporary folder, which is emptied before the program
 * starts and removed after it ends.
 */
#include <SQLiteCpp/SQLiteCpp.h>

#include "bench/measure.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "game/save/save_load_facade.h"

namespace {

// Returns the mean of 200 calls by the wall clock, since processor time would leave out the
// waiting for the disk.
double MillisecondsOf(const std::function<void()>& action) {
  constexpr int Count = 200;
  auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < Count; i++) action();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / Count;
}

// Writes the bytes of the cafe table, as the save system does, by SQLite alone.
double MillisecondsOfSQLite(const std::string& folder, const std::string& bytes) {
  // Lies in the same folder as the game's own save, so that both write to the same disk.
  SQLite::Database database(folder + "/plain.db", SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE);
  database.exec(
      "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; CREATE TABLE Texts (Key TEXT PRIMARY KEY, Value)");
  return MillisecondsOf([&] {
    // Each write is a transaction of its own. With synchronous = FULL, its commit waits until the
    // log is on the disk, so 200 calls pay for 200 such waits.
    SQLite::Transaction transaction(database);
    SQLite::Statement write(database, "REPLACE INTO Texts VALUES ('CafeData', ?)");
    write.bind(1, bytes);
    write.exec();
    transaction.commit();
  });
}

// Some coins are earned, and the frame's save is on the disk.
double MillisecondsOfCoinChange() {
  auto cafe = Saved::CurrentCafe();
  return MillisecondsOf([&] {
    cafe->SubtractCoin({});
    SaveDataController::Instance()->LocalSaveTrivialChanges();
    SaveDataController::Instance()->SettleChanges();
    // Without the wait, the time would leave out whatever part of the save is still going on.
    Preferences::Save().Wait();
  });
}

void SaveOneCoinChange(benchmark::State& state) {
  std::string folder = std::filesystem::temp_directory_path() / "mugwell-save-bench";
  std::filesystem::remove_all(folder);
  Program::Start(CONTENT_FOLDER, folder);
  SaveDataController::Instance()->ResolveTo({});
  for (int i = 0; i < 2; i++) Program::Step(0.05);
  for (auto _ : state) {
    auto bytes = Saved::Cafes()->ToParam().dump();
    double plain = MillisecondsOfSQLite(folder, bytes);
    double small = MillisecondsOfCoinChange();
    // Added only after the small save is timed. If a change of coins wrote the towers again as
    // well, the second ratio would show it.
    auto& towers = Saved::Towers()->TowerModelDict;
    for (int seat = 0; seat < 10'000; seat++) towers.Add(std::make_shared<TowerModel>(seat));
    Figure::AtMost(state, "times SQLite", small / plain, 3);
    Figure::AtMost(state, "times that with large other tables", MillisecondsOfCoinChange() / small, 2);
  }
  // The program ends before its folder is removed, since its saves are kept there.
  Program::End();
  std::filesystem::remove_all(folder);
}
BENCHMARK(SaveOneCoinChange)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
