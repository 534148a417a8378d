/*
 * Turns each error written to the log into a test failure that names the play time and the top
 * window.
 */
#pragma once

#include "tests/simulated_player.h"
#include "tests/month/watcher.h"

// No error is logged.
class ErrorWatcher : public Watcher {
 public:
  explicit ErrorWatcher(const PlayTime& now) : Watcher(now) {
    Listen(Log::OnWritten, [this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error)
        ADD_FAILURE() << Now.Text() << ", in " << SimulatedPlayer::TopWindow() << ": " << text;
    });
  }
};
