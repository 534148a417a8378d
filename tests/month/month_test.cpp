/*
 * Plays 28 days once for each temper while the invited watchers look on and report what goes
 * wrong. The test has no expectations of its own: they are in the watchers, which Play calls each
 * second, after each visit and after the last day.
 */
#include <gtest/gtest.h>

#include "tests/month/discovery_watcher.h"
#include "tests/month/novelty_watcher.h"
#include "tests/month/renovation_watcher.h"
#include "tests/month/album.h"
#include "tests/month/error_watcher.h"
#include "tests/month/long_play.h"
#include "tests/month/purchase_watcher.h"
#include "tests/month/purse_watcher.h"
#include "tests/month/quest_watcher.h"
#include "tests/month/wait_watcher.h"
#include "tests/month/window_watcher.h"
#include "tests/month/word_watcher.h"

namespace {

class Month : public LongPlay, public testing::WithParamInterface<Temper> {
 protected:
  // Seed 2 applies unless SEED is set.
  Month() : LongPlay(2, GetParam()) {}
};

TEST_P(Month, BringsSomethingNewInEachVisit) {
  constexpr int days = 28;
  Invite<ErrorWatcher, WaitWatcher, DiscoveryWatcher, NoveltyWatcher, PurchaseWatcher, PurseWatcher, QuestWatcher,
         RenovationWatcher, WindowWatcher, WordWatcher, Album>();
  Play(days);
}
INSTANTIATE_TEST_SUITE_P(Player, Month, testing::ValuesIn(EnumValues<Temper>()),
                         [](auto& test) { return EnumName(test.param); });

}  // namespace
