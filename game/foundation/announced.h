#pragma once

// All the values of one type that features have announced, in no order to rely on.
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

// Makes a badge, an app, a guide spot, an event of stories and their like known to the game. Stands in a source file of
// the feature, outside functions, so that there is no list that all features would have to edit.
#define ANNOUNCE(...) [[maybe_unused]] static const bool ENGINE_JOIN(s_isAnnounced, __LINE__) = Announce(__VA_ARGS__)
