#pragma once

#include "game/data/tables/story.h"

// Pictures of models, taken when they are first asked for. A face is round, and there is none without a model of its
// own.
Picture PortraitOfManager(int managerIndex);
Picture PortraitOfCat(int catIndex);
Picture PortraitOfSpeaker(DataTable::StorySpeakerType speaker, const std::string& mood);  // of the house
Picture PortraitOfCheeseTruck();
Task<> TakeAllPortraits();  // without moods, one a frame

// What is behind the face of a portrait. It stands on the root of the model.
class PortraitWall : public Component {
 public:
  Rgba Color;
};

// Shows a manager whom the layout names: <image><ManagerFace index="13000"/></image>.
class ManagerFace : public Component {
 public:
  int Index = 0;
  void Started() override;
};
