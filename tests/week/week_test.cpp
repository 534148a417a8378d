/*
 * Plays a whole week in one test that expects nothing itself: the invited watchers judge it, so
 * Invite has to come before Play.
 */
#include <gtest/gtest.h>

#include "tests/week/album.h"
#include "tests/week/error_watcher.h"
#include "tests/week/long_play.h"
#include "tests/week/pace_watcher.h"
#include "tests/week/purchase_watcher.h"
#include "tests/week/purse_watcher.h"
#include "tests/week/quest_watcher.h"
#include "tests/week/wait_watcher.h"
#include "tests/week/window_watcher.h"
#include "tests/week/word_watcher.h"

namespace {

// Adds nothing to LongPlay but the name of the suite.
class Week : public LongPlay {};

TEST_F(Week, FinishesEveryQuestAndMeetsEveryWindowAtItsPace) {
  Invite<ErrorWatcher, PurseWatcher, QuestWatcher, WindowWatcher, WaitWatcher, PaceWatcher, PurchaseWatcher,
         WordWatcher, Album>();
  Play(WeekSchedule::Days);
}

}  // namespace
