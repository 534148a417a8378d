/*
 * Removes a count of one at the start of a goal, and its first occurrence after a space.
 */
#include "game/ui/goal_text.h"

std::string WithoutOnce(std::string goal) {
  constexpr std::string_view first = "1× ";
  if (goal.starts_with(first)) {
    goal.erase(0, first.size());
    // The cast matters because toupper must not get a negative char.
    goal[0] = static_cast<char>(std::toupper(static_cast<uint8_t>(goal[0])));
  }
  // The longer form goes first; otherwise the shorter one would match inside it and leave the
  // comma behind.
  for (std::string_view once : {", 1×", " 1×"})
    if (auto place = goal.find(once); place != std::string::npos) goal.erase(place, once.size());
  return goal;
}
