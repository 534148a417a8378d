#include "game/ui/windows/story/story_window_context.h"

#include "game/cafe/object_factory.h"
#include "game/progression/story_manager.h"

using DataTable::StorySpeakerType;

FIELDS(StoryWindowContext, ChatBoxSpeaker, Message, MessageMaxVisibleCharacters, IsIntroVisible, IsChatBoxVisible,
       IsSystemBoxVisible, IsSkipEnable, IsShowLetterBox, PortraitSprite, Chapter, ChapterTitleTerm, ChapterMessageTerm,
       OnClickSkip)

void StoryWindowContext::SetStory(DataTable::StoryType, const DataTable::Story& line) {
  IsIntroVisible.Set(false);
  Message.Set("");
  bool isSystem = line.SpeakerType == StorySpeakerType::System;
  IsSystemBoxVisible.Set(isSystem);
  IsChatBoxVisible.Set(!isSystem && line.SpeakerType != StorySpeakerType::None);
  IsShowLetterBox.Set(IsChatBoxVisible.Get());
  if (line.SpeakerType == StorySpeakerType::Cat) {
    ChatBoxSpeaker.Set(Localization::Text(fmt::format("Cat/{}", line.SpeakerIndex)));
    PortraitSprite.Set(ObjectFactory::GetCatBookProfile(line.SpeakerIndex, 0));
  } else if (IsChatBoxVisible.Get()) {
    ChatBoxSpeaker.Set(Localization::Text("UI/" + EnumName(line.SpeakerType)));
    SetEmotion(line.SpeakerType, "None");
  }
}

void StoryWindowContext::SetIntro(int cafeIndex) {
  SetInvisible();
  IsIntroVisible.Set(true);
  Chapter.Set(cafeIndex == 0 ? Localization::Text("Chapter/Prologue")
                             : Localization::Fill(Localization::Text("Chapter/ChapterNumber"),
                                                  {{"VALUE", std::to_string(cafeIndex)}}));
  ChapterTitleTerm.Set(fmt::format("Chapter/Chapter_Title_{}", cafeIndex));
  ChapterMessageTerm.Set(fmt::format("Chapter/Chapter_{}", cafeIndex));
}

void StoryWindowContext::SetInvisible() {
  IsIntroVisible.Set(false);
  IsChatBoxVisible.Set(false);
  IsSystemBoxVisible.Set(false);
}

void StoryWindowContext::SetEmotion(StorySpeakerType speaker, const std::string& emotion) {
  PortraitSprite.Set(ObjectFactory::GetPortrait(EnumName(speaker), emotion));
}
void StoryWindowContext::OnClickSkip() { StoryManager::Instance()->SkipStory(); }
