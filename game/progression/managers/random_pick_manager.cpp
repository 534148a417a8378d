/*
 * Draws rewards by weight from the data tables and grants them before handing over to the reveal
 * routines. A manager draw turns a table into weights, the weights into indexes, and each index
 * into a reward that depends on what the player owns at that moment. Grant then adds the reward to
 * the save and keeps a copy of the manager as it was before. The choosing methods at the top share
 * the same helpers but leave the granting to their callers.
 */
#include "game/progression/managers/random_pick_manager.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/manager_id.h"
#include "game/foundation/random_picker.h"
#include "game/progression/managers/manager_pick.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/random_pick_result_window_context.h"

namespace {
using Weights = std::vector<RandomPicker::Item>;
// The thousands of a table key are its rarity: key 3012 / 1000 gives rarity 3.
constexpr int KeysPerRarity = 1000;

// Empty if the table has no weights.
std::vector<int> Pick(const Weights& weights, int pickCount) {
  RandomPicker picker(weights);
  std::vector<int> ids;
  for (int i = 0; i < pickCount; i++)
    if (auto picked = picker.Pick()) ids.push_back(picked->Id);
  return ids;
}

// For callers that need exactly one key. An empty draw becomes an exception that names the table,
// so ids[0] is not reached without an element.
int PickOne(const Weights& weights, const char* table) {
  auto ids = Pick(weights, 1);
  if (ids.empty()) throw std::runtime_error(fmt::format("{} has nothing to draw", table));
  return ids[0];
}

// Null if the player doesn't have the manager. The pointer leads into the saved data, so use
// CopyOfOwned for a state that must outlast a change.
const ManagerModel* Owned(int managerIndex) { return Saved::Managers()->ManagerModelDict.Find(managerIndex); }

Weights ManagerWeights(bool isNormal) {
  Weights weights;
  for (auto& [index, row] : DataContainer::Instance()->ManagerPercentageDict)
    weights.push_back({index, isNormal ? row.Normal : row.Special});
  return weights;
}

Weights ManagerWeightsIfNotMaxLevel(bool isNormal, int exceptManagerIndex) {
  auto weights = ManagerWeights(isNormal);
  // Dropped rows leave their chance to the others: of the weights 50, 30 and 20, dropping the
  // first leaves 30 and 20, which is 60% and 40%.
  std::erase_if(weights, [=](auto& weight) {
    return weight.Id == exceptManagerIndex || Saved::Managers()->CardsMissing(weight.Id) == 0;
  });
  return weights;
}

std::optional<ManagerModel> CopyOfOwned(int managerIndex) {
  auto manager = Owned(managerIndex);
  return manager ? std::optional(*manager) : std::nullopt;
}

int TokensFor(int rarity) {
  switch (rarity) {
    case ManagerRarity::Silver:
      return 5;
    case ManagerRarity::Gold:
      return 10;
    case ManagerRarity::Platinum:
      return 20;
    default:
      return 1;
  }
}

// Put a new outcome at the end. One inserted earlier would shift the numbers behind it, such as
// Invite, which is reported as 3.
enum class Outcome { New, Success, GreatSuccess, Invite, Tokens };  // reported by number

// Splits the range of luck into three parts. With probabilities of 70 and 20, luck 0 to 69 is a
// success, 70 to 89 a great success, and from 90 on an invite, which needs no probability of its
// own because it takes the rest.
std::pair<Outcome, int> CardsFor(int luck, bool isNormal) {
  auto& config = DataContainer::Instance()->ManagerConfig;
  if (luck < config.SuccessProbability)
    return {Outcome::Success, isNormal ? config.NormalSuccessAmount : config.SpecialSuccessAmount};
  if (luck < config.SuccessProbability + config.GreatSuccessProbability)
    return {Outcome::GreatSuccess, isNormal ? config.NormalGreatSuccessAmount : config.SpecialGreatSuccessAmount};
  return {Outcome::Invite, isNormal ? config.NormalInviteAmount : config.SpecialInviteAmount};
}

Item RewardFor(int managerIndex, bool isNormal) {
  int luck = Random::Int(0, 100);
  // Logs as soon as a reward is chosen, so GetManagerReward is counted too, although it grants
  // nothing itself.
  auto report = [=](Outcome outcome, ItemType type, int amount) {
    CloudServicesManager::LogDesignEvent(fmt::format("Manager:{}:{}", managerIndex, static_cast<int>(outcome)));
    return Item(type, amount, managerIndex);
  };
  auto manager = Owned(managerIndex);
  if (!manager) return report(Outcome::New, ItemType::Manager, 1);
  int missing = manager->GetMaxRequireExp();
  if (missing == 0) return report(Outcome::Tokens, ItemType::ManagerToken, TokensFor(manager->Rarity()));
  auto [outcome, cards] = CardsFor(luck, isNormal);
  // Cards beyond the need are dropped: if 3 are missing and the draw gives 10, the reward is 3.
  // The outcome is still reported as drawn.
  return report(outcome, ItemType::Manager, std::min(missing, cards));
}

ManagerPick Grant(const Item& reward) {
  // The copy must be taken before AddItem changes the saved manager, or Before would show the
  // state after the reward.
  ManagerPick pick{reward, CopyOfOwned(reward.Id)};
  Item::AddItem(reward);
  return pick;
}

// The story "Manager" pauses until the player has drawn the first manager. Draws during other stories are normal ones.
bool IsTutorialDraw() {
  auto story = StoryManager::Instance();
  return story->IsStoryPaused() && story->IsPlaying(StoryId::Manager);
}
}  // namespace

// ---- choosing

std::vector<int> RandomPickManager::RandomPickManagerIndexes(bool isNormal, int pickCount) {
  return Pick(ManagerWeights(isNormal), pickCount);
}

std::vector<int> RandomPickManager::RandomPickManagerIndexesIfNotMaxLevel(bool isNormal, int pickCount,
                                                                          int exceptManagerIndex) {
  return Pick(ManagerWeightsIfNotMaxLevel(isNormal, exceptManagerIndex), pickCount);
}

bool RandomPickManager::HasManagerIfNotMaxLevel(bool isNormal, int exceptManagerIndex) const {
  auto weights = ManagerWeightsIfNotMaxLevel(isNormal, exceptManagerIndex);
  // A row may be left with a weight of 0, so a list that isn't empty doesn't yet prove that
  // something can be drawn.
  return std::ranges::any_of(weights, [](auto& weight) { return weight.Probability > 0; });
}

std::vector<int> RandomPickManager::RandomPickInteriorIndexes(int pickCount) {
  Weights weights;
  for (auto& [index, row] : DataContainer::Instance()->InteriorPercentageDict)
    weights.push_back({index, row.Percentage});
  return Pick(weights, pickCount);
}

int RandomPickManager::SuddenQuestChestRewardRandomPick(int rarity) {
  Weights weights;
  for (auto& [key, row] : DataContainer::Instance()->ChestRewardDict)
    if (key / KeysPerRarity == rarity) weights.push_back({key, row.Probability});
  return PickOne(weights, "ChestReward");
}

int RandomPickManager::ManagerSkillRewardRandomPick(int skillIndex) {
  auto tables = DataContainer::Instance();
  auto& skill = tables->ManagerActiveSkillDict.at(skillIndex);
  Weights rarities;
  // Value0 to Value3 are the weights of the rarities 1 to 4. The rarity is drawn first and then a
  // reward within it at equal weight, so adding rewards to a rarity doesn't make that rarity more
  // likely.
  for (int rarity = 1; auto weight : {skill.Value0, skill.Value1, skill.Value2, skill.Value3})
    rarities.push_back({rarity++, static_cast<uint32_t>(weight)});
  int rarity = PickOne(rarities, "ManagerActiveSkill");
  Weights rewards;
  for (auto& [key, row] : tables->ManagerSkillRewardDict)
    if (key / KeysPerRarity == rarity) rewards.push_back({key, 1});
  return PickOne(rewards, "ManagerSkillReward");
}

Item RandomPickManager::MentoringRewardRandomPick() {
  auto& rows = DataContainer::Instance()->MentoringGachaRewardDict;
  Weights weights;
  for (auto& [key, row] : rows) weights.push_back({key, row.Probability});
  // Throws if the drawn row has no reward item.
  return rows.at(PickOne(weights, "MentoringGachaReward")).RewardItem.value();
}

// Uses the card amounts of a normal draw.
Item RandomPickManager::GetManagerReward(int managerIndex) { return RewardFor(managerIndex, true); }

Item RandomPickManager::TokensForCards(const Item& cards) {
  // Converts card by card: 3 cards of a gold manager give 3 * 10 = 30 tokens.
  return {ItemType::ManagerToken, cards.Amount * TokensFor(RarityOfManager(cards.Id))};
}

// ---- granting. Each pick is granted before the next reward is chosen, so a manager drawn twice is new only once

void RandomPickManager::ManagerRandomPick(bool isNormal, int pickCount) {
  Tell(Deed::Draw, pickCount);
  bool isTutorial = IsTutorialDraw();
  std::vector<ManagerPick> picks;
  // The tutorial yields one fixed manager, whatever pickCount says.
  for (int index : isTutorial ? std::vector{ManagerId::Crumb} : RandomPickManagerIndexes(isNormal, pickCount)) {
    bool isRepeated = isTutorial && Owned(index);  // watching the story again looks the same, but earns nothing
    picks.push_back(isRepeated ? ManagerPick{Item(ItemType::Manager, 1, index), {}}
                               : Grant(RewardFor(index, isNormal)));
    Tell(Deed::DrawManager, 1, index);
    EventAnalyticsManager::TrackEvent("manager_get", {{"item_id", index},
                                                      {"item_rating", RarityOfManager(index)},
                                                      {"gacha_count_type", pickCount},
                                                      {"gacha_type", isNormal ? "normal" : "special"}});
  }
  Reveal(WindowName::GachaBase, ManagerRandomPickRoutine(picks, isNormal));
}

void RandomPickManager::InteriorRandomPick(int pickCount) {
  Tell(Deed::Draw, pickCount);
  std::vector<Item> rewards;
  for (int index : RandomPickInteriorIndexes(pickCount)) {
    bool isOwned = Saved::Resources()->SkinDict.contains(index);
    // Ownership is looked up after the previous reward was added, so an interior drawn twice gives
    // a skin and then a token. The token keeps the interior's index as its id, by which the reveal
    // can still show the interior.
    rewards.emplace_back(isOwned ? ItemType::InteriorToken : ItemType::Skin, 1, index);
    Item::AddItem(rewards.back());
    EventAnalyticsManager::TrackEvent("interior_get", {{"item_id", index}, {"gacha_count_type", pickCount}});
  }
  Reveal(WindowName::GachaBase, InteriorRandomPickRoutine(rewards));
}

Answer<std::vector<ManagerPick>> RandomPickManager::GrantManager(std::vector<Item> managers) {
  std::vector<ManagerPick> picks;
  for (auto& manager : managers) picks.push_back(Grant(manager));
  // The draw's waits see the flag and end, and the reveal queued below gets its turn. If the draw
  // has already finished the flag has no effect, because RevealAfter clears it before the next
  // reveal.
  if (_reveal && _stage == WindowName::GachaBase) _isCancelled = true;  // ends the reveal of a draw early
  // The coroutine fills this answer when its reveal ends, while the managers have been granted by
  // the time the caller gets it.
  Answer<std::vector<ManagerPick>> done;
  Reveal(WindowName::ManagerGachaReveal, GrantManagerCoroutine(picks, done));
  return done;
}

Answer<> RandomPickManager::ShowManagerPickResult(const std::vector<ManagerPick>& picks) {
  ContextOf<RandomPickResultWindowContext>()->SetManagerGachaResult(picks);
  return UINavigation::PushToTop(WindowName::RandomPickResult)->NextDequeue();
}
