/*
 * Lists the mail feature's window, Post, as reached through the phone.
 */
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "mail",
    .Windows =
        {
            {WindowName::Post, Ways::InPhone(WindowName::Post)},
        },
});

}  // namespace
