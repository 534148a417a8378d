#pragma once

// The time of the game server: that of the device, less what `BackendManager` found it to be ahead.
class ServerClock {
 public:
  static DateTime DateTimeUtcNow();
  static DateTime DateTimeLocalNow();
  static DateTime DateTimePstNow();  // UTC - 8 all year, for events and sales

 protected:
  static void SetGap(TimeSpan gap);
};
