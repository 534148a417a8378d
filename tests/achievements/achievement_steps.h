/*
 * Shortcuts that bring the achievement tracks to a value and claim the steps through the game's
 * logic, without its windows.
 */
#pragma once

#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "tests/fame_for.h"

namespace AchievementSteps {

using DataTable::AchievementType;

inline const int OpeningFame = FameFor(ContentType::Achievement);

inline AchievementLogic& Achievements() { return GameLogic::Achievement(); }

inline void ClaimAll() {
  // The index is read again after every claim, which moves the track to its next step, until that
  // step cannot be granted.
  for (int track : Achievements().GetAchievementTypeKeys())
    for (int step; Achievements().IsAchievementGrantable(step = Achievements().GetAchievementIndex(track));) {
      Achievements().GrantReward(step);
      Achievements().SetNextAchievementIndex(AchievementLogic::GetNextAchievementIndex(step));
    }
}

inline void ReachAll(int value) {
  for (int track : Achievements().GetAchievementTypeKeys()) Achievements().SetAchievementValue(track, value);
}

}  // namespace AchievementSteps
