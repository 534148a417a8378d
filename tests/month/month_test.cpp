#include <gtest/gtest.h>

#include "tests/month/discovery_watcher.h"
#include "tests/month/novelty_watcher.h"
#include "tests/month/renovation_watcher.h"
#include "tests/week/album.h"
#include "tests/week/error_watcher.h"
#include "tests/week/long_play.h"
#include "tests/week/purchase_watcher.h"
#include "tests/week/purse_watcher.h"
#include "tests/week/quest_watcher.h"
#include "tests/week/wait_watcher.h"
#include "tests/week/window_watcher.h"
#include "tests/week/word_watcher.h"

namespace {

struct Month : LongPlay {
  Month() : LongPlay(2) {}
};

TEST_F(Month, BringsSomethingNewInEachVisitUntilAllIsMet) {
  constexpr int days = 28;
  Invite<ErrorWatcher, WaitWatcher, DiscoveryWatcher, NoveltyWatcher, PurchaseWatcher, PurseWatcher, QuestWatcher,
         RenovationWatcher, WindowWatcher, WordWatcher, Album>();
  Play(days);
}

}  // namespace
