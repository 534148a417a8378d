#pragma once

#include "game/foundation/announced.h"

// What a feature does when a line of a story names the event.
// ANNOUNCE(StoryEvent{"SmartPhoneClose", ClosePhone});
// "Unlock/Interior" runs automatically when a story unlocks that content, "Checkpoint/WorldMap" when an interrupted
// story resumes at a line with that checkpoint.
struct StoryEvent {
  // A list that scrolls to what the story talks about, if its window is open: "Window/Name", as in a GuideSpot.
  struct ListMove {
    std::string List;
    float Offset;
  };

  std::string Name;
  void (*Begin)() = nullptr;
  Task<> (*Finish)() = nullptr;          // runs after that; the line waits for it
  void (*BeginAt)(int stage) = nullptr;  // for names that end with a number, such as "TerrainStage_3"
  std::vector<ListMove> ListMoves = {};  // the line waits for them
  bool IsGift = false;                   // happens only once: an interrupted story resumes after this line

  static const StoryEvent* Find(const std::string& name);  // or null
};
