/*
 * Lists the crews of the current cafe and hires further mice for them with mouse coins.
 * RefreshWorkerList rebuilds the cells from the saved towers, while RefreshCrews only updates the
 * existing ones. Hiring uses the lighter path so that the pressed button survives. The window
 * listens to save changes and cafe changes, and keeps its list current for stories and guides
 * while closed.
 */
#include "game/ui/windows/floor/worker_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/crash_log.h"
#include "game/logic/floor/hiring.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/check_marks.h"
#include "game/ui/context_control.h"
#include "game/ui/scroll_into_sight.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/Skill.h"
#include "texts/UI.h"

FIELDS(WorkerCellContext, Title, WorkerCount, Cost, Sprite, CategorySprite, HasEnough, IsWorkerAddable, AddWorker)
FIELDS(WorkerWindowContext, WorkerCount, WorkerExpParams, IsWorkerInviteSkip, WorkerCells)
FIELDS(WorkerInviteWindowContext, Description)

namespace {
// The check mark is remembered under this key, so it has to stay the same for the player's choice
// to be found again.
constexpr auto SkipKey = "SKIP_INVITE_WORKER";

// What each further mouse of a crew adds to the income of its tower.
double PercentPerMouse() { return DataContainer::Instance()->Config.WorkerIncomeMultiplyFactor * 100; }

// "Water 2" for the second one that supplies the same machine.
std::string WhatTheyCarry(const IngredientTower& tower) {
  // Counts the towers of the same kind up to and including this one. Sub-indices 0 and 3 give 1
  // and 2, so gaps do not show: the names are "Water" and "Water 2".
  auto suppliers = IngredientTower::GetIngredientTowersByMenuIndex(tower.TargetMenuTowerIndex());
  auto number = std::ranges::count_if(suppliers, [&](auto other) {
    return other->TowerIndex() == tower.TowerIndex() && other->Model()->TowerSubIndex <= tower.Model()->TowerSubIndex;
  });
  auto name = ProductNameOf(tower.TowerIndex());
  return number > 1 ? fmt::format("{} {}", name, number) : name;
}
}  // namespace

WorkerCellContext::WorkerCellContext(IngredientTower& tower) : _ingredientTower(&tower) {}

void WorkerCellContext::Refresh() {
  // Blank cells have no tower and keep their default values.
  if (!_ingredientTower) return;
  int towerIndex = _ingredientTower->TowerIndex(), crew = _ingredientTower->Model()->WorkerCount;
  int most = Saved::Masteries()->GetMasteryValue(MasteryId::Crew);
  Title.Set(
      Localization::Fill(ScriptLocalization::UI::Team(), {{LocalizeParams::Tower, WhatTheyCarry(*_ingredientTower)}}));
  WorkerCount.Set(Localization::Fill(
      ScriptLocalization::UI::MouseCount(),
      {{LocalizeParams::Value, std::to_string(crew)}, {LocalizeParams::Count, std::to_string(most)}}));
  Sprite.Set(ObjectFactory::GetTowerSprite(towerIndex));
  if (auto recipe = DataContainer::Instance()->RecipeDict.Find(_ingredientTower->TargetMenuTowerIndex()))
    CategorySprite.Set(ObjectFactory::GetRecipeCategorySprite(EnumName(recipe->Category)));
  // Kept in a field because AddWorker checks the player's coins against this same price. A price
  // of zero is shown as the icon with the word for free.
  _cost = Item(ItemType::MouseCoin, Hiring::PriceOf(*_ingredientTower->Model()));
  Cost.Set(_cost.GetBigNumber().HasValue() ? _cost.ToWithIconString(true)
                                           : "<sprite=\"MouseCoin\" index=0> " + ScriptLocalization::UI::Free());
  HasEnough.Set(Item::HasEnough(_cost));
  // Room and coins are separate flags: a full crew can have HasEnough set, and a crew with room
  // can lack it.
  IsWorkerAddable.Set(Hiring::HasRoom(*_ingredientTower->Model()));
}

// Asks the hiring logic afresh instead of reading the cell's flags. A blank cell is never hirable,
// so the scroll to the first hirable crew passes over it.
bool WorkerCellContext::IsHirable() const { return _ingredientTower && Hiring::CanHire(*_ingredientTower->Model()); }

void WorkerCellContext::AddWorker() {
  // Brings price and room up to date first, since the checks below rely on both and the cell may
  // have been filled some time ago.
  Refresh();
  if (!_ingredientTower || !IsWorkerAddable.Get()) return;
  if (!ContextControl::CheckEnough(_cost)) return;
  auto window = ContextOf<WorkerWindowContext>();
  bool isIntroduced = !window->IsWorkerInviteSkip.Get();
  // The phone closes before the mouse is added, but only if the mouse will introduce itself. With
  // the skip mark set, the phone stays open for more hiring.
  if (isIntroduced) UINavigation::ClosePhone();
  _ingredientTower->AddWorker(isIntroduced);
  window->RefreshCrews();  // keeps the list, because the player may be holding this button
}

void WorkerCellContext::OfferFreeWorker() {
  // The price has to be made free before Refresh, which reads it again for the label.
  if (_ingredientTower) _ingredientTower->SetWorkerCostAsFree();
  Refresh();
}

void WorkerWindowContext::Initialize() {
  // The g format hides rounding noise: a factor of 0.07 times 100 is slightly above 7 in binary,
  // yet prints as 7. A factor of 0.125 prints as 12.5.
  WorkerExpParams.Set(LocalizeParams::Value, fmt::format("{:g}", PercentPerMouse()));
  RememberCheckMark(*this, IsWorkerInviteSkip, SkipKey);
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &WorkerWindowContext::OnSaveChanged);
  Listen(SceneControl::OnCafeSceneChanged, &WorkerWindowContext::RefreshWorkerList);
  After(NextFrame(), [this] { RefreshWorkerList(); });  // once the cafe's towers exist
}

// Stories and guides use the list even while its app is closed.
void WorkerWindowContext::OnSaveChanged(ChangeEventType type, const std::any&) {
  // A new tower changes which cells exist, so the list is rebuilt even while hidden. Coins only
  // change prices and flags, which can wait until OnShowing rebuilds everything.
  if (type == ChangeEventType::TowerAdded) RefreshWorkerList();
  if (type == ChangeEventType::MouseCoin && IsWindowVisible()) RefreshCrews();
}

void WorkerWindowContext::OnShowing() {
  RefreshWorkerList();
  After(NextFrame(2), [this] {  // the list is laid out; crews that are complete may fill its first page
    if (Window())
      ScrollToFirst(Window()->Object(), "Scroll View/Viewport/Layout", WorkerCells, &WorkerCellContext::IsHirable);
  });
}

void WorkerWindowContext::RefreshWorkerList() {
  DisposeAll(WorkerCells);
  for (auto& saved : Saved::Towers()->TowerModelDict) {
    if (saved.CafeIndex != SceneControl::CurrentCafeIndex() || saved.WorkerCount < 1) continue;
    auto tower = IngredientTower::GetIngredientTower(saved.Seat);
    // A crew whose tower is not found still gets a blank cell, so every saved crew of this cafe
    // has its place in the list.
    WorkerCells.Add(tower ? Make<WorkerCellContext>(*tower) : Make<WorkerCellContext>());
    if (!tower && IsWindowVisible())  // otherwise its cafe may still be loading
      CrashLog::LogCrashReportException(
          fmt::format("WorkerCellContext: Refresh() - ingredientTower is null. Seat : {}", saved.Seat));
  }
  // The cells' constructor only stores the tower, so this call is what fills them in.
  RefreshCrews();
}

void WorkerWindowContext::RefreshCrews() {
  // Counted from the save, not from the cells.
  WorkerCount.Set(std::to_string(Saved::Towers()->CalculateWorkerCount(SceneControl::CurrentCafeIndex())));
  for (auto& cell : WorkerCells) cell->Refresh();
}

void WorkerInviteWindowContext::SetWorkerDescription(int towerIndex) {
  // Shows a whole percentage, because the cast drops the fraction.
  Description.Set(Localization::Fill(ScriptLocalization::Skill::AddTowerSellPrice_Description(),
                                     {{LocalizeParams::Target, Tower::GetTowerName(towerIndex, 0)},
                                      {LocalizeParams::Value, std::to_string(static_cast<int>(PercentPerMouse()))}}));
}
