/*
 * Describes the pass window to the shared window checks, with no points for a little save, 2000
 * for a huge one and 450 otherwise.
 */
#include "game/app/scenes/scene_control.h"
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "pass",
    .Fame = 1001,
    .Prepare =
        [](TestGame&, SaveSize size) {
          if (size == SaveSize::Little) return;
          int points = size == SaveSize::Huge ? 2000 : 450;
          Item::AddItem(Item(ItemType::CafePassExp, points, SceneControl::CurrentCafeIndex()));
        },
    .Windows = {{WindowName::CafePass}},
});

}  // namespace
