/*
 * Turns each kind of cause into a stored function that subscribes to the matching event, so that
 * Follow can treat them alike.
 */
#include "game/ui/red_dot_cause.h"

#include "game/app/scenes/scene_control.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/save_data_model_change_tracker.h"

RedDotCause::RedDotCause(ChangeEventType property)
    : _listen([property](Listener& dot, const Action& refresh) {
        dot.Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [=](ChangeEventType changed, const std::any&) {
          if (changed == property) refresh();
        });
      }) {}

RedDotCause::RedDotCause(SaveDataName table)
    : _listen([table](Listener& dot, const Action& refresh) {
        dot.Listen(SaveDataModelChangeTracker::Instance()->OnTableChanged, [=](SaveDataName changed) {
          if (changed == table) refresh();
        });
      }) {}

// The subscriptions share one `soon`. The first event of a frame starts the routine, and later
// ones find it pending and do nothing. This relies on a finished Routine testing false, or a later
// frame could not start another.
void RedDotCause::Follow(Listener& dot, const std::vector<RedDotCause>& causes, const Action& refresh) {
  auto refreshSoon = [&dot, refresh, soon = std::make_shared<Routine>()] {
    if (!*soon) *soon = dot.After(NextFrame(), refresh);
  };
  for (auto& cause : causes) cause._listen(dot, refreshSoon);
  dot.Listen(GameLogic::Content().OnContentUnlocked, refreshSoon);
  dot.Listen(SceneControl::OnCafeSceneChanged, refreshSoon);
}
