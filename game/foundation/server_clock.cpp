#include "game/foundation/server_clock.h"

namespace {
Static<TimeSpan> s_gap;
}  // namespace

DateTime ServerClock::DateTimeUtcNow() { return Clock::UtcNow() - *s_gap; }
DateTime ServerClock::DateTimeLocalNow() { return Clock::LocalNow() - *s_gap; }
DateTime ServerClock::DateTimePstNow() { return DateTimeUtcNow() - std::chrono::hours(8); }

void ServerClock::SetGap(TimeSpan gap) { *s_gap = gap; }
