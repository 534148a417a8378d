#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "looks",
    .Fame = 7000,
    .Windows =
        {
            {WindowName::Interior, Ways::InPhone(WindowName::Interior)},
            {WindowName::Logo, Ways::InPhone(WindowName::Logo)},
            {WindowName::Skin, [](TestGame&) { GameLogic::Skin().OpenInteriorWindow(); }},
        },
});

}  // namespace
