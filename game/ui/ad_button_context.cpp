/*
 * Tells the UI whether ads are removed and for how long. AdButtonContext reads this anew whenever
 * its window is shown or focused, and for a temporary removal it updates a countdown every second
 * until the window hides. AdRemovalContext publishes the same state, but only when UpdateStatus is
 * called. The state comes from the buff, the remaining time from a separate timer.
 */
#include "game/ui/ad_button_context.h"

#include "game/foundation/date_time_util.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(AdButtonContext, ButtonTerm, AdRemoveText, IsAdRemoved, OnButtonClicked)
FIELDS(AdRemovalContext, IsAdRemoved, AdRemovalState, Expiration)

namespace {

AdRemovalState CurrentRemoval() {
  auto& buffs = GameLogic::Buff();
  if (!buffs.IsBuffActivatedAndValid(BuffType::RemoveAd)) return AdRemovalState::None;
  return buffs.IsBuffActivatedPermanently(BuffType::RemoveAd) ? AdRemovalState::RemovedPermanently
                                                              : AdRemovalState::RemovedTemporarily;
}

// None if it has run out.
const CountDownTimeModel* RunningTimer() {
  // Null also if there is no such timer, so callers have to test the result.
  auto& timers = Saved::Times()->CountDownTimeModelDict;
  auto timer = timers.Find(TimeDataModel::TimerKey::RemoveAd);
  return timer && !timer->IsTimeUp() ? timer : nullptr;
}

}  // namespace

// _term keeps the original term, because ButtonTerm may change to "Free" and has to be set back
// later.
AdButtonContext::AdButtonContext(std::string buttonTerm, WindowName window, Action onButtonClicked)
    : ButtonTerm(buttonTerm),
      _term(std::move(buttonTerm)),
      _windowName(window),
      _onButtonClicked(std::move(onButtonClicked)) {}

void AdButtonContext::Initialize() {
  FollowWindow(_windowName);
  // A window that is already open is brought up to date at once, rather than at its next showing.
  if (UINavigation::ContainsWindow(_windowName) && IsWindowVisible()) OnShowing();
}

void AdButtonContext::Dispose() {
  _onButtonClicked = {};
  WindowContext::Dispose();
}

void AdButtonContext::OnButtonClicked() {
  if (auto action = _onButtonClicked) action();  // a copy, because the action may dispose this button
}

void AdButtonContext::OnShowing() {
  // OnFocus comes here again while the window is open, and without this a second countdown would
  // run beside the first.
  StopRoutines();
  auto removal = CurrentRemoval();
  SetAdRemoved(removal != AdRemovalState::None);
  if (removal == AdRemovalState::RemovedPermanently) AdRemoveText.Set(ScriptLocalization::UI_Button::Permanent());
  if (removal == AdRemovalState::RemovedTemporarily) EverySecond([this] { OnEverySecond(); });
}

// The player may have removed ads in the shop in the meantime.
void AdButtonContext::OnFocus() { OnShowing(); }

void AdButtonContext::OnHiding() { StopRoutines(); }

void AdButtonContext::OnEverySecond() {
  if (auto timer = RunningTimer())
    AdRemoveText.Set(DateTimeUtil::ToFormattedTime_ddhhmmss(timer->GetRemainSeconds(), ":"));
  else
    SetAdRemoved(false);
}

// Without ads, a button that asks to watch one says "Free" instead.
void AdButtonContext::SetAdRemoved(bool isRemoved) {
  bool asksToWatch = _term == ScriptTerms::UI::Ad_Reward || _term == ScriptTerms::UI_Shortcut_Button::Ad;
  IsAdRemoved.Set(isRemoved);
  ButtonTerm.Set(isRemoved && asksToWatch ? ScriptTerms::UI::Free : _term);
}

void AdRemovalContext::UpdateStatus() {
  auto removal = CurrentRemoval();
  AdRemovalState.Set(removal);
  // The leading colons are needed because the field of the same name hides the enum.
  if (removal == ::AdRemovalState::RemovedTemporarily) {
    auto timer = RunningTimer();
    // The buff may still be valid when its timer is missing or has run out. An empty time is set
    // then.
    Expiration.Set(timer ? timer->EndTime : DateTime());
  }
  IsAdRemoved.Set(removal != ::AdRemovalState::None);
}
