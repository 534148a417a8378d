/*
 * Tells the window tests how to open the interior, logo and skin windows and what to put in the
 * save beforehand.
 */
#include "game/cafe/looks/wardrobe.h"
#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

void CollectLooks(TestGame&, SaveSize size) {
  if (size != SaveSize::Huge) return;
  // Only the huge save gets a renovation and about two thirds of the skins: 20002 is given, while
  // 20001, divisible by 3, stays missing, so owned and missing skins appear side by side.
  Saved::CurrentCafe()->PrestigeCount = 1;
  for (auto& [index, skin] : DataContainer::Instance()->SkinDict)
    if (index % 3 != 0) Saved::Resources()->AddSkin(index, 1);
}

const WindowWays AllWays({
    .Feature = "looks",
    .Fame = FameFor(ContentType::Interior),
    .Prepare = CollectLooks,
    .Windows =
        {
            {WindowName::Interior, Ways::InPhone(WindowName::Interior)},
            {WindowName::Logo, Ways::InPhone(WindowName::Logo)},
            {WindowName::Skin, [](TestGame&) { Wardrobe::Instance()->OpenInteriorWindow(); }},
        },
});

}  // namespace
