#include <gtest/gtest.h>

#include "tests/month/error_watcher.h"
#include "tests/month/long_play.h"
#include "tests/month/purchase_watcher.h"
#include "tests/month/wait_watcher.h"
#include "tests/month/word_watcher.h"

namespace {

class FirstEvening : public LongPlay {};

// The days after it are played by ./check --month, in a build that is quicker.
TEST_F(FirstEvening, KeepsThePlayerBusyWithoutAFault) {
  Invite<ErrorWatcher, PurchaseWatcher, WaitWatcher, WordWatcher>();
  Play(1);
}

}  // namespace
