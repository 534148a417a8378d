#pragma once

// What few need to know of the device's clock.
namespace engine::Clock {

inline constexpr TimeSpan SystemZone = TimeSpan::max();  // for Set: the zone of the machine, with its summer time
TimeSpan ZoneAt(DateTime utc);                           // local time minus UTC at that moment

// The clock goes on with the frames, so that a test can play a day in seconds. From here on it follows the system's:
// sleep, corrections and another time zone show in the next frame.
void FollowSystem();

// At the begin of a frame: by so much it left real time, for it slept or was put right.
extern Event<TimeSpan> OnJumped;

}  // namespace engine::Clock
