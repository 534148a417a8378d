#pragma once

// The time of the game server: that of the device, less what `BackendManager` found it to be ahead.
class ServerClock {
 public:
  static DateTime DateTimeUtcNow();
  static DateTime DateTimeLocalNow();
  static DateTime DateTimePstNow() { return ToPst(DateTimeUtcNow()); }
  static DateTime ToPst(DateTime utc) { return utc - std::chrono::hours(8); }  // all year, for events and sales
  // These are never negative, also where a wrong clock has written the moment.
  static TimeSpan TimeSince(DateTime moment);
  static TimeSpan TimeUntil(DateTime moment);

 private:
  friend class BackendManager;
  static void SetGap(TimeSpan gap);
  static void HoldJump(TimeSpan jump);  // time goes on as if the device's clock had not jumped
  static void AcceptJumps();            // the server has told its time, or cannot
};
