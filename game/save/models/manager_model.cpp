/*
 * Turns a manager's cards into levels and its levels into passive skills. AddExp only piles up
 * cards; LevelUp spends them one level at a time, using the row of the current level in the level
 * table. Each level-up then tops up the skills to the number that the levels reached so far grant,
 * and has the passive effects refreshed.
 */
#include "game/save/models/manager_model.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/skill_manager.h"

namespace {
auto& Levels() { return DataContainer::Instance()->ManagerLevelDict; }
}  // namespace

void ManagerModel::Store(SaveFields& save) {
  save("idx", Index, "lvl", Level, "exp", Exp, "sk_idxs", SkillIndexes, "is_sk_cd", IsSkillChangedDaily);
}

int ManagerModel::Rarity() const { return DataContainer::Instance()->ManagerDict.at(Index).Rarity; }

// ---- experience

bool ManagerModel::IsMaxLevel() const { return Level >= std::ssize(Levels()); }

int ManagerModel::GetMaxExp() const {
  // At the last level this returns Exp itself, so no row for a further level is needed.
  if (Level == 0) return 0;
  return IsMaxLevel() ? Exp : Levels().at(Level).NeedCard;
}

int ManagerModel::GetMaxOverallExp() const {
  int cards = 0;
  if (Level == 0 || IsMaxLevel()) return cards;
  for (auto& [level, row] : Levels())
    if (level >= Level) cards += row.NeedCard;
  return cards;
}

// -1 marks a manager that the player does not have, while 0 means that no more cards are needed.
int ManagerModel::GetMaxRequireExp() const { return Level == 0 ? -1 : std::max(0, GetMaxOverallExp() - Exp); }

std::string ManagerModel::GetExpProgress() const {
  if (Level == 0) return "0";
  return IsMaxLevel() ? "MAX" : fmt::format("{} / {}", Exp, GetMaxExp());
}

// Not capped at 1: 25 cards where 10 are needed give 2.5.
float ManagerModel::GetExpProportion() const {
  if (Level == 0) return 0;
  return IsMaxLevel() ? 1 : static_cast<float>(Exp) / GetMaxExp();
}

bool ManagerModel::IsLevelUpAvailable() const { return !IsMaxLevel() && Exp >= GetMaxExp(); }

void ManagerModel::AddExp(int exp) {
  Exp += exp;
  Changed(true);
}

void ManagerModel::LevelUp() {
  if (!IsLevelUpAvailable()) return;
  // Must come before Level++, because GetMaxExp reads the row of the current level. With 25 cards
  // and 10 needed, 15 stay for the next level.
  Exp -= GetMaxExp();
  Level++;
  Changed(true, ChangeEventType::Manager);
  // Needs the new Level, and the refresh below needs the new skills.
  AddSkillsIfAvailable();
  SkillManager::Instance()->RefreshManagerPassiveSkill();
  Tell(Deed::LevelUpManager, 1, Level);
}

void ManagerModel::SetLevelForMigration(int level) {
  Level = level;
  Changed(true);
}

void ManagerModel::SetExpForMigration(int exp) {
  Exp = exp;
  Changed(true);
}

// ---- passive skills

void ManagerModel::AddSkillsIfAvailable() {
  // Rows may grant fractions of a skill; only whole ones count. At 0.5 per level, level 3 gives
  // 1.5, so one skill, and level 4 gives two.
  float sum = 0;
  for (auto& [level, row] : Levels())
    if (level <= Level) sum += row.AddPassiveSkill;
  std::vector<int> candidates;
  for (auto& [skill, row] : DataContainer::Instance()->ManagerPassiveSkillDict)
    if (row.Rarity <= Rarity() && std::ranges::find(SkillIndexes, skill) == SkillIndexes.end())
      candidates.push_back(skill);
  // Zero or less if the manager has its share already or no candidate is left. Surplus skills are
  // not removed.
  int missing = std::min<int>(static_cast<int>(sum) - std::ssize(SkillIndexes), std::ssize(candidates));
  if (missing <= 0) return;
  candidates = Shuffle(candidates);
  SkillIndexes.insert(SkillIndexes.end(), candidates.begin(), candidates.begin() + missing);
  Changed();
}

void ManagerModel::RandomPickSkill() {
  // With the list empty, the old skills are candidates again and may be redrawn. The call below
  // returns without Changed if it adds nothing, so the clearing is reported separately.
  SkillIndexes.clear();
  AddSkillsIfAvailable();
  Changed();
}

void ManagerModel::SetSkillChangedDaily() {
  IsSkillChangedDaily = true;
  Changed();
}

void ManagerModel::OnDailyReset() {
  IsSkillChangedDaily = false;
  Changed();
}
