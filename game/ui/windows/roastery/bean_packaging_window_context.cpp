/*
 * Lets the player fill a bag with bean cards, sell it over time and collect the reward. The bag,
 * the sale's status and the rewards live in the game logic; this window changes them there and
 * copies them back into its properties through Refresh. It switches between the panel of chosen
 * cards and the card list, which can be filtered by one flavour. A sale goes from Idle through
 * OnSale to Done, and each action first checks that the status allows it.
 */
#include "game/ui/windows/roastery/bean_packaging_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/logic/game_logic.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/UI.h"

FIELDS(BeanCardSlotContext, IsSlotEmpty, BeanCardSprite, OpenCardList)
FIELDS(ExpectFlavorContext, FlavorName, FlavorCount, IsFilterActive, PressFlavorButton)
FIELDS(RewardSlotContext, IsSlotEmpty, ItemCellContext)
FIELDS(BeanPackagingWindowContext, PanelStatus, TitleText, ResourceItemCells, TooltipTrigger, BeanCardSlots,
       ExpectFlavors, RewardSlots, BeanCardListContext, IsReadyToStart, PackagingStatus, PackagingEndTime,
       PackagingElapseTimeProportion, FinishCardSelect, SetCardAsRecommended, SaleStart, OpenTimeSkipWindow, GetReward,
       PressFlavorInfoButton, PressCloseButton)

namespace {

namespace Warnings = ScriptLocalization::UI_Roastery_Packaging_Warning;

BeanCardLogic& Beans() { return GameLogic::BeanCard(); }
// Asks the logic and not the PackagingStatus property, which is only as recent as the last
// refresh.
bool IsIdle() { return Beans().GetBeanPackagingStatus() == BeanPackagingStatus::Idle; }
bool IsPlayingStory() { return StoryManager::Instance()->IsPlayingStory(); }

void AnnounceSale() {
  const std::string lines = "UI/Roastery/Packaging/Start/Msg";
  int line = Random::Int(0, static_cast<int>(Localization::TermsUnder(lines).size()));
  ContextControl::OpenConfirmPopup({.Title = "", .Text = Localization::Text(fmt::format("{}/{}", lines, line))});
}

}  // namespace

void ExpectFlavorContext::PressFlavorButton() {
  auto window = ContextOf<BeanPackagingWindowContext>();
  // The filter acts on the card list, so flavour taps count only while that panel is open.
  if (window->PanelStatus.Get() != PackagingPanel::CardList) return;
  // Tapping the active flavour again switches the filter off.
  if (IsFilterActive.Get())
    window->DisableFilter();
  else
    window->FilterWithFlavor(FlavorIndex);
}

void BeanPackagingWindowContext::Initialize() {
  for (int i = 0; i < BeanCardLogic::BeanCardSlotCount; i++) {
    BeanCardSlots.Add(Make<BeanCardSlotContext>());
    Listen(BeanCardSlots[i]->OpenCardListRequested, &BeanPackagingWindowContext::OpenCardList);
  }
  for (int i = 0; i < BeanCardLogic::ExpectFlavorCount; i++) ExpectFlavors.Add(Make<ExpectFlavorContext>());
  for (int i = 0; i < BeanCardLogic::RewardSlotCount; i++) RewardSlots.Add(Make<RewardSlotContext>());
  // The leading :: is needed because the window has a property with the same name as the class.
  // The list stays empty until DisableFilter or FilterWithFlavor fills it.
  BeanCardListContext.Set(Make<::BeanCardListContext>(WindowName::BeanPackaging));
  AddCounters(ResourceItemCells, WindowName::BeanPackaging, {ItemType::BeanPackPoint, ItemType::Cash});
}

void BeanPackagingWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ResourceItemCells);
  DisposePart(BeanCardListContext);
}

void BeanPackagingWindowContext::OnShowing() {
  // Resets the panel and the filter and does the full refresh, so no choice of view is left from
  // the last showing.
  FinishCardSelect();
  EverySecond([this] {
    // The tick that finds the sale over stores the new status, and from then on the ticks do
    // nothing.
    if (PackagingStatus.Get() == BeanPackagingStatus::OnSale) RefreshSale();
  });
}

void BeanPackagingWindowContext::Refresh() {
  RefreshSale();
  RefreshBag();
  RefreshFlavors();
  RefreshRewards();
  BeanCardListContext.Get()->Refresh();
}

void BeanPackagingWindowContext::RefreshSale() {
  PackagingStatus.Set(Beans().GetBeanPackagingStatus());
  PackagingEndTime.Set(Beans().GetPackagingEndTime());
  // Keeps the progress bar in range: 1.3 becomes 1.
  PackagingElapseTimeProportion.Set(std::clamp(Beans().GetPackagingElapseTimeProportion(), 0.f, 1.f));
  ContextOf<RoastHomeWindowContext>()->CoffeeBeanPackagingContext.Get()->Refresh();  // the stall and its red dot
}

void BeanPackagingWindowContext::RefreshBag() {
  auto& beans = Beans().GetPackagingBeans();
  for (size_t i = 0; auto& slot : BeanCardSlots) {
    // With two beans chosen, slots 0 and 1 get sprites and those from 2 on are marked empty. An
    // empty slot keeps its old sprite, so the flag must be respected.
    slot->IsSlotEmpty.Set(i >= beans.size());
    if (i < beans.size()) slot->BeanCardSprite.Set(ObjectFactory::GetBeanCardSprite(beans[i], false));
    i++;
  }
  IsReadyToStart.Set(!beans.empty());
}

void BeanPackagingWindowContext::RefreshFlavors() {
  auto chosen = Beans().GetPackagingSelectedFlavors();
  auto expected = Beans().GetPackagingExpectFlavors();
  for (int i = 0; auto& row : ExpectFlavors) {
    // Rows and expected flavours are matched by position, so there must be at least as many
    // flavours as rows.
    int flavor = expected.at(i++);
    // A flavour may occur several times among the chosen: with 4, 4, 7 the row for 4 shows 2 and a
    // coloured name, while a row for 9 shows 0 and a plain one.
    auto count = static_cast<int>(std::ranges::count(chosen, flavor));
    row->FlavorIndex = flavor;
    row->FlavorCount.Set(count);
    row->FlavorName.Set(count > 0 ? ColoredFlavorNameOf(flavor) : FlavorNameOf(flavor));
  }
}

void BeanPackagingWindowContext::RefreshRewards() {
  auto items = Beans().CalculateEstimatedPackagingReward();
  for (size_t i = 0; auto& slot : RewardSlots) {
    slot->IsSlotEmpty.Set(i >= items.size());
    // The old item cell is disposed before it is replaced, also when the slot becomes empty.
    if (auto before = slot->ItemCellContext.Get()) before->Dispose();
    slot->ItemCellContext.Set(i < items.size() ? Make<ItemCellContext>(items[i]) : nullptr);
    i++;
  }
}

// ---- choosing

void BeanPackagingWindowContext::ShowPanel(PackagingPanel panel) {
  PanelStatus.Set(panel);
  TitleText.Set(panel == PackagingPanel::CardList ? ScriptLocalization::UI_Roastery_Packaging::SelectBean()
                                                  : ScriptLocalization::UI_Roastery_Button::Packaging());
}

void BeanPackagingWindowContext::OpenCardList() {
  // The bag can be changed only before a sale starts.
  if (!IsIdle()) return;
  ShowPanel(PackagingPanel::CardList);
  // Applies to this opening only; the next tap on the sort button goes on from the order stored in
  // the list.
  BeanCardListContext.Get()->SortCells(IsPlayingStory() ? BeanSortOrder::Rarity : BeanSortOrder::Amount);
}

void BeanPackagingWindowContext::FinishCardSelect() {
  ShowPanel(PackagingPanel::SelectedCard);
  // Rebuilds the list with all cards, which also sets its order back to Amount.
  DisableFilter();
  Refresh();
}

void BeanPackagingWindowContext::SetCardAsRecommended() {
  auto beans = Beans().GetRecommendedPackagingBeans();
  if (beans.empty()) ContextControl::ToastSystemMessage(ScriptLocalization::UI_Roastery_Packaging_Warning::Empty());
  Beans().SetPackagingBeans(std::move(beans));
  DisableFilter();
  Refresh();
}

void BeanPackagingWindowContext::FilterWithFlavor(int flavorIndex) {
  // Marks by comparison, so choosing one flavour clears the mark of another.
  for (auto& row : ExpectFlavors) row->IsFilterActive.Set(row->FlavorIndex == flavorIndex);
  // Replaces all cells with those whose bean has the flavour. Chosen cards stay chosen, since the
  // new cells ask the logic, but the list's count covers only the filtered cards.
  BeanCardListContext.Get()->InitializeList<PackagingBeanCardContext>(
      [=](auto& bean) { return std::ranges::count(bean.Flavors, flavorIndex) > 0; });
}

void BeanPackagingWindowContext::DisableFilter() {
  for (auto& row : ExpectFlavors) row->IsFilterActive.Set(false);
  BeanCardListContext.Get()->InitializeList<PackagingBeanCardContext>();
}

// ---- selling

void BeanPackagingWindowContext::SaleStart() {
  if (!IsIdle()) return;
  auto chosen = std::ssize(Beans().GetPackagingBeans());
  if (chosen == 0) {
    ContextControl::ToastSystemMessage(Warnings::NotSelected());
    return;
  }
  // A full bag needs no question, and a story never waits for one. Only a partly filled bag
  // outside a story goes on to the popup.
  if (chosen == BeanCardLogic::BeanCardSlotCount || IsPlayingStory()) {
    StartBeanPackagingSale();
    return;
  }
  auto answer = ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI_Roastery_Button::Packaging(),
                                                  .Text = Warnings::Blank(),
                                                  .Cancel = ScriptLocalization::UI::Cancel()});
  Listen(answer, [this](bool isConfirmed) {
    if (isConfirmed) StartBeanPackagingSale();
  });
}

void BeanPackagingWindowContext::StartBeanPackagingSale() {
  bool hasStarted = Beans().StartBeanPackagingSale();
  // Refreshes even if the logic refused to start, so the window shows the actual state.
  Refresh();
  if (hasStarted && !IsPlayingStory()) AnnounceSale();
}

void BeanPackagingWindowContext::OpenTimeSkipWindow() {
  if (Beans().GetBeanPackagingStatus() != BeanPackagingStatus::OnSale) return;
  // Runs later, from the other window, so it looks this one up again instead of capturing it, and
  // does nothing if there is none.
  auto refresh = [] {
    if (auto window = ContextOf<BeanPackagingWindowContext>()) window->Refresh();
  };
  ShortCutWindowContext::OpenTimeSkip(SkippableContent::BeanPackaging,
                                      ScriptLocalization::UI_Roastery_Button::Packaging(),
                                      ObjectFactory::GetGameSprite("UI_Packaging"), refresh);
}

void BeanPackagingWindowContext::GetReward() {
  if (Beans().GetBeanPackagingStatus() != BeanPackagingStatus::Done) return;
  // Fetched once and used for both the grant and the popup, so the player is shown exactly what
  // was added.
  auto items = Beans().GetPackagingReward();
  for (auto& item : items) Item::AddItem(item, ItemChangeReason::BeanPackaging);
  ReceiveItemWindowContext::Open(ScriptLocalization::UI_Roastery_Packaging::EndPackaging(), items);
  // Follows the grant, so the window behind the popup already shows the state after the reward.
  Refresh();
  RoasteryManager::Instance()->PlayPackagingGetRewardAnimation();
}

void BeanPackagingWindowContext::PressFlavorInfoButton() {
  TooltipTrigger.Raise(ScriptLocalization::UI_Roastery_Packaging_Description::Flavor());
}

void BeanPackagingWindowContext::PressCloseButton() { UINavigation::Pop(); }
