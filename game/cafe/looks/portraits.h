#pragma once

#include "game/data/tables/story.h"

// Pictures of models, taken when first needed. Faces are round. A character without a model has no picture.
Picture PortraitOfManager(int managerIndex);
Picture PortraitOfCat(int catIndex);
Picture PortraitOfSpeaker(DataTable::StorySpeakerType speaker, const std::string& mood);  // such as the owner
Picture PortraitOfCheeseTruck();
Task<> TakeAllPortraits();  // without moods, one per frame

// The colour behind the face in a portrait. The component belongs on the root of the model.
class PortraitWall : public Component {
 public:
  Rgba Color;
};

// Shows the portrait of a manager: <image><ManagerFace index="13000"/></image>.
class ManagerFace : public Component {
 public:
  int Index = 0;
  void Started() override;
};
