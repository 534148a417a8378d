/*
 * Runs the window of daily rewards, streak and stamps, with GameLogic::Attendance as the source of
 * their state. The work has three steps that must keep their order: make the reward contexts, fill
 * them with Refresh, then move the bars with RefreshBars. OnShowing does the first two and OnShown
 * the last, while OnNewDay does all three if the window is visible. A claim goes to the logic
 * first, and the window then reads the new state back.
 */
#include "game/ui/windows/attendance/attendance_window_context.h"

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/share.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/attendance_data_model.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/UI.h"

FIELDS(AttendanceWindowContext, ResourceItemCells, PairedRewardItemContexts, DayText, PaidPassProductPriceString,
       HasGrantableReward, IsPaidUser, UpdateAttendanceRewardProgressbarTrigger, RefreshScrollPositionTrigger,
       ConsecutiveAttendanceCompletionRewardItemContext, ConsecutiveAttendanceCountOfThisTerm,
       ConsecutiveAttendanceCompletionCount, HasGrantableRewardForConsecutiveAttendance,
       UpdateConsecutiveAttendanceRewardProgressbarTrigger, Stamps, StampRewards,
       ConsecutiveAttendanceStampCountOfThisTerm, IsStampViewActive, HasGrantableRewardForConsecutiveAttendanceStamp,
       PressCloseButton, PressOpenStampViewButton, PressReceiveRewardForConsecutiveAttendanceStampCompletionButton,
       PressPurchaseAttendanceProduct)

namespace {
// A manager is revealed as soon as it is granted, above the window that shows the other rewards.
GrantResult ShowAndGrantAllRewards() {
  // Asked before the grant, which can use up what the answer depends on. The window gets its items
  // only afterwards, when the result is known.
  bool hasItems = GameLogic::Attendance().HasItemsToShow();
  if (hasItems) UINavigation::Push(WindowName::ReceiveItem);
  auto result = GameLogic::Attendance().GrantAllRewards();
  if (hasItems)
    ContextOf<ReceiveItemWindowContext>()->SetReceiveItems(ScriptLocalization::UI_ReceiveItem_Title::Attendance(),
                                                           result.Items);
  return result;
}

void Collect(const GrantResult& result) {
  for (auto& item : result.Items) CollectEffect::ExecuteEffect(item);
}
}  // namespace

void AttendanceWindowContext::Initialize() {
  AddCounters(ResourceItemCells, WindowName::Attendance, MainCurrencies);
  Listen(GameLogic::Attendance().OnUpdated, &AttendanceWindowContext::OnNewDay);
}

void AttendanceWindowContext::Dispose() {
  ClearRewardItemContexts();
  DisposeAll(ResourceItemCells);
  WindowContext::Dispose();
}

void AttendanceWindowContext::OnShowing() {
  MakeRewardItemContexts();
  // Each showing starts with the days, even if the stamps were open last time.
  IsStampViewActive.Set(false);
  auto price = GameLogic::Shop().GetLocalizedPrice(ProductId::AttendanceUpgrade);
  // An empty price is not passed on, so the last known one stays visible.
  if (!price.empty()) PaidPassProductPriceString.Set(price);
  Refresh();
}

void AttendanceWindowContext::OnShown() {
  WelcomeBack();
  // Bars and scrolling are started by events rather than kept as properties, so they wait until
  // the window is shown.
  RefreshBars();
  RefreshScrollPositionTrigger.Raise(CalculateRewardableCellIndex());
}

void AttendanceWindowContext::WelcomeBack() {
  // The reward is granted as an argument, so it is already given when the window that names it
  // opens.
  if (GameLogic::Attendance().IsReturnUser())
    ReceiveItemWindowContext::Open(ScriptLocalization::UI_ReceiveItem_Title::Storage(),
                                   GameLogic::Attendance().GrantRewardForReturnUser());
}

// The cells of an old card must not outlive it.
void AttendanceWindowContext::OnNewDay() {
  MakeRewardItemContexts();
  // A hidden window only gets new contexts. The next OnShowing makes them again and fills them.
  if (!IsWindowVisible()) return;
  WelcomeBack();
  Refresh();
  RefreshBars();
}

// ---- what it shows

void AttendanceWindowContext::MakeRewardItemContexts() {
  ClearRewardItemContexts();
  auto run = Make<RewardItemContext>("run", &GameLogic::Attendance().ConsecutiveAttendanceCompletionReward());
  Listen(run->OnSelected, &AttendanceWindowContext::OnRewardSelected);
  ConsecutiveAttendanceCompletionRewardItemContext.Set(run);
  for (auto model : GameLogic::Attendance().Rewards()) {
    auto pair = Make<PairedRewardItemContext>(*model);
    // Both sides of a pair and the streak report to one handler, which tells the streak apart by
    // its pointer.
    Listen(pair->ItemA.Get()->OnSelected, &AttendanceWindowContext::OnRewardSelected);
    Listen(pair->ItemB.Get()->OnSelected, &AttendanceWindowContext::OnRewardSelected);
    PairedRewardItemContexts.Add(pair);
  }
}

void AttendanceWindowContext::ClearRewardItemContexts() {
  // Disposed while the property still holds it; the null then keeps the old context from being
  // used again.
  DisposePart(ConsecutiveAttendanceCompletionRewardItemContext);
  ConsecutiveAttendanceCompletionRewardItemContext.Set(nullptr);
  DisposeAll(PairedRewardItemContexts);
}

void AttendanceWindowContext::Refresh() {
  auto& attendance = GameLogic::Attendance();
  // The logic counts days from 0 and the card from 1, so a CurDaySinceStarted of 2 makes today 3.
  int today = attendance.CurDaySinceStarted() + 1, days = attendance.RewardDaysCount();
  CurrentDayNum.Set(attendance.CurDaySinceStarted());
  // The text stops at the last day: with 7 days and today at 10 it reads "7 / 7".
  DayText.Set(fmt::format("{} / {}", std::min(today, days), days));
  HasGrantableReward.Set(attendance.HasGrantableReward());
  IsPaidUser.Set(attendance.IsPaidAttendancePurchased());
  for (auto& pair : PairedRewardItemContexts) {
    pair->Refresh();
    // With today at 3, the pairs with an Index up to 3 are marked and later ones are not.
    pair->IsNotificationActive.Set(today >= pair->Index.Get());
  }

  ConsecutiveAttendanceCountOfThisTerm.Set(attendance.ConsecutiveAttendanceCountOfThisTerm());
  ConsecutiveAttendanceCompletionCount.Set(attendance.ConsecutiveAttendanceCompletionCount());
  HasGrantableRewardForConsecutiveAttendance.Set(attendance.HasGrantableRewardForConsecutiveAttendanceCompletion());
  // The streak context is null until MakeRewardItemContexts has run, so Refresh must not come
  // before it.
  ConsecutiveAttendanceCompletionRewardItemContext.Get()->Refresh();
  RefreshStamps();
}

void AttendanceWindowContext::RefreshStamps() {
  auto& attendance = GameLogic::Attendance();
  int stamps = attendance.ConsecutiveAttendanceStampCountOfThisTerm();
  ConsecutiveAttendanceStampCountOfThisTerm.Set(stamps);
  HasGrantableRewardForConsecutiveAttendanceStamp.Set(
      attendance.HasGrantableRewardForConsecutiveAttendanceStampCompletion());
  DisposeAll(Stamps);
  // With 3 stamps, places 0, 1 and 2 are true and the rest false.
  for (int place = 0; place < AttendanceDataModel::ConsecutiveAttendanceStampMaxCountPerTerm; place++)
    Stamps.Add(Make<BoolContext>(place < stamps));
  DisposeAll(StampRewards);
  for (auto& item : attendance.GetRewardsForConsecutiveAttendanceStampCompletion())
    StampRewards.Add(Make<ItemCellContext>(item));
}

void AttendanceWindowContext::RefreshBars() {
  constexpr std::array marks{0.f, 0.282f, 0.652f, 1.f};  // where the layout has the days of a run
  // Reads CurrentDayNum, which Refresh sets, so Refresh has to run first. A CurrentDayNum of 2
  // with 7 days gives the share of 3 in 7.
  UpdateAttendanceRewardProgressbarTrigger.Raise(
      ShareOf(CurrentDayNum.Get() + 1, GameLogic::Attendance().RewardDaysCount()));
  // The clamp keeps the index inside the array: a count of 2 gives 0.652, and a count of 5 is cut
  // to 3 and gives 1.
  UpdateConsecutiveAttendanceRewardProgressbarTrigger.Raise(
      marks[std::clamp<int>(ConsecutiveAttendanceCountOfThisTerm.Get(), 0, marks.size() - 1)]);
}

// Far enough to show the last day that can be claimed.
int AttendanceWindowContext::CalculateRewardableCellIndex() const {
  int day = 0;
  // The last claimable pair wins, because each one overwrites the day before it. Days 3 and 4 are
  // returned as they are, 5 to 7 all become 7, and other results, such as 2 or nothing claimable,
  // become 0.
  for (auto& pair : PairedRewardItemContexts.All())
    if (pair->IsGrantable.Get()) day = pair->Index.Get();
  if (day == 3 || day == 4) return day;
  return day >= 5 && day <= 7 ? 7 : 0;
}

// ---- commands

void AttendanceWindowContext::OnRewardSelected(RewardItemContext* reward, ItemCellContext* cell) {
  if (reward->IsGranted.Get()) return;
  if (!reward->IsGrantable.Get()) {
    // A tap can come without a cell; the first item then stands in for it, if there is one. A
    // reward that can't be claimed yet only shows a name.
    if (!cell && reward->ItemCellContexts.Count() > 0) cell = reward->ItemCellContexts[0].get();
    if (cell) cell->InvokeRewardName();
    return;
  }
  // Compared before the grant, and reward is not used after it, since an OnUpdated during the
  // grant would replace the contexts. A tap on a day claims all the days together, while the
  // streak claims only its own reward.
  bool isRun = reward == ConsecutiveAttendanceCompletionRewardItemContext.Get().get();
  auto result =
      isRun ? GameLogic::Attendance().GrantRewardForConsecutiveAttendanceCompletion() : ShowAndGrantAllRewards();
  if (!result.IsSuccess) Log::Error("[Attendance] {}", result.Message);
  // Only the streak needs the effect here, because the days show their items in the ReceiveItem
  // window.
  if (isRun) Collect(result);
  Refresh();
  RefreshBars();
}

void AttendanceWindowContext::PressReceiveRewardForConsecutiveAttendanceStampCompletionButton() {
  auto result = GameLogic::Attendance().GrantRewardForConsecutiveAttendanceStampCompletion();
  if (result.IsSuccess) {
    Collect(result);
    // The bars are left alone, as they show days and streak but no stamps.
    Refresh();
    return;
  }
  ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Attendance_SpecialReward_LoyaltyCard::Warning);
  Log::Warning("[Attendance] {}", result.Message);
}

void AttendanceWindowContext::PressCloseButton() {
  // While the stamps are open, closing leads back to the days, so leaving the window takes a
  // second press.
  if (IsStampViewActive.Get())
    IsStampViewActive.Set(false);
  else
    UINavigation::Pop();
}

void AttendanceWindowContext::PressPurchaseAttendanceProduct() {
  if (!ContextControl::CheckShopOpen()) return;
  // The card is taken off first, so it doesn't lie below the product that opens.
  UINavigation::Pop();
  ShopDetailWindowContext::Open(ProductId::AttendanceUpgrade);
}
