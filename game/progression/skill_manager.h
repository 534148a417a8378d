#pragma once

#include "game/data/items/skill.h"
#include "game/foundation/singleton.h"

// The skills in force, by who brings them, and what they add up to. They are never saved: what the player owns tells
// them.
class SkillManager : public Singleton<SkillManager> {
 public:
  Event<> OnTickDuration;  // each second of game time
  Event<Skill> OnSkillAdded, OnSkillRemoved;
  Event<SkillCasterType> OnSkillChanged;  // all skills of this caster were replaced

  void Initialize();  // once the save and the feature services exist; no skill is in force before
  void AddSkill(const std::shared_ptr<Skill>& skill);
  void RemoveSkill(const Skill& skill);                                              // the first equal one
  const Skill* GetSkill(SkillCasterType caster, int index) const;                    // by the index of its row; or none
  bool HasSkill(SkillCasterType caster) const { return !SkillsOf(caster).empty(); }  // in the current cafe
  std::vector<std::string> GetFlattenSkillDescriptionsList(SkillCasterType caster) const;  // merged by kind

  // What to multiply with; for DutchRefill and AddDutchTowerCapacity a sum. The parameter is the tower, menu or
  // category that is asked for; skills for all of them count too. In the current cafe unless told.
  double GetOverallSkillValue(SkillType type, int parameter = 0, std::optional<int> cafeIndex = {}) const;

  // What it is made of. Two skills of 10 and 20 give 30, 0.3 and 1.32.
  double GetAddedOverallSkillValue(SkillType type, int parameter, int cafeIndex) const;
  double GetAddedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const;
  double GetMultipliedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const;

  // Rebuild what follows from beans, managers, skins and showcases. New collections are told unless at the start.
  void RefreshCoffeeBeanSkill();
  void RefreshCoffeeBeanCollectionSkill(bool isInitialize);
  void RefreshManagerPassiveSkill();
  void RefreshManagerCollectionSkill(bool isInitialize);
  void RefreshInteriorCollectionSkill(bool isInitialize);
  void RefreshShowcaseSynergySkill();
  void RefreshBoostSkill();

 protected:
  void OnAwake() override;

 private:
  using Skills = std::vector<std::shared_ptr<Skill>>;

  Skills SkillsOf(SkillCasterType caster) const;  // that help the current cafe
  template <class CollectionSkill, class Rows, class IsOwned>
  void RefreshCollectionSkill(SkillCasterType caster, const Rows& rows, IsOwned isOwned, bool isInitialize);

  bool _isInitialized = false;
  std::map<SkillCasterType, Skills> _skillDict;
};
