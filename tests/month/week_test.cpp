/*
 * Plays one simulated week with the invited watchers, which judge quests, windows, pace, purchases
 * and more during the same play.
 */
#include <gtest/gtest.h>

#include "tests/month/album.h"
#include "tests/month/error_watcher.h"
#include "tests/month/long_play.h"
#include "tests/month/pace_watcher.h"
#include "tests/month/purchase_watcher.h"
#include "tests/month/purse_watcher.h"
#include "tests/month/quest_watcher.h"
#include "tests/month/wait_watcher.h"
#include "tests/month/window_watcher.h"
#include "tests/month/word_watcher.h"

namespace {

class Week : public LongPlay {};

TEST_F(Week, FinishesEveryQuestAndMeetsEveryWindowAtItsPace) {
  Invite<ErrorWatcher, PurseWatcher, QuestWatcher, WindowWatcher, WaitWatcher, PaceWatcher, PurchaseWatcher,
         WordWatcher, Album>();
  // The watchers are invited first, so that they are there from the start of play.
  Play(WeekSchedule::Days);
}

}  // namespace
