#pragma once

ENUM(ManagerSkillKind, Active, FixedPassive, Passive)

// Text and icon of one skill of a manager. The skill 0 has neither.
class ManagerSkillCellContext : public Context {
 public:
  using SkillType = ManagerSkillKind;

  Property<std::string> Text;
  Property<Picture> Icon;

  ManagerSkillCellContext(int skillIndex, int casterIndex, SkillType skillType);
  void Dispose() override;
};

// The skill that the player triggers, with its times.
class ManagerActiveSkillCellContext : public ManagerSkillCellContext {
 public:
  Property<std::string> CoolTime, Duration;

  ManagerActiveSkillCellContext(int skillIndex, int casterIndex);
};

// A random skill that came with a level, or the locked place for one.
class ManagerPassiveSkillCellContext : public ManagerSkillCellContext {
 public:
  Property<bool> IsLocked;
  Event<std::string> OnClickToolTipTrigger;
  Event<> SkillChangeTrigger;

  ManagerPassiveSkillCellContext(int skillIndex, int casterIndex, int slotIndex);
  explicit ManagerPassiveSkillCellContext(int slotIndex);  // locked

  void PressButton();
  void InvokeSkillChangeEffect();

 private:
  int _slotIndex;
};
