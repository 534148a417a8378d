/*
 * Ties quest, mission and story steps to functions that bring the player to the right mouse. Those
 * for workers move the camera or the focus to a mouse, point at it and show a toast; those for
 * managers focus one of them at random. Where the cafe has no such mouse at all, the tickling and
 * manager steps open a window instead. The entries at the end register these functions by type or
 * name.
 */
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/data/tables/manager_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_event.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/managers/manager_window_context.h"
#include "texts/MainQuest.h"
#include "texts/UI.h"

// How quests lead to the mice on the floor, and what stories do with them.

namespace {

using namespace QuestGuide;
using ContextControl::ToastSystemMessageAsTerm;

// ---- workers

std::string NoLazyWorker() {
  return WorkerMouse::GetLazyWorkers().empty() ? ScriptLocalization::UI_Guide_Warning::NoSlackOffWorker() : "";
}

void PointAtLazyWorkers() {
  for (auto worker : WorkerMouse::GetLazyWorkers()) PointAtFloor(worker->Object(), Moment);
}

// With nobody dozing the camera stays where it is and nothing is pointed at; only the toast
// answers the player.
void ShowLazyWorkers() {
  auto lazy = WorkerMouse::GetLazyWorkers();
  if (!lazy.empty()) CameraManager::Instance()->LookAt(lazy[0]->Object().Position(), 1);  // they doze in far corners
  PointAtLazyWorkers();
  ToastSystemMessageAsTerm(lazy.empty() ? ScriptTerms::UI_Guide_Warning::NoSlackOffWorker
                                        : ScriptTerms::UI_Guide_Warning::HowToWakeUpWorker);
}

// Prefers mice that wait for their portion, because others walk off, and behind things. Null while all mice are busy,
// resting or on their way to a rest.
WorkerMouse* TicklishWorker() {
  auto workers = Scenes::FindAll<WorkerMouse>();
  std::erase_if(workers,
                [](auto worker) { return !worker->CanBeTickled() || worker->MoveTarget == MoveTarget::RestTower; });
  auto isWaiting = [](auto worker) { return worker->State == MouseState::QueueRation; };
  // The others are dropped only if at least one mouse waits. With one of five waiting, that one is
  // chosen for certain; with none waiting, all five stay in the draw.
  if (std::ranges::any_of(workers, isWaiting)) std::erase_if(workers, std::not_fn(isWaiting));
  return workers.empty() ? nullptr : AnyOf(workers);
}

// Gives up as soon as the player touches anything else.
Task<> AwaitTicklishWorker() {
  // A Ref, because the mouse may be gone by the time the frames awaited below have passed.
  Ref worker = TicklishWorker();
  if (!worker) ToastSystemMessageAsTerm(ScriptTerms::MainQuest_OnboardingQuest::MiceAreBusy);
  // Searches again after each frame. If the first search has found a mouse, the loop is skipped
  // and the player's touches are not looked at.
  for (; !worker; worker = TicklishWorker()) {
    co_await NextFrame();
    if (!UINavigation::IsCurrent(WindowName::Home) || !Input::Touches().empty()) co_return;
  }
  worker->Focus(true);
  ToastSystemMessageAsTerm(ScriptTerms::UI_OnboardingQuest_Guide_MouseTouch::_0);
  co_await NextFrame(2);  // the home screen takes its own hints away first
  if (worker) PointAtFloor(worker->Object(), Moment);
}

void TickleWorker() {
  // Without any worker the search could go on for as long as the player does nothing, so it is not
  // even started.
  if (Scenes::FindAll<WorkerMouse>().empty())
    HomeWindowContext::OpenWorkerWindow();
  else
    QuestManager::Instance()->StartRoutine("Tickle", AwaitTicklishWorker());
}

// ---- managers

bool FocusManager() {
  auto managers = ManagerMouse::GetAllManagerMice();
  if (managers.empty())
    ManagerWindowContext::OpenManagerPlacement();
  else
    AnyOf(managers)->Focus(true);
  // Tells TickleManager whether there is a mouse to touch; its toast would make no sense over the
  // placement window.
  return !managers.empty();
}

void TickleManager() {
  if (FocusManager()) ToastSystemMessageAsTerm(ScriptTerms::UI_OnboardingQuest_Guide_MouseTouch::_1);
}

void MovePatissier() {
  // Without this manager in the cafe the story event does nothing.
  if (auto manager = ManagerMouse::GetManagerMouse(ManagerId::Crumb)) manager->SetState(MouseState::Move);
}

}  // namespace

// The hint only points; the camera and the toast belong to the lead.
ANNOUNCE(QuestWay{.Type = MainQuestType::WakeUpWorker, .Lead = ShowLazyWorkers, .Hint = PointAtLazyWorkers});
ANNOUNCE(MissionWay{.Type = OnboardingMission::WakeUpWorker,
                    .Content = ContentType::Staffing,
                    .WhyNot = NoLazyWorker,
                    .Lead = ShowLazyWorkers,
                    .Place = QuestPlace::NotFirstCafe});
// The only mission here without a Place, and its lead copes with a cafe that has no workers.
ANNOUNCE(MissionWay{.Type = OnboardingMission::PlayWorker, .Content = ContentType::Staffing, .Lead = TickleWorker});
ANNOUNCE(MissionWay{.Type = OnboardingMission::PlayManager,
                    .Content = ContentType::Manager,
                    .Lead = TickleManager,
                    .Place = QuestPlace::NotFirstCafe});
ANNOUNCE(MissionWay{.Type = OnboardingMission::TouchManagerButton,
                    .Content = ContentType::Manager,
                    .Lead = FocusManager,
                    .Place = QuestPlace::NotFirstCafe});

ANNOUNCE(StoryEvent{"ManagerMoveToSafeWaypoint", MovePatissier});
