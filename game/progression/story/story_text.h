#pragma once

#include "game/data/tables/story.h"

// The text of a line as it is shown: without the commands of stories, such as <pause=1>, but with its markup.
std::string WithoutStoryCommands(const std::string& text);

int KeyOfLine(DataTable::StoryType type, const DataTable::Story& line);
std::string StoryText(DataTable::StoryType type, int lineKey);  // with its commands
