#pragma once

#include "game/data/tables/mastery.h"
#include "game/ui/window_context.h"

class CountDownTimeModel;

// The texts about a mastery.
namespace MasteryText {
std::string Title(int masteryIndex);
std::string Ability(const DataTable::Mastery& level);
std::string Amount(const DataTable::Mastery& level);  // of the ability
std::string Effect(const DataTable::Mastery& level);  // both in a line
std::string Wanted(int masteryIndex, int level);      // shown on a place that it opens
}  // namespace MasteryText

// Base of both mastery windows: they show the one upgrade that may be running.
class MasteryUpgradeContext : public WindowContext {
 public:
  Property<std::string> UpgradingTime;
  Property<float> UpgradingSliderValue;

  static CountDownTimeModel* UpgradeTimer();  // or none. When it has run out, it stays until the level was seen
  static int UpgradingMasteryIndex();         // 0: none

 protected:
  static bool CheckUpgradeComplete();  // shows the new level if an upgrade has ended elsewhere
  static void RemoveUpgradeTimer();
  static void OfferTimeSkip(int masteryIndex);
  void OnUpgradeTimerTextUpdate();

  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }

 private:
  Routine _clock;
};
