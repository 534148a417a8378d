#pragma once

// Renews what a window shows: now, and whenever the clock has changed it, as when a boost, a season or an offer ends.
// `look` tells what to watch, once a second.
template <class Look>
Routine RenewByClock(Listener& window, Look look, Action renew) {
  return window.EverySecond([=, seen = std::optional<decltype(look())>()]() mutable {
    if (seen == look()) return;
    renew();
    seen = look();
  });
}
