#pragma once

#include "game/cafe/mice/mouse.h"
#include "game/cafe/terrain_manager.h"
#include "game/data/tables/manager.h"

// A manager strolls through its cafe and uses its skill when the player asks for it.
class ManagerMouse : public Mouse {
 public:
  const DataTable::Manager* ManagerData = nullptr;
  int EquippedSeatIndex = 0;
  int ActiveSkillCoolTime = 0;  // seconds until the skill is ready again

  static ManagerMouse* GetManagerMouse(int managerIndex);  // none when it is not on the floor
  void SetManagerData(int managerIndex, int equippedSeatIndex);

  void SpellActiveSkill();
  int GetSkillCoolTime() const;
  float GetActiveSkillProportion() const;
  std::string GetActiveSkillCoolTimeText() const;
  bool IsBlockedUseSkillByAnimation() const { return State != MouseState::Idle && State != MouseState::Clicking; }

 protected:
  void OnInitialized() override;
  void Destroyed() override;
  void OnClicked() override;
  void OnUpset() override;
  Task<> EnterState() override;
  Task<> StepState() override;
  void OnFocused() override;

 private:
  Task<> Stay();
  Task<> Cast();
  vec3 ChoosePlace();
  void LeaveSkillPlace();
  void CountDown();
  void ShowSpeechBubble();
  PlacedWaypoint _skillPlace;  // reserved while it waits there for its skill
  int _idleCount = 0, _secondsUntilSave = 0;
};
