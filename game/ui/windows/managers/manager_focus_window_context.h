#pragma once

#include "game/ui/value_contexts.h"
#include "game/ui/windows/floor/focus_popup_context.h"

class ManagerMouse;

// The button for the skill of the manager in focus.
class ManagerFocusCellContext : public WindowContext {
 public:
  Property<Picture> SkillImage;
  Property<float> SkillCoolTimeProportion;  // the share of the cooldown that is left
  Property<std::string> SkillCoolTimeText, SkillValueText, SkillDescription;
  Property<bool> IsCoolTimeComplete, IsBlockedUseSkillByAnimation;

  explicit ManagerFocusCellContext(ManagerMouse& manager);
  void Initialize() override;
  void RefreshCoolTimeProportion();
  void OnClick();

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutines(); }
  Ref<ManagerMouse> _manager;
};

// Shown in focus mode for a manager: its skill, its tricks, and buttons to its colleagues.
class ManagerFocusWindowContext : public FocusPopupContext {
 public:
  Property<std::string> Name, Level;
  Collection<ColorContext> RarityStars;
  Collection<ManagerFocusCellContext> Cells;  // always one
  Property<bool> IsShowingSpecialAnimation;
  Property<bool> HasColleagues;  // others work in this cafe
  Property<bool> IsRenderCamActive;
  Property<Picture> RenderCamPicture;  // of what the skill helps

  void SetManagerFocus(int managerIndex, bool isShowingSpecialAnimation);
  void SetShowingSpecialAnimation(const ManagerMouse& target, bool isShowing);  // ignored unless `target` is in focus
  void ActiveRenderCamera();
  void Dispose() override;

  void OnShowAction(std::string triggerId);
  void PressManagerButton();
  void MoveToNextManager() { MoveToManager(1); }
  void MoveToBeforeManager() { MoveToManager(-1); }

 private:
  Task<> ShowSkillAtWork();
  void MoveToManager(int step);
  int _managerIndex = 0;
};
