/*
 * Runs the list of towers to build and the choice of a seat that follows. RefreshTowerList spreads
 * the current cafe's build orders over three tabs, with one cell for each kind of tower that
 * gathers all its orders. The number already built picks a cell's next order, and RefreshAsset
 * derives price, wish and lock from that order. Choosing a tower closes the phone, begins the
 * construction and opens the window for the seat. The tab badges are updated only by
 * RefreshAllCanBuild, so it must run before they are read.
 */
#include "game/ui/windows/floor/construct_window_context.h"

#include "engine/scene/object_tree.h"
#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/quests/quest_on_show.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/scroll_into_sight.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "texts/UI.h"

FIELDS(ConstructCellContext, Name, Description, Cost, IsAllBuild, IsLocked, NeedRecipe, CanBuild, TowerSprite,
       SelectConstructTower, MoveToRecipe)
FIELDS(ConstructWindowContext, IngredientCell, MenuCell, MiscCell, IsIngredientTowerLayout, IsMenuTowerLayout,
       IsMiscTowerLayout, IsIngredientBuildable, IsMenuBuildable, IsMiscBuildable, IsConstructTutorial,
       SelectIngredientTowerLayout, SelectMenuTowerLayout, SelectMiscTowerLayout)
FIELDS(UnderConstructionWindowContext, IsConstructTower, IsMovingTower, Confirm)

namespace {
// Looks for the exact tower that the parent order stands for, by cafe and sub index. An order
// without a parent in the table counts as fulfilled and gives null.
const DataTable::BuildOrder* MissingParentOf(const DataTable::BuildOrder& order) {
  auto parent = DataContainer::Instance()->BuildOrderDict.Find(order.ParentBuildIndex);
  bool isBuilt = !parent || Saved::Towers()->HasTower(parent->TowerIndex, parent->CafeId(), parent->TowerSubIndex);
  return isBuilt ? nullptr : parent;
}

// What has to come before this tower. Empty: it can be built.
std::string WishOf(const DataTable::BuildOrder& order) {
  // The parent is checked first, so a recipe is named only once the parent is built.
  if (auto parent = MissingParentOf(order))
    return WithValue(ScriptLocalization::UI::Require_Exp(), Tower::GetNameToBuild(*parent));
  if (GameLogic::Recipe().HasRecipeFor(order)) return "";
  return Localization::Fill(ScriptLocalization::UI_ContentLockCondition::RecipeLevel(),
                            {{LocalizeParams::Product, ProductNameOf(order.RequireRecipeIndex)},
                             {LocalizeParams::Value, std::to_string(order.RequireRecipeLevel)}});
}
}  // namespace

// ---- one kind of tower

ConstructCellContext::ConstructCellContext(const DataTable::BuildOrder& order) : _orders{&order} {}

void ConstructCellContext::Initialize() {
  // Cost has to exist before RefreshAsset, which writes the price into it.
  Cost.Set(Make<CostContext>(WindowName::Construct));
  TowerSprite.Set(ObjectFactory::GetTowerSprite(TowerIndex()));
  InitializeAssetContext({WindowName::Construct});
  RefreshAsset();
}

void ConstructCellContext::AddOrder(const DataTable::BuildOrder& order) {
  // Next picks by place in this list, so orders must be added in the order in which they are to be
  // built.
  _orders.push_back(&order);
  RefreshAsset();
}

void ConstructCellContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::TowerAdded || type == ChangeEventType::Recipe || type == ChangeEventType::Fame)
    RefreshAsset();
}

const DataTable::BuildOrder* ConstructCellContext::Next() const {
  int built = Tower::GetCount(TowerIndex());
  // With three orders and one tower built, the next is _orders[1]; with three built there is none.
  return built < std::ssize(_orders) ? _orders[built] : nullptr;
}

void ConstructCellContext::RefreshAsset() {
  int built = Tower::GetCount(TowerIndex());
  auto next = Next();
  // Also true for an order that needs no parent; it is false only when a parent is missing or
  // nothing is left to build.
  bool hasParent = next && !MissingParentOf(*next);
  auto wish = next ? WishOf(*next) : "";
  IsAllBuild.Set(!next);
  CanBuild.Set(next && wish.empty());
  // With the parent in place, a wish that remains can only be about the recipe.
  NeedRecipe.Set(hasParent && !wish.empty());
  // A kind that is already built once keeps its name, even if its next order lacks a parent.
  IsLocked.Set(next && !hasParent && built == 0);
  Name.Set(IsLocked.Get() ? "<color=#B7B7B7>???"
                          : Tower::GetTowerName(TowerIndex(), next ? next->TargetTowerIndex : 0));
  // With one of three built the text is "1/3", followed by the wish if there is one. With none
  // built, a wish replaces the count.
  auto progress = fmt::format("{}/{}", built, _orders.size());
  if (wish.empty())
    Description.Set(progress);
  else
    Description.Set(built == 0 ? wish : fmt::format("{}  {}", progress, wish));
  if (!next) return;
  _isWanted = QuestOnShow::FromElsewhere();
  _cost = Item(ItemType::Coin, next->BuildCost());
  Cost.Get()->SetCost(_cost);
}

void ConstructCellContext::SelectConstructTower() {
  if (!CanBuild.Get()) return;
  // Coins and then seats are checked before the phone closes, so a refusal leaves the player in
  // the list.
  if (!ContextControl::CheckEnough(_cost)) return;
  auto type = DataContainer::Instance()->GetTowerData(TowerIndex())->Type;
  if (TowerSpace::GetRemainTowerSeatCount(type) < 1) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI::No_Space);
    return;
  }
  // CanBuild is set only when there is a next order, which is why Next is used here without a
  // check.
  auto& order = *Next();
  UINavigation::ClosePhone();
  // All windows are popped before Open pushes its own two; the other way round, those would be
  // removed again.
  UINavigation::PopAll();
  TowerConstructManager::Instance()->BeginConstruction(order);
  UnderConstructionWindowContext::Open(ConstructStatus::Construct);
  TowerConstructManager::Instance()->ShowSeats();
}

void ConstructCellContext::MoveToRecipe() {
  if (!NeedRecipe.Get()) return;
  int recipe = Next()->RequireRecipeIndex;
  // A recipe at level 0 leads to the recipe window instead of its own page.
  if (Saved::Recipes()->GetRecipeLevel(recipe) > 0)
    RecipeInfoWindowContext::Open(recipe);
  else
    UINavigation::Push(WindowName::Recipe);
}

// ---- the app

void ConstructWindowContext::Initialize() {
  SelectIngredientTowerLayout();
  // The lists hold only orders of the current cafe, so a change of cafe rebuilds them.
  Listen(SceneControl::OnCafeSceneChanged, &ConstructWindowContext::RefreshTowerList);
  RefreshTowerList();
}

// A Tab refers to the window's own properties and lists, so callers that write through a temporary
// Tab change the window itself.
std::array<ConstructWindowContext::Tab, 3> ConstructWindowContext::Tabs() {
  return {{{TowerType::Ingredient, IngredientCell, IsIngredientTowerLayout, IsIngredientBuildable,
            "Scroll View - Ingredient/Viewport/Layout"},
           {TowerType::Menu, MenuCell, IsMenuTowerLayout, IsMenuBuildable, "Scroll View - Menu/Viewport/Layout"},
           {TowerType::Misc, MiscCell, IsMiscTowerLayout, IsMiscBuildable, "Scroll View - Facility/Viewport/Layout"}}};
}

// The last tab has all towers that are neither ingredient nor menu towers.
ConstructWindowContext::Tab ConstructWindowContext::TabOf(int towerIndex) {
  auto type = DataContainer::Instance()->GetTowerData(towerIndex)->Type;
  auto tabs = Tabs();
  auto own = std::ranges::find(tabs, type, &Tab::Type);
  return own == tabs.end() ? tabs.back() : *own;
}

void ConstructWindowContext::RefreshTowerList() {
  for (auto& tab : Tabs()) DisposeAll(tab.Cells);
  // Counts down the open seats of each tower type, across all kinds of that type.
  std::map<TowerType, int> seatsLeft;
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict) {
    if (order.CafeId() != SceneControl::CurrentCafeIndex()) continue;
    // Towers that need a floor that has not opened yet stay a surprise.
    auto type = DataContainer::Instance()->GetTowerData(order.TowerIndex)->Type;
    if (!seatsLeft.contains(type)) seatsLeft[type] = TowerSpace::GetOpenTowerSeatCount(type);
    // Each order uses up one seat: with two open seats, the first two orders of a type are listed
    // and the third is skipped.
    if (seatsLeft[type]-- <= 0) continue;
    auto& cells = TabOf(order.TowerIndex).Cells;
    std::shared_ptr<ConstructCellContext> known;
    // Further orders of a kind join its existing cell in table order, which gives Next its
    // sequence.
    for (auto& cell : cells)
      if (cell->TowerIndex() == order.TowerIndex) known = cell;
    if (known)
      known->AddOrder(order);
    else
      cells.Add(Make<ConstructCellContext>(order));
  }
}

void ConstructWindowContext::Select(Property<bool>& tab) {
  // Compares addresses and not values, so only the tab that was passed in opens and the others
  // close.
  for (auto& other : Tabs()) other.IsOpen.Set(&other.IsOpen == &tab);
  ScrollToBuildable();
}

// The tower that the tab's badge announces may be below all those that are already built.
void ConstructWindowContext::ScrollToBuildable() {
  // Cancels a scroll that is still waiting, so quick changes of tab leave just the last one.
  StopRoutine(_scrolling);
  _scrolling = After(NextFrame(2), [this] {  // the list is laid out, and back at its start
    for (auto& tab : Tabs()) {
      // The window may be gone by the time the wait ends.
      if (!tab.IsOpen.Get() || !Window()) continue;
      // Scrolls to a tower that a quest wants if the tab has one, otherwise to one that can be
      // built.
      bool isAnyWanted = std::ranges::any_of(tab.Cells, [](auto& cell) { return cell->IsWanted(); });
      auto isSought = isAnyWanted ? &ConstructCellContext::IsWanted : &ConstructCellContext::IsBuildable;
      ScrollToFirst(Window()->Object(), tab.List, tab.Cells, isSought);
    }
  });
}

void ConstructWindowContext::SelectMenuTowerLayout() {
  // A tab chosen by the player ends the pointing. SelectCheapestTowerLayout calls Select directly
  // and does its pointing afterwards.
  StopPointing();
  Select(IsMenuTowerLayout);
}

void ConstructWindowContext::SelectMiscTowerLayout() {
  StopPointing();
  Select(IsMiscTowerLayout);
}

void ConstructWindowContext::RefreshAllCanBuild() {
  for (auto& tab : Tabs()) {
    // All cells are refreshed before the badge is read, so that it does not rest on old states.
    for (auto& cell : tab.Cells) cell->Refresh();
    tab.IsBuildable.Set(std::ranges::any_of(tab.Cells, [](auto& cell) { return cell->HasBadge(); }));
  }
}

bool ConstructWindowContext::IsAnyBuildable() const {
  // Reads the results of the last RefreshAllCanBuild and works out nothing new.
  return IsIngredientBuildable.Get() || IsMenuBuildable.Get() || IsMiscBuildable.Get();
}

// A tower that a quest asks for comes before all others.
void ConstructWindowContext::SelectCheapestTowerLayout() {
  RefreshAllCanBuild();
  std::shared_ptr<ConstructCellContext> cheapest;
  // A wanted tower at 500 coins comes before an unwanted one at 100. If both or neither are
  // wanted, the lower price wins, and at equal prices the one found first stays.
  auto isBefore = [](auto& one, auto& other) {
    return one.IsWanted() != other.IsWanted() ? one.IsWanted() : one.Price() < other.Price();
  };
  // Towers that lack only their recipe take part too, since their cell can lead the player to it.
  for (auto& tab : Tabs())
    for (auto& cell : tab.Cells)
      if ((cell->CanBuild.Get() || cell->NeedRecipe.Get()) && (!cheapest || isBefore(*cell, *cheapest)))
        cheapest = cell;
  // With nothing to build, the open tab stays as it is.
  if (!cheapest) return;
  auto tab = TabOf(cheapest->TowerIndex());
  Select(tab.IsOpen);
  bool isFirstWater = SceneControl::CurrentCafeIndex() == 0 && cheapest->TowerIndex() == TowerId::Water;
  // The exchange clears the flag while reading it, so the pointing for a first visit does not
  // repeat on the next call.
  if (std::exchange(_isFirstVisit, false))
    PointAtFirstCell(TabOf(TowerId::Drip));
  else if (isFirstWater && cheapest->IsBuildable() && Tower::GetCount(TowerId::Water) == 0)
    PointAtFirstCell(tab);
}

// ---- showing beginners where to tap

void ConstructWindowContext::PointAtFirstCell(const Tab& tab) {
  constexpr double afterOpening = 0.7;
  StopPointing();
  // The list's path is captured by itself, because the tab may no longer exist when the delay
  // ends.
  _pointing = After(Seconds(afterOpening), [this, list = tab.List] {
    auto rows = ObjectFiles::FindBelow(Window()->Object().Children(), list);
    // An empty list has no button to point at.
    if (!rows || rows->ChildCount() == 0) return;
    if (auto button = ObjectFiles::FindBelow(rows->Child(0)->Children(), "ButtonSpace"))
      ContextControl::PointAt(*button);
  });
}
void ConstructWindowContext::StopPointing() {
  // Stops a pointer that is still waiting as well as those already shown.
  StopRoutine(_pointing);
  ContextControl::DestroyAllHighlightGuide();
}

// ---- choosing a seat

void UnderConstructionWindowContext::Open(ConstructStatus status) {
  // InGame is pushed first so that it lies below, and the option keeps it usable while the seat is
  // chosen. The status is set last, on the context of the window just pushed.
  UINavigation::Push(WindowName::InGame);
  UINavigation::Push(WindowName::UnderConstruction, {.KeepsBeforeInteractable = true});
  ContextOf<UnderConstructionWindowContext>()->SetStatus(status);
}
void UnderConstructionWindowContext::SetStatus(ConstructStatus status) {
  // None matches neither case, so it clears both flags.
  IsConstructTower.Set(status == ConstructStatus::Construct);
  IsMovingTower.Set(status == ConstructStatus::Move);
}
void UnderConstructionWindowContext::Confirm() {
  // Ends the construction and resets the status before the windows go; the home window is opened
  // last, because PopAll would remove it.
  TowerConstructManager::Instance()->End();
  SetStatus(ConstructStatus::None);
  UINavigation::PopAll();
  UINavigation::OpenHome();
}
