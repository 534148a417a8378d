/*
 * Registers the two mastery windows with the shared window checks, together with the fame, the
 * save and the way to open each one.
 */
#include "game/data/data_container.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

// DutchCash is unlocked for each size because the info window is opened for it. A little save has
// nothing else, and a huge one gets six-digit practice in each mastery.
void Practise(TestGame&, SaveSize size) {
  auto masteries = Saved::Masteries();
  masteries->UnlockMastery(MasteryId::DutchCash);
  if (size == SaveSize::Little) return;
  for (auto& [index, levels] : DataContainer::Instance()->MasteryDict) {
    masteries->AddMasteryExp(index, size == SaveSize::Huge ? 123456 : 7);
    masteries->UnlockMastery(index);
  }
}

const WindowWays AllWays({
    .Feature = "mastery",
    .Fame = FameFor(ContentType::Mastery),
    .Prepare = Practise,
    .Windows =
        {
            {WindowName::Mastery, Ways::InPhone(WindowName::Mastery)},
            {WindowName::MasteryInfo, [](TestGame&) { MasteryInfoWindowContext::Open(MasteryId::DutchCash); }},
        },
});

}  // namespace
