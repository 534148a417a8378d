#pragma once

#include "game/data/items/item.h"
#include "game/data/tables/story.h"

// What testers can do to the game. Each struct is a page of the overlay, which shows the members in its FIELDS line:
// values as fields, methods as buttons.
namespace DebugCategory {

struct Assets {
  ::ItemType ItemType{};
  int Amount = 0;
  int Index = 0;  // for coins, the exponent

  void InfinityCoin();
  void InfinityMouseCoin();
  void InfinityGem();  // gives cash
  void AddItem();
  void SubtractItem();
};

struct MainQuest {
  int MainQuestIndex = 0;

  void ForceCompleteMainQuest();
  void ForceStartMainQuest();
};

struct Story {
  DataTable::StoryType StoryType{};
  int StoryTypeParam = 0;
  int StoryIndex = 0;

  void PlayStory();
  void CompleteCurrentCafeMainStory();  // and restarts the game
};

struct Cafe {
  int CafeId = 0;

  void MoveCafe();
};

struct InGame {
  float GameSpeed = 0;  // 0 stops the game

  void SetGameSpeed();
};

struct Time {
  int SpendTimeSec = 0;

  void SpendTime();
};

struct SaveData {
  void LocalSave();
};

struct Reset {
  int ResetCafeId = 0;

  void ResetCafe() {}
  void ResetDaily();  // the new day begins within a second
};

}  // namespace DebugCategory

struct DebugOptions : DebugCategory::Assets,
                      DebugCategory::MainQuest,
                      DebugCategory::Story,
                      DebugCategory::Cafe,
                      DebugCategory::InGame,
                      DebugCategory::Time,
                      DebugCategory::SaveData,
                      DebugCategory::Reset {
  Event<std::string> OnPropertyChanged;  // for an option that changes on its own, so that the overlay refreshes it

  static DebugOptions& Current();  // its values survive a soft restart
};
