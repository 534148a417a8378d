#include <gtest/gtest.h>

#include "tests/month/error_watcher.h"
#include "tests/month/long_play.h"
#include "tests/month/purchase_watcher.h"
#include "tests/month/wait_watcher.h"
#include "tests/month/word_watcher.h"

namespace {

class FirstEvening : public LongPlay {};

// ./check --month plays the days that follow, in a faster build.
TEST_F(FirstEvening, KeepsThePlayerBusyWithoutAFault) {
  Invite<ErrorWatcher, PurchaseWatcher, WaitWatcher, WordWatcher>();
  Play(1);
}

}  // namespace
