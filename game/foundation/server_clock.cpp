/*
 * Derives server time by subtracting two process-wide corrections from the device's clock. The
 * other readings here go through DateTimeUtcNow, so a change to either correction shifts them all
 * at once.
 */
#include "game/foundation/server_clock.h"

namespace {
Static<TimeSpan> s_gap, s_heldJumps;
}  // namespace

DateTime ServerClock::DateTimeUtcNow() { return Clock::UtcNow() - *s_gap - *s_heldJumps; }
DateTime ServerClock::DateTimeLocalNow() { return DateTimeUtcNow().ToLocal(); }
TimeSpan ServerClock::TimeSince(DateTime moment) { return std::max(DateTimeUtcNow() - moment.ToUtc(), TimeSpan(0)); }
TimeSpan ServerClock::TimeUntil(DateTime moment) { return std::max(moment.ToUtc() - DateTimeUtcNow(), TimeSpan(0)); }

void ServerClock::SetGap(TimeSpan gap) { *s_gap = gap; }
// Jumps add up until AcceptJumps clears them, while SetGap replaces the old gap.
void ServerClock::HoldJump(TimeSpan jump) { *s_heldJumps += jump; }
void ServerClock::AcceptJumps() { *s_heldJumps = {}; }
