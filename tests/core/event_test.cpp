/*
 * Checks that a Listener stops hearing an event once it is destroyed.
 */
#include <gtest/gtest.h>

TEST(Event, Runs) {
  Event<int> event;
  int sum = 0;
  {
    Listener listener;
    listener.Listen(event, [&](int value) { sum += value; });
    event.Raise(2);
  }
  event.Raise(3);
  EXPECT_EQ(sum, 2);
}
