/*
 * Runs the program from Start through its frames to End. Step plays one frame in a fixed order,
 * and Run calls it in real time through PlayOn. Quit and Reset may come in the middle of a frame,
 * so they only raise flags there: the loops read s_isQuitting between frames, and Step resets at
 * its end if s_isResetWanted is set.
 */
#include "engine/core/device_clock.h"
#include "engine/core/heap.h"
#include "engine/view/pace.h"

namespace engine::Program {
namespace {
bool s_isInFrame = false, s_isQuitting = false, s_isResetWanted = false, s_isOpened = false;
bool s_isRunning = false;  // from Start to End; there is no first scene outside that time
bool s_isShown = true;     // whether the running frame is drawn; if not, a later one is
std::string s_firstScene;

void OpenFirstScene() {
  // Opens a scene once, until ResetNow clears the flag.
  if (!s_isRunning || std::exchange(s_isOpened, true)) return;
  if (!s_firstScene.empty()) {
    Scenes::Load(s_firstScene);
    return;
  }
  for (auto scene : Scenes::All())
    if (scene->Number == 0) Scenes::Load(scene->Name);
}

void ResetNow() {
  s_isResetWanted = false;
  Scheduler::StopAll();
  Scenes::RemoveAll();
  // Runs the hooks of the removed objects, so it comes before the statics are cleared.
  Lifecycle::FreeDestroyed();
  Statics::ClearAll();
  Context::FreeReleased();
  Clock::SetScale(1);  // otherwise a paused game would never restart
  // The next step opens the first scene again, if the program is still running.
  s_isOpened = false;
}
}  // namespace

Event<bool> OnPaused, OnFocused;
Event<> OnQuit;

void Start(const std::string& contentFolder, const std::string& saveFolder, const std::string& firstScene) {
  ResetNow();
  ArrangeHeap();
  s_isRunning = true;
  s_firstScene = firstScene;
  Clock::Restart();
  s_isQuitting = false;
  Files::SetFolders(contentFolder, saveFolder);
  Preferences::Open(saveFolder);
  Localization::Open(contentFolder);
  Assets::Open(contentFolder);
}

void Step(double seconds) {
  s_isInFrame = true;
  Clock::Advance(seconds);
  OpenFirstScene();
  FrameSteps::TakeInput();
  FrameSteps::RunPosted();
  FrameSteps::FinishLoads();
  // Comes before StepFrame, so a component's Started hook runs ahead of its first Frame.
  Lifecycle::StartComponents();
  Lifecycle::StepFrame();
  FrameSteps::StepTweens();
  FrameSteps::ResumeRoutines();
  Lifecycle::StepAnimate();
  Lifecycle::StepLateFrame();
  FrameSteps::FillLists();
  FrameSteps::LayOut();
  if (s_isShown) FrameSteps::Draw();
  FrameSteps::WakeAtFrameEnd();
  // Comes after the hooks and the end-of-frame waits, so what they destroyed is freed in the same
  // frame.
  Lifecycle::FreeDestroyed();
  Context::FreeReleased();
  FrameSteps::SavePreferences();
  s_isInFrame = false;
  if (s_isResetWanted) ResetNow();
}

static void PlayOn(double seconds, const Action& afterFrame) {
  // Splits a long gap into equal frames within the limit and draws only the last. With a limit of
  // 0.05, a gap of 0.12 gives 3 frames of 0.04. A gap of zero still plays one frame.
  int frames = std::max(1, static_cast<int>(std::ceil(seconds / Pace::LongestFrame())));
  for (int frame = 1; frame <= frames && !s_isQuitting; frame++) {
    s_isShown = frame == frames;
    Step(seconds / frames);
    if (afterFrame) afterFrame();
  }
  s_isShown = true;
}

void Run(Action afterFrame) {
  using Moment = std::chrono::steady_clock;
  // After a pause the game plays at most this many seconds, while the device's clock carries on.
  constexpr double longest = 1.1;
  Screen::OpenWindow();
  Clock::FollowSystem();
  auto last = Moment::now();
  while (!s_isQuitting) {
    Pace::Wait();
    auto now = Moment::now();
    // Measures from the previous moment and stores this one in the same step, so the time spent on
    // playing a frame counts in the next gap.
    double seconds = std::chrono::duration<double>(now - std::exchange(last, now)).count();
    PlayOn(std::min(seconds, longest), afterFrame);
  }
}

void End() {
  // Both events are raised before the reset, while the game's listeners still exist.
  if (s_isRunning) OnPaused.Raise(true);
  OnQuit.Raise();
  ResetNow();
  s_isRunning = false;
  Localization::Close();
  Preferences::Close();
  Screen::CloseWindow();
}

void Quit() { s_isQuitting = true; }
bool IsQuitting() { return s_isQuitting; }

void Reset() {
  if (s_isInFrame)
    s_isResetWanted = true;
  else
    ResetNow();
}

}  // namespace engine::Program
