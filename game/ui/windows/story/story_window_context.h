#pragma once

#include "game/data/tables/story.h"

// Shows a line of a story: who speaks, with which face, and the text. The story manager drives it.
class StoryWindowContext : public Context {
 public:
  Property<std::string> ChatBoxSpeaker, Message;
  Property<int> MessageMaxVisibleCharacters{-1};
  Property<bool> IsIntroVisible, IsChatBoxVisible, IsSystemBoxVisible, IsSkipEnable, IsShowLetterBox;
  Property<Picture> PortraitSprite;
  Property<std::string> Chapter, ChapterTitleTerm, ChapterMessageTerm;

  void SetStory(DataTable::StoryType type, const DataTable::Story& line);
  void SetIntro(int cafeIndex);
  void SetInvisible();
  void SetEmotion(DataTable::StorySpeakerType speaker, const std::string& emotion);
  void OnClickSkip();
};
