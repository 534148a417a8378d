#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "world",
    .Windows =
        {
            {WindowName::World},
        },
});

}  // namespace
