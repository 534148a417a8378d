/*
 * Decides by chance which rarity a scoop has, how a roast ends and which bean comes out of it. The
 * functions only read the batch and the tables; the caller stores the outcome. GetRoastResult
 * comes first, since GetRoastedBean needs its result to choose among the beans.
 */
#include "game/progression/roastery/roast_rules.h"

#include "game/data/data_container.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/save/models/bean_card_data_model.h"

namespace RoastRules {
namespace {

const DataTable::RoastConfig& Config() { return DataContainer::Instance()->RoastConfig; }
int DrawPercent() { return Random::Int(0, 100); }

std::vector<int> BeansThat(const std::function<bool(const DataTable::CoffeeBean&)>& fit) {
  std::vector<int> beans;
  for (auto& [index, bean] : DataContainer::Instance()->CoffeeBeanDict)
    if (fit(bean)) beans.push_back(index);
  // Callers take an element without checking, so an empty list must not get out.
  if (beans.empty()) throw std::runtime_error("the table CoffeeBean has no bean for this roast");
  return beans;
}

int OverallAfter(RoastResult result, const RoastBatch& batch) {
  int before = DataContainer::Instance()->CoffeeBeanDict.at(batch.BeanIndex).Overall;
  if (result == RoastResult::Success) return before + Config().SuccessOverallAddValue;
  // A great success from just below platinum goes to a fixed overall value instead of adding to
  // the old one.
  if (batch.Rarity + 1 == BeanRarity::Platinum) return Config().PlatinumDefaultOverall;
  return before + Config().GreatSuccessOverallAddValue;
}

}  // namespace

int GetBeanRarity(int beforeRarity) {
  auto& config = Config();
  bool isFromSilver = beforeRarity == BeanRarity::Silver;
  int platinum = isFromSilver ? config.SecondPlatinumProbability : config.InitialPlatinumProbability;
  int gold = isFromSilver ? config.SecondGoldProbability : config.InitialGoldProbability;
  // One draw is compared with summed chances. With platinum 5, gold 15 and silver 30, draws of 0
  // to 4 give platinum, 5 to 19 gold, 20 to 49 silver and the rest bronze. After silver, the rest
  // stays silver, so another scoop cannot make it worse.
  int draw = DrawPercent();
  if (draw < platinum) return BeanRarity::Platinum;
  if (draw < platinum + gold) return BeanRarity::Gold;
  if (isFromSilver || draw < platinum + gold + config.InitialSilverProbability) return BeanRarity::Silver;
  return BeanRarity::Bronze;
}

bool CanRoast(const RoastBatch& batch) {
  // Stages 0, 1 and 2 can be roasted, and stage 3 is the end. A failed bean ends the batch
  // earlier.
  if (batch.RoastStage == 0) return batch.HasBegun();
  return batch.RoastStage < MostRoasts && !IsFailedBean(batch.BeanIndex);
}

RoastChances ChancesOf(const RoastBatch& batch) {
  if (batch.RoastStage == 0) return {};
  auto& config = Config();
  RoastChances first{config.FirstGreatSuccessProbability, config.FirstSuccessProbability, config.FirstFailProbability};
  RoastChances second{config.SecondGreatSuccessProbability, config.SecondSuccessProbability,
                      config.SecondFailProbability};
  auto chances = batch.RoastStage == 1 ? first : second;
  // Moves the bonus from failure to success and leaves great success alone: 10, 50 and 40 with a
  // bonus of 15 become 10, 65 and 25.
  if (batch.IsChanceRaised) {
    chances.RoastSuccessProbability += config.AdFailProbabilityBonus;
    chances.RoastFailProbability -= config.AdFailProbabilityBonus;
  }
  return chances;
}

RoastResult GetRoastResult(const RoastBatch& batch) {
  if (batch.RoastStage == 0) return RoastResult::Success;
  auto chances = ChancesOf(batch);
  int draw = DrawPercent();
  // Platinum has no higher rarity, so a draw in this range falls through and counts as a plain
  // success.
  if (draw < chances.RoastGreatSuccessProbability && batch.Rarity < BeanRarity::Platinum)
    return RoastResult::GreatSuccess;
  return draw < chances.Together() ? RoastResult::Success : RoastResult::Fail;
}

int GetRoastedBean(RoastResult result, const RoastBatch& batch) {
  if (batch.RoastStage == 0)
    return AnyOf(BeansThat([&](auto& bean) { return bean.IsInitialGroup && bean.Rarity == batch.Rarity; }));
  if (result == RoastResult::Fail)
    return BeansThat([&](auto& bean) { return IsFailedBean(bean.Index) && bean.Rarity == batch.Rarity; }).front();
  // The new bean is found by its overall value alone, so its rarity may differ from the batch's
  // and the caller has to read it from the table.
  int overall = OverallAfter(result, batch);
  return AnyOf(BeansThat([=](auto& bean) { return bean.Overall == overall; }));
}

}  // namespace RoastRules
