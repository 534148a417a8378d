/*
 * Describes how tests reach the windows of the world feature: they start from home with no scene
 * loading, and the map opens through the home button's context.
 */
#include "game/app/scenes/scene_loader.h"
#include "game/ui/windows/world/world_button_context.h"
#include "tests/ui/window_ways.h"

namespace {

void OpenMap(TestGame& game) {
  HomePartOf<WorldButtonContext>()->OpenWorldMap();
  game.RunSeconds(2);
}

// Waits for a change of scene that a button may have started.
void GoHomeAndWait(TestGame& game) {
  while (SceneLoader::IsSceneLoading()) game.RunSeconds(0.5);
  // Waits on both sides: going home must not begin during a change of scene, and may start one
  // itself.
  Ways::GoHome(game);
  while (SceneLoader::IsSceneLoading()) game.RunSeconds(0.5);
}

const WindowWays AllWays({
    .Feature = "world",
    .GoToStart = GoHomeAndWait,
    .Windows =
        {
            {WindowName::World},
            {WindowName::WorldMap, OpenMap},
            {WindowName::PrestigeGuide},
        },
});

const UnboundMembers Unbound({
    {"WorldCafeContext", "IsPurchased IsUnlocked", "the buttons follow IsMovable and IsPurchasable, made of these"},
});

}  // namespace
