/*
 * Two threads open stores on one new folder and write in transactions side by side, round after
 * round, with each SQLite exception counted.
 */
#include "services/game_server_store.h"

#include <gtest/gtest.h>

namespace {

TEST(SharedServer, AllowsSeveralFirstStartsAtOnce) {
  auto folder = fmt::format("{}shared-server-{}", testing::TempDir(), getpid());
  // Both threads count here, since an exception that escapes a thread's function ends the program.
  std::atomic<int> failures = 0;
  auto play = [&] {
    try {
      GameServerStore store(folder);
      for (int i = 0; i < 20; i++) {
        auto transaction = store.Begin();
        store.AddAccount();  // reads, then writes
        transaction.commit();
      }
    } catch (const SQLite::Exception&) {
      failures++;
    }
  };
  for (int round = 0; round < 5; round++) {
    std::thread other(play);
    play();
    other.join();
    std::filesystem::remove_all(folder);
  }
  EXPECT_EQ(failures, 0);
}

}  // namespace
