/*
 * Fills the cafe pages of the photo app's profile: the list of cafes, the details of one, and the
 * player's statistics. Pressing an unlocked cafe in the list hands its index to
 * PhotoAppCafeContext and then switches the profile to that page. The details keep this index, so
 * incomes and managers can be refreshed later without choosing the cafe again.
 */
#include "game/ui/windows/photos/photo_app_cafe_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"
#include "game/ui/windows/boxes/paid_cheese_tower_window_context.h"
#include "game/ui/windows/home/cafe_roadmap_window_context.h"
#include "game/ui/windows/managers/manager_placement_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "texts/UI.h"

FIELDS(PhotoAppCafeListCellContext, CafeName, CafeDescription, FameMedalSprite, FameFillValue, IsLocked, OnClick)
FIELDS(PhotoAppCafeListContext, Cells)
FIELDS(PhotoAppCafeContext, CafeName, CoinIncome, MouseCoinIncome, WorkerCount, IsMaxMedal, FameMedalSprite,
       NextFameMedalSprite, FameFillValue, FameAmount, MedalMinFameAmount, MedalMaxFameAmount, Desks, OfflineReward,
       PaidCheeseTower, PressMedalInfoButton)
FIELDS(PhotoAppStatContext, Cells)

namespace {
// Null for a cafe that is not in the save, which the list shows as locked.
CafeModel* FindCafe(int index) { return Saved::Cafes()->CafeModelDict.Find(index); }

std::string PerSecond(const BigNumber& income) {
  return fmt::format("{} {}", income, ScriptLocalization::UI::Time_PerSec());
}
}  // namespace

// ---- the list

void PhotoAppCafeListCellContext::Refresh() {
  CafeName.Set(CafeNameOf(_cafeIndex));
  CafeDescription.Set(Localization::Text(fmt::format("UI/PhotoApp/Profile/Branch/Desc{}", _cafeIndex)));
  auto cafe = FindCafe(_cafeIndex);
  IsLocked.Set(!cafe);
  // A locked cafe has no fame to show, so its medal and fill value stay as they were.
  if (!cafe) return;
  FameMedalSprite.Set(ObjectFactory::GetFameMedal(cafe->CalculateFameMedalIndex()));
  FameFillValue.Set(cafe->GetFameExpRatio());
}

void PhotoAppCafeListCellContext::OnClick() {
  if (!FindCafe(_cafeIndex)) return;
  auto window = ContextOf<PhotoAppWindowContext>();
  // The page is filled before the profile switches to it.
  window->PhotoAppCafe.Get()->SetCafe(_cafeIndex);
  window->ProfileType.Set(PhotoAppProfileType::Cafe);
}

// Cells come from the data and not from the save, so locked cafes are listed too. Their texts are
// set by Refresh.
void PhotoAppCafeListContext::Initialize() {
  for (auto& [index, cafe] : DataContainer::Instance()->CafeDict)
    if (index != 0) Cells.Add(Make<PhotoAppCafeListCellContext>(index));
}

void PhotoAppCafeListContext::Refresh() {
  for (auto& cell : Cells) cell->Refresh();
}

// ---- one cafe

void PhotoAppCafeContext::Initialize() { Desks.Set(Make<ManagerPlacementWindowContext>()); }

// The desks last as long as this context, while the two panels are also replaced each time a cafe
// is chosen.
void PhotoAppCafeContext::Dispose() {
  Context::Dispose();
  DisposePart(Desks);
  DisposePanels();
}

void PhotoAppCafeContext::DisposePanels() {
  DisposePart(OfflineReward);
  DisposePart(PaidCheeseTower);
}

// The cafe must be in the save, since the result of FindCafe is dereferenced at once; the list
// checks this before calling.
void PhotoAppCafeContext::SetCafe(int cafeIndex) {
  CafeName.Set(CafeNameOf(cafeIndex));
  SetMedal(*FindCafe(cafeIndex));
  WorkerCount.Set(fmt::format("{} / {}", Saved::Towers()->CalculateWorkerCount(cafeIndex),
                              GameLogic::Cafe().MostWorkers(cafeIndex)));
  // Stores the cafe index that ShowIncomes reads, so it has to run first. In the other order the
  // incomes would be those of the previous cafe, or not set at all the first time.
  SetManagerPlacement(cafeIndex);
  ShowIncomes();

  // The old panels belong to the previous cafe and are released before their replacements are
  // made.
  DisposePanels();
  OfflineReward.Set(Make<OfflineRewardWindowContext>(cafeIndex));
  OfflineReward.Get()->Refresh();
  PaidCheeseTower.Set(Make<PaidCheeseTowerWindowContext>());
  PaidCheeseTower.Get()->Refresh(cafeIndex);
}

void PhotoAppCafeContext::ShowIncomes() {
  // Boosts or managers may change before a cafe has been chosen; then there is nothing to show.
  if (_cafeIndex == 0) return;
  CoinIncome.Set(PerSecond(Sales::PerSecond(ItemType::Coin, _cafeIndex)));
  MouseCoinIncome.Set(PerSecond(Sales::PerSecond(ItemType::MouseCoin, _cafeIndex)));
}

// The medal index counts the thresholds reached. With thresholds 100 and 300, a fame of 150 gives
// medal 1: the range runs from 100 to 300 and the amount reads 150 / 300. At medal 2 only the fame
// is shown.
void PhotoAppCafeContext::SetMedal(const CafeModel& cafe) {
  auto& thresholds = DataContainer::Instance()->FameDict.at(cafe.Index).RequireFames;
  int medal = cafe.CalculateFameMedalIndex();
  // With the last medal, thresholds[medal] would lie past the end, so the early return below
  // depends on this flag. The next medal and the upper bound then keep their earlier values.
  IsMaxMedal.Set(medal == std::ssize(thresholds));
  FameMedalSprite.Set(ObjectFactory::GetFameMedal(medal));
  FameFillValue.Set(cafe.GetFameExpRatio());
  MedalMinFameAmount.Set(std::to_string(medal > 0 ? thresholds[medal - 1] : 0));
  if (IsMaxMedal.Get()) {
    FameAmount.Set(std::to_string(cafe.Fame));
    return;
  }
  FameAmount.Set(fmt::format("{} / {}", cafe.Fame, thresholds[medal]));
  NextFameMedalSprite.Set(ObjectFactory::GetFameMedal(medal + 1));
  MedalMaxFameAmount.Set(std::to_string(thresholds[medal]));
}

// Also changes which cafe the incomes and the medal button refer to, not just the desks.
void PhotoAppCafeContext::SetManagerPlacement(int cafeIndex) {
  _cafeIndex = cafeIndex;
  Desks.Get()->SetManagerPlacement(cafeIndex);
}

void PhotoAppCafeContext::RefreshManagerPlacement() {
  if (_cafeIndex != 0) SetManagerPlacement(_cafeIndex);
}

void PhotoAppCafeContext::PressMedalInfoButton() {
  // The page is only set if the window was really pushed.
  if (UINavigation::Push(WindowName::CafeRoadmap)) ContextOf<CafeRoadmapWindowContext>()->Page.Set(_cafeIndex);
}

// ---- statistics

void PhotoAppStatContext::Refresh() {
  // The rows are made anew at each refresh, so the old ones go first.
  DisposeAll(Cells);
  auto user = Saved::User();
  for (auto& [index, row] : DataContainer::Instance()->StatDict)
    Cells.Add(Make<DoubleStringContext>(Localization::Text(fmt::format("UI/PhotoApp/Profile/Statistic/{}", index)),
                                        std::to_string(user->Statistic(index))));
}
