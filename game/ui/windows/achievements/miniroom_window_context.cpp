/*
 * Fills the view above the mini-room with the trophy at TrophyIndex and tells the room when the
 * window shows and closes. Refresh reads everything anew on Initialize and on focus, so a
 * TrophyIndex set in between appears only after another Refresh. IsButtonsActive controls the back
 * button as well as the buttons on screen.
 */
#include "game/ui/windows/achievements/miniroom_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/achievements/miniroom.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/achievements/achievement_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/phone_app.h"

FIELDS(MiniroomWindowContext, TrophyTransform, TrophySprite, TrophyName, TrophyMission, TrophyGrantedDate,
       IsInfoViewActive, IsArrowActive, IsButtonsActive, IsAchievementUnlocked, IsPhotoUnlocked, HasNotification, Level,
       NextLevel, LevelSliderValue, DescriptionTerm, DescriptionParams, PressAchievementButton, PressPhotoButton,
       LeaveFocusMode)

void MiniroomWindowContext::Refresh() {
  auto& achievements = GameLogic::Achievement();
  // With no room, or a room that isn't levelling up, the buttons are on.
  if (auto room = Miniroom::Get(); room && room->IsLevelUp)
    DisableButtons();
  else
    EnableButtons();
  IsAchievementUnlocked.Set(GameLogic::Content().IsContentUnlocked(ContentType::Achievement));
  IsPhotoUnlocked.Set(GameLogic::Content().IsContentUnlocked(ContentType::Photo));
  TrophySprite.Set(ObjectFactory::GetTrophySprite(TrophyIndex));
  TrophyName.Set(achievements.GetGrantedTrophyNameText(TrophyIndex));
  TrophyMission.Set(achievements.GetGrantedMissionText(TrophyIndex));
  TrophyGrantedDate.Set(achievements.GetTrophyGrantedDate(TrophyIndex));
  HasNotification.Set(achievements.HasAchievementRewards());
}

void MiniroomWindowContext::OnShowing() {
  if (auto room = Miniroom::Get()) room->OnShowing();
}

void MiniroomWindowContext::OnDequeueing() {
  // Info and arrow are switched off here because nothing in OnShowing resets them; otherwise the
  // next opening would still show them.
  CloseTrophyInfo();
  DisableArrow();
  if (auto room = Miniroom::Get()) room->OnWindowClosed();
}

void MiniroomWindowContext::PressAchievementButton() {
  PhoneApp::OpenWithPhone(AppType::Achievement);
  // Makes closing the list close the phone and focus the room, instead of popping a single window.
  ContextOf<AchievementWindowContext>()->SetClickedInMiniroom(true);
}

void MiniroomWindowContext::PressPhotoButton() { ContextOf<FocusModeWindowContext>()->PressPhotoButton(); }

void MiniroomWindowContext::LeaveFocusMode() {
  UINavigation::PopWhile(WindowName::FocusMode);
  if (UINavigation::Count() == 0) UINavigation::OpenHome();  // a celebration has no window below it
}

// Back does nothing while the buttons are off, so a level-up can't be left halfway.
void MiniroomWindowContext::OnBack() {
  if (IsButtonsActive.Get()) LeaveFocusMode();
}
