#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"

// A main story that a test writes for the current cafe. Its lines have no texts.
class OwnStory {
 public:
  static constexpr int FirstFree = 9000;
  const int Index;

  // Replaces an earlier story with that index.
  explicit OwnStory(int index = FirstFree) : Index(index), _next(index) {
    auto data = DataContainer::Instance();
    auto& info = data->StoryInfoDict[StoryType::MainStory][index];
    info.StoryIndex = info.LocalKey = index;
    info.CafeId = SceneControl::CurrentCafeIndex();
    for (int line = index; data->MainStoryDict.contains(line); line++) data->MainStoryDict.erase(line);
  }

  DataTable::MainStory& AddLine(const DataTable::MainStory& like = {}) {
    auto& line = DataContainer::Instance()->MainStoryDict[_next] = like;
    line.StoryIndex = _next++;
    line.SpeakerType = DataTable::StorySpeakerType::Partner;
    return line;
  }
  int LineCount() const { return _next - Index; }

 private:
  int _next;
};
