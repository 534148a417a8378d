#pragma once

// The call was made, and its answer has not come yet.
template <class T>
bool IsPending(const std::optional<Answer<T>>& call) {
  return call && !call->IsDone();
}
