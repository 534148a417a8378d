/*
 * Turns a story line into the properties that the story's window draws. SetStory wipes the boxes
 * of the line before, then shows the system box or lets SetCat or SetSpeaker fill in name, box and
 * portraits. It leaves Message empty and does not touch the letter box: SetLetterBoxShown decides
 * on that by itself, from the line and from whether the box was up before. SetEmotion swaps faces
 * and mood without changing what is visible. StoryTextPlace moves an element to the chosen anchor,
 * or back to where it first stood.
 */
#include "game/ui/windows/story/story_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/data/tables/cat.h"
#include "game/foundation/utilities.h"
#include "game/progression/story/story_manager.h"
#include "game/progression/story/story_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"
#include "texts/Chapter.h"

using DataTable::StorySpeakerType;

FIELDS(StoryWindowContext, ChatBoxSpeaker, Message, MessageMaxVisibleCharacters, IsIntroVisible, IsSpeakerBoxVisible,
       IsChatBoxVisible, IsSystemBoxVisible, IsCatChatBoxVisible, IsSkipEnable, IsShowLetterBox, IsNextVisible, IsDebug,
       StoryIndex, IsOwnerPortraitVisible, IsPartnerPortraitVisible, OwnerPortraitSprite, PartnerPortraitSprite,
       MoodSprite, Chapter, ChapterTitleTerm, ChapterMessageTerm, CatBubbleTailAnchoredPosition, BackgroundColor,
       StoryTextAnchor, PlayLetterBoxFeedbackTrigger, Guide, OnClickSkip)
FIELDS(StoryTextPlace, At)

namespace {
// One of the two names is enough. A name that does not parse counts as no guide, and so does a
// spot without a path, such as a place on the floor, because it has no buttons to cut off.
bool PointsIntoWindow(const DataTable::MainStory& line) {
  return std::ranges::any_of(std::array{line.ClickGuide, line.HighlightGuide}, [](auto& name) {
    auto type = ParseEnum<GuideType>(name);
    auto spot = type ? GuideSpot::Find(*type) : nullptr;
    return spot && !spot->Path.empty();
  });
}

// In Pumpkin's stories the stranger passes for Pumpkin, until the two have met.
std::string NameTermOf(StoryType type, const DataTable::Story& line) {
  // For Pumpkin, key 200011099 still gives "Cat/20001", keys 200011100 to 200011199 give
  // "Cat/20001_NotSure", and from 200011200 on the stranger gets the term of its own index.
  constexpr int firstDoubt = 200011100, lastDoubt = 200011199;
  if (type == StoryType::CatStory && line.SpeakerIndex == CatId::Stranger) {
    auto& own = static_cast<const DataTable::CatStory&>(line);
    if (own.CatIndex == CatId::Pumpkin && own.LocalKey < firstDoubt) return "Cat/20001";
    if (own.CatIndex == CatId::Pumpkin && own.LocalKey <= lastDoubt) return "Cat/20001_NotSure";
  }
  return fmt::format("Cat/{}", line.SpeakerIndex);
}
}  // namespace

void StoryWindowContext::Initialize() { Guide.Set(ContextOf<TutorialGuideWindowContext>()); }

// The type must match the real class of the line: the casts to MainStory and CatStory rely on it
// and check nothing.
void StoryWindowContext::SetStory(StoryType type, const DataTable::Story& line, bool isDebug) {
  // Has to come first. The branches below turn on the box they need but not the others off, so the
  // last line's box would stay up beside the new one. It also ends an intro.
  SetInvisible();
  Message.Set("");
  bool isMain = type == StoryType::MainStory;
  // A system line without text shows no box, and a line whose speaker is None leaves the three
  // boxes hidden.
  if (line.SpeakerType == StorySpeakerType::Cat)
    SetCat(type, line);
  else if (line.SpeakerType == StorySpeakerType::System)
    IsSystemBoxVisible.Set(!StoryText(type, KeyOfLine(type, line)).empty());
  else if (line.SpeakerType != StorySpeakerType::None)
    SetSpeaker(line);
  // A main story darkens the windows below it, unless the line has a guide.
  bool isAlone = UINavigation::Count() < 2;
  // With fewer than two windows open there is nothing below to darken. Then, as in a cat story,
  // the background keeps the transparent color that SetInvisible gave it.
  if (isMain && !isAlone && !static_cast<const DataTable::MainStory&>(line).HasGuide())
    BackgroundColor.Set(Utilities::ColorFromHex("Night", 0.8f));
  StoryTextAnchor.Set(line.TextAnchor);
  StoryIndex.Set(isMain ? fmt::format("MainStory : {}", line.StoryIndex)
                        : fmt::format("CatStory : {} - {}", static_cast<const DataTable::CatStory&>(line).CatIndex,
                                      line.StoryIndex));
  IsDebug.Set(isDebug);
}

void StoryWindowContext::SetSpeaker(const DataTable::Story& line) {
  bool isOwner = line.SpeakerType == StorySpeakerType::Owner;
  ChatBoxSpeaker.Set(Localization::Text("UI/" + EnumName(line.SpeakerType)));
  IsChatBoxVisible.Set(true);
  IsSpeakerBoxVisible.Set(line.SpeakerType != StorySpeakerType::OnlyChatBubble);
  IsOwnerPortraitVisible.Set(isOwner);
  // Reads the speaker box set just above, so the order matters. Owner shows the owner's portrait,
  // OnlyChatBubble shows neither, and any other speaker that comes here shows the partner's.
  IsPartnerPortraitVisible.Set(IsSpeakerBoxVisible.Get() && !isOwner);
  // Starts each line with the emotion None, so that a face from an earlier line does not carry
  // over.
  SetEmotion(line.SpeakerType, "None");
}

// The bubble points at the cat that speaks. A cat without a seat speaks from the street on the right.
void StoryWindowContext::SetCat(StoryType type, const DataTable::Story& line) {
  constexpr float besideMiddle = 200, street = 390;
  ChatBoxSpeaker.Set(Localization::Text(NameTermOf(type, line)));
  IsCatChatBoxVisible.Set(true);
  // Without a cafe scene the name and the box still appear, and the tail stays where it was.
  if (!CafeSceneManager::HasInstance()) return;
  auto cafe = CafeSceneManager::Instance();
  auto speaker = cafe->GetSpecialCat(line.SpeakerIndex);
  // If either of the two seats is empty, a seated speaker gets x 0. If both are taken, the cat in
  // SpecialCats[0] gets -200 and the other one 200. A speaker that is not found gets 390, however
  // many seats are taken.
  bool isAlone = !cafe->SpecialCats[0] || !cafe->SpecialCats[1];
  auto tail = CatBubbleTailAnchoredPosition.Get();
  if (!speaker)
    tail.x = street;
  else
    tail.x = isAlone ? 0 : speaker == cafe->SpecialCats[0].Get() ? -besideMiddle : besideMiddle;
  CatBubbleTailAnchoredPosition.Set(tail);
}

// Index 0 is the prologue; other cafes show their number. Index 2 uses "Chapter/Chapter_Title_2"
// for the title and "Chapter/Chapter_2" for the message. Skipping stays off afterwards, as neither
// SetStory nor SetInvisible turns it on again.
void StoryWindowContext::SetIntro(int cafeIndex) {
  SetInvisible();
  IsSkipEnable.Set(false);  // a skip would count for the story after it
  IsIntroVisible.Set(true);
  Chapter.Set(cafeIndex == 0 ? ScriptLocalization::Chapter::Prologue()
                             : WithValue(ScriptLocalization::Chapter::ChapterNumber(), cafeIndex));
  ChapterTitleTerm.Set(fmt::format("Chapter/Chapter_Title_{}", cafeIndex));
  ChapterMessageTerm.Set(fmt::format("Chapter/Chapter_{}", cafeIndex));
}

// Leaves the speaker box and the portraits alone, since SetSpeaker sets them for each of its
// lines, and the letter box too, since SetLetterBoxShown needs its last state.
void StoryWindowContext::SetInvisible() {
  for (auto box :
       {&IsIntroVisible, &IsChatBoxVisible, &IsSystemBoxVisible, &IsCatChatBoxVisible, &IsNextVisible, &IsDebug})
    box->Set(false);
  BackgroundColor.Set({0, 0, 0, 0});
}

// The letter box is hidden if it would cut off the buttons that a guide points at.
void StoryWindowContext::SetLetterBoxShown(StoryType type, const DataTable::Story& line) {
  // Must be read before the new value is set: the effect plays when the letter box appears, not
  // again for each line while it stays.
  bool wasShown = IsShowLetterBox.Get();
  bool isAboutWindow = type == StoryType::MainStory && PointsIntoWindow(static_cast<const DataTable::MainStory&>(line));
  // Depends on the order of the enum: speaker types declared after System get the letter box, so
  // moving an entry changes which lines have it.
  IsShowLetterBox.Set(line.SpeakerType > StorySpeakerType::System && !isAboutWindow);
  if (IsShowLetterBox.Get() && !wasShown) PlayLetterBoxFeedbackTrigger.Raise();
}

// Whoever is not the owner shares the partner's portrait. The mood picture is shared by both
// sides, so the last call decides it.
void StoryWindowContext::SetEmotion(StorySpeakerType speaker, const std::string& emotion) {
  auto& portrait = speaker == StorySpeakerType::Owner ? OwnerPortraitSprite : PartnerPortraitSprite;
  portrait.Set(ObjectFactory::GetPortrait(EnumName(speaker), emotion));
  MoodSprite.Set(ObjectFactory::GetPortrait("Mood", emotion));
}
void StoryWindowContext::OnClickSkip() { StoryManager::Instance()->SkipStory(); }

void StoryTextPlace::Changed() {
  static const std::map<DataTable::StoryTextAnchor, std::pair<float, float>> places = {
      {DataTable::StoryTextAnchor::Top, {1, -345}},
      {DataTable::StoryTextAnchor::Center, {0.5f, 0}},
      {DataTable::StoryTextAnchor::Bottom, {0, 400}}};
  auto panel = Object().Get<Panel>();
  if (!panel) return;
  // Taken once, before the first move. Read later, it would give the place of an earlier line
  // instead of the element's own.
  if (!_ownPlace) _ownPlace = {panel->Anchor.y, panel->Offset.y};
  auto wanted = places.find(At);
  auto [anchor, offset] = wanted == places.end() ? *_ownPlace : wanted->second;
  // Both vertical anchors get the same value. Just y was remembered, so the own place comes back
  // exactly if the two were equal at the start.
  panel->Anchor.y = panel->Anchor.w = anchor;
  panel->Offset.y = offset;
}
