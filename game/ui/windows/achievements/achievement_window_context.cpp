/*
 * Lists one row per achievement type plus, when its timer allows, a row with an ad, and keeps rows
 * and total up to date. The rows are made in Initialize and reused: OnShowing refreshes and sorts
 * them, a changed step refreshes them, and a routine follows their progress every second while the
 * window is open. IsClickedInMiniroom is the state shared by the ways out: it decides whether
 * closing pops one window or closes the phone and returns to the room.
 */
#include "game/ui/windows/achievements/achievement_window_context.h"

#include "game/cafe/achievements/miniroom.h"
#include "game/data/data_container.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/check_marks.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"

FIELDS(AchievementWindowContext, Missions, TotalProgressText, TotalProgressRatio, IsLevelUpWindowSkip,
       IsSkipButtonVisible, ToggleSkipCheckMark)

namespace {

constexpr auto SkipPreference = "SKIP_LEVELUP_VIEW_AM";
constexpr auto AdTimer = TimeDataModel::TimerKey::LastAchievementAdWatchedTime;

}  // namespace

void AchievementWindowContext::Initialize() {
  RecreateCells();
  RememberCheckMark(*this, IsLevelUpWindowSkip, SkipPreference);
  Listen(GameLogic::Achievement().OnStepChanged, &AchievementWindowContext::Refresh);
  Listen(UINavigation::OnCurrentWindowChanged, &AchievementWindowContext::OnCurrentWindowChanged);
}

void AchievementWindowContext::Dispose() {
  DisposeAll(Missions);
  WindowContext::Dispose();
}

void AchievementWindowContext::OnShowing() {
  // The ad can have become due since the rows were made. HasAdCell keeps a second showing from
  // adding a second ad row.
  if (IsAdDue() && !HasAdCell()) CreateAdCell();
  IsSkipButtonVisible.Set(Miniroom::Get() != nullptr);
  Refresh();
  // The rows are sorted only here, so a step that changes while the list is open leaves their
  // order alone.
  Arrange();
  _clock = EverySecond([this] { FollowProgress(); });
}

void AchievementWindowContext::RecreateCells() {
  DisposeAll(Missions);
  if (IsAdDue()) CreateAdCell();
  for (int type : GameLogic::Achievement().GetAchievementTypeKeys()) Missions.Add(Make<AchievementCellContext>(type));
}

void AchievementWindowContext::Refresh() {
  for (auto& row : Missions) row->Refresh();
  RefreshTotal();
}

void AchievementWindowContext::Arrange() {
  // False orders before true, so in ascending order the ad row comes first and the others follow
  // by MissionIndex.
  Reorder(Missions, [](auto& row) { return std::pair(!row.IsAdButtonCell, row.MissionIndex()); });
}

// The cafe keeps working behind the list.
void AchievementWindowContext::FollowProgress() {
  for (auto& row : Missions) row->FollowProgress();
  RefreshTotal();
}

void AchievementWindowContext::RefreshTotal() {
  TotalProgressText.Set(fmt::format("{}%", GameLogic::Achievement().GetTotalPercent()));
  TotalProgressRatio.Set(GameLogic::Achievement().GetTotalProgress());
}

// ---- to and from the mini-room

void AchievementWindowContext::SetClickedInMiniroom(bool isClickedInMiniroom) {
  IsClickedInMiniroom = isClickedInMiniroom;
  auto& onPhoneClosed = ContextOf<PhoneWindowContext>()->OnPhoneClosed;
  // The phone is listened to only while the list was opened from the room. Closing the phone then
  // counts as closing the list.
  if (isClickedInMiniroom)
    Listen(onPhoneClosed, &AchievementWindowContext::CloseAchievementWindow);
  else
    StopListening(onPhoneClosed);
}

void AchievementWindowContext::CloseAchievementWindow() {
  if (!IsClickedInMiniroom) {
    UINavigation::Pop();
    return;
  }
  // Stops listening before the phone closes, so that an OnPhoneClosed raised by ClosePhone can't
  // run this method again.
  SetClickedInMiniroom(false);
  UINavigation::ClosePhone();
  if (auto room = Miniroom::Get()) room->Focus(true);
}

// If the player comes home another way, such as by a story, closing the list no longer leads back to the room.
void AchievementWindowContext::OnCurrentWindowChanged(WindowName window) {
  if (window != WindowName::Home || !IsClickedInMiniroom) return;
  // Home may be gone again by the next frame, so the flag is dropped only if Home is still among
  // the windows then.
  After(NextFrame(), [this] {
    if (UINavigation::ContainsWindow(WindowName::Home)) SetClickedInMiniroom(false);
  });
}

// ---- the row with the ad

bool AchievementWindowContext::IsAdDue() {
  // A timer that was never set counts as due, so the first ad needs no wait. The order matters:
  // the passed time is read only for a timer that exists.
  return !Saved::Times()->TimerDict.contains(AdTimer) ||
         Saved::Times()->GetTimerPassedSeconds(AdTimer) >= DataContainer::Instance()->Config.AchievementAdCellInterval;
}

bool AchievementWindowContext::HasAdCell() const {
  return std::ranges::any_of(Missions.All(), &AchievementCellContext::IsAdButtonCell);
}

void AchievementWindowContext::CreateAdCell() {
  auto row = Make<AchievementCellContext>();
  Listen(row->OnAdWatched, &AchievementWindowContext::DeleteAdCell);
  Missions.Add(row);
}

void AchievementWindowContext::DeleteAdCell() {
  // Goes over a copy, because Remove changes Missions during the loop.
  for (auto row : std::vector(Missions.All())) {
    if (!row->IsAdButtonCell) continue;
    Missions.Remove(row);
    row->Dispose();
  }
  // Starts the interval again. With an interval of 600, IsAdDue stays false until 600 seconds have
  // passed.
  Saved::Times()->SetTimerPassedSeconds(AdTimer, 0);
  Refresh();
}
