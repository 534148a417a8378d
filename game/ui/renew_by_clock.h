#pragma once

// Calls `renew` now, and whenever the passing of time changes what a window shows, as when a boost, a season or an
// offer ends. `look` returns what to watch, and is called once a second.
template <class Look>
Routine RenewByClock(Listener& window, Look look, Action renew) {
  return window.EverySecond([=, seen = std::optional<decltype(look())>()]() mutable {
    if (seen == look()) return;
    renew();
    seen = look();
  });
}
