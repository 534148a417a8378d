/*
 * Registers the mentoring window, opened through the phone, with the shared window checks.
 */
#include "game/save/models/mentoring_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "mentoring",
    .Fame = FameFor(ContentType::Mentoring),
    .Prepare =
        [](TestGame&, SaveSize size) {
          // Only a huge save differs from the default: fifty apprentices fill the honours and
          // their counters.
          if (size == SaveSize::Huge) Saved::Mentoring()->SetRegisteredAsMentorCount(50);
        },
    .Windows = {{WindowName::Mentoring, [](TestGame&) { PhoneApp::OpenWithPhone(AppType::Mentoring); }}},
});

}  // namespace
