#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "world",
    .Windows =
        {
            {WindowName::World},
        },
});

const UnboundMembers Unbound({
    {"WorldCafeContext", "IsPurchased IsUnlocked", "the buttons follow IsMovable and IsPurchasable, made of these"},
    {"WorldCafeContext", "IsRoasteryMovable MoveToRoasters", "the button comes with the roastery"},
});

}  // namespace
