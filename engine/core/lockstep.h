#pragma once

namespace engine {

// Frames that run faster than time would leave the other threads behind, by a different number at each run. While one
// of these lives, the game waits for its workers and for each write that somebody awaits: it plays the same every time.
class Lockstep {
 public:
  Lockstep() { s_count++; }
  ~Lockstep() { s_count--; }
  Lockstep(const Lockstep&) = delete;
  Lockstep& operator=(const Lockstep&) = delete;

  static bool IsOn() { return s_count > 0; }

 private:
  static inline thread_local int s_count = 0;  // a worker never waits for another
};

}  // namespace engine
