/*
 * Keeps one shared state for game time, real time and the device's date. Advance runs once a
 * frame: it counts the frame, adds the scaled and unscaled seconds, then lets MoveDevice move the
 * date by the passed time or read it from the system. MoveDevice raises OnJumped if the date moved
 * over five seconds more or less than the frame lasted.
 */
#include <ctime>

#include "engine/core/device_clock.h"

namespace engine::Clock {
namespace {
const DateTime Epoch = DateTime::Of(1970, 1, 1, 0, 0, 0, DateTime::Utc);

DateTime SystemNow() {
  return Epoch + std::chrono::duration_cast<TimeSpan>(std::chrono::system_clock::now().time_since_epoch());
}

struct State {
  // Device comes first because DeviceAtFrame copies it. Restart runs these initialisers again, so
  // it rereads the system's time.
  DateTime Device = SystemNow(), DeviceAtFrame = Device;
  TimeSpan Zone = SystemZone;
  bool FollowsSystem = false;
  double Time = 0;
  float Delta = 0, RealDelta = 0, Scale = 1;
  int64_t Frame = 0;
};
State s_clock;
std::atomic<double> s_realTime = 0;  // the sound thread reads it, too

// One second is 10,000,000 ticks, so 0.016 becomes 160,000.
TimeSpan SpanOf(double seconds) { return TimeSpan(std::llround(seconds * 1e7)); }

void MoveDevice(TimeSpan passed) {
  constexpr std::chrono::seconds longestHitch(5);
  if (s_clock.FollowsSystem) {
    tzset();  // the player may have travelled
    s_clock.Device = SystemNow();
  } else {
    s_clock.Device = s_clock.Device + passed;
  }
  // After Pass(3600), a frame of 0.02 seconds finds the date 3600.02 seconds on, and the jump is
  // 3600. Set leaves DeviceAtFrame alone too, so its change also counts as a jump.
  auto jump = s_clock.Device - std::exchange(s_clock.DeviceAtFrame, s_clock.Device) - passed;
  if (std::chrono::abs(jump) > longestHitch) OnJumped.Raise(jump);
}
}  // namespace

Event<TimeSpan> OnJumped;

DateTime UtcNow() { return s_clock.Device; }
DateTime LocalNow() { return s_clock.Device.ToLocal(); }
TimeSpan Zone() { return ZoneAt(s_clock.Device); }
double Time() { return s_clock.Time; }
double RealTime() { return s_realTime; }
float Delta() { return s_clock.Delta; }
float RealDelta() { return s_clock.RealDelta; }
float Scale() { return s_clock.Scale; }
int64_t Frame() { return s_clock.Frame; }

TimeSpan ZoneAt(DateTime utc) {
  if (s_clock.Zone != SystemZone) return s_clock.Zone;
  std::time_t seconds = std::chrono::duration_cast<std::chrono::seconds>(utc - Epoch).count();
  std::tm local{};
  localtime_r(&seconds, &local);
  return std::chrono::seconds(local.tm_gmtoff);
}

void SetScale(float scale) { s_clock.Scale = std::max(scale, 0.f); }

void Set(DateTime utc, TimeSpan zone) {
  s_clock.Device = {utc.Ticks, DateTime::Utc};
  s_clock.Zone = zone;
  s_clock.FollowsSystem = false;
}

void FollowSystem() { s_clock.FollowsSystem = true; }

void Advance(double seconds) {
  s_clock.Frame++;
  s_clock.RealDelta = static_cast<float>(seconds);
  s_clock.Delta = static_cast<float>(seconds * s_clock.Scale);
  s_realTime = s_realTime + seconds;
  s_clock.Time += seconds * s_clock.Scale;
  // Comes last, so that handlers of OnJumped see this frame's number and times.
  MoveDevice(SpanOf(seconds));
}

void Pass(double seconds) { s_clock.Device = s_clock.Device + SpanOf(seconds); }

void Restart() {
  s_clock = {};
  s_realTime = 0;
}

}  // namespace engine::Clock
