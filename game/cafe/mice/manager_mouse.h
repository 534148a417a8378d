#pragma once

#include "game/cafe/mice/mouse.h"
#include "game/cafe/terrain_manager.h"
#include "game/data/tables/manager.h"
#include "game/data/tables/skill.h"

class Skill;

// A manager strolls through its cafe and uses its skill when the player asks for it.
class ManagerMouse : public Mouse {
 public:
  const DataTable::Manager* ManagerData = nullptr;
  const DataTable::ManagerActiveSkill* ManagerActiveSkillData = nullptr;
  int ActiveSkillRecallTime = 0;  // always 0, because no skill is called back

  static std::vector<ManagerMouse*> GetAllManagerMice() { return Scenes::FindAll<ManagerMouse>(); }
  static ManagerMouse* GetManagerMouse(int managerIndex);  // null if it is not on the floor
  void SetManagerData(int managerIndex);

  // ---- the skill
  void SpellActiveSkill();
  bool CanUseSkill() const { return ActiveSkillCoolTime() < 1; }
  bool MissesColdBrew() const;      // its skill fills the cold brew, but there is none, or it is full
  int ActiveSkillCoolTime() const;  // seconds until the skill is ready again
  int GetSkillCoolTime() const;     // the whole cooldown
  float GetActiveSkillProportion() const;
  std::string GetActiveSkillCoolTimeText() const;
  bool IsBlockedUseSkillByAnimation() const { return State != MouseState::Idle && State != MouseState::Clicking; }

  // ---- for the player's fun: plays an animation by its name, or, for "S", the skill's performance without the skill
  void ShowSpecialAction(const std::string& triggerId);

  // ---- its bubble shows that the skill is ready
  void AddInteractableBubble() override;
  void OnClickBubble() override;
  void ShowSpeechBubble();

 protected:
  void OnInitialized() override;
  void Destroyed() override;
  void OnClicked() override;
  void OnUpset() override;
  void BroadcastLinkMovingStatus() override { TellWhetherBusy(); }
  Task<> EnterState() override;
  Task<> StepState() override;
  void OnFocused() override;

 private:
  // Strolling.
  Task<> Stay();
  vec3 ChoosePlace();
  void LeaveSkillPlace();

  // The skill.
  void WatchCoolTime();
  void CreateInteractableBubbleIfPossible();
  void BringChest(const Skill& skill);
  Task<> Cast();
  void EndAct();

  // Shows.
  Task<> PlaySpecial();
  void OnStateLeft(MouseState left, MouseState entered);
  bool IsBusy() const;
  void TellWhetherBusy();

  PlacedWaypoint _skillPlace;  // reserved while it waits there for its skill
  std::optional<vec3> _takeOffPlace;
  std::string _currentAnimationClipForSpecial;
  int _continuousIdleCount = 0;
  bool _hasInteractableBubble = false;
};
