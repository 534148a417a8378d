// Renovation: its conditions, its rewards, and what it resets.
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

// ---- conditions

int CafeLogic::GetPrestigeCount(std::optional<int> cafeIndex) {
  auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeIndex.value_or(CurrentCafeIndex()));
  return cafe ? cafe->PrestigeCount : 0;
}

// The first cafe cannot be renovated.
bool CafeLogic::HasGoldFame(int cafeIndex) {
  return cafeIndex != 0 &&
         IsFameReached(cafeIndex, DataContainer::Instance()->FameDict.at(cafeIndex).RequireFame_Star3);
}

bool CafeLogic::CanPrestige(int cafeIndex) {
  if (GetPrestigeCount(cafeIndex) == 0) return HasGoldFame(cafeIndex);
  return CalculateTowerLevelOverall(cafeIndex) >= CalculatePrestigeLevelCondition(cafeIndex);
}

// The table has the levels for a cafe with all its towers. With fewer towers it earns less, so it needs fewer levels.
// Earlier renovations have raised its income, and raise the condition by a tenth of that percentage.
int CafeLogic::CalculatePrestigeLevelCondition(int cafeIndex) {
  auto isHere = [=](int order) { return DataContainer::Instance()->BuildOrderDict.at(order).CafeId() == cafeIndex; };
  auto all = std::ranges::count_if(DataContainer::Instance()->BuildOrderDict | std::views::keys, isHere);
  auto built = std::ranges::count_if(Saved::Towers()->BuildIndexes, isHere);
  auto levels = DataContainer::Instance()->CafeDict.at(cafeIndex).PrestigeLevelCondition * built / all;
  levels += levels * GetPrestigeIncomePercent(cafeIndex) / 10 / 100;
  return static_cast<int>(levels) / 10 * 10;
}

bool CafeLogic::DidPrestigeAtLeastOnce() {
  return std::ranges::any_of(Saved::Cafes()->CafeModelDict, [](auto& cafe) { return cafe.PrestigeCount > 0; });
}

// ---- rewards

int CafeLogic::GetPrestigeIncomePercent(std::optional<int> cafeIndex) {
  auto& config = DataContainer::Instance()->Config;
  return std::min(GetPrestigeCount(cafeIndex) * config.IncomeBuffPerPrestige, config.MaxIncomeBuffPerPrestige);
}

namespace {
int PercentToTens(int percent, int amount) {  // rounded down to tens
  return static_cast<int>(std::floor(static_cast<float>(percent) / 100 * static_cast<float>(amount))) / 10 * 10;
}
}  // namespace

int CafeLogic::CalculateExpectedPrestigeToken(int cafeIndex) {
  return PercentToTens(DataContainer::Instance()->CafeDict.at(cafeIndex).PrestigeTokenPerTotalLevelRate,
                       CalculateTowerLevelOverall(cafeIndex));
}
int CafeLogic::CalculateExpectedPrestigeTokenWithAd(int cafeIndex) {
  return PercentToTens(DataContainer::Instance()->Config.PrestigeTokenPerTotalLevelRate_Ad,
                       CalculateExpectedPrestigeToken(cafeIndex));
}
int CafeLogic::CalculateExpectedPrestigeTokenWithGem(int cafeIndex) {
  return PercentToTens(DataContainer::Instance()->Config.PrestigeTokenPerTotalLevelRate_Gem,
                       CalculateExpectedPrestigeToken(cafeIndex));
}
int CafeLogic::CalculateExpectedPartlyPrestigeToken() {
  return DataContainer::Instance()->Config.PrestigeTokenMaxCount - Saved::Resources()->PrestigeToken;
}
int CafeLogic::CalculateGainablePrestigeToken(int cafeIndex) {
  return std::clamp(CalculateExpectedPartlyPrestigeToken(), 0, CalculateExpectedPrestigeToken(cafeIndex));
}

// A renovation gives the skins of its cafe that the player does not have yet: later ones give skins that are new in the
// game. The first one also gives a fixed number of tokens, later ones a number that depends on the levels of the cafe's
// towers. The extra tokens for an ad or gems may exceed the maximum.
std::vector<Item> CafeLogic::PrestigeRewards(int cafeIndex, bool withAd, bool withGem) {
  std::vector<Item> rewards;
  for (auto& [index, skin] : DataContainer::Instance()->SkinDict)
    if (skin.AcquisitionType == DataTable::SkinAcquisitionType::Remodeling && skin.AcquisitionTypeParam == cafeIndex &&
        !GameLogic::Skin().HasSkin(index))
      rewards.emplace_back(ItemType::Skin, 1, index);
  int tokens = 0;
  if (GetPrestigeCount(cafeIndex) == 0) {
    tokens = DataContainer::Instance()->Config.FirstPrestigeTokenAmount;
  } else {
    bool isRoomLeft = CalculateExpectedPrestigeToken(cafeIndex) < CalculateExpectedPartlyPrestigeToken();
    tokens = CalculateGainablePrestigeToken(cafeIndex);
    if (isRoomLeft && withAd) tokens += CalculateExpectedPrestigeTokenWithAd(cafeIndex);
    if (isRoomLeft && withGem) tokens += CalculateExpectedPrestigeTokenWithGem(cafeIndex);
  }
  rewards.emplace_back(ItemType::PrestigeToken, tokens);
  return rewards;
}

// ---- the renovation

namespace {
void BeginTowersAnew(int cafeIndex) {
  auto towers = Saved::Towers();
  for (auto& tower : towers->TowerModelDict) {
    if (tower.CafeIndex != cafeIndex) continue;
    towers->ResetTowerLevel(tower.Seat);
    if (tower.WorkerCount > 1) towers->ResetWorkerCount(tower.Seat);
  }
}
}  // namespace

std::vector<Item> CafeLogic::DoPrestige(int cafeIndex, bool withAd, bool withGem) {
  if (cafeIndex == 0) {
    Log::Error("CafeIndex is 0.");
    return {};
  }
  auto rewards = PrestigeRewards(cafeIndex, withAd, withGem);
  if (int cash = GameLogic::GetDutchTowerLogic(cafeIndex).PourAway()) rewards.emplace_back(ItemType::Cash, cash);
  GameLogic::Shop().AddPromotion(ProductId::AdditionalParts);
  if (!DidPrestigeAtLeastOnce()) GameLogic::Shop().AddPromotion(ProductId::Interior0);

  auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeIndex);
  cafe->AddPrestigeCount();
  cafe->ResetCoin();
  cafe->ResetMouseCoin();
  if (cafe->PrestigeCount == 1) GameLogic::Skin().AddPrestigeNews(cafeIndex);
  BeginTowersAnew(cafeIndex);
  for (auto& reward : rewards) Item::AddItem(reward, ItemChangeReason::Prestige);
  OnPrestigeChanged.Raise(cafeIndex, cafe->PrestigeCount);
  return rewards;
}
