/*
 * Writes a readable log of a long play, one line per event with the play time in front. Glance
 * runs once per played second and AfterVisit at the end of a visit, while others may add lines
 * through Write.
 */
#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "tests/month/watcher.h"

// With DIARY=<file>: logs where the player goes, and every few minutes what it owns. Useful for balancing the game.
class Diary : public Watcher {
 public:
  explicit Diary(const PlayTime& now) : Watcher(now) {
    if (auto file = std::getenv("DIARY")) _file.open(file);
  }

  void Glance() override {
    constexpr int fiveMinutes = 300;
    if (!_file.is_open()) return;
    // The exchange stores the new place and returns the old one, so a line is written only when
    // the place changes.
    if (auto place = Place(); std::exchange(_place, place) != place) Write("window " + place);
    if (Now.Seconds % fiveMinutes == 0 && IsInGame()) Write("owns " + Belongings());
  }
  void AfterVisit() override { Write("leaves with " + Belongings()); }

  // Ending with std::endl flushes each line, so the log is complete up to a crash. Without DIARY
  // the stream is not open and the line is dropped.
  void Write(const std::string& line) { _file << Now.Text() << "  " << line << std::endl; }

 private:
  static std::string Belongings() {
    auto save = SaveDataContainer::Instance();
    auto cafe = save->CafeDataModel()->GetCurrentCafeModel();
    auto purse = save->ResourceDataModel();
    auto quest = QuestManager::Instance()->MainQuest();
    return fmt::format("cafe {}, fame {}, quest {}, {} coins, {} cheese, {} cash, {} gems", cafe->Index, cafe->Fame,
                       quest ? quest->QuestIndex : -1, cafe->Coin.ToString(), cafe->MouseCoin.ToString(), purse->Cash,
                       purse->Gem());
  }

  std::ofstream _file;
  std::string _place;
};
