/*
 * Shows one special order with its dishes, the amounts delivered and whether it is complete. The
 * constructor looks the order up, fills the cell and then listens for save changes; with an
 * unknown index the cell stays empty and its public methods return at once. A tap refreshes the
 * state and leads to the cat's post, or to the tower that makes a missing dish, also in another
 * cafe.
 */
#include "game/ui/windows/cats/special_order_quest_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/share.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "texts/MainQuest.h"

FIELDS(SpecialOrderQuestCellContext, HasQuest, IsCompleted, ProfileSprite, Title, QuestValue, QuestSlider, MoveToFeed)

SpecialOrderQuestCellContext::SpecialOrderQuestCellContext(int questIndex)
    : _specialOrderQuest(DataContainer::Instance()->SpecialOrderQuestDict.Find(questIndex)) {
  if (!_specialOrderQuest) return;
  HasQuest.Set(true);
  ProfileSprite.Set(ObjectFactory::GetCatBookProfile(_specialOrderQuest->CatIndex, 0));
  RefreshQuest();
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &SpecialOrderQuestCellContext::OnAssetChanged);
}

// Changes of several orders in one frame raise a single event, so the argument says nothing.
void SpecialOrderQuestCellContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::SpecialOrderQuest) RefreshQuest();
}

// An order that is no longer open is shown as delivered.
void SpecialOrderQuestCellContext::RefreshQuest() {
  if (!_specialOrderQuest) return;
  auto& order = *_specialOrderQuest;
  auto saved = Saved::Quests();
  // Asks for the orders of all cafes, so that one from another cafe is not taken for delivered.
  bool isOpen = saved->GetSpecialOrderQuestFromAllCafe().contains(order.QuestIndex);
  std::string title, progress;
  int allDelivered = 0, allOrdered = 0;
  for (auto [menu, ordered] :
       {std::pair(order.RecipeIndex_0, order.RecipeAmount_0), std::pair(order.RecipeIndex_1, order.RecipeAmount_1)}) {
    // An order has up to two dishes; index 0 marks an unused place.
    if (!menu) continue;
    // The separators are added only before a further dish, so a single dish has none, whichever
    // place it is in.
    if (!title.empty()) {
      title += "\n";
      progress += " ";
    }
    // A closed order has no progress to read, so its full amount is used: 3 ordered reads 3/3.
    int delivered = isOpen ? saved->GetSpecialOrderQuestValue(order.QuestIndex, menu) : ordered;
    title += Localization::Fill(
        ScriptLocalization::MainQuest::SpecialOrder_Title(),
        {{LocalizeParams::Menu, ProductNameOf(menu)}, {LocalizeParams::Count, std::to_string(ordered)}});
    progress += fmt::format("<sprite=\"{}\" index=0> {}/{}", menu, delivered, ordered);
    allDelivered += delivered;
    allOrdered += ordered;
  }
  Title.Set(title);
  QuestValue.Set(progress);
  // One bar covers both dishes: 2 of 3 and 1 of 2 are passed as 3 of 5. The lower limit of 1 keeps
  // the total from being zero when there are no dishes.
  QuestSlider.Set(ShareOf(allDelivered, std::max(1, allOrdered)));
  // A result of 0 from MissingSpecialOrderMenu means that nothing is missing.
  IsCompleted.Set(!isOpen || !QuestManager::MissingSpecialOrderMenu(order));
}

void SpecialOrderQuestCellContext::MoveToFeed() {
  if (!_specialOrderQuest) return;
  // Brings IsCompleted up to date before it decides where the tap leads.
  RefreshQuest();
  if (IsCompleted.Get())
    CatBookWindowContext::OpenPost(_specialOrderQuest->CatIndex, _specialOrderQuest->CatBookIndex);
  else
    MoveToMissingMenu();
}

// Only its own cafe can fulfil an order.
void SpecialOrderQuestCellContext::MoveToMissingMenu() {
  int menu = QuestManager::MissingSpecialOrderMenu(*_specialOrderQuest);
  // The cafe is read without a check, so the order must still be open. MoveToFeed ensures this,
  // because its refresh marks a closed order as completed.
  int cafe = *QuestManager::CafeOfSpecialOrder(_specialOrderQuest->QuestIndex);
  if (cafe == SceneControl::CurrentCafeIndex()) {
    MoveToTower(static_cast<int>(CategoryOfRecipe(menu)));
    return;
  }
  UINavigation::ClosePhone();
  UINavigation::PopUntil(WindowName::Home);
  QuestManager::Instance()->GoToMenuTower(menu, cafe);
}

void SpecialOrderQuestCellContext::MoveToTower(int towerIndex) {
  // When no such tower is built, the player is told so and the phone stays open.
  auto tower = Tower::GetAnyTower(towerIndex);
  if (!tower) {
    QuestGuide::TellMissingTower(towerIndex);
    return;
  }
  UINavigation::ClosePhone();
  UINavigation::PopUntil(WindowName::Home);
  // The drip tower is clicked directly; the focus and the order button below are for the other
  // towers.
  if (towerIndex == TowerId::Drip) {
    tower->OnClickObject();
    return;
  }
  if (auto pickupCase = PickupCase::Get()) pickupCase->Focus(false);  // the camera moves straight to the tower
  tower->Focus(true);
  // Comes after Focus, since the button belongs to the focus mode window.
  ContextOf<FocusModeWindowContext>()->PressMakeOrderButton();
}
