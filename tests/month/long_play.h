#pragma once

#include <random>

#include "tests/setting.h"
#include "tests/month/diary.h"
#include "tests/month/schedule.h"

// A greedy player renovates a cafe whenever it can, a patient one only when nothing else is left to do there.
ENUM(Temper, Patient, Greedy)

// Lets the simulated player play for days, from a new save, with the game closed between visits. Each visit has its own
// random numbers, and SEED sets those of the whole run:
//   SEED=7 PICTURES=/tmp/week PICTURES_LANGUAGE=German DIARY=/tmp/week.txt ./check --month 'Week.*'
class LongPlay : public testing::Test {
 protected:
  // The phone is set to German because that reveals missing translations. PICTURES_LANGUAGE sets that of pictures.
  explicit LongPlay(int usualSeed = 1, Temper temper = Temper::Patient)
      : _seed(SettingOr("SEED", usualSeed)), _player(_game, HabitsOf(temper)) {
    if (!std::getenv("PICTURES")) setenv("LC_ALL", "de_DE.UTF-8", 1);
  }
  ~LongPlay() { setenv("LC_ALL", _localeBefore.c_str(), 1); }

  template <class... Watchers>
  void Invite() {
    (_watchers.push_back(std::make_unique<Watchers>(_now)), ...);
  }

  void Play(int days) {
    using namespace WeekSchedule;
    Start();
    Visit(FirstEveningMinutes);
    while (_now.Day < days) {
      _now.Day++;
      for (auto away : AwayBeforeVisits) {
        ComeBackAfter(away);
        Visit(VisitMinutes);
      }
    }
    for (auto& watcher : _watchers) {
      watcher->AfterLastDay();
      for (auto& finding : watcher->Findings()) _diary.Write(finding);
    }
  }

 private:
  void Visit(double minutes) {
    _player.Play(minutes, [this] {
      _now.Seconds++;
      if (auto cafes = Saved::Cafes()) _now.DayOfCafe.try_emplace(cafes->CafeModelDict.Count() - 1, _now.Day);
      _diary.Glance();
      for (auto& watcher : _watchers) watcher->Glance();
    });
    _diary.AfterVisit();
    for (auto& watcher : _watchers) watcher->AfterVisit();
  }

  // Closes the game in whichever window the player is.
  void ComeBackAfter(TimeSpan away) {
    Program::OnPaused.Raise(true);
    _game.RunSeconds(0);
    Start(away);
  }

  void Start(TimeSpan away = {}) {
    _game.Boot(away);
    Random::Seed(_luck());
  }

  static std::vector<std::string> HabitsOf(Temper temper) {
    std::vector<std::string> habits;
    for (auto& name : Habit::Kinds() | std::views::keys)
      if (temper == Temper::Greedy || name != "GreedyRenovationHabit") habits.push_back(name);
    return habits;
  }

  const int _seed;
  const testing::ScopedTrace _tellSeed{__FILE__, __LINE__, fmt::format("played with SEED={}", _seed)};
  std::mt19937 _luck{static_cast<unsigned>(_seed)};
  const std::string _localeBefore = std::getenv("LC_ALL");
  TestGame _game;
  SimulatedPlayer _player;
  PlayTime _now;
  Diary _diary{_now};
  std::vector<std::unique_ptr<Watcher>> _watchers;
};
