#include <gtest/gtest.h>

#include "tests/week/album.h"
#include "tests/week/diary.h"
#include "tests/week/error_watcher.h"
#include "tests/week/pace_watcher.h"
#include "tests/week/purse_watcher.h"
#include "tests/week/quest_watcher.h"
#include "tests/week/schedule.h"
#include "tests/week/wait_watcher.h"
#include "tests/week/window_watcher.h"
#include "tests/week/word_watcher.h"

namespace {

using namespace WeekSchedule;

// From a new save: a long first evening, then three visits a day, with the game closed between them.
//   PICTURES=/tmp/week PICTURES_LANGUAGE=German DIARY=/tmp/week.txt ./check 'Week.*'
class Week : public testing::Test {
 protected:
  // The phone is German, for only then does it show what is not translated. Pictures have a language of their own.
  Week() {
    if (!std::getenv("PICTURES")) setenv("LC_ALL", "de_DE.UTF-8", 1);
  }
  ~Week() { setenv("LC_ALL", _localeBefore.c_str(), 1); }

  template <class... Watchers>
  void Invite() {
    (_watchers.push_back(std::make_unique<Watchers>(_now)), ...);
  }

  void Play() {
    _game.Boot();
    Visit(FirstEveningMinutes);
    while (_now.Day < Days) {
      _now.Day++;
      for (auto away : AwayBeforeVisits) {
        ComeBackAfter(away);
        Visit(VisitMinutes);
      }
    }
    for (auto& watcher : _watchers) {
      watcher->AfterWeek();
      for (auto& finding : watcher->Findings()) _diary.Write(finding);
    }
  }

 private:
  void Visit(double minutes) {
    _player.Play(minutes, [this] {
      _now.Seconds++;
      _diary.Glance();
      for (auto& watcher : _watchers) watcher->Glance();
    });
    _diary.AfterVisit();
    for (auto& watcher : _watchers) watcher->AfterVisit();
  }

  // The game is closed wherever the player happens to be.
  void ComeBackAfter(TimeSpan away) {
    Program::OnPaused.Raise(true);
    _game.RunSeconds(0);
    _game.Boot(away);
  }

  const std::string _localeBefore = std::getenv("LC_ALL");
  TestGame _game;
  SimulatedPlayer _player{_game};
  WeekTime _now;
  Diary _diary{_now};
  std::vector<std::unique_ptr<Watcher>> _watchers;
};

TEST_F(Week, FinishesEveryQuestAndMeetsEveryWindowAtItsPace) {
  Invite<ErrorWatcher, PurseWatcher, QuestWatcher, WindowWatcher, WaitWatcher, PaceWatcher, WordWatcher, Album>();
  Play();
}

}  // namespace
