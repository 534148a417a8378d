#pragma once

#include "game/data/tables/story.h"

class TutorialGuideWindowContext;

// Shows a line of a story: who speaks, with which face, and the text. The story manager drives it.
class StoryWindowContext : public Context {
 public:
  Property<std::string> ChatBoxSpeaker, Message;
  Property<int> MessageMaxVisibleCharacters{-1};
  Property<bool> IsIntroVisible, IsSpeakerBoxVisible, IsChatBoxVisible, IsSystemBoxVisible, IsCatChatBoxVisible;
  Property<bool> IsSkipEnable, IsShowLetterBox, IsNextVisible;
  Property<bool> IsDebug;  // shows the name of the line
  Property<std::string> StoryIndex;
  Property<bool> IsOwnerPortraitVisible, IsPartnerPortraitVisible;
  Property<Picture> OwnerPortraitSprite, PartnerPortraitSprite, MoodSprite;
  Property<std::string> Chapter, ChapterTitleTerm, ChapterMessageTerm;
  Property<vec3> CatBubbleTailAnchoredPosition;
  Property<Rgba> BackgroundColor{{0, 0, 0, 0}};
  Property<DataTable::StoryTextAnchor> StoryTextAnchor;
  Event<> PlayLetterBoxFeedbackTrigger;
  Property<std::shared_ptr<TutorialGuideWindowContext>> Guide;  // drawn below the text

  void Initialize() override;
  void SetStory(DataTable::StoryType type, const DataTable::Story& line, bool isDebug = false);
  void SetIntro(int cafeIndex);
  void SetInvisible();
  void SetLetterBoxShown(DataTable::StoryType type, const DataTable::Story& line);
  void SetEmotion(DataTable::StorySpeakerType speaker, const std::string& emotion);
  void OnClickSkip();

 private:
  void SetSpeaker(const DataTable::Story& line);
  void SetCat(DataTable::StoryType type, const DataTable::Story& line);
};

// Moves its element to where the line wants its text. The default is its own place.
class StoryTextPlace : public Component {
 public:
  DataTable::StoryTextAnchor At{};
  void Changed() override;

 private:
  std::optional<std::pair<float, float>> _ownPlace;
};
