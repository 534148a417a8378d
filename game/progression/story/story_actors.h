#pragma once

#include "game/data/tables/story.h"

// The owner, the partner and the sister come onto the floor when a story lets them speak. Once there is a bar, the
// owner stands behind it, unless a barista does.
namespace StoryActors {

bool IsOfTheHouse(DataTable::StorySpeakerType speaker);
Template ModelOf(DataTable::StorySpeakerType speaker);   // empty for others
SceneObject* Find(DataTable::StorySpeakerType speaker);  // or null
void Enter(DataTable::StorySpeakerType speaker);         // does nothing for others
void Talk(DataTable::StorySpeakerType speaker);
void SetAway(DataTable::StorySpeakerType speaker, bool isAway);  // they may still speak while away
void Leave();                                                    // all of them

}  // namespace StoryActors
