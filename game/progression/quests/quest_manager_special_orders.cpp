/*
 * Counts the menus delivered to each special order and unlocks the cat's story once an order has
 * all it asks for. The delivered amounts live in the save, while SpecialOrderQuests and
 * SpecialOrderQuestCompleted hold only the orders open now and are rebuilt by
 * InitializeSpecialOrderQuest. A menu enters through AchieveSpecialOrderQuest, which raises the
 * saved amount and then lets CheckSpecialOrderQuestCompleted react. An order for another cafe is
 * saved but not opened.
 */
#include "game/app/services/sound_manager.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "texts/UI.h"

// A cat's post orders menus. Menus that the towers make go to the order until it is complete, which unlocks the cat's
// story. The order ends when the player has watched the story.

namespace {
using Order = DataTable::SpecialOrderQuest;

// Amounts are saved per order and menu. If 3 are asked for, the menu is still needed at 2
// delivered and no longer at 3, so nothing is delivered beyond the amount.
bool Needs(const Order& order, int menuIndex) {
  int delivered = Saved::Quests()->GetSpecialOrderQuestValue(order.QuestIndex, menuIndex);
  return (menuIndex == order.RecipeIndex_0 && delivered < order.RecipeAmount_0) ||
         (menuIndex == order.RecipeIndex_1 && delivered < order.RecipeAmount_1);
}

// A copy for loops, because completing an order may add the next one.
std::vector<const Order*> CopyOf(const OrderedMap<int, const Order*>& orders) {
  std::vector<const Order*> copy;
  for (auto& [index, order] : orders) copy.push_back(order);
  return copy;
}

void RefreshPickupCase() {
  if (auto pickupCase = PickupCase::Get()) pickupCase->RefreshVisible();
}

void TellOfGrantedWish(const Order& order) {
  SoundManager::Instance()->Play(SoundChannel::SFX, "QuestClear", false, true);
  CatBookWindowContext::ToastPost(order.CatIndex, order.CatBookIndex, ScriptTerms::UI::SpecialOrderClear_T,
                                  ScriptTerms::UI::SpecialOrderClear_Exp);
}
}  // namespace

// The result 0 means that nothing is missing, so callers use it as a yes or no.
int QuestManager::MissingSpecialOrderMenu(const Order& order) {
  for (int menu : {order.RecipeIndex_0, order.RecipeIndex_1})
    if (Needs(order, menu)) return menu;
  return 0;
}

std::optional<int> QuestManager::CafeOfSpecialOrder(int questIndex) {
  for (auto& [cafe, orders] : Saved::Quests()->SpecialOrderQuestDict)
    if (orders.contains(questIndex)) return cafe;
  return {};
}

// Reads the save instead of the open orders, so it also answers for an order of another cafe. An
// order that no cafe has saved counts as not completed.
bool QuestManager::IsSpecialOrderQuestCompleted(int questIndex) {
  return CafeOfSpecialOrder(questIndex) &&
         !MissingSpecialOrderMenu(DataContainer::Instance()->SpecialOrderQuestDict.at(questIndex));
}

bool QuestManager::IsAnySpecialOrderCompleted() const {
  return std::ranges::any_of(SpecialOrderQuestCompleted, [](auto& order) { return order.second; });
}

void QuestManager::InitializeSpecialOrderQuest() {
  SpecialOrderQuests.clear();
  SpecialOrderQuestCompleted.clear();
  for (int questIndex : Saved::Quests()->GetSpecialOrderQuest())
    if (DataContainer::Instance()->SpecialOrderQuestDict.Find(questIndex))  // others need a newer version
      OpenSpecialOrderQuest(questIndex);
  // Checks start only after all orders are open, because a check can add an order and
  // AddSpecialOrderQuest finds duplicates through this map. An order that was already complete in
  // the save unlocks its story here, without the toast.
  for (auto order : CopyOf(SpecialOrderQuests)) CheckSpecialOrderQuestCompleted(order->QuestIndex);
  RefreshPickupCase();
}

void QuestManager::OpenSpecialOrderQuest(int questIndex) {
  SpecialOrderQuests[questIndex] = &DataContainer::Instance()->SpecialOrderQuestDict.at(questIndex);
  SpecialOrderQuestCompleted[questIndex] = false;
}

void QuestManager::AddSpecialOrderQuest(int cafeIndex, int questIndex) {
  if (SpecialOrderQuests.contains(questIndex)) return;
  if (cafeIndex == Saved::CurrentCafe()->Index) OpenSpecialOrderQuest(questIndex);
  Saved::Quests()->AddSpecialOrderQuest(cafeIndex, questIndex);
  RefreshPickupCase();
}

void QuestManager::RemoveSpecialOrderQuest(int questIndex) {
  // Looked up before anything is erased, because the removal from the save needs the cafe.
  auto cafe = CafeOfSpecialOrder(questIndex);
  if (!cafe) return;
  SpecialOrderQuests.erase(questIndex);
  SpecialOrderQuestCompleted.erase(questIndex);
  Saved::Quests()->RemoveSpecialOrderQuest(*cafe, questIndex);
  RefreshPickupCase();
}

// One menu counts once for every open order that needs it. The result is false if no order took
// it.
bool QuestManager::AchieveSpecialOrderQuest(int menuIndex) {
  bool isTaken = false;
  for (auto order : CopyOf(SpecialOrderQuests)) {
    if (!Needs(*order, menuIndex)) continue;
    isTaken = true;
    Saved::Quests()->AddSpecialOrderQuestValue(order->QuestIndex, menuIndex, 1);
    CheckSpecialOrderQuestCompleted(order->QuestIndex);
    // The order still needed this menu a moment ago, so it can only have been completed by this
    // delivery and the toast comes once.
    if (IsSpecialOrderQuestCompleted(order->QuestIndex)) TellOfGrantedWish(*order);
  }
  if (auto pickupCase = isTaken ? PickupCase::Get() : nullptr) pickupCase->RefreshInteractableBubbleIcon();
  return isTaken;
}

void QuestManager::CheckSpecialOrderQuestCompleted(int questIndex) {
  if (!SpecialOrderQuests.contains(questIndex) || SpecialOrderQuestCompleted[questIndex]) return;
  auto& order = *SpecialOrderQuests.at(questIndex);
  if (MissingSpecialOrderMenu(order)) return;
  // Set before the calls below, so that a check started by them returns at once instead of
  // unlocking again.
  SpecialOrderQuestCompleted[questIndex] = true;
  MainQuestContext::Shared()->RefreshMainQuest();
  auto stories = StoryManager::Instance();
  stories->UnlockStoryWhenLocked(StoryType::CatStory, order.CatIndex, order.StoryIndex);
  stories->UnlockStoryAndFeed(StoryConditionType::ReachFame);
}
