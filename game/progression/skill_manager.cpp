/*
 * Keeps the active skills in one list per caster and computes what they are worth together. The
 * refresh methods rebuild a caster's list from the save and the data tables, and do nothing until
 * Initialize has run. Queries take two paths: SkillsOf filters one caster's list for the current
 * cafe, while the overall values go through the lists of all casters for the cafe they are asked
 * about. GetOverallSkillValue then decides by type whether the values are added, multiplied or
 * subtracted from 1. Timed skills count down on the tick that OnAwake sets up and remove
 * themselves through RemoveSkill.
 */
#include "game/progression/skill_manager.h"

#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/collection_message_window_context.h"

void SkillManager::OnAwake() {
  EverySecond([this] { OnTickDuration.Raise(); });
}

void SkillManager::Initialize() {
  // Comes first, because the refreshes below return at once while it is false.
  _isInitialized = true;
  // Drops the skills of all casters without raising OnSkillRemoved, even of those that no refresh
  // below rebuilds, such as ManagerActive.
  _skillDict.clear();
  RefreshCoffeeBeanSkill();
  RefreshManagerPassiveSkill();
  RefreshBoostSkill();
  RefreshCoffeeBeanCollectionSkill(true);
  RefreshManagerCollectionSkill(true);
  RefreshInteriorCollectionSkill(true);
  RefreshShowcaseSynergySkill();  // last, because it reports that the skills have changed
}

// ---- the skills

static int CurrentCafe() { return Saved::Cafes()->CurrentCafeIndex; }
// A skill without a cafe takes on the one asked about and so helps everywhere; one with cafe 2
// helps only there.
static bool HelpsCafe(const Skill& skill, int cafeIndex) { return skill.CafeIndex.value_or(cafeIndex) == cafeIndex; }

SkillManager::Skills SkillManager::SkillsOf(SkillCasterType caster) const {
  auto found = _skillDict.find(caster);
  if (found == _skillDict.end()) return {};
  // A copy, so the filter leaves the stored list whole, and the shared pointers keep the skills
  // alive while the caller uses them.
  auto skills = found->second;
  std::erase_if(skills, [here = CurrentCafe()](auto& skill) { return !HelpsCafe(*skill, here); });
  return skills;
}

void SkillManager::AddSkill(const std::shared_ptr<Skill>& skill) {
  // Equal skills are not merged. Both count in the sums, and RemoveSkill takes out one at a time.
  _skillDict[skill->SkillCasterType].push_back(skill);
  OnSkillAdded.Raise(*skill);
}

void SkillManager::RemoveSkill(const Skill& skill) {
  auto& skills = _skillDict[skill.SkillCasterType];
  auto place = std::ranges::find_if(skills, [&](auto& other) { return *other == skill; });
  std::shared_ptr<Skill> removed;  // may be `skill` itself, which listeners still read
  if (place != skills.end()) {
    removed = *place;
    skills.erase(place);
  }
  // Raised after the erase, so listeners who ask for a value get it without this skill. It is
  // raised even if no equal skill was in the list.
  OnSkillRemoved.Raise(skill);
}

// The pointer is borrowed from the list: a refresh of this caster or a removal can end its life,
// so it should not be kept.
const Skill* SkillManager::GetSkill(SkillCasterType caster, int index) const {
  for (auto& skill : SkillsOf(caster))
    if (skill->Index == index) return skill.get();
  return nullptr;
}

std::vector<std::string> SkillManager::GetFlattenSkillDescriptionsList(SkillCasterType caster) const {
  std::vector<std::string> descriptions;
  std::set<std::pair<SkillType, int>> described;
  auto skills = SkillsOf(caster);
  for (auto& skill : skills) {
    // The first skill of a kind writes the line for all of its kind, and the later ones are
    // skipped. Two skills of 5 and 10 with the same type and parameter give one line for 15, at
    // the place of the first.
    if (!described.emplace(skill->SkillType, skill->TypeParam).second) continue;
    double sum = 0;
    for (auto& other : skills)
      if (other->SkillType == skill->SkillType && other->TypeParam == skill->TypeParam) sum += other->GetSkillValue();
    descriptions.push_back(Skill::GetSkillDescription(skill->SkillType, skill->TypeParam, sum));
  }
  return descriptions;
}

// ---- what they add up to

static bool Helps(const Skill& skill, SkillType type, int parameter, int cafeIndex) {
  // Parameter 7 matches skills with TypeParam 7 or 0, but not 8. Parameter 0 matches only those
  // with 0.
  return skill.SkillType == type && (skill.TypeParam == 0 || skill.TypeParam == parameter) &&
         HelpsCafe(skill, cafeIndex);
}

// Goes through `_skillDict` and not SkillsOf, which would drop the skills of any cafe but the
// current one.
double SkillManager::GetAddedOverallSkillValue(SkillType type, int parameter, int cafeIndex) const {
  double sum = 0;
  for (auto& [caster, skills] : _skillDict)
    for (auto& skill : skills)
      if (Helps(*skill, type, parameter, cafeIndex)) sum += skill->GetSkillValue();
  return sum;
}

double SkillManager::GetAddedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const {
  return GetAddedOverallSkillValue(type, parameter, cafeIndex) / 100;
}

double SkillManager::GetMultipliedOverallSkillValuePercentage(SkillType type, int parameter, int cafeIndex) const {
  // Starts at 1, so that without a matching skill the price stays as it is.
  double product = 1;
  for (auto& [caster, skills] : _skillDict)
    for (auto& skill : skills)
      if (Helps(*skill, type, parameter, cafeIndex)) product *= 1 + skill->GetSkillValue() / 100;
  return product;
}

double SkillManager::GetOverallSkillValue(SkillType type, int parameter, std::optional<int> cafeIndex) const {
  int cafe = cafeIndex.value_or(CurrentCafe());
  switch (type) {
    case SkillType::AddTowerSellPrice:
    case SkillType::AddMenuSellPrice:
    case SkillType::AddMenuCategorySellPrice:
    case SkillType::IncreaseMenuTowerSpeed:
    case SkillType::AddWorkerEfficiency:
    case SkillType::AddDutchTowerEfficiency:
    case SkillType::AddTipBoxReward:
    case SkillType::AddCheeseBoxReward:
    case SkillType::AddSpeedBoostBoxReward:
    case SkillType::AddRestTowerIncome:
      // Skills of 10 and 20 give 1.3, and without any the factor is 1.
      return 1 + GetAddedOverallSkillValuePercentage(type, parameter, cafe);
    case SkillType::MultiplyTowerSellPrice:
    case SkillType::MultiplyMenuSellPrice:
    case SkillType::MultiplyMenuCategorySellPrice:
      return GetMultipliedOverallSkillValuePercentage(type, parameter, cafe);
    case SkillType::ReduceManagerSkillCoolTime:
    case SkillType::ReduceMasteryUpgradeTime:
    case SkillType::ReduceCoinTicketPrice:
    case SkillType::ReduceMouseCoinTicketPrice:
      // The same skills give 0.7 here: what is left of the time or price.
      return 1 - GetAddedOverallSkillValuePercentage(type, parameter, cafe);
    case SkillType::DutchRefill:
      return GetAddedOverallSkillValuePercentage(type, parameter, cafe);
    case SkillType::AddDutchTowerCapacity:
      return GetAddedOverallSkillValue(type, parameter, cafe);
    // These have no overall value and end in the error below. They are listed instead of a
    // default, so that the compiler can warn when a new type has no case.
    case SkillType::None:
    case SkillType::ChestReward:
      break;
  }
  Log::Error("Skill Type {} is not supported.", EnumName(type));
  return 0;
}

// ---- what the player owns

void SkillManager::RefreshCoffeeBeanSkill() {
  // A call that comes too early loses nothing, since Initialize runs this refresh itself.
  if (!_isInitialized) return;
  auto& data = *DataContainer::Instance();
  auto& skills = _skillDict[SkillCasterType::CoffeeBean];
  // Starting from an empty list lets this run any number of times without counting a bean twice.
  // No event is raised.
  skills.clear();
  for (auto& card : Saved::BeanCards()->BeanCardModelDict) {
    auto bean = data.CoffeeBeanDict.Find(card.Index);
    // Cards that the table does not know are passed over, and so are skill indexes without a row.
    if (!bean) continue;
    for (int index : bean->SkillIndexes)
      if (auto row = data.CoffeeBeanSkillDict.Find(index))
        skills.push_back(std::make_shared<CoffeeBeanSkill>(*row, card.Index));
  }
}

void SkillManager::RefreshManagerPassiveSkill() {
  if (!_isInitialized) return;
  auto& data = *DataContainer::Instance();
  auto& skills = _skillDict[SkillCasterType::ManagerPassive];
  skills.clear();
  for (auto& manager : Saved::Managers()->ManagerModelDict) {
    // The row of the fixed skill is found by the manager's index times 100: manager 7 has row 700.
    // Its value grows with the level, unlike those from SkillIndexes, which name their rows
    // directly.
    if (auto row = data.ManagerFixedPassiveSkillDict.Find(manager.Index * 100))
      skills.push_back(std::make_shared<ManagerPassiveSkill>(*row, manager.Index, true));
    for (int index : manager.SkillIndexes)
      if (auto row = data.ManagerPassiveSkillDict.Find(index))
        skills.push_back(std::make_shared<ManagerPassiveSkill>(*row, manager.Index, false));
  }
}

void SkillManager::RefreshBoostSkill() {
  if (!_isInitialized) return;
  // Boosts go through RemoveSkill and AddSkill, unlike the other lists, so listeners hear of each
  // one. The reference stays valid meanwhile and sees the list shrink.
  auto& skills = _skillDict[SkillCasterType::Boost];
  while (!skills.empty()) RemoveSkill(*skills.back());
  auto& buffs = GameLogic::Buff();
  if (!buffs.IsBuffActivated(BuffType::Boost)) return;
  // A boost can still be marked as active after its time is over. Its data is then deleted, and no
  // skill is added.
  if (!buffs.IsBuffExpirationValid(BuffType::Boost)) {
    buffs.RemoveBuffData(BuffType::Boost);
    return;
  }
  for (auto& [index, row] : DataContainer::Instance()->BoostSkillDict) AddSkill(std::make_shared<BoostSkill>(row));
}

void SkillManager::RefreshShowcaseSynergySkill() {
  if (!_isInitialized) return;
  auto& skills = _skillDict[SkillCasterType::ShowcaseSynergy];
  skills.clear();
  GameLogic::Buff().DeactivateBuff(BuffType::Showcase);
  // All cafes are covered, not just the current one. Each skill carries its own cafe, and the
  // queries pick out those that count.
  for (auto& [cafe, row] : DataContainer::Instance()->CafeDict) {
    int showcase = MainShowcaseOf(cafe), rate = GameLogic::Showcase().GetExtraProductionRate(showcase);
    for (int synergy : GameLogic::Showcase().GetShowcaseSynergies(showcase))
      if (auto skill = DataContainer::Instance()->ShowcaseSynergySkillDict.Find(synergy))
        skills.push_back(std::make_shared<ShowcaseSynergySkill>(*skill, synergy, rate));
  }
  // One event for the whole list, raised when it is complete.
  OnSkillChanged.Raise(SkillCasterType::ShowcaseSynergy);
}

// ---- collections

template <class CollectionSkill, class Rows, class IsOwned>
void SkillManager::RefreshCollectionSkill(SkillCasterType caster, const Rows& rows, IsOwned isOwned,
                                          bool isInitialize) {
  auto& skills = _skillDict[caster];
  // Empties the stored list but keeps the old skills for comparison, which is how a new collection
  // is told from a known one.
  auto known = std::exchange(skills, {});
  for (auto& [index, row] : rows) {
    // A row without elements counts as complete, because all_of is true for an empty range.
    if (!std::ranges::all_of(row.ElementIndexes, isOwned)) continue;
    auto skill = std::make_shared<CollectionSkill>(row, row.Index);
    skills.push_back(skill);
    bool isNew = std::ranges::none_of(known, [&](auto& other) { return *other == *skill; });
    if (!isNew || isInitialize) continue;
    // Without a window context the message is dropped for good: at the next refresh the skill is
    // already known.
    if (auto message = ContextOf<CollectionMessageWindowContext>()) message->EnqueueCollectionSkill(skill);
  }
}

void SkillManager::RefreshCoffeeBeanCollectionSkill(bool isInitialize) {
  if (!_isInitialized) return;
  auto& cards = Saved::BeanCards()->BeanCardModelDict;
  // The lambda refers to the local `cards`, which is fine because it is used only during this
  // call. The ids it gets are the row's ElementIndexes.
  RefreshCollectionSkill<CoffeeBeanCollectionSkill>(
      SkillCasterType::CoffeeBeanCollection, DataContainer::Instance()->CoffeeBeanCollectionSkillDict,
      [&](int bean) { return cards.Has(bean); }, isInitialize);
}

void SkillManager::RefreshManagerCollectionSkill(bool isInitialize) {
  if (!_isInitialized) return;
  GameLogic::Buff().DeactivateBuff(BuffType::ManagerCollection);
  auto& managers = Saved::Managers()->ManagerModelDict;
  RefreshCollectionSkill<ManagerCollectionSkill>(
      SkillCasterType::ManagerCollection, DataContainer::Instance()->ManagerCollectionSkillDict,
      [&](int manager) { return managers.Has(manager); }, isInitialize);
}

void SkillManager::RefreshInteriorCollectionSkill(bool isInitialize) {
  if (!_isInitialized) return;
  GameLogic::Buff().DeactivateBuff(BuffType::InteriorCollection);
  auto& skins = Saved::Resources()->SkinDict;
  RefreshCollectionSkill<InteriorCollectionSkill>(
      SkillCasterType::InteriorCollection, DataContainer::Instance()->InteriorCollectionSkillDict,
      [&](int skin) { return skins.contains(skin); }, isInitialize);
}
