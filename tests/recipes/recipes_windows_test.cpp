#include "game/data/tables/tower.h"
#include "game/ui/windows/recipes/tower_upgrade_shortcut_window_context.h"
#include "tests/ui/window_ways.h"

namespace {

void ListShotMachines(TestGame&) {
  UINavigation::OpenPhone();
  TowerUpgradeShortCutWindowContext::Open(TowerId::ShotMachine, 0);
}

const WindowWays AllWays({
    .Feature = "recipes",
    .Windows =
        {
            {WindowName::TowerUpgradeShortcut, ListShotMachines},
        },
});

}  // namespace
