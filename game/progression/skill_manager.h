#pragma once

#include "game/data/items/skill.h"
#include "game/foundation/singleton.h"

// The active skills by their caster, and what they add up to. They are not saved, but rebuilt from what the player
// owns.
class SkillManager : public Singleton<SkillManager> {
 public:
  Event<> OnTickDuration;  // each second of game time
  Event<Skill> OnSkillAdded, OnSkillRemoved;
  Event<SkillCasterType> OnSkillChanged;  // all skills of this caster were replaced

  void Initialize();  // when the save and the feature services exist; before that, no skill is active
  void AddSkill(const std::shared_ptr<Skill>& skill);
  void RemoveSkill(const Skill& skill);                                              // the first equal one
  const Skill* GetSkill(SkillCasterType caster, int index) const;                    // by the index of its row; or null
  bool HasSkill(SkillCasterType caster) const { return !SkillsOf(caster).empty(); }  // in the current cafe
  std::vector<std::string> GetFlattenSkillDescriptionsList(SkillCasterType caster) const;  // merged by kind

  // A factor, except for DutchRefill and AddDutchTowerCapacity, which are sums. The parameter is a tower, menu or
  // category; skills that help all of them count, too. The default is the current cafe.
  double GetOverallSkillValue(SkillType type, int parameter = 0, std::optional<int> cafeIndex = {}) const;

  // The parts of that value. Two skills of 10 and 20 give 30, 0.3 and 1.32.
  double GetAddedOverallSkillValue(SkillType type, int parameter, int cafeIndex) const;
  double GetAddedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const;
  double GetMultipliedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const;

  // Rebuild the skills of beans, managers, skins and showcases. New collections are announced, except at start-up.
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
