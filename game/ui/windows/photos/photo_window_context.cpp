/*
 * Runs the camera screen as a small state machine: None while closed, TakeAPhoto for the
 * viewfinder, Share once a picture exists. Open leads through Enter to photo mode and the window,
 * OnShowing prepares the viewfinder, and TakePhoto captures the pictures and switches to Share.
 * From there the player shares, posts, or goes back to the viewfinder. The photo target and photo
 * mode live in the shared Photographer, so each way out has to leave photo mode and decide what
 * becomes of the target. Cleanup is split between OnDequeueing, which stops running work, and
 * OnDequeued, which clears the state.
 */
#include "game/ui/windows/photos/photo_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_logic.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/photographer.h"
#include "game/data/deeds.h"
#include "game/data/tables/cafe.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/photos/photo_actions.h"
#include "game/ui/windows/photos/photo_app_new_feed_window_context.h"

FIELDS(PhotoWindowContext, PhotoMode, PhotoTexture, PhotoBackgroundTexture, PhotoRectSize, PhotoImageAlpha,
       PhotoFrameColor, IsPhotoRewardGrantable, PhotoRewardAmount, IsPhotoAppFeedUnlocked, IsPhotoAppFeedReachedMax,
       IsFX, IsFrame, WhiteFlashEffectTrigger, PressCenterButton, PressCloseButton, PressPhotoAppButton, PressFXButton,
       PressSetFrameButton)

namespace {
constexpr float SquareMiddle = 0.6f;  // of the screen's height, as in the layouts: the buttons are below
constexpr Rgba DarkShade{0.17f, 0.15f, 0.27f, 230 / 255.f}, LightShade{1, 1, 1, 130 / 255.f};

void Flip(Property<bool>& setting, const std::string& preferenceKey) {
  setting.Set(!setting.Get());
  Preferences::SetInt(preferenceKey, setting.Get());
  Preferences::Save();
}

// Does nothing without a target, so the camera is not reset when it was not focused on anything.
// It also serves as the callback of ExitPhotoMode.
void LetGoOfTarget() {
  constexpr float seconds = 0.5f;
  if (!Photographer::Instance()->SelectedPhotoTarget()) return;
  Photographer::Instance()->SetPhotoTarget(nullptr);
  CameraLogic::Instance()->ResetCameraFromFocusMode(seconds);
}

void AllowFingers(bool isAllowed) {
  CameraLogic::Instance()->AllowPan(isAllowed);
  CameraLogic::Instance()->AllowZoom(isAllowed);
  // Orbiting needs something to turn around, so it stays off without a target even when fingers
  // are allowed.
  CameraLogic::Instance()->AllowOrbit(isAllowed && Photographer::Instance()->SelectedPhotoTarget());
}

// The frame stays on the screen while the windows are hidden, so it needs a canvas of its own.
SceneObject& SpawnFrame(float side) {
  auto& frame = Assets::Get<Template>("photo_frame_canvas").Spawn();
  frame.Find("Square")->Get<Panel>()->Size = vec2(side);
  return frame;
}
}  // namespace

// ---- coming and going

void PhotoWindowContext::Open(PhotoEntryPoint from) {
  if (auto camera = ContextOf<PhotoWindowContext>())
    camera->After(NextFrame(), [camera = camera.get(), from] { camera->Enter(from); });
}

void PhotoWindowContext::Enter(PhotoEntryPoint from) {
  // A second request during photo mode is dropped, which also keeps the entry point of the first
  // one.
  if (Photographer::Instance()->IsPhotoMode()) return;
  Photographer::Instance()->EnterPhotoMode([&] {
    UINavigation::PopAll();
    ViewEntryPoint = from;
    UINavigation::Push(WindowName::Photo);
  });
}

void PhotoWindowContext::OnShowing() {
  auto photographer = Photographer::Instance();
  auto canvas = Window()->Object().Get<Canvas>()->Extent();
  // The square is centred at 0.6 of the height, which leaves 0.4 above it, so its side may be at
  // most 0.8 of the height. A canvas of 1080 x 1920 gives min(1080, 1536) = 1080, and one of 1600
  // x 1200 gives min(1600, 960) = 960.
  PhotoRectSize.Set(std::min(canvas.x, 2 * (1 - SquareMiddle) * canvas.y));
  PhotoFrameColor.Set(SceneControl::CurrentCafeIndex() == 0 ? LightShade : DarkShade);
  // Remembered before the player can pick another target, because closing may lead back to this
  // one.
  _previousTarget = photographer->SelectedPhotoTarget();
  FollowReward();
  IsPhotoAppFeedReachedMax.Set(PhotoActions::IsFeedFull());
  IsPhotoAppFeedUnlocked.Set(GameLogic::Content().IsContentUnlocked(ContentType::PhotoAppFeed));
  ShowViewfinder();
  Listen(photographer->OnPhotoTargetNotFound, &PhotoWindowContext::OnPhotoTargetNotFound);
  ContextOf<InGameWindowContext>()->HideInteractableBubbleContext(true);
  StartRoutine("Effect", KeepEffect());
}

// The reward may become ready, or grow with a boost, while the player looks for a good view.
void PhotoWindowContext::FollowReward() {
  auto reward = [] {
    return std::pair(NotificationContainerContext::IsActive(BadgeType::Photo),
                     GameLogic::Photo().GetPhotoRewardString(SceneControl::CurrentCafeIndex()));
  };
  // OnHiding stops this routine, and the next OnShowing starts a new one.
  _clock = RenewByClock(*this, reward, [=, this] {
    auto [isReady, coins] = reward();
    IsPhotoRewardGrantable.Set(isReady);
    PhotoRewardAmount.Set(coins);
  });
}

// Not in PressCloseButton, because a story may close the window, too.
void PhotoWindowContext::OnDequeueing() {
  StopRoutine("Effect");
  StopListening(Photographer::Instance()->OnPhotoTargetNotFound);
  // The close and post buttons call ExitPhotoMode themselves, so this branch is for a window that
  // goes while photo mode is still on.
  if (Photographer::Instance()->IsPhotoMode()) Photographer::Instance()->ExitPhotoMode(LetGoOfTarget);
  if (auto floor = ContextOf<InGameWindowContext>()) floor->HideInteractableBubbleContext(false);
  CameraManager::Instance()->SetCameraVolumeEnabled(false);
}

void PhotoWindowContext::OnDequeued() {
  PutPhotoAway();
  IsPhotoRewardGrantable.Set(false);
  PhotoMode.Set(PhotoMode::None);
  ViewEntryPoint = PhotoEntryPoint::None;
  _previousTarget = {};
}

// From Share, the first press only returns to the viewfinder and the next one leaves. The way out
// depends on ViewEntryPoint and _previousTarget, which OnDequeued clears, so they must be read
// before it runs.
void PhotoWindowContext::PressCloseButton() {
  // TakePhoto has the windows switched off or is waiting for its pictures, so the press is ignored
  // until it ends.
  if (_shot) return;
  if (PhotoMode.Get() == PhotoMode::Share) {
    ShowViewfinder();
    return;
  }
  Photographer::Instance()->ExitPhotoMode();
  UINavigation::PopAll();
  if (ViewEntryPoint == PhotoEntryPoint::Phone) {
    LetGoOfTarget();
    UINavigation::OpenPhone(false);
  } else if (ViewEntryPoint != PhotoEntryPoint::None && _previousTarget) {
    ReturnToFocus(*_previousTarget);
  } else {
    LetGoOfTarget();
    UINavigation::OpenHome();
  }
}

void PhotoWindowContext::ReturnToFocus(FocusableObject& target) {
  UINavigation::OpenHome();
  Photographer::Instance()->SetPhotoTarget(nullptr);  // even if it is `target`, which then takes the camera anew
  target.Focus(true);
}

// ---- the viewfinder

void PhotoWindowContext::PutPhotoAway() {
  PhotoTexture.Set({});
  PhotoBackgroundTexture.Set({});
  PhotoImageAlpha.Set(0);
}

void PhotoWindowContext::ShowViewfinder() {
  PutPhotoAway();
  // Only TakePhoto takes the fingers away, on entering Share, so they are given back only when
  // coming from there. The check has to precede the change of mode below.
  if (PhotoMode.Get() == PhotoMode::Share) AllowFingers(true);
  PhotoMode.Set(PhotoMode::TakeAPhoto);
  CameraManager::Instance()->SetCameraVolumeEnabled(IsFX.Get());
}

// A new target switches the effect on automatically. This restores the player's choice.
Task<> PhotoWindowContext::KeepEffect() {
  while (true) {
    // Read anew in each round, so the wait ends at the next change, including a change to no
    // target.
    auto target = Photographer::Instance()->SelectedPhotoTarget();
    co_await Until([target] { return Photographer::Instance()->SelectedPhotoTarget() != target; });
    CameraManager::Instance()->SetCameraVolumeEnabled(IsFX.Get());
  }
}

void PhotoWindowContext::OnPhotoTargetNotFound() {
  // In Share mode the target is kept, because PressPhotoAppButton still hands it to the new post.
  if (PhotoMode.Get() == PhotoMode::TakeAPhoto) LetGoOfTarget();
}

void PhotoWindowContext::PressFXButton() {
  Flip(IsFX, "CHECK_FX_EFFECT_BTN");
  CameraManager::Instance()->SetCameraVolumeEnabled(IsFX.Get());
}

void PhotoWindowContext::PressSetFrameButton() { Flip(IsFrame, "CHECK_PHOTO_FRAME_BTN"); }

// ---- the photo

void PhotoWindowContext::PressCenterButton() {
  if (PhotoMode.Get() == PhotoMode::Share)
    PhotoActions::Share(*this, PhotoTexture.Get());
  else if (PhotoMode.Get() == PhotoMode::TakeAPhoto && !_shot)
    _shot = StartRoutine(TakePhoto());
}

// Converts the square from canvas units to whole screen pixels. With a side of 1080 on a canvas
// 1920 high and a screen of 1440 x 2560, the side is 1080 * 2560 / 1920 = 1440, x is 0 and y is
// 1536 - 720 = 816.
Rect PhotoWindowContext::CaptureRect() const {
  auto screen = Screen::Size();
  float side = std::round(PhotoRectSize.Get() * screen.y / Window()->Object().Get<Canvas>()->Extent().y);
  return {std::floor((screen.x - side) / 2), std::floor(screen.y * SquareMiddle - side / 2), side, side};
}

Task<> PhotoWindowContext::TakePhoto() {
  auto square = CaptureRect();
  // The windows are not painted during the photo, but they stay active, because one may be fading.
  std::vector<Ref<Canvas>> windows;
  for (auto canvas : Window()->Object().Parent()->GetAll<Canvas>()) windows.emplace_back(canvas);
  // Spawned after the list of canvases is made, so the frame is not switched off with them and
  // appears in the picture.
  Ref<SceneObject> frame = IsFrame.Get() ? &SpawnFrame(PhotoRectSize.Get()) : nullptr;
  for (auto& canvas : windows) canvas->SetEnabled(false);
  // Both pictures are requested before the first wait, so they show the same moment. Their results
  // are awaited only once the windows are back.
  auto background = Photographer::Instance()->TakeAPhoto(), photo = Photographer::Instance()->TakeAPhoto(square);
  co_await EndOfFrame();  // after both photos, and before the next frame is drawn
  if (frame) frame->Destroy();
  // A window may have been destroyed during the wait, hence the check of each reference.
  for (auto& canvas : windows)
    if (canvas) canvas->SetEnabled(true);

  PhotoBackgroundTexture.Set(co_await background);
  PhotoTexture.Set(co_await photo);
  // If photo mode ended during the waits, the photo is not offered for sharing, counted or
  // rewarded.
  if (!Photographer::Instance()->IsPhotoMode()) co_return;
  PhotoImageAlpha.Set(1);
  PhotoMode.Set(PhotoMode::Share);
  AllowFingers(false);
  WhiteFlashEffectTrigger.Raise();
  SoundManager::Instance()->Play(SoundChannel::SFX, "Shutter");
  CountPhoto();
}

void PhotoWindowContext::CountPhoto() {
  // Asks the logic again instead of trusting the displayed flag, which may lag behind. The
  // statistic and the deed below count every photo, with or without a reward.
  if (GameLogic::Photo().IsPhotoRewardGrantable(SceneControl::CurrentCafeIndex())) {
    CollectEffect::ExecuteEffectWithText(GameLogic::Photo().GrantPhotoReward());
    IsPhotoRewardGrantable.Set(false);
  }
  Saved::User()->AddStatistic(StatId::Photos, 1);
  Tell(Deed::TakePhoto);
}

void PhotoWindowContext::PressPhotoAppButton() {
  if (PhotoMode.Get() != PhotoMode::Share) return;
  if (IsPhotoAppFeedReachedMax.Get()) {
    PhotoActions::TellFeedIsFull();
    return;
  }
  auto newPost = ContextOf<PhotoAppNewFeedWindowContext>();
  // The target and the picture must be handed over before the exit: LetGoOfTarget clears the
  // target, and OnDequeued empties PhotoTexture.
  newPost->SetPhotoTarget(Photographer::Instance()->SelectedPhotoTarget());
  newPost->SetPhotoTexture(PhotoTexture.Get());
  Photographer::Instance()->ExitPhotoMode(LetGoOfTarget);
  PhoneApp::OpenWithPhone(AppType::PhotoApp);
  UINavigation::Push(WindowName::PhotoAppNewFeed, {.HidesBefore = true});
}
