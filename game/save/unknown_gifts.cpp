/*
 * Moves items that this version does not know from the save into the mail. `TakeOutOfSave` lets
 * one function after another remove such items from its table and add them to a shared list, then
 * writes a letter for each reward made from it. `IsKnown` decides about items, while unknown
 * results of draws are dropped without a letter. `ItemOf` and `AreIn` apply the same test to
 * rewards in letters.
 */
#include "game/save/unknown_gifts.h"

#include "game/data/data_container.h"
#include "game/data/items/known_items.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "texts/Backend.h"

namespace UnknownGifts {
namespace {

// The number of cards that went into the manager.
int CardsOf(const ManagerModel& manager) {
  // Counts the first card, the progress in the current level and the cost of all levels below it.
  // At level 3 with an `Exp` of 2, where levels 1 and 2 need 5 and 10 cards, that is 1 + 2 + 5 +
  // 10 = 18.
  int cards = 1 + manager.Exp;
  for (auto& [level, row] : DataContainer::Instance()->ManagerLevelDict)
    if (level < manager.Level) cards += row.NeedCard;
  return cards;
}

void TakeOutManagers(ManagerDataModel& managers, std::vector<Item>& unknown) {
  // Collected first and removed afterwards, since removing would break the running iteration.
  std::vector<int> taken;
  for (auto& manager : managers.ManagerModelDict) {
    Item gift(ItemType::Manager, CardsOf(manager), manager.Index);
    if (IsKnown(gift)) continue;
    taken.push_back(manager.Index);
    unknown.push_back(gift);
  }
  for (int manager : taken) managers.ManagerModelDict.Remove(manager);
  // Slots must not point to a manager who is gone; 0 marks an empty one.
  for (auto& [cafe, slots] : managers.PlacedManagerDict)
    for (int& manager : slots)
      if (!managers.ManagerModelDict.Has(manager)) manager = 0;
}

void TakeOutBeans(BeanCardDataModel& beans, std::vector<Item>& unknown) {
  std::vector<int> taken;
  for (auto& card : beans.BeanCardModelDict) {
    Item gift(ItemType::BeanCard, card.Amount, card.Index);
    if (IsKnown(gift)) continue;
    taken.push_back(card.Index);
    // A card with none left is removed too, but there is nothing to send.
    if (card.Amount > 0) unknown.push_back(gift);
  }
  for (int bean : taken) beans.BeanCardModelDict.Remove(bean);
}

// After a failed roast, the drum can still give the previous bean.
void TakeOutBatch(RoastBatch& batch, std::vector<Item>& unknown) {
  Item roasted(ItemType::BeanCard, 1, batch.BeanIndex);
  // The batch yields one bean, so one card is kept: the previous bean after a failed roast, else
  // the roasted one. It is taken out if either of the two is unknown, and at stage 0 there is no
  // batch to take.
  Item best(ItemType::BeanCard, 1, IsFailedBean(batch.BeanIndex) ? batch.BeforeBeanIndex : batch.BeanIndex);
  if (batch.RoastStage == 0 || (IsKnown(roasted) && IsKnown(best))) return;
  unknown.push_back(best);
  batch = {};
}

// The cards in the bag are only used up once it is for sale.
void TakeOutOfBag(std::vector<int>& bag, std::vector<Item>& unknown) {
  constexpr auto sale = TimeDataModel::TimerKey::BeanPackagingTime;
  std::erase_if(bag, [&](int bean) {
    Item card(ItemType::BeanCard, 1, bean);
    // Before the sale the player still owns the card, so a letter would double it. During the sale
    // it is spent and has to be given back.
    if (!IsKnown(card) && Saved::Times()->HasCountDownTimer(sale)) unknown.push_back(card);
    return !IsKnown(card);
  });
  // With an empty bag there is nothing to sell, so its timer must not run on.
  if (bag.empty()) Saved::Times()->RemoveCountDownTimer(sale);
}

void TakeOutOf(auto& ids, ItemType type, std::vector<Item>& unknown) {
  std::erase_if(ids, [&](int id) {
    Item gift(type, 1, id);
    if (!IsKnown(gift)) unknown.push_back(gift);
    return !IsKnown(gift);
  });
}

void TakeOutSkins(ResourceDataModel& resources, std::vector<Item>& unknown) {
  // Loops over a copy, because skins are erased from the original on the way.
  for (auto& [skin, count] : OrderedMap(resources.SkinDict)) {
    Item gift(ItemType::Skin, count, skin);
    if (IsKnown(gift)) continue;
    unknown.push_back(gift);
    resources.SkinDict.erase(skin);
  }
}

// Removes unknown results of random draws, which are then drawn again.
void ForgetDraws() {
  auto& tables = *DataContainer::Instance();
  if (!tables.ManagerDict.Find(Saved::Shop()->ManagerVisitIndex)) Saved::Shop()->ManagerVisitIndex = 0;
  // Runs after unknown managers were taken out, so skills are drawn only for those who stay, and
  // only if one was removed.
  for (auto& manager : Saved::Managers()->ManagerModelDict)
    if (std::erase_if(manager.SkillIndexes, [&](int skill) { return !tables.ManagerPassiveSkillDict.Find(skill); }))
      manager.AddSkillsIfAvailable();
  std::erase_if(Saved::BeanCards()->PackagingExpectFlavor,
                [&](int flavor) { return !tables.CoffeeFlavorDict.Find(flavor); });
}

}  // namespace

std::optional<Item> ItemOf(const RewardPayload& reward) {
  auto type = ParseEnum<ItemType>(reward.RewardType);
  // Empty for a type that cannot be parsed as well as for an unknown item of a known type.
  if (!type) return {};
  Item item(*type, reward.RewardAmount, reward.RewardIndex);
  return IsKnown(item) ? std::optional(item) : std::nullopt;
}

bool AreIn(const IPost& post) {
  return std::ranges::any_of(post.Rewards, [](auto& reward) { return !ItemOf(reward); });
}

void KeepInMail(const RewardPayload& gift) {
  Log::Warning("[UnknownGifts] This version does not know {} {}", gift.RewardType, gift.RewardIndex);
  constexpr std::chrono::years untilUpdated{100};
  auto title = ScriptTerms::Backend::Newer_Gift;
  // The letter holds the reward unchanged, with its type as text, so a version that knows the item
  // can still read it.
  Saved::Posts()->AddPost(
      PostDataModel::MakeInGameRewardPost(fmt::format("UNKNOWN_{}_{}", gift.RewardType, gift.RewardIndex), title, title,
                                          ServerClock::DateTimeUtcNow() + untilUpdated, {gift}));
}

void TakeOutOfSave() {
  std::vector<Item> unknown;
  TakeOutManagers(*Saved::Managers(), unknown);
  TakeOutBeans(*Saved::BeanCards(), unknown);
  TakeOutBatch(Saved::BeanCards()->Batch, unknown);
  TakeOutOfBag(Saved::BeanCards()->PackagingBeans, unknown);
  TakeOutOf(Saved::Resources()->Logos, ItemType::Logo, unknown);
  TakeOutSkins(*Saved::Resources(), unknown);
  TakeOutOf(Saved::Shop()->StorageProducts, ItemType::ShopPackage, unknown);
  ForgetDraws();
  for (auto& gift : RewardPayload::ConvertToRewardPayload(unknown)) KeepInMail(gift);
  if (unknown.empty()) return;
  // Critical, so that the removals and the letters reach the server in the same save. One without
  // the other would lose the gift or double it.
  Saved::Managers()->Changed(true);
  Saved::BeanCards()->Changed(true);
  Saved::Resources()->Changed(true);
  Saved::Shop()->Changed(true);
}

}  // namespace UnknownGifts
