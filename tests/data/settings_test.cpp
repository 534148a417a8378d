/*
 * Sets the numeric settings of the game to 0, first one at a time and then nearly all together,
 * and lets a late game run to see that no error comes up. AllSettings collects them by reflection,
 * so a new number in a listed sheet is covered without further work.
 */
#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/errors_fail.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {

// Points into the sheets of the shared DataContainer, so writing through it changes the running
// game.
struct Setting {
  void* Sheet;
  const Field* Field;
};

std::vector<Setting> AllSettings() {
  auto data = DataContainer::Instance();
  std::vector<Setting> settings;
  auto add = [&](auto& sheet) {
    for (auto& field : Classes::FieldsOf(typeid(sheet)))
      if (field.Read(&sheet).is_number()) settings.push_back({&sheet, &field});
  };
  add(data->Config);
  add(data->BrewingConfig);
  add(data->RoastConfig);
  add(data->ManagerConfig);
  add(data->MentoringConfig);
  add(data->WorkerInteractionConfig);
  add(data->SuddenQuestConfig);
  add(data->OnboardingQuestRewardConfig);
  for (auto& [cafe, balance] : data->BalanceConfigDict) add(balance);
  return settings;
}

void Set(const Setting& setting, const Json& value) {
  setting.Field->Write(setting.Sheet, value);
  // RoastConfig is initialized again after each write, also when the old value is put back, so it
  // does not keep results from the previous one.
  DataContainer::Instance()->RoastConfig.Initialize();
}

// A setting that is missing in the table is also 0.
TEST(Settings, NoneBreaksTheGameWhenItIs0) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::SeasonalEvent)});
  Saved::CurrentCafe()->AddPrestigeCount();  // opens the cashier's counter
  GameLogic::Cafe().OnPrestigeChanged.Raise(1, 1);
  std::string zero;
  // Reads the name at the moment of the error, so the message shows the setting that is 0 just
  // then.
  ErrorsFail errors([&] { return " with " + zero; });

  for (auto& setting : AllSettings()) {
    zero = setting.Field->Name;
    auto value = setting.Field->Read(setting.Sheet);
    Set(setting, 0);
    // Starting from no tickets makes the count be worked out with the changed setting.
    Saved::Resources()->SetRoasteryTicket(0);
    Saved::Resources()->CalculateRoasteryTicketCount();
    game.RunSeconds(1.25, 0.25);
    // The old value returns before the next round, so one setting at a time is 0.
    Set(setting, value);
  }

  zero = "all";
  for (auto& setting : AllSettings())
    if (setting.Field->Name != "MaxBeanCardTypeCount") Set(setting, 0);  // with 0, the roastery's tutorial cannot go on
  SimulatedPlayer(game).Play(20);
}

}  // namespace
