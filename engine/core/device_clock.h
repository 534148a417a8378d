#pragma once

// Parts of the device's clock that only a few callers need.
namespace engine::Clock {

inline constexpr TimeSpan SystemZone = TimeSpan::max();  // for Set: the machine's time zone, including summer time
TimeSpan ZoneAt(DateTime utc);                           // local time minus UTC at the given time

// Normally the clock advances with the frames, so that a test can play a day in seconds. From this call on it follows
// the system's clock: sleep, corrections and a change of time zone show in the next frame.
void FollowSystem();

// Raised at the beginning of a frame with the jump of the device's clock, after sleep or a correction.
extern Event<TimeSpan> OnJumped;

}  // namespace engine::Clock
