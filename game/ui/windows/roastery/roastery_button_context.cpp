#include "game/ui/windows/roastery/roastery_button_context.h"

FIELDS(RoasteryButtonContext)
ANNOUNCE(HomePart{
    .Layout = "roastery_button", .Place = HomePlace::Left, .Order = 80, .Content = ContentType::Roasting});
