#pragma once

// The time of the game server: the device's time, corrected by the difference that `BackendManager` has measured.
class ServerClock {
 public:
  static DateTime DateTimeUtcNow();
  static DateTime DateTimeLocalNow();
  static DateTime DateTimePstNow() { return ToPst(DateTimeUtcNow()); }
  static DateTime ToPst(DateTime utc) { return utc - std::chrono::hours(8); }  // all year, for events and sales
  // These are never negative, even if the moment was saved while a clock was wrong.
  static TimeSpan TimeSince(DateTime moment);
  static TimeSpan TimeUntil(DateTime moment);

 private:
  friend class BackendManager;
  static void SetGap(TimeSpan gap);
  static void HoldJump(TimeSpan jump);  // time goes on as if the device's clock had not jumped
  static void AcceptJumps();            // the server has sent its time, or cannot
};
