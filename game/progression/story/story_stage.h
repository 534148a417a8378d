#pragma once

#include "game/data/tables/story.h"

// What can be seen of a story beside those who speak: its weather, and the things that it tells of. All of it goes with
// the story's end.
namespace StoryStage {

void Begin(const DataTable::StoryInfo& story);
void End();

// Names, separated by spaces; "-Letter" takes one away. A cat wears its parts with that tag ("moustache"); other things
// begin with a capital and are objects of models/story_things.xml. "-Partner" is out for a moment, until "Partner".
void Show(const std::string& things);

std::vector<std::string> Clothes();  // what the cats of the story wear now

}  // namespace StoryStage
