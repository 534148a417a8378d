/*
 * Shows, cafe by cafe, which goals each fame medal brings and how far the player has come. The
 * window builds a page for each cafe once, each page builds its medal cells, and each medal cell
 * holds its goals sorted by fame. Later refreshes only update flags and texts on these objects.
 * Page selects the visible cafe, and its change event drives the title colour and the arrows.
 */
#include "game/ui/windows/home/cafe_roadmap_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(CafeRoadmapDisplayItemCellContext, IsNameSecret, RequiredFame)
FIELDS(CafeRoadmapCellContext, MedalSprite, RequiredFame, IsLocked, IsMedalConnectingLineBgActive,
       IsMedalConnectingLineActive, RoadmapItemCells)
FIELDS(CafeRoadmapContext, CafeName, CurrentFame, MaxFame, CurrentMedalSprite, RoadmapCells)
FIELDS(CafeRoadmapWindowContext, CafeRoadmapContexts, CurrentCafeRoadmap, Page, IsMoveLeftButtonActive,
       IsMoveRightButtonActive, BranchNameColor, MoveLeftTrigger, MoveRightTrigger, PressMoveNextButton,
       PressCloseButton)

namespace {
using Goal = CafeRoadmapDisplayItemCellContext::Goal;

constexpr auto CurrentCafeColor = "Teal", OtherCafeColor = "Coffee";
constexpr Rgba RoasteryBlue{35 / 255.f, 49 / 255.f, 125 / 255.f};

// Sorted by the fame that they require.
std::vector<Goal> GoalsOf(int cafeIndex, int medalIndex) {
  // Gathers the unlockable contents and the cat stories of one medal. The conditions capture their
  // indices by value, because they are called long after this function has returned.
  auto& cafes = GameLogic::Cafe();
  auto contents = cafes.GetUnlockableContentTypesByMedalIndex(cafeIndex);
  auto cats = cafes.GetUnlockableCatIndicesByMedalIndex(cafeIndex);
  std::vector<Goal> goals;
  for (auto content : contents[medalIndex])
    goals.push_back({.NameTermAndSprite = cafes.GetContentNameTermAndSprite(content),
                     .RequiredFame = cafes.GetRequiredFameForContentType(content),
                     .IsUnlockable = [=] { return GameLogic::Content().IsContentUnlocked(content); },
                     .Background = content == ContentType::Roasting ? std::optional(RoasteryBlue) : std::nullopt});
  for (int cat : cats[medalIndex])
    goals.push_back({.NameTermAndSprite = cafes.GetCatNameTermAndSprite(cat),
                     .RequiredFame = cafes.GetRequiredFameForCatStory(cafeIndex, cat),
                     .IsUnlockable = [=] { return GameLogic::Cafe().IsCatStoryUnlockable(cat); },
                     .IsCat = true});
  // A selection sort: each step swaps the cheapest remaining goal to the front. Fame 300, 100, 200
  // becomes 100, 300, 200 and then 100, 200, 300. Goals with equal fame may change places.
  for (auto goal = goals.begin(); goal != goals.end(); ++goal)
    std::iter_swap(goal, std::ranges::min_element(goal, goals.end(), {}, &Goal::RequiredFame));
  return goals;
}
}  // namespace

// ---- a goal

CafeRoadmapDisplayItemCellContext::CafeRoadmapDisplayItemCellContext(const Goal& goal)
    : DisplayItemCellContext(goal.NameTermAndSprite.first, goal.NameTermAndSprite.second, true, goal.Background),
      IsNameSecret(goal.IsCat),
      RequiredFame(goal.RequiredFame),
      _isUnlockable(goal.IsUnlockable) {}

void CafeRoadmapDisplayItemCellContext::Dispose() {
  DisplayItemCellContext::Dispose();
  // Lets go of the condition, so the goal must not be asked whether it is unlockable after this.
  _isUnlockable = {};
}

void CafeRoadmapDisplayItemCellContext::Unlock() {
  IsLocked.Set(false);
  IsNameSecret.Set(false);
}

void CafeRoadmapDisplayItemCellContext::InvokeRewardName() {
  // A cat's name stays a question mark until Unlock clears the flag. While locked, a goal that
  // needs fame gets a second line with the amount, and one that needs none shows just its name.
  auto name = IsNameSecret.Get() ? ScriptLocalization::UI::QuestionMark() : Localization::Text(ItemNameTerm.Get());
  if (IsLocked.Get() && RequiredFame.Get() > 0)
    name += "\n" + Item(ItemType::Fame, RequiredFame.Get()).ToWithIconString();
  OnRewardNameRequested.Raise(name);
}

// ---- a medal

void CafeRoadmapCellContext::Dispose() {
  Context::Dispose();
  DisposeAll(RoadmapItemCells);
}

void CafeRoadmapCellContext::Refresh() {
  // Goes one way only: an unlocked goal is not checked again and never locks here, even if its
  // condition later turns false.
  for (auto& item : RoadmapItemCells)
    if (item->IsLocked.Get() && item->IsUnlockable()) item->Unlock();
}

// ---- a cafe

void CafeRoadmapContext::Initialize() {
  MaxFame.Set(GameLogic::Cafe().MaxFame(CafeIndex));
  int medals = GameLogic::Cafe().MedalCount();
  for (int medal = 0; medal < medals; medal++) RoadmapCells.Add(MakeRoadmapCell(CafeIndex, medal));
  // The line leads from a medal to the next one, so the last medal has none.
  RoadmapCells[medals - 1]->IsMedalConnectingLineBgActive.Set(false);
}

void CafeRoadmapContext::Dispose() {
  Context::Dispose();
  DisposeAll(RoadmapCells);
}

std::shared_ptr<CafeRoadmapCellContext> CafeRoadmapContext::MakeRoadmapCell(int cafeIndex, int medalIndex) {
  auto cell = Make<CafeRoadmapCellContext>(medalIndex);
  cell->MedalSprite.Set(ObjectFactory::GetFameMedal(medalIndex));
  // The first medal needs no fame, so the table starts with the second: medal 1 reads entry 0 and
  // medal 2 reads entry 1.
  if (medalIndex > 0)
    cell->RequiredFame.Set(DataContainer::Instance()->FameDict.at(cafeIndex).RequireFames.at(medalIndex - 1));
  for (auto& goal : GoalsOf(cafeIndex, medalIndex))
    cell->RoadmapItemCells.Add(Make<CafeRoadmapDisplayItemCellContext>(goal));
  return cell;
}

void CafeRoadmapContext::Refresh() {
  int medal = GameLogic::Cafe().CurrentMedalIndex(CafeIndex);
  // Cafes count from 0, so the number of saved ones is also the index of the next. With cafes 0
  // and 1 saved, cafe 2 can still show a reached medal, while cafe 3 is locked throughout.
  int nextToBuy = Saved::Cafes()->CafeModelDict.Count();
  CafeName.Set(CafeNameOf(CafeIndex));
  CurrentFame.Set(GameLogic::Cafe().CurrentFame(CafeIndex));
  CurrentMedalSprite.Set(ObjectFactory::GetFameMedal(medal));
  // At medal 2, cells 0 to 2 are open. The lines after 0 and 1 are lit, but the one after 2 is
  // not, since medal 3 is not reached. The last comparison keeps the line behind the final cell
  // dark.
  auto isReached = [&](int index) { return CafeIndex <= nextToBuy && index <= medal && index < RoadmapCells.Count(); };
  for (auto& cell : RoadmapCells) {
    cell->IsLocked.Set(!isReached(cell->MedalIndex));
    cell->IsMedalConnectingLineActive.Set(isReached(cell->MedalIndex + 1));
    // Goals follow their own conditions, not the lock of their medal.
    cell->Refresh();
  }
}

// ---- the window

void CafeRoadmapWindowContext::Initialize() {
  // Added in cafe order, so a page number is also a cafe index.
  for (int cafe = 0; cafe < GameLogic::Cafe().CafeCount(); cafe++)
    CafeRoadmapContexts.Add(Make<CafeRoadmapContext>(cafe));
  Listen(Page.OnChanged, &CafeRoadmapWindowContext::RefreshUIs);
}

void CafeRoadmapWindowContext::Dispose() {
  AssetContext::Dispose();
  // Drops the reference to the visible page before the pages themselves are disposed.
  CurrentCafeRoadmap.Set(nullptr);
  DisposeAll(CafeRoadmapContexts);
}

void CafeRoadmapWindowContext::OnShowing() {
  AssetContext::OnShowing();
  Page.Set(GameLogic::Cafe().CurrentCafeIndex());
  // Called directly as well, because the window may reopen on the page it already had, and then
  // Page does not change.
  RefreshUIs();
}

void CafeRoadmapWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Fame) RefreshAsset();
}

void CafeRoadmapWindowContext::RefreshAsset() {
  // Updates all pages, not just the visible one, because turning a page does not refresh its
  // contents.
  for (auto& page : CafeRoadmapContexts) page->Refresh();
}

void CafeRoadmapWindowContext::RefreshUIs() {
  int cafe = Page.Get();
  CurrentCafeRoadmap.Set(CafeRoadmapContexts[cafe]);
  BranchNameColor.Set(*Rgba::Parse(cafe == GameLogic::Cafe().CurrentCafeIndex() ? CurrentCafeColor : OtherCafeColor));
  // With three cafes, page 0 has only the right arrow, page 1 has both and page 2 has only the
  // left one.
  IsMoveLeftButtonActive.Set(cafe > 0);
  IsMoveRightButtonActive.Set(cafe + 1 < CafeRoadmapContexts.Count());
}

void CafeRoadmapWindowContext::PressMoveNextButton(bool moveRight) {
  int cafe = Page.Get() + (moveRight ? 1 : -1);
  // Moving right from page 2 of three cafes would give 3: it is logged, the page stays, and no
  // trigger is raised.
  if (cafe < 0 || cafe >= CafeRoadmapContexts.Count()) {
    Log::Error("MoveNext failed because next cafeId({}) not valid.", cafe);
    return;
  }
  // Page changes before the trigger is raised, so whatever reacts to the move finds the new page
  // number already set.
  Page.Set(cafe);
  (moveRight ? MoveRightTrigger : MoveLeftTrigger).Raise();
}

void CafeRoadmapWindowContext::PressCloseButton() { UINavigation::Pop(); }
