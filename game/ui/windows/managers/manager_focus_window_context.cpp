/*
 * Drives the panel for the manager in focus mode: its skill button, its special actions and the
 * picture of its skill at work. SetManagerFocus refills the panel and replaces the single skill
 * cell, which then follows the manager's cooldown by itself. A successful click on that cell casts
 * the skill and calls back into the panel, which starts the routine for the snapshot.
 */
#include "game/ui/windows/managers/manager_focus_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/data/tables/tower.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/manager_window_context.h"
#include "texts/Skill.h"
#include "texts/UI.h"

FIELDS(ManagerFocusCellContext, SkillImage, SkillCoolTimeProportion, SkillCoolTimeText, SkillValueText,
       SkillDescription, IsCoolTimeComplete, IsBlockedUseSkillByAnimation, OnClick)
FIELDS(ManagerFocusWindowContext, Name, Level, RarityStars, Cells, IsShowingSpecialAnimation, HasColleagues,
       IsRenderCamActive, RenderCamPicture, OnShowAction, PressManagerButton, MoveToNextManager, MoveToBeforeManager)

namespace {
// Null when there is no focus mode context, and also when the focus target is something other than
// a manager.
ManagerMouse* ManagerInFocus() {
  auto focusMode = ContextOf<FocusModeWindowContext>();
  return focusMode ? dynamic_cast<ManagerMouse*>(focusMode->FocusTarget.Get()) : nullptr;
}
}  // namespace

// ---- the skill button

ManagerFocusCellContext::ManagerFocusCellContext(ManagerMouse& manager) : _manager(&manager) {
  // Picture, value and description are read once here; only the cooldown is updated later, so
  // another manager needs a new cell.
  ManagerActiveSkill skill(*manager.ManagerActiveSkillData, manager.ManagerData->Index);
  bool isReward = skill.SkillType == SkillType::ChestReward;
  SkillImage.Set(ObjectFactory::GetSkillSprite(skill));
  SkillValueText.Set(isReward ? ScriptLocalization::Skill::ManagerReward() : fmt::format("{}%", skill.GetSkillValue()));
  SkillDescription.Set(skill.GetSkillDescription());
}

void ManagerFocusCellContext::Initialize() {
  FollowWindow(WindowName::ManagerFocus);
  Listen(_manager->OnStateChanged, [this] { RefreshCoolTimeProportion(); });
  // A cell made while the window is already open starts its ticking here instead of waiting for
  // the next showing.
  if (IsWindowVisible()) OnShowing();
}

void ManagerFocusCellContext::OnShowing() {
  // Ends the earlier ticking first, so that repeated showings do not pile up several routines.
  StopRoutines();
  EverySecond([this] { RefreshCoolTimeProportion(); });
}

void ManagerFocusCellContext::RefreshCoolTimeProportion() {
  if (!_manager) return;
  // The mouse reports the share that has passed and the button shows what is left: 0.25 passed
  // gives 0.75.
  SkillCoolTimeProportion.Set(1 - _manager->GetActiveSkillProportion());
  SkillCoolTimeText.Set(_manager->GetActiveSkillCoolTimeText());
  IsCoolTimeComplete.Set(_manager->CanUseSkill());
  // Set only once the skill is ready, so during the cooldown the button shows the cooldown and not
  // the animation block.
  IsBlockedUseSkillByAnimation.Set(_manager->CanUseSkill() && _manager->IsBlockedUseSkillByAnimation());
}

void ManagerFocusCellContext::OnClick() {
  // The properties tested below may be up to a second old, so they are brought up to date before
  // deciding.
  RefreshCoolTimeProportion();
  if (!_manager || !IsCoolTimeComplete.Get()) return;
  // Checked before the animation block, so a manager without cold brew gets this answer even when
  // an animation is running too. A full Dutch tower gives a message, otherwise the quest guide
  // points to the tower.
  if (_manager->MissesColdBrew()) {
    if (GameLogic::GetDutchTowerLogic(GameLogic::Cafe().CurrentCafeIndex()).IsDutchFull())
      ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Shortcut_Coin_Dutch::Msg_Complete);
    else
      QuestGuide::TellMissingTower(TowerId::Dutch);
    return;
  }
  if (IsBlockedUseSkillByAnimation.Get()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI::NotAvailableSkill);
    return;
  }
  _manager->SpellActiveSkill();
  Tell(Deed::DirectManager);
  ContextOf<ManagerFocusWindowContext>()->ActiveRenderCamera();
}

// ---- the panel

void ManagerFocusWindowContext::SetManagerFocus(int managerIndex, bool isShowingSpecialAnimation) {
  _managerIndex = managerIndex;
  auto manager = Saved::Managers()->ManagerModelDict.Find(managerIndex);
  auto mouse = ManagerMouse::GetManagerMouse(managerIndex);
  // Both are needed: the saved model for level and stars, the mouse in the cafe for the skill.
  if (!manager || !mouse) return;
  Name.Set(ManagerNameOf(managerIndex));
  Level.Set(LevelTextOf(manager->Level));
  ManagerView::FillStars(RarityStars, manager->Rarity());
  DisposeAll(Cells);
  Cells.Add(Make<ManagerFocusCellContext>(*mouse));
  // Ends a snapshot routine still running for the previous manager. A stopped routine does not
  // reach its own last line, so the camera flag is cleared by hand below.
  StopRoutines();
  IsRenderCamActive.Set(false);
  IsShowingSpecialAnimation.Set(isShowingSpecialAnimation);
  // The list includes the manager in focus, so a size of 1 means it works alone.
  HasColleagues.Set(ManagerMouse::GetAllManagerMice().size() > 1);
}

void ManagerFocusWindowContext::SetShowingSpecialAnimation(const ManagerMouse& target, bool isShowing) {
  // Compares addresses, so the animation of a manager elsewhere on the floor does not change this
  // panel.
  if (&target == ManagerInFocus()) IsShowingSpecialAnimation.Set(isShowing);
}

void ManagerFocusWindowContext::ActiveRenderCamera() { StartRoutine("SkillAtWork", ShowSkillAtWork()); }

// A snapshot by the skill camera, which is on for a while if the skill helps something on the floor.
Task<> ManagerFocusWindowContext::ShowSkillAtWork() {
  constexpr double untilItSparkles = 0.6;
  constexpr int pixels = 240;
  auto isOn = [] { return CameraManager::Instance()->GetCamera(CameraType::Skill)->Object().IsActiveSelf(); };
  co_await Seconds(untilItSparkles);
  // A camera that is still off after the wait means there is nothing to show, and a closed window
  // needs no picture.
  if (!isOn() || !IsWindowVisible()) co_return;
  RenderCamPicture.Set(CameraManager::Instance()->GetCamera(CameraType::Skill)->Shoot(pixels, pixels));
  IsRenderCamActive.Set(true);
  // The picture is taken once and stays up until the skill camera goes off.
  co_await Until(std::not_fn(isOn));
  IsRenderCamActive.Set(false);
}

void ManagerFocusWindowContext::Dispose() {
  DisposeAll(Cells);
  FocusPopupContext::Dispose();
}

void ManagerFocusWindowContext::OnShowAction(std::string triggerId) {
  // One special action at a time: a press during the animation only gets a message.
  if (IsShowingSpecialAnimation.Get()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI::BlockedShowingAnimation);
    return;
  }
  auto manager = ManagerInFocus();
  if (!manager) return;
  manager->ShowSpecialAction(triggerId);
  Tell(Deed::DirectManager);
}

void ManagerFocusWindowContext::PressManagerButton() {
  PhoneApp::OpenWithPhone(AppType::Manager);
  // The list may have no cell for this manager, and then the phone just stays open on its manager
  // app.
  if (auto cell = ContextOf<ManagerListWindowContext>()->CellOf(_managerIndex)) cell->OnClickInManagerList();
}

void ManagerFocusWindowContext::MoveToManager(int step) {
  auto managers = ManagerMouse::GetAllManagerMice();
  // Copies the mice into the list type that MoveFocus takes; a step of 1 moves to the next one and
  // -1 to the one before.
  ContextOf<FocusModeWindowContext>()->MoveFocus({managers.begin(), managers.end()}, step);
}
