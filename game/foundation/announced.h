#pragma once

// All values of one type that features have announced, in no particular order.
template <class T>
std::vector<T>& Announced() {
  static std::vector<T> s_all;
  return s_all;
}

template <class T>
bool Announce(T value) {
  Announced<T>().push_back(std::move(value));
  return true;
}

// Registers a badge, an app, a guide spot, a story event or something similar. Write it in a source file of the
// feature, outside functions, so that no shared list has to be edited.
#define ANNOUNCE(...) [[maybe_unused]] static const bool ENGINE_JOIN(s_isAnnounced, __LINE__) = Announce(__VA_ARGS__)
