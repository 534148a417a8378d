// Renovation: when a cafe can have one, what it brings, and what begins anew.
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

// ---- when

int CafeLogic::GetPrestigeCount(std::optional<int> cafeIndex) {
  auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeIndex.value_or(CurrentCafeIndex()));
  return cafe ? cafe->PrestigeCount : 0;
}

// The first cafe stays as it is.
bool CafeLogic::HasGoldFame(int cafeIndex) {
  return cafeIndex != 0 &&
         IsFameReached(cafeIndex, DataContainer::Instance()->FameDict.at(cafeIndex).RequireFame_Star3);
}

bool CafeLogic::CanPrestige(int cafeIndex) {
  if (GetPrestigeCount(cafeIndex) == 0) return HasGoldFame(cafeIndex);
  return CalculateTowerLevelOverall(cafeIndex) >= CalculatePrestigeLevelCondition(cafeIndex);
}

// The table tells it for a cafe where all is built. Until then it earns less, and so needs fewer levels. What earlier
// renovations have added to its income asks for more: a tenth as much.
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

// ---- what it brings

int CafeLogic::GetPrestigeIncomePercent(std::optional<int> cafeIndex) {
  auto& config = DataContainer::Instance()->Config;
  return std::min(GetPrestigeCount(cafeIndex) * config.IncomeBuffPerPrestige, config.MaxIncomeBuffPerPrestige);
}

namespace {
int PercentToTens(int percent, int amount) {  // whole tens only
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

// A renovation brings the skins of its cafe that the player lacks: later ones those that are new in the game. The first
// one also brings a fixed number of tokens, the later ones as many as the cafe's towers were worth. What ad and gems
// add may go beyond the room that is left.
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
    int room = std::max(0, CalculateExpectedPartlyPrestigeToken());
    int expected = CalculateExpectedPrestigeToken(cafeIndex);
    tokens = std::min(room, expected);
    if (expected < room && withAd) tokens += CalculateExpectedPrestigeTokenWithAd(cafeIndex);
    if (expected < room && withGem) tokens += CalculateExpectedPrestigeTokenWithGem(cafeIndex);
  }
  rewards.emplace_back(ItemType::PrestigeToken, tokens);
  return rewards;
}

// ---- doing it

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
