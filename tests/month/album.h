#pragma once

#include "game/ui/ui_navigation.h"
#include "tests/month/watcher.h"

// With PICTURES=<folder>: saves a picture of each window when it first opens, and of the floor once an hour.
class Album : public Watcher {
 public:
  explicit Album(const PlayTime& now) : Watcher(now) {
    if (_folder) std::filesystem::create_directories(_folder);
  }

  void Glance() override {
    if (!_folder) return;
    PictureNewWindows();
    PictureFloor();
  }

 private:
  static constexpr int RestSeconds = 2;  // by then a window has settled, and the player has not touched it yet
  static constexpr int Hour = 3600;

  struct Meeting {
    int Number;
    int Second;
  };

  // Takes a picture each second until the window has settled, in case it closes sooner.
  void PictureNewWindows() {
    for (auto window : ShownWindows()) {
      Meeting first{int(_meetings.size()) + 1, Now.Seconds};
      auto& meeting = _meetings.try_emplace(window, first).first->second;
      if (Now.Seconds - meeting.Second < RestSeconds)
        Take(fmt::format("window_{:03}_{}", meeting.Number, EnumName(window)));
    }
  }

  void PictureFloor() {
    _secondsAtHome = UINavigation::IsCurrent(WindowName::Home) ? _secondsAtHome + 1 : 0;
    if (Now.Seconds < _hour * Hour || _secondsAtHome < RestSeconds) return;
    Take(fmt::format("floor_{:02}h_day{}", _hour++, Now.Day));
  }

  void Take(const std::string& name) const {
    PlayScript::Shot(fmt::format("{}/{}.{}.png", _folder, name, Localization::LanguageCode()));
  }

  const char* _folder = std::getenv("PICTURES");
  std::map<WindowName, Meeting> _meetings;
  int _hour = 0;  // of the next picture of the floor
  int _secondsAtHome = 0;
};
