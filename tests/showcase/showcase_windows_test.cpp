/*
 * Tells the shared window tests how to fill the showcase of the current cafe and open its window,
 * and lists the members that are left unbound on purpose.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/tables/showcase.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

// Asked anew at each call, as the current cafe is known only while the game runs.
int Main() { return MainShowcaseOf(SceneControl::CurrentCafeIndex()); }

// Upgrades come before the recommendation, so that it can use all the places of the highest level.
// A little save keeps its showcase as it is.
void Fill(TestGame&, SaveSize size) {
  auto& logic = GameLogic::Showcase();
  while (size == SaveSize::Huge && !logic.IsMaxLevel(Main())) logic.LevelUpShowcase(Main());
  if (size != SaveSize::Little) logic.CalculateRecommendMenu(Main());
}

const UnboundMembers Unbound({
    {"ShowcaseWindowContext", "IsLocked", "each cell shows its own lock"},
    {"ShowcaseWindowContext", "RecommendButton", "guides find elements by their paths"},
    {"ShowcaseSynergyCellContext", "IsNotFirstCell MenuSprite", "each of its menus shows its own"},
});

const WindowWays AllWays({
    .Feature = "showcase",
    .Fame = FameFor(ContentType::Showcase),
    .Prepare = Fill,
    .Windows = {{WindowName::Showcase, [](TestGame&) { Showcase::Get(Main())->Focus(true); }}},
});

}  // namespace
