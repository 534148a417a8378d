/*
 * Prepares the rows of the story tables: lines get a text position that suits their speaker, and a
 * story's reward becomes an optional item. Main story lines inherit the key function of `Story`;
 * cat lines have their own, which builds on it.
 */
#include "game/data/tables/story.h"

namespace DataTable {
static StoryTextAnchor AnchorOf(StorySpeakerType speaker) {
  switch (speaker) {
    case StorySpeakerType::None:
      return StoryTextAnchor::Default;
    case StorySpeakerType::System:
      return StoryTextAnchor::Center;
    case StorySpeakerType::Cat:
      return StoryTextAnchor::Top;
    default:
      // The owner, partner, sister and chat bubbles, and any speaker added later.
      return StoryTextAnchor::Bottom;
  }
}

FIELDS(Story, StoryIndex, SpeakerType, SpeakerIndex, EnteredCatIndex_0, IsCatLeave_0, EnteredCatIndex_1, IsCatLeave_1,
       Event, CameraType, TextAnchor, Delay, Things)
FIELDS(MainStory, ClickGuide, HighlightGuide, IsCheckpoint, CheckpointEvent)
FIELDS(CatStory, CatIndex, LocalKey)
FIELDS(StoryInfo, StoryType, StoryTypeParam, StoryIndex, StoryNumber, LocalKey, CafeId, IsCoreStory, SkinName, Weather,
       IsForceWatch, ForceWatchMinimumCafeId, RewardType_0, RewardAmount_0, RewardIndex_0)
FIELDS(StoryUnlockCondition, StoryType, StoryTypeParam, StoryIndex, CatBookIndex, CafeId, ConditionType,
       ConditionParam_0, ConditionParam_1, After_0, After_1)

int Story::GetKey() {
  // A position set in the table wins. Without a speaker it stays Default.
  if (TextAnchor == StoryTextAnchor::Default) TextAnchor = AnchorOf(SpeakerType);
  return StoryIndex;
}

int CatStory::GetKey() {
  // Called for the text position only; its result, the story index, is not the key here.
  Story::GetKey();
  return LocalKey;
}

StoryType StoryInfo::GetKey() {
  Reward = FilledItem({RewardType_0, RewardAmount_0, RewardIndex_0});
  // Stories of a type share this key; the second key separates them: cat 3, story 200 gives 30200.
  return StoryType;
}
}  // namespace DataTable
