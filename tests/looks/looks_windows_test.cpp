#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "looks",
    .Windows =
        {
            {WindowName::Interior, Ways::InPhone(WindowName::Interior)},
        },
});

}  // namespace
