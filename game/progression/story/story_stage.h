#pragma once

#include "game/data/tables/story.h"

// What a story shows besides its speakers: its weather, and the things that it talks about. All of it disappears when
// the story ends.
namespace StoryStage {

void Begin(const DataTable::StoryInfo& story);
void End();

// Names, separated by spaces; "-Letter" removes one. Lower-case names, such as "moustache", are parts that the cats
// wear. The others are objects of models/story_things.xml. "-Partner" hides the partner until "Partner".
void Show(const std::string& things);

std::vector<std::string> Clothes();  // what the cats of the story wear now

}  // namespace StoryStage
