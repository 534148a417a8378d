/*
 * Holds the state of one cafe: its money, fame, pending rewards and looks. Changes to money and
 * fame are announced with their event type so that others can react, while the remaining ones are
 * just marked for saving. A gain in fame has the widest effect: it can bring a logo and a pass,
 * and it updates the player's level, unlocks stories and is logged.
 */
#include "game/save/models/cafe_model.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"

namespace {
void RemoveOne(std::vector<int>& numbers, int number) {
  // Removes the first match only, and ignores a number that is not there.
  auto place = std::ranges::find(numbers, number);
  if (place != numbers.end()) numbers.erase(place);
}
}  // namespace

void InteriorSpotModel::Store(SaveFields& save) { save("idx", Index, "skn_idx", SkinIndex); }

void InteriorSpotModel::SetSkinIndex(int index) {
  SkinIndex = index;
  Changed();
}

void CafeModel::Store(SaveFields& save) {
  // CafeDataModel finds its cafes by this index, so it is the one field that is asked for as
  // required.
  save.Required("idx", Index);
  save("fm", Fame, "c", Coin, "mc", MouseCoin, "t_stg", TerrainStage);
  save("ch_rwd", ChestRewards, "mgr_ch_rwd", ManagerSkillRewards);
  save("w_skn_idx", WorkerSkinIndex, "prst_cnt", PrestigeCount, "ispot_mdls", InteriorSpotDict);
}

// ---- money

void CafeModel::AddCoin(const BigNumber& coin) {
  Coin += coin;
  Changed(false, ChangeEventType::Coin);
  SoundManager::Instance()->Play(SoundChannel::SFX, "CoinGet", false, true);
}

// The amount is not compared with the balance, so a caller that must not overdraw has to check
// first.
void CafeModel::SubtractCoin(const BigNumber& coin) {
  Coin -= coin;
  Changed(false, ChangeEventType::Coin);
}

void CafeModel::ResetCoin() {
  Coin = {};
  Changed(false, ChangeEventType::Coin);
}

void CafeModel::AddMouseCoin(const BigNumber& mouseCoin, bool playCoinSound) {
  MouseCoin += mouseCoin;
  Changed(false, ChangeEventType::MouseCoin);
  Tell(Deed::GainMouseCoins);
  // The flag silences just the sound; the deed and the tap happen either way.
  if (playCoinSound) SoundManager::Instance()->Play(SoundChannel::SFX, "MouseCoinGet", false, true);
  HapticUtil::PlayTap();
}

void CafeModel::SubtractMouseCoin(const BigNumber& mouseCoin) {
  MouseCoin -= mouseCoin;
  Changed(false, ChangeEventType::MouseCoin);
}

void CafeModel::ResetMouseCoin() {
  MouseCoin = {};
  Changed(false, ChangeEventType::MouseCoin);
}

// ---- fame

void CafeModel::AddFame(int fame) {
  auto& row = DataContainer::Instance()->FameDict.at(Index);
  auto resources = Saved::Resources();
  // Fame stops at the fifth star. The steps below come after this line because they work with the
  // new value.
  Fame = std::min(Fame + fame, row.RequireFame_Star5);
  // This is reached again with each later gain at the maximum, so AddLogo has to cope with a logo
  // the player already has.
  if (Fame == row.RequireFame_Star5) resources->AddLogo(DataTable::LogoAcquisitionType::MaxFame, Index);
  // Cafe 0 gets no pass, and reaching the first star exactly is not yet enough. The lambda copies
  // the index instead of holding this, as it may run later.
  if (Index != 0 && Fame > row.RequireFame_Star1)
    GameLogic::WhenReady([cafe = Index] { GameLogic::Pass().AddCafePass(cafe); });
  resources->RecalculateUserLevel();
  StoryManager::Instance()->UnlockStoryAndFeed(StoryConditionType::ReachFame);
  Tell(Deed::GainFame, fame);
  LogFame();
  Changed(false, ChangeEventType::Fame);
}

void CafeModel::LogFame() const {
  constexpr int Step = 250;
  // Integer division rounds down to a step: 1130 / 250 is 4, which gives 1000. The events thus
  // fall into few groups.
  int overall = Saved::Cafes()->GetOverallFame() / Step * Step;
  int ofCafe = Fame / Step * Step;
  CloudServicesManager::LogDesignEvent(fmt::format("Fame:Overall:{}", overall));
  CloudServicesManager::LogDesignEvent(fmt::format("Fame:Cafe{}:{}", Index, ofCafe));
  CloudServicesManager::LogInflowEvent(InflowCategory::FAME, InflowValue::START, fmt::format("Overall_{}", overall));
  CloudServicesManager::LogInflowEvent(InflowCategory::FAME, InflowValue::START,
                                       fmt::format("Cafe{}_{}", Index, ofCafe));
}

// Sets the value without the maximum, the event or the other effects of AddFame.
void CafeModel::SetFameForDebug(int fame) {
  Fame = fame;
  Changed();
}

int CafeModel::MedalIndexOf(int cafeIndex, int fame) {
  auto row = DataContainer::Instance()->FameDict.Find(cafeIndex);
  if (!row) return 0;
  // Finds the first requirement above the fame, and its place is the number of stars reached. The
  // requirements must ascend: with 100, 300, 600 and a fame of 300 the result is 2.
  auto next = std::ranges::find_if(row->RequireFames, [=](int required) { return required > fame; });
  return static_cast<int>(next - row->RequireFames.begin());
}

float CafeModel::GetFameExpRatio() const {
  auto& stars = DataContainer::Instance()->FameDict.at(Index).RequireFames;
  int reached = CalculateFameMedalIndex();
  // With all stars reached there is no next requirement, and stars[reached] would be out of range.
  if (reached == std::ssize(stars)) return 1;
  int from = reached ? stars[reached - 1] : 0;
  // With stars at 100 and 300, a fame of 150 and one star reached, this is 50 / 200 = 0.25. The
  // cast keeps the division from being cut to 0.
  return static_cast<float>(Fame - from) / (stars[reached] - from);
}

// ---- how it looks

void CafeModel::SetTerrainStage(int stage) {
  if (TerrainStage == stage) return;
  TerrainStage = stage;
  Changed();
}

void CafeModel::SetWorkerSkin(int skinIndex) {
  WorkerSkinIndex = skinIndex;
  Changed();
}

void CafeModel::AddChestReward(int rewardIndex) {
  // The same reward can be in the list several times; each removal takes one of them.
  ChestRewards.push_back(rewardIndex);
  Changed();
}

void CafeModel::RemoveChestReward(int rewardIndex) {
  RemoveOne(ChestRewards, rewardIndex);
  Changed();
}

void CafeModel::AddManagerSkillReward(int rewardIndex) {
  ManagerSkillRewards.push_back(rewardIndex);
  Changed();
}

void CafeModel::RemoveManagerSkillReward(int rewardIndex) {
  RemoveOne(ManagerSkillRewards, rewardIndex);
  Changed();
}

void CafeModel::AddPrestigeCount() {
  PrestigeCount++;
  Changed();
}

void CafeModel::AddInteriorSpot(int index) {
  // A spot that exists is kept, and with it the chosen skin.
  if (InteriorSpotDict.Has(index)) return;
  InteriorSpotDict.Add(std::make_shared<InteriorSpotModel>(index));
  Changed();
}
