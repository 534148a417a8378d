#pragma once

namespace engine {

// When frames run faster than real time, other threads fall behind, by a different number of frames in each run. While
// a Lockstep exists, the game waits for its workers and for every write that somebody awaits, so each run plays out the
// same.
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
