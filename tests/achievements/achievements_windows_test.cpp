/*
 * Tells the shared window tests how to open the achievement windows, how to fill saves of
 * different sizes for them, and which context members are left unbound on purpose.
 */
#include "game/cafe/achievements/miniroom.h"
#include "game/ui/windows/achievements/miniroom_window_context.h"
#include "tests/achievements/achievement_steps.h"
#include "tests/ui/window_ways.h"

namespace {

using namespace AchievementSteps;

const UnboundMembers Unbound({
    {"AchievementCellContext", "RewardText IconSprite", "its cells show the reward"},
    {"MiniroomWindowContext", "Level NextLevel LevelSliderValue DescriptionTerm DescriptionParams",
     "the room has no level and no description"},
});

const WindowWays AllWays({
    .Feature = "achievements",
    .Fame = OpeningFame,
    .Prepare =
        [](TestGame&, SaveSize size) {
          // A little save keeps its untouched tracks. In a middle one, 120 lies above the 12
          // already claimed, so one track has moved on since its claims.
          if (size == SaveSize::Little) return;
          ReachAll(size == SaveSize::Huge ? 1'000'000 : 12);
          ClaimAll();
          Achievements().SetAchievementValue(TrackOf(AchievementType::SellProduct),
                                             size == SaveSize::Huge ? 100'000 : 120);
        },
    .Windows =
        {
            {WindowName::Achievement, Ways::InPhone(WindowName::Achievement)},
            {WindowName::Miniroom,
             [](TestGame& game) {
               game.RunSeconds(0.6);
               // This comes first because the next line needs the context of the window it opens.
               Miniroom::Get()->Focus(true);
               ContextOf<MiniroomWindowContext>()->OpenTrophyInfo();
             }},
        },
});

}  // namespace
