#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "story",
    .Windows =
        {
            {WindowName::Story},
            {WindowName::TutorialGuide},
        },
});

}  // namespace
