/*
 * Fills the text and icon of one manager skill, active or passive. The base constructor finds the
 * skill's table row by kind, builds a skill object for the caster and takes its description and
 * sprite. The active version then adds the time lines and, for chest skills, appends the medal
 * chances to the text that the base has already set. A passive cell can also be built locked, with
 * skill 0, and then its button raises the level condition instead of a description.
 */
#include "game/ui/windows/managers/manager_skill_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/progression/skill_manager.h"
#include "game/ui/time_texts.h"
#include "texts/UI.h"

FIELDS(ManagerSkillCellContext, Text, Icon)
FIELDS(ManagerActiveSkillCellContext, CoolTime, Duration)
FIELDS(ManagerPassiveSkillCellContext, IsLocked, OnClickToolTipTrigger, SkillChangeTrigger, PressButton)

namespace {
std::shared_ptr<Skill> SkillOf(int skillIndex, int casterIndex, ManagerSkillKind kind) {
  auto tables = DataContainer::Instance();
  if (kind == ManagerSkillKind::Active)
    return std::make_shared<ManagerActiveSkill>(tables->ManagerActiveSkillDict.at(skillIndex), casterIndex);
  // Fixed and random passives sit in separate tables, so an index is only meaningful together with
  // its kind.
  bool isFixed = kind == ManagerSkillKind::FixedPassive;
  auto& rows = isFixed ? tables->ManagerFixedPassiveSkillDict : tables->ManagerPassiveSkillDict;
  return std::make_shared<ManagerPassiveSkill>(rows.at(skillIndex), casterIndex, isFixed);
}

std::string TimeLine(const std::string& title, double seconds) {
  // The cast drops fractions of a second: 67.5 is shown as 67 seconds.
  return title + " : " + TwoUnitsOf(std::chrono::seconds(static_cast<int>(seconds)));
}

// The chances for each kind of chest.
std::string MedalLines(const DataTable::ManagerActiveSkill& row) {
  namespace Texts = ScriptLocalization::UI;
  // A chance of 0 gets no line. Values of 70, 30, 0 and 0 give two lines, bronze and silver.
  std::string lines;
  for (auto& [medal, chance] :
       {std::pair(Texts::BronzeMedal(), row.Value0), std::pair(Texts::SilverMedal(), row.Value1),
        std::pair(Texts::GoldMedal(), row.Value2), std::pair(Texts::PlatinumMedal(), row.Value3)})
    if (chance > 0) lines += fmt::format("\n{} : {}%", medal, chance);
  return "\n<size=85%>" + lines + "</size>";
}
}  // namespace

ManagerSkillCellContext::ManagerSkillCellContext(int skillIndex, int casterIndex, SkillType skillType) {
  if (skillIndex == 0) return;
  auto skill = SkillOf(skillIndex, casterIndex, skillType);
  Text.Set(skill->GetSkillDescription());
  Icon.Set(ObjectFactory::GetSkillSprite(*skill));
}

void ManagerSkillCellContext::Dispose() {
  Icon.Set({});
  Context::Dispose();
}

ManagerActiveSkillCellContext::ManagerActiveSkillCellContext(int skillIndex, int casterIndex)
    : ManagerSkillCellContext(skillIndex, casterIndex, SkillType::Active) {
  namespace Titles = ScriptLocalization::UI_Manager_Management_Title_ActiveSkill;
  // The base accepts skill 0, but this lookup runs in any case, so an active cell needs an index
  // from the table.
  auto& row = DataContainer::Instance()->ManagerActiveSkillDict.at(skillIndex);
  // The share multiplies the cooldown: 600 seconds at a share of 0.9 become 540. The leading :: is
  // needed because SkillType alone means ManagerSkillKind inside this class.
  auto share = SkillManager::Instance()->GetOverallSkillValue(::SkillType::ReduceManagerSkillCoolTime);
  CoolTime.Set(TimeLine(Titles::Cooltime(), row.CoolTime * share));
  bool givesReward = row.Type == ::SkillType::ChestReward;  // other Reward managers help resting places
  if (row.Duration != 0 && !givesReward) Duration.Set(TimeLine(Titles::Duration(), row.Duration));
  if (givesReward) Text.Set(Text.Get() + MedalLines(row));
}

ManagerPassiveSkillCellContext::ManagerPassiveSkillCellContext(int skillIndex, int casterIndex, int slotIndex)
    : ManagerSkillCellContext(skillIndex, casterIndex, SkillType::Passive), _slotIndex(slotIndex) {}

ManagerPassiveSkillCellContext::ManagerPassiveSkillCellContext(int slotIndex)
    : ManagerSkillCellContext(0, 0, SkillType::Passive), IsLocked(true), _slotIndex(slotIndex) {}

void ManagerPassiveSkillCellContext::PressButton() {
  constexpr int firstLevel = 3, levelsBetween = 2;
  // Slots count from 0, so slot 0 names level 3, slot 1 level 5 and slot 2 level 7.
  auto condition =
      WithValue(ScriptLocalization::UI_Manager_Management::Warning_Level(), firstLevel + _slotIndex * levelsBetween);
  OnClickToolTipTrigger.Raise(IsLocked.Get() ? condition : Text.Get());
}

void ManagerPassiveSkillCellContext::InvokeSkillChangeEffect() {
  if (!IsLocked.Get()) SkillChangeTrigger.Raise();
}
