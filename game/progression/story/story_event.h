#pragma once

#include "game/foundation/announced.h"

// What a feature does when a line of a story names the event.
// ANNOUNCE(StoryEvent{"SmartPhoneClose", ClosePhone});
// "Unlock/Interior" comes by itself when a story opens that content, "Checkpoint/WorldMap" when a story that was left
// goes on at a line with that checkpoint.
struct StoryEvent {
  // A list that moves down to what the story tells of, if its window is open: "Window/Name", as in a GuideSpot.
  struct ListMove {
    std::string List;
    float Offset;
  };

  std::string Name;
  void (*Begin)() = nullptr;
  Task<> (*Finish)() = nullptr;          // then; the line waits for it
  void (*BeginAt)(int stage) = nullptr;  // for names that go on with a number, such as "TerrainStage_3"
  std::vector<ListMove> ListMoves = {};  // the line waits for them
  bool IsGift = false;                   // it comes once: who leaves the story goes on behind this line

  static const StoryEvent* Find(const std::string& name);  // or none
};
