/*
 * Plays the reveals as coroutines, queued so that one ends before the next begins. The waits check
 * shared flags and the stage window on each frame. A skip, a cancellation or a closed stage
 * therefore doesn't stop a routine midway: it runs on through its remaining steps without
 * lingering, which is how windows get closed, volumes restored and results shown. Both draws use
 * GachaBase as their stage and end in the result window, while GrantManagerCoroutine plays a
 * shorter reveal and ends by giving its answer.
 */
#include "game/app/assets/reference_containers.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/data/tables/manager_id.h"
#include "game/foundation/haptic_util.h"
#include "game/progression/managers/manager_pick.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/gacha_reveal_window_contexts.h"
#include "game/ui/windows/managers/random_pick_result_window_context.h"

namespace {
std::shared_ptr<GachaBaseWindowContext> Shell() { return ContextOf<GachaBaseWindowContext>(); }

bool IsPlatinum(const ManagerPick& pick) { return RarityOfManager(pick.Index()) == ManagerRarity::Platinum; }

// Waits until the player has closed whatever opened on top of it.
Task<> Close(WindowName window) {
  while (UINavigation::ContainsWindow(window) && !UINavigation::IsCurrent(window)) co_await NextFrame();
  // If the wait ended because the window is gone, nothing may be popped, or a different window
  // would close.
  if (UINavigation::IsCurrent(window)) UINavigation::Pop();
}

// In the scene Gacha.
SceneObject& ParcelsFor(const std::vector<ManagerPick>& picks, bool isNormal) {
  // Children 0 and 1 are the normal parcels for one and for several picks, 2 and 3 the special
  // ones: a special draw of ten takes 1 + 2 = 3.
  return *Scenes::FindFirst<GachaReferenceContainer>()->BoxTransform->Child((picks.size() > 1 ? 1 : 0) +
                                                                            (isNormal ? 0 : 2));
}

// Box i belongs to pick i, so the order of the picks matters. Picks beyond the number of boxes are
// left out.
std::vector<Ref<SceneObject>> BoxesOfRarity(SceneObject& group, const std::vector<ManagerPick>& picks, int rarity) {
  std::vector<Ref<SceneObject>> boxes;
  for (int i = 0; i < std::min<int>(std::ssize(picks), group.ChildCount()); i++)
    if (RarityOfManager(picks[i].Index()) == rarity) boxes.emplace_back(group.Child(i));
  return boxes;
}

void PlayRotateFeedback(const char* clip) {
  FigureStage::Spin(Assets::Get<Timeline>(clip));
  HapticUtil::PlayPresetSuccess();
}
}  // namespace

void RandomPickManager::Reveal(WindowName stage, Task<> routine) {
  // The new routine receives the former _reveal to wait for and then takes its place, which forms
  // the queue: a third reveal waits for the second, and that one for the first.
  _reveal = StartRoutine(RevealAfter(_reveal, stage, std::move(routine)));
}

Task<> RandomPickManager::RevealAfter(Routine before, WindowName stage, Task<> routine) {
  // The stage and the flags are shared, so they may change only after this wait. Set earlier, they
  // would give the running reveal a wrong stage and undo its skip or cancellation.
  if (before) co_await before;
  _stage = stage;
  _isSkipRandomPick = _isCancelled = false;
  co_await std::move(routine);
}

// ---- the three reveals

Task<> RandomPickManager::ManagerRandomPickRoutine(std::vector<ManagerPick> picks, bool isNormal) {
  // The stage has to be open before the first wait, since IsOver takes its absence for the end of
  // the reveal.
  UINavigation::Push(WindowName::GachaBase, {.HidesBefore = true});
  Shell()->SetSkipEnable(false);
  MuteCafe(true);
  auto onLoaded = [=, this] { BeginDelivery(picks, isNormal); };
  bool hasScene = co_await SceneLoader::Load(SceneName::Gacha, {.OnDestinationSceneLoaded = onLoaded});
  // Without the scene the delivery is left out, and the draw goes on with the box.
  if (hasScene) co_await WatchDelivery(picks, isNormal);
  co_await OpenCanvasBox(isNormal ? "Normal" : "Rare");
  co_await ChangeToRevealWindow(WindowName::ManagerGachaReveal);
  for (auto& pick : picks) {
    // Leaves out the remaining managers, but the result window still gets the full list of picks.
    if (IsCutShort()) break;
    ShowManager(pick);
    co_await WaitToContinue();
  }
  Routine result;
  // The callback fills result by reference. That works because result lives in this coroutine's
  // frame, which is kept while the scene unloads.
  auto onCovered = [&] { result = StartRoutine(ShowManagerResult(picks)); };
  if (hasScene)
    co_await SceneLoader::Unload(SceneName::Gacha, {.OnLoaderSceneReady = onCovered});
  else
    onCovered();
  co_await result;
}

// Runs while the screen is covered, and waits only if a popup has opened on top.
Task<> RandomPickManager::ShowManagerResult(std::vector<ManagerPick> picks) {
  // Brings back the main camera that BeginDelivery switched off, unless the cafe scene is
  // unloaded.
  CameraManager::Instance()->SetActiveCamera(CameraType::Main, !SceneControl::IsCafeSceneUnloaded());
  // GachaBase lies on top of the reveal window and must go first. In the reverse order, Close
  // would wait for the lower window to become current while GachaBase still covers it.
  co_await Close(WindowName::GachaBase);
  co_await Close(WindowName::ManagerGachaReveal);
  MuteCafe(false);
  ContextOf<RandomPickResultWindowContext>()->SetManagerGachaResult(picks);
  UINavigation::Push(WindowName::RandomPickResult);
}

Task<> RandomPickManager::InteriorRandomPickRoutine(std::vector<Item> rewards) {
  UINavigation::Push(WindowName::GachaBase, {.HidesBefore = true});
  MuteCafe(true);
  co_await OpenCanvasBox("Interior");
  co_await ChangeToRevealWindow(WindowName::InteriorGachaReveal);
  for (auto& reward : rewards) {
    if (IsCutShort()) break;
    ContextOf<InteriorGachaRevealWindowContext>()->SetInfo(reward.Id, reward);
    RotateInterior();
    ObjectFactory::CreateInteriorObject(reward.Id);
    co_await WaitToContinue();
  }
  co_await Close(WindowName::GachaBase);
  co_await Close(WindowName::InteriorGachaReveal);
  MuteCafe(false);
  ContextOf<RandomPickResultWindowContext>()->SetInteriorGachaResult(rewards);
  UINavigation::Push(WindowName::RandomPickResult);
}

Task<> RandomPickManager::GrantManagerCoroutine(std::vector<ManagerPick> picks, Answer<std::vector<ManagerPick>> done) {
  constexpr double look = 2;
  if (auto window = ContextOf<ManagerGachaRevealWindowContext>(); window && !picks.empty()) {
    UINavigation::Push(WindowName::ManagerGachaReveal);
    for (auto& pick : picks) {
      // Asks IsOver and not IsCutShort: a skip shortens the waits here, but the loop still goes
      // through the remaining managers.
      if (IsOver()) break;
      ShowManager(pick);
      co_await Linger(look);
      window->IsTapToContinue.Set(true);
      co_await WaitForTap();
      window->IsTapToContinue.Set(false);
    }
    co_await Close(WindowName::ManagerGachaReveal);
  }
  // Given also when nothing could be shown or the window was closed early, so that a caller
  // waiting for the answer goes on.
  done.Give(picks);
}

// ---- the steps of a reveal

// The van sets out while the screen is still covered, at night if it brings a platinum manager.
void RandomPickManager::BeginDelivery(const std::vector<ManagerPick>& picks, bool isNormal) {
  CameraManager::Instance()->SetActiveCamera(CameraType::Main, false);
  auto scene = Scenes::FindFirst<GachaReferenceContainer>();
  // The scene covers all windows below GachaBase.
  scene->Object().GetBelow<Camera>()->Order = UIWindow::Get(WindowName::GachaBase)->SortingOrder();
  bool isNight = std::ranges::any_of(picks, IsPlatinum);
  scene->MainDirector->Play(scene->TimelineDict.Get(isNight ? "Gacha_Night_Timeline" : "Gacha_Day_Timeline"),
                            TimelineEnd::Hold);
  PlaySound(isNight ? "Gacha_Night" : "Gacha_Day");
  ParcelsFor(picks, isNormal).SetActive(true);
}

// The van arrives, and its rare parcels begin to shine.
Task<> RandomPickManager::WatchDelivery(std::vector<ManagerPick> picks, bool isNormal) {
  constexpr double goldSeconds = 0.5, platinumSeconds = 1.5;
  auto& group = ParcelsFor(picks, isNormal);
  auto gold = BoxesOfRarity(group, picks, ManagerRarity::Gold);
  auto platinum = BoxesOfRarity(group, picks, ManagerRarity::Platinum);
  // Held as a Ref and checked again after the wait, because the scene may be gone by then.
  Ref director = Scenes::FindFirst<GachaReferenceContainer>()->MainDirector;
  double arrival = director->Current.Seconds();

  Shell()->SetSkipEnable(true);
  Shell()->IsDelivering = true;
  // Waits for the rest of the timeline: if it lasts 6 seconds and 0.4 have played, 5.6 remain.
  co_await Linger(arrival - director->Time);
  if (director) director->Time = arrival;  // the parcels are there even after a skip
  co_await MarkRareBoxes(gold, "Box_Gold", goldSeconds);
  co_await MarkRareBoxes(platinum, "Box_Platinum", platinumSeconds);
  Shell()->IsDelivering = false;
}

Task<> RandomPickManager::MarkRareBoxes(std::vector<Ref<SceneObject>> boxes, std::string trigger, double seconds) {
  constexpr double admiring = 1;
  for (auto& box : boxes) {
    // The trigger is set even after a skip, so that the box still gets its look. The sound is left
    // out then, or the sounds of the remaining boxes would start together.
    if (box) box->Get<Animator>()->Trigger(trigger);
    if (!IsCutShort()) PlaySound("Gacha_" + trigger);
    co_await Linger(seconds);
  }
  if (!boxes.empty()) co_await Linger(admiring);
}

Task<> RandomPickManager::OpenCanvasBox(std::string skin) {
  constexpr double falling = 1, opening = 1.2;
  // A skip during the delivery ends just the delivery. Cleared here, it doesn't also open the box
  // or pass over the managers; the button stays off until ChangeToRevealWindow enables it again.
  _isSkipRandomPick = false;
  if (IsOver()) co_return;
  auto shell = Shell();
  shell->SetSkipEnable(false);
  shell->BoxSkin.Set(skin);
  shell->PlayBox("GachaBox_Start", TimelineEnd::Hold);
  PlaySound("GachaBox_Start");
  co_await Linger(falling);
  shell->PlayBox("GachaBox_Idle", TimelineEnd::Loop);
  shell->SetTapToOpen(true);
  co_await WaitForTap();
  shell->PlayBox("GachaBox_Open", TimelineEnd::Hold);
  PlaySound("GachaBox_Open");
  shell->SetTapToOpen(false);
  co_await Linger(opening);
  shell->BoxSkin.Set("");
}

// Puts GachaBase, which has the skip button, on top of the window that reveals the picks. This covers at once what was
// behind the box.
Task<> RandomPickManager::ChangeToRevealWindow(WindowName reveal) {
  if (IsOver()) co_return;
  // This removes the stage itself for a moment. No wait that checks IsOver may come before
  // GachaBase is pushed again, or the reveal would count as over.
  co_await Close(WindowName::GachaBase);
  UINavigation::Push(reveal, {.IsImmediate = true});
  UINavigation::Push(WindowName::GachaBase);
  Shell()->SetSkipEnable(true);
}

void RandomPickManager::ShowManager(const ManagerPick& pick) {
  ContextOf<ManagerGachaRevealWindowContext>()->SetManager(pick);
  RotateManager(pick.Index());
  ObjectFactory::CreateManagerMouseObject(pick.Index(), false, RevealSecondsOf(RarityOfManager(pick.Index())));
}

void RandomPickManager::RotateManager(int managerIndex) {
  int rarity = RarityOfManager(managerIndex);
  PlayRotateFeedback(rarity == ManagerRarity::Platinum ? "Reveal/LongSpin" : "Reveal/Spin");
  // A rarity above platinum shares platinum's sound.
  PlaySound(fmt::format("Reveal_{}", std::min(rarity, ManagerRarity::Platinum)));
}

void RandomPickManager::RotateInterior() {
  PlayRotateFeedback("Reveal/Spin");
  PlaySound("Reveal_2");
}

Task<> RandomPickManager::WaitToContinue() {
  constexpr double look = 1.5;
  co_await Linger(look);
  Shell()->SetTapToContinue(true);
  co_await WaitForTap();
  Shell()->SetTapToContinue(false);
}

// ---- waiting

bool RandomPickManager::IsOver() const { return _isCancelled || !UINavigation::ContainsWindow(_stage); }

Task<> RandomPickManager::Linger(double seconds) {
  // Returns at once for zero or negative seconds, as when the timeline has already passed the
  // arrival.
  for (double end = Clock::Time() + seconds; Clock::Time() < end && !IsCutShort();) co_await NextFrame();
}

Task<> RandomPickManager::WaitForTap() {
  // Forgets earlier taps first, so that a tap made during the Linger before doesn't answer this
  // wait.
  for (_isTapped = false; !_isTapped && !IsCutShort();) co_await NextFrame();
}

// ---- sound: during a draw only the channel Gacha is heard, at the player's volume for effects

void RandomPickManager::MuteCafe(bool isMuted) {
  // PlaySound chooses its channel by this flag. During a draw SFX is at volume 0, so sounds have
  // to go through Gacha; GrantManagerCoroutine mutes nothing itself.
  _isCafeMuted = isMuted;
  auto sound = SoundManager::Instance();
  if (isMuted) {
    sound->RestoreVolume(SoundChannel::Gacha);
    sound->SetVolume(SoundChannel::BGM, 0);
    sound->SetVolume(SoundChannel::SFX, 0);
  } else {
    sound->SetVolume(SoundChannel::Gacha, 0);
    sound->ApplyVolumePreferences();
  }
}

void RandomPickManager::PlaySound(const std::string& name) const {
  SoundManager::Instance()->Play(_isCafeMuted ? SoundChannel::Gacha : SoundChannel::SFX, name);
}
