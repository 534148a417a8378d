#include <gtest/gtest.h>

#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "tests/week/album.h"
#include "tests/week/amount_watcher.h"
#include "tests/week/diary.h"
#include "tests/week/error_watcher.h"

namespace {

using std::chrono::hours;

// From a new save: a long first evening, then three visits a day, with the game closed between them.
//   PICTURES=/tmp/week PICTURES_LANGUAGE=German DIARY=/tmp/week.txt ./check 'Week.*'
class Week : public testing::Test {
 protected:
  template <class... Watchers>
  void Invite() {
    (_watchers.push_back(std::make_unique<Watchers>(_now)), ...);
  }

  void Play() {
    constexpr int days = 7;
    constexpr double firstEvening = 150, visit = 70. / 3;  // minutes
    _game.Boot();
    Visit(firstEvening);
    while (_now.Day < days) {
      _now.Day++;
      for (auto away : {hours(13), hours(5), hours(5)}) {
        ComeBackAfter(away);
        Visit(visit);
      }
    }
    for (auto& watcher : _watchers) watcher->AfterWeek();
  }

 private:
  void Visit(double minutes) {
    _player.Play(minutes, [this] {
      _now.Seconds++;
      for (auto& watcher : _watchers) watcher->Glance();
    });
    for (auto& watcher : _watchers) watcher->AfterVisit();
  }

  // The game is closed wherever the player happens to be.
  void ComeBackAfter(TimeSpan away) {
    Program::OnPaused.Raise(true);
    _game.RunSeconds(0);
    _game.Boot(away);
  }

  TestGame _game;
  SimulatedPlayer _player{_game};
  WeekTime _now;
  std::vector<std::unique_ptr<Watcher>> _watchers;
};

TEST_F(Week, LeadsThroughARenovationToTheThirdCafe) {
  Invite<ErrorWatcher, AmountWatcher, Album, Diary>();
  Play();
  EXPECT_TRUE(GameLogic::Cafe().DidPrestigeAtLeastOnce());
  EXPECT_TRUE(GameLogic::Cafe().CalculateCoinIncomePerSecond(2).HasValue());
}

}  // namespace
