/*
 * Connects the mouse-hiring window to the rest of the game: a badge rule, a phone app, a home
 * button, two guide spots and a story event. The badge rule asks the hiring logic directly, while
 * the guide and the story act on the cells of the shared worker window context. They therefore
 * depend on that list being filled even while the window is closed.
 */
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/hiring.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/notification_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/story/guide_spot.h"

// The entry points to the window that hires mice.

// A mouse can be hired.
struct StaffingRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int>) override {
    // A tower without mice does not count, which matches the worker list: it leaves out crews
    // below one mouse.
    return GameLogic::Content().IsContentUnlocked(ContentType::Staffing) &&
           std::ranges::any_of(Tower::GetAll<IngredientTower>(), [](auto tower) {
             return tower->Model()->WorkerCount > 0 && Hiring::CanHire(*tower->Model());
           });
  }
  // The answer is only as fresh as these events, so a new condition in GetStatus needs its cause
  // here too.
  RedDotCauses DependsOn() override {
    return {ChangeEventType::MouseCoin, ChangeEventType::TowerAdded, ChangeEventType::Worker, ChangeEventType::Mastery};
  }
};
FIELDS(StaffingRedDotSO)

namespace {

using WorkerNotificationContext = RuleNotificationContext<StaffingRedDotSO>;

// Presses the first cell, the same one that the guide's path marks with #0. With an empty list
// nobody is hired, but the story still ends.
void HireFirstMouse() {
  if (auto& cells = ContextOf<WorkerWindowContext>()->WorkerCells; cells.Count() > 0) cells[0]->AddWorker();
  StoryManager::Instance()->KillStory(true, true);
}

// Offered to the first crew with room for it. If all are complete, it waits for the first one to grow.
void OfferFreeMouse() {
  // If the crews' room reads no, yes, yes, the second gets the offer. With no crews at all,
  // nothing is offered.
  auto window = ContextOf<WorkerWindowContext>();
  window->RefreshWorkerList();  // the player may have moved a tower since
  auto& crews = window->WorkerCells.All();
  auto crew = std::ranges::find_if(crews, [](auto& one) { return one->IsWorkerAddable.Get(); });
  if (crew == crews.end()) crew = crews.begin();
  if (crew != crews.end()) (*crew)->OfferFreeWorker();
}

}  // namespace

ANNOUNCE(Badge::Of<WorkerNotificationContext>(BadgeType::Worker, Badge::AlsoOnPhoneButton));
ANNOUNCE(PhoneApp{.Type = AppType::Staffing,
                  .Content = ContentType::Staffing,
                  .Window = WindowName::Worker,
                  .Badge = BadgeType::Worker,
                  .IsInstalledInStory = true});
ANNOUNCE(HomePart{
    .Layout = "staffing_button", .Place = HomePlace::Right, .Order = 60, .Content = ContentType::Staffing});
ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneStaffing, AppType::Staffing));
ANNOUNCE(GuideSpot{
    .Type = GuideType::PhoneStaffingHire, .Path = "Worker/Scroll View/Layout/#0/ButtonSpace", .Click = HireFirstMouse});
ANNOUNCE(StoryEvent{"StaffingCostFree", OfferFreeMouse});
