/*
 * Passes each reported deed to the registered scorekeepers, in enum order.
 */
#include "game/data/deeds.h"

namespace {
using Hear = std::function<void(Deed, const DeedDone&)>;

std::map<Scorekeeper, Hear>& Scorekeepers() {
  // Built on first use, because scorekeepers register during static initialization.
  static std::map<Scorekeeper, Hear> s_all;
  return s_all;
}
}  // namespace

void CountsDeeds::Listen(Scorekeeper scorekeeper, Hear hear) { Scorekeepers()[scorekeeper] = std::move(hear); }

void Tell(Deed deed, int amount, int subject) {
  for (auto& [scorekeeper, hear] : Scorekeepers()) hear(deed, {amount, subject});
}
