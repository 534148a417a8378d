/*
 * Checks that an event copes with changes to its handlers, even with its own end, while it calls
 * them, and that a listener hears the same method once.
 */
#include <gtest/gtest.h>

namespace {

struct Counter : Listener {
  int Sum = 0;
  void Add(int value) { Sum += value; }
};

TEST(Event, HandlersMayComeAndGoWhileItIsRaised) {
  auto event = std::make_unique<Event<int>>();
  std::string notes;
  Listener first, second, late;
  first.Listen(*event, [&] {
    notes += "first ";
    second.EndAll();
    // Handlers added during a raise wait for the next one; the second of these then destroys the
    // event while it is still calling.
    late.Listen(*event, [&] { notes += "late "; });
    late.Listen(*event, [&] { event = nullptr; });
  });
  second.Listen(*event, [&] { notes += "second "; });
  event->Raise(1);
  EXPECT_EQ(notes, "first ");
  first.StopListening(*event);
  event->Raise(1);
  EXPECT_EQ(notes, "first late ");
  EXPECT_EQ(event, nullptr);
}

TEST(Event, TheSameMethodListensOnce) {
  Event<int> event;
  Counter counter, other;
  counter.Listen(event, &Counter::Add);
  counter.Listen(event, &Counter::Add);
  other.Listen(event, &Counter::Add);
  event.Raise(2);
  EXPECT_EQ(counter.Sum, 2);
  EXPECT_EQ(other.Sum, 2);
  // A copy takes over the sum but does not listen, so it stays at 2.
  auto copy = counter;
  event.Raise(2);
  EXPECT_EQ(copy.Sum, 2);
  counter.StopListening(event);
  event.Raise(2);
  EXPECT_EQ(counter.Sum, 4);
}

}  // namespace
