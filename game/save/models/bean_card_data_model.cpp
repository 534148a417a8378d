/*
 * Holds the player's bean cards, the batch in the roastery and the choices for packaging. A change
 * in the cards also refreshes the skills that depend on them and announces BeanCard, while the
 * batch and the packaging are just stored.
 */
#include "game/save/models/bean_card_data_model.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"

void BeanCardModel::Store(SaveFields& save) { save("idx", Index, "amt", Amount); }

void BeanCardModel::AddAmount(int amount) {
  // Taking 5 from 2 leaves 0.
  Amount = std::max(0, Amount + amount);
  Changed(true);
}

void RoastBatch::Store(SaveFields& save) {
  save("rrt", Rarity, "s_cnt", BeanSelectCount, "stg", RoastStage);
  save("idx", BeanIndex, "b_idx", BeforeBeanIndex, "is_rsd", IsChanceRaised);
}

void BeanCardDataModel::Store(SaveFields& save) {
  save("bc_mdls", BeanCardModelDict, "b_cnts", BeanCountDict);
  save("p_beans", PackagingBeans, "p_e_flavor", PackagingExpectFlavor, "r_batch", Batch);
}

namespace {
void RefreshSkills() {
  SkillManager::Instance()->RefreshCoffeeBeanSkill();
  SkillManager::Instance()->RefreshCoffeeBeanCollectionSkill(false);
}
}  // namespace

void BeanCardDataModel::AddBeanCard(int beanIndex, int amount) {
  auto card = BeanCardModelDict.Find(beanIndex);
  // A kind without a record is added only by a gain, so taking cards away creates no empty record.
  if (!card && amount < 1) return;
  if (!card) card = &BeanCardModelDict.Add(std::make_shared<BeanCardModel>(beanIndex));
  card->AddAmount(amount);
  // The refresh follows the new amount, so skills that read the cards see it.
  RefreshSkills();
  Saved::Resources()->AddLogo(DataTable::LogoAcquisitionType::BeanCard, beanIndex);
  // Cards taken away, with a negative amount, are no deed.
  if (amount > 0) Tell(Deed::GainBeanCard, amount);
  Changed(true, ChangeEventType::BeanCard);
}

// A kind never owned and one whose cards are used up both give 0.
int BeanCardDataModel::GetBeanCardAmount(int beanIndex) const {
  auto card = BeanCardModelDict.Find(beanIndex);
  return card ? card->Amount : 0;
}

void BeanCardDataModel::ClearBeanCards() {
  BeanCardModelDict.Clear();
  RefreshSkills();
  Changed(false, ChangeEventType::BeanCard);
}

// The whole batch is replaced, so callers pass a complete one, not just the changed fields.
void BeanCardDataModel::SetBatch(const RoastBatch& batch) {
  Batch = batch;
  Changed(true);
}

void BeanCardDataModel::SetPackagingBean(std::vector<int> beanIndexes) {
  PackagingBeans = std::move(beanIndexes);
  Changed();
}

void BeanCardDataModel::SetPackagingExpectFlavor(std::vector<int> flavorIndexes) {
  PackagingExpectFlavor = std::move(flavorIndexes);
  Changed();
}
