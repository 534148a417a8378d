#include <gtest/gtest.h>

#include "tests/month/discovery_watcher.h"
#include "tests/week/album.h"
#include "tests/week/error_watcher.h"
#include "tests/week/long_play.h"
#include "tests/week/wait_watcher.h"

namespace {

class Month : public LongPlay {};

TEST_F(Month, OpensEachCafeAndTeachesEveryMenuInItsTime) {
  constexpr int days = 28;
  Invite<ErrorWatcher, WaitWatcher, DiscoveryWatcher, Album>();
  Play(days);
}

}  // namespace
