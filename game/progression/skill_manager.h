#pragma once

#include "game/data/items/skill.h"
#include "game/foundation/singleton.h"

// The skills in force, by who brings them, and what they add up to.
class SkillManager : public Singleton<SkillManager> {
 public:
  Event<> OnTickDuration;  // each second of game time
  Event<std::shared_ptr<Skill>> OnSkillAdded, OnSkillRemoved;
  Event<SkillCasterType> OnSkillChanged;

  void Initialize() {}
  void Dispose() {}
  void AddSkill(const std::shared_ptr<Skill>& skill) {}
  void RemoveSkill(const Skill& skill) {}
  bool HasSkill(SkillCasterType type) { return false; }
  std::vector<std::string> GetFlattenSkillDescriptionsList(SkillCasterType type) { return {}; }  // merged by kind
  // A factor, or the sum for those that add.
  double GetOverallSkillValue(SkillType type, int parameter = 0) {
    return type == SkillType::DutchRefill || type == SkillType::AddDutchTowerCapacity ? 0 : 1;
  }

  // Rebuild what follows from beans, managers, skins and showcases. New collections are told unless at the start.
  void RefreshCoffeeBeanSkill() {}
  void RefreshCoffeeBeanCollectionSkill(bool isInitialize) {}
  void RefreshManagerPassiveSkill() {}
  void RefreshManagerCollectionSkill(bool isInitialize) {}
  void RefreshInteriorCollectionSkill(bool isInitialize) {}
  void RefreshShowcaseSynergySkill() {}
  void RefreshBoostSkill() {}
};
