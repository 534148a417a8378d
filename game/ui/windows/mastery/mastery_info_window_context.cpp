/*
 * Shows one mastery with its next level and lets the player start, stop or speed up the upgrade.
 * Open stores the index before it pushes the window, and on focus a finished upgrade is settled
 * before everything is read anew from the save. Upgrade takes the price and then adds a countdown
 * timer that names the mastery and its present level. That timer is shared by all masteries, so
 * one running upgrade blocks the others.
 */
#include "game/ui/windows/mastery/mastery_info_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/share.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(MasteryInfoWindowContext, Name, Level, BeforeDescription, AfterDescription, IconSprite, Condition,
       ConditionCount, ConditionSliderValue, UpgradeCost, UpgradeDuration, UpgradingTitle, UpgradingTime,
       UpgradingSliderValue, IsUpgradable, IsUpgrading, IsMaxLevel, Upgrade, StopUpgrade, SkipTime, OnClickClose)

namespace {

Item CostOf(const DataTable::Mastery& level) { return Item(ItemType::Cash, level.LevelUpCost); }

int SecondsOf(const DataTable::Mastery& level) {
  auto share = SkillManager::Instance()->GetOverallSkillValue(SkillType::ReduceMasteryUpgradeTime);
  // The table time is multiplied by 60 to get seconds: 30 with a share of 0.8 gives 1440. A
  // negative share counts as 0, so the end can't lie before the start.
  return static_cast<int>(std::max(share, 0.) * (level.LevelUpTime * 60));
}

// Masteries that need the same practice come one after the other, and only the first one has the text.
std::string MissionOf(int masteryIndex) {
  auto text = [](int index) { return Localization::Text(fmt::format("UI/Mastery/Category/{}/Mission", index)); };
  auto own = text(masteryIndex);
  // Looks back one step only: without a text of its own, mastery 12 takes that of 11, even if that
  // is empty too.
  return own.empty() ? text(masteryIndex - 1) : own;
}
}  // namespace

void MasteryInfoWindowContext::Open(int masteryIndex) {
  ContextOf<MasteryInfoWindowContext>()->SetMasteryInfo(masteryIndex);
  UINavigation::Push(WindowName::MasteryInfo);
}

void MasteryInfoWindowContext::SetMasteryInfo(int masteryIndex) {
  _masteryIndex = masteryIndex;
  IconSprite.Set(ObjectFactory::GetMasterySprite(masteryIndex));
}

void MasteryInfoWindowContext::OnFocus() {
  // Removes the timer of a finished upgrade first, so that Refresh no longer sees it as running.
  CheckUpgradeComplete();
  Refresh();
}

void MasteryInfoWindowContext::Refresh() {
  if (_masteryIndex == 0) return;
  auto& levels = DataContainer::Instance()->MasteryDict.at(_masteryIndex);
  auto& level = *Saved::Masteries()->GetMasteryData(_masteryIndex);
  auto mastery = Saved::Masteries()->MasteryModelDict.Find(_masteryIndex);
  Name.Set(MasteryText::Title(_masteryIndex));
  Level.Set(LevelTextOf(level.Level));
  BeforeDescription.Set(MasteryText::Effect(level));
  // Relies on levels numbered from 1 without gaps: with 5 rows, level 5 is the last.
  IsMaxLevel.Set(level.Level >= std::ssize(levels));
  // Without a timer the index is 0, which can't match here because 0 has returned above.
  IsUpgrading.Set(UpgradingMasteryIndex() == _masteryIndex);
  // A mastery without a saved model has no practice yet and can't be upgraded.
  IsUpgradable.Set(!UpgradeTimer() && mastery && mastery->IsLevelUpAvailable());
  // The last level has no row after it, so the lookup of the next level below must not be reached.
  if (IsMaxLevel.Get()) return;
  AfterDescription.Set(MasteryText::Effect(levels.at(level.Level + 1)));
  UpgradingTitle.Set(WithValue(ScriptLocalization::UI_Mastery_DetailUI::Process(), level.Level + 1));
  // Sets the time at once instead of leaving the old text until the next tick of the clock.
  OnUpgradeTimerTextUpdate();
  RefreshCondition(level);
}

void MasteryInfoWindowContext::RefreshCondition(const DataTable::Mastery& level) {
  auto mastery = Saved::Masteries()->MasteryModelDict.Find(_masteryIndex);
  int practice = mastery ? mastery->Exp : 0;
  Condition.Set("<sprite=\"BulletPoint\" index=0 color=#000000> " +
                WithValue(MissionOf(_masteryIndex), level.LevelUpCondition));
  ConditionCount.Set(fmt::format("{}/{}", practice, level.LevelUpCondition));
  // Keeps the whole at 1 or more, even for a level that asks for no practice.
  ConditionSliderValue.Set(ShareOf(practice, std::max(1, level.LevelUpCondition)));
  UpgradeCost.Set(CostOf(level).ToWithIconString(true));
  UpgradeDuration.Set(CountDownTimeModel::GetTimerTextFromSec(SecondsOf(level)));
}

void MasteryInfoWindowContext::Upgrade() {
  // The timer or the practice may have changed since the last refresh, and the checks below read
  // the flags that it sets.
  Refresh();
  if (_masteryIndex == 0 || IsMaxLevel.Get()) return;
  if (!IsUpgradable.Get()) {
    // A running upgrade is named first as the reason, even if practice is lacking as well.
    ContextControl::ToastSystemMessageAsTerm(UpgradeTimer() ? ScriptTerms::UI_Mastery::Warning0
                                                            : ScriptTerms::UI_Mastery::Warning2);
    return;
  }
  auto& level = *Saved::Masteries()->GetMasteryData(_masteryIndex);
  // Comes after all other checks, so nothing is paid for an upgrade that can't start. If the
  // payment fails, no timer is added.
  if (!ContextControl::TryPay(CostOf(level), ItemChangeReason::Mastery)) return;
  auto now = ServerClock::DateTimeUtcNow();
  // The order of the two numbers matters: UpgradingMasteryIndex reads the mastery at 0, and
  // CheckUpgradeComplete reads the level before the upgrade at 1.
  Saved::Times()->AddCountDownTimer(TimeDataModel::TimerKey::MasteryUpgrade, now,
                                    now + std::chrono::seconds(SecondsOf(level)), {_masteryIndex, level.Level});
  Refresh();
}

// The price is not refunded.
void MasteryInfoWindowContext::StopUpgrade() {
  if (!IsUpgrading.Get()) return;
  Listen(ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::Backend::Warning(),
                                           .Text = ScriptLocalization::UI_Mastery::Warning1(),
                                           .Cancel = ScriptLocalization::UI::Cancel()}),
         [this, mastery = _masteryIndex](bool isConfirmed) {
           // The upgrade may have finished or given way to another while the popup was open, so it
           // is checked again against the mastery noted at the click. A match also means that
           // there is a timer, as the index would be 0 without one.
           if (!isConfirmed || UpgradingMasteryIndex() != mastery || UpgradeTimer()->IsExecuted) return;
           RemoveUpgradeTimer();
           Refresh();
         });
}

void MasteryInfoWindowContext::SkipTime() {
  if (IsUpgrading.Get()) OfferTimeSkip(_masteryIndex);
}
