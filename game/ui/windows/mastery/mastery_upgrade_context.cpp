/*
 * Builds the texts of masteries and handles the one upgrade timer that they share in the save.
 * While a window is shown, a clock brings the time left and the slider up to date each second. The
 * clock doesn't finish an upgrade: a window has to call CheckUpgradeComplete, which removes the
 * executed timer and opens the level-up window.
 */
#include "game/ui/windows/mastery/mastery_upgrade_context.h"

#include "game/app/assets/pictures.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "texts/UI.h"

std::string MasteryText::Title(int masteryIndex) {
  return Localization::Text(fmt::format("UI/Mastery/Category/{}/Title", masteryIndex));
}

std::string MasteryText::Ability(const DataTable::Mastery& level) {
  return WithValue(Localization::Text(fmt::format("UI/Mastery/Category/{}/Ability", level.Index)), level.Param2);
}

std::string MasteryText::Amount(const DataTable::Mastery& level) {
  return Localization::Fill(
      Localization::Text(level.CountLocalKey),
      {{LocalizeParams::Value, std::to_string(level.Param0)}, {LocalizeParams::Value1, std::to_string(level.Param1)}});
}

std::string MasteryText::Effect(const DataTable::Mastery& level) {
  // The color tag stays open, so text appended to this would take the colour too.
  return Ability(level) + " : <color=#4bae4f>" + Amount(level);
}

std::string MasteryText::Wanted(int masteryIndex, int level) {
  return Localization::Fill(
      ScriptLocalization::UI_Manager_Placement::Warning_Mastery(),
      {{LocalizeParams::Mastery, Title(masteryIndex)}, {LocalizeParams::Value, std::to_string(level)}});
}

CountDownTimeModel* MasteryUpgradeContext::UpgradeTimer() {
  // Null when no mastery is being upgraded. The pointer must not be used after RemoveUpgradeTimer.
  return Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::MasteryUpgrade);
}

int MasteryUpgradeContext::UpgradingMasteryIndex() {
  auto timer = UpgradeTimer();
  return timer ? timer->IntParams.at(0) : 0;
}

bool MasteryUpgradeContext::CheckUpgradeComplete() {
  auto timer = UpgradeTimer();
  // Waits for the timer to be executed; time that has run out is not enough.
  if (!timer || !timer->IsExecuted) return false;
  // Copied out before the timer is removed, because the level-up window needs both numbers
  // afterwards.
  int mastery = timer->IntParams.at(0), levelBefore = timer->IntParams.at(1);
  RemoveUpgradeTimer();
  LevelUpWindowContext::OpenMastery(mastery, levelBefore);
  return true;
}

void MasteryUpgradeContext::RemoveUpgradeTimer() {
  Saved::Times()->RemoveCountDownTimer(TimeDataModel::TimerKey::MasteryUpgrade);
}

void MasteryUpgradeContext::OfferTimeSkip(int masteryIndex) {
  ShortCutWindowContext::OpenTimeSkip(SkippableContent::Mastery, MasteryText::Title(masteryIndex),
                                      ObjectFactory::GetMasterySprite(masteryIndex));
}

void MasteryUpgradeContext::OnShowing() {
  // Without this, a second showing would leave two clocks running.
  StopRoutine(_clock);
  _clock = EverySecond([this] { OnUpgradeTimerTextUpdate(); });
}

void MasteryUpgradeContext::OnUpgradeTimerTextUpdate() {
  auto timer = UpgradeTimer();
  if (!timer) return;
  UpgradingTime.Set(timer->GetTimerText());
  // Once the time is up the slider is held at exactly 1, whatever the timer would compute.
  UpgradingSliderValue.Set(timer->IsTimeUp() ? 1 : timer->GetSliderValue());
}
