#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "boxes",
    .Windows =
        {
            {WindowName::OfflineReward},
        },
});

}  // namespace
