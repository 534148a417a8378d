/*
 * Plays a story as one coroutine that goes from line to line. PlayLines opens the story window and
 * fetches lines by rising key; for each one PlayLine sets the camera and the cats, runs the event,
 * shows the text and waits for a tap. After the last line End restores the windows and the camera.
 * Two flags steer the course: _isPaused holds the story before the next line, and _isSkipping
 * passes over lines until one that must be seen.
 */
#include "game/app/scenes/scene_control.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/characters/special_cat.h"
#include "game/cafe/mobile_input_manager.h"
#include "game/data/data_container.h"
#include "game/progression/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"

using DataTable::StorySpeakerType;

namespace {
std::shared_ptr<StoryWindowContext> Window() { return WindowContextContainer::Instance()->Get<StoryWindowContext>(); }
std::shared_ptr<TutorialGuideWindowContext> Guide() {
  return WindowContextContainer::Instance()->Get<TutorialGuideWindowContext>();
}

bool IsReleased() { return MobileInputManager::HasTouch(TouchPhase::Ended); }
}  // namespace

const DataTable::Story* StoryManager::FindLine(StoryType type, int key) const {
  auto data = DataContainer::Instance();
  if (type == StoryType::MainStory) return data->MainStoryDict.Find(key);
  return data->CatStoryDict.Find(key);
}

Task<> StoryManager::PlayLines(const StoryInfo* story, int key, bool isPopAll) {
  auto type = story->StoryType;
  OnStoryPlaying.Raise(true);
  CameraManager::Instance()->DisablePanZoomCamera();
  if (isPopAll) UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
  if (CafeSceneManager::HasInstance()) CafeSceneManager::Instance()->LeaveVisitorCat();
  // Forgets the camera of the previous story, so the first line that names one moves there even if
  // it is the same.
  _camera = CameraAnchorType::None;
  Window()->SetInvisible();
  for (; auto line = FindLine(type, key); key++) {
    while (_isPaused) co_await NextFrame();
    co_await PlayLine(type, key, *line);
    // Also runs for a skipped line, so cats that leave there still go.
    LeaveCats(*line);
  }
  // Comes before the story is recorded, so the flags are down and the windows restored by then.
  End();
  AddWatchedStory(*story);
}

void StoryManager::End(bool isSkipUIRestore, bool isSkipCameraRestore) {
  _isPlaying = _isSkipping = _isPaused = false;
  if (!isSkipUIRestore) {
    UINavigation::PopAll();
    UINavigation::Push(WindowName::InGame);
    UINavigation::Push(WindowName::Home, {.KeepsBeforeInteractable = true});
  }
  if (!isSkipCameraRestore) CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
  // Raised last: listeners find no story playing, and the restoring above cannot undo what they do
  // to windows or camera.
  OnStoryPlaying.Raise(false);
}

Task<> StoryManager::PlayLine(StoryType type, int key, const DataTable::Story& line) {
  IsClickGuideClickable = false;
  _lineKey = key;
  // Lines of the main story come from MainStoryDict, which makes the cast valid. For cat stories
  // it is null, and each use below checks that.
  auto main = type == StoryType::MainStory ? static_cast<const DataTable::MainStory*>(&line) : nullptr;
  bool hasGuide = main && main->HasGuide();
  // Stored before the return for skipping, so a skipped checkpoint counts as well.
  if (main && main->IsCheckpoint) SaveDataContainer::Instance()->StoryDataModel()->SetWatchingMainStoryIndex(key);
  EventAnalyticsManager::TrackEvent("story_start", {{"story_id", key}});
  // Depends on the order of the enum: only speakers after System can be skipped. A line with an
  // event or a guide stops the skipping, so that neither is missed.
  bool isSkippable = line.SpeakerType > StorySpeakerType::System && line.Event.empty() && !hasGuide;
  Window()->IsSkipEnable.Set(isSkippable);
  if (!isSkippable) _isSkipping = false;
  if (_isSkipping) co_return;

  if (line.Delay > 0) {
    Window()->SetInvisible();
    co_await Seconds(line.Delay);
  }
  co_await SetScene(line);
  co_await RunEvent(line.Event);
  // A line without a speaker only sets the scene or runs an event, and needs no tap.
  if (line.SpeakerType == StorySpeakerType::None) co_return;
  if (main) Guide()->SetTutorialGuide(*main);
  Window()->SetStory(type, line);
  co_await ReadText(type, key, line);
  if (_isSkipping) co_return;
  IsClickGuideClickable = true;
  // With a visible guide only its own button continues the story; otherwise a tap anywhere does.
  if (main && Guide()->IsClickGuideVisible.Get()) {
    co_await Until([] { return Guide()->IsClickGuideButtonClicked; });
  } else {
    co_await Until(IsReleased);
    SoundManager::Instance()->Play(SoundChannel::SFX, "Button");
  }
}

// ---- who is there, and what the player looks at

Task<> StoryManager::SetScene(const DataTable::Story& line) {
  if (SceneControl::IsCafeSceneUnloaded()) co_return;
  auto camera = CameraManager::Instance();
  if (line.CameraType != _camera && line.CameraType != CameraAnchorType::None) {
    Window()->SetInvisible();
    camera->Move(line.CameraType, 1, {.EnablesPanZoomAfter = false});
    _camera = line.CameraType;
  }
  auto cafe = CafeSceneManager::Instance();
  int seat = 0;
  // The position in this list is the seat, and 0 means that no cat enters. A seat that is taken
  // keeps its cat, so naming the same cat in line after line does not create it again.
  for (int cat : {line.EnteredCatIndex_0, line.EnteredCatIndex_1}) {
    if (cat && !cafe->SpecialCats[seat]) {
      Window()->SetInvisible();
      cafe->CreateSpecialCat(cat, seat);
      co_await NextFrame();
    }
    seat++;
  }
  for (auto& cat : cafe->SpecialCats)
    if (cat) cat->MoveToSeat();
  // All cats have been sent off before the first wait, so they walk at the same time, while the
  // camera moves.
  for (auto& cat : cafe->SpecialCats)
    while (cat && !cat->IsReachTarget()) co_await NextFrame();
  while (camera->IsCameraMoving()) co_await NextFrame();
}

void StoryManager::LeaveCats(const DataTable::Story& line) {
  if (!CafeSceneManager::HasInstance()) return;
  if (line.IsCatLeave_0) CafeSceneManager::Instance()->LeaveSpecialCat(0);
  if (line.IsCatLeave_1) CafeSceneManager::Instance()->LeaveSpecialCat(1);
}

// ---- the text, letter by letter. Its own tags change the speed, pause, or let the speaker do something

namespace {
// Splits a text into what is typed and what is carried out, in order. "Hi ", a pause=1 tag and
// "you" in bold markup give three pieces: "Hi ", the tag, and "you". Markup goes into Shown only,
// so it is never counted as visible letters.
struct TextReader {
  std::vector<std::pair<std::string, bool>> Pieces;  // and whether it is a tag of the story's own
  std::string Shown;

  explicit TextReader(const std::string& text) {
    for (size_t at = 0; at < text.size();) {
      bool isTag = text[at] == '<';
      auto end = isTag ? text.find('>', at) : text.find('<', at);
      // For a tag that opens at 3 and closes at 11 this takes the 7 letters from 4 on, and reading
      // goes on at 12. A tag that is never closed reaches to the end of the text.
      auto piece = text.substr(at + isTag, (end == std::string::npos ? text.size() : end) - at - isTag);
      at = end == std::string::npos ? text.size() : end + isTag;
      // The equals sign must directly follow the name, since the spaces are removed only after
      // this check.
      if (isTag && IsOwnTag(piece)) {
        std::erase(piece, ' ');
        Pieces.emplace_back(piece, true);
      } else {
        Shown += isTag ? "<" + piece + ">" : piece;
        if (!isTag) Pieces.emplace_back(piece, false);
      }
    }
  }
  static bool IsOwnTag(const std::string& tag) {
    static const auto names = {"speed=", "pause=", "emotion=", "carry=", "eat=", "sound="};
    return std::ranges::any_of(names, [&](auto name) { return tag.starts_with(name); });
  }
};

std::string VoiceOf(const DataTable::Story& line) {
  static const std::vector<int> sister = {0, 3, 4, 5, 6, 7};
  switch (line.SpeakerType) {
    case StorySpeakerType::Owner:
      return fmt::format("Story_Owner_{}", Random::Int(0, 9));
    case StorySpeakerType::Partner:
      return fmt::format("Story_Partner_{}", Random::Int(0, 7));
    case StorySpeakerType::Sister:
      return fmt::format("Story_Sister_{}", sister[Random::Int(0, static_cast<int>(sister.size()))]);
    case StorySpeakerType::Cat: {
      auto cat = DataContainer::Instance()->CatDict.Find(line.SpeakerIndex);
      // At least 1 as the upper bound, so the range is not empty for a cat with a sound count of
      // 0.
      return cat ? fmt::format("Story_Cat_{}_{}", line.SpeakerIndex, Random::Int(0, std::max(1, cat->StorySoundCount)))
                 : "";
    }
    default:
      return "";
  }
}

SpecialCat* SpeakingCat(const DataTable::Story& line) {
  bool isCat = line.SpeakerType == StorySpeakerType::Cat && CafeSceneManager::HasInstance();
  return isCat ? CafeSceneManager::Instance()->GetSpecialCat(line.SpeakerIndex) : nullptr;
}

// What a tag asks for; the answer is a pause in seconds.
double Evaluate(const std::string& tag, const DataTable::Story& line, double& speed) {
  auto name = tag.substr(0, tag.find('=')), value = tag.substr(tag.find('=') + 1);
  auto cat = SpeakingCat(line);
  // Speed is a reference to the reader's own value, so a change lasts until the end of the line.
  // If the configured speed is 20, "50%" gives 10 letters a second, while "30" gives 30.
  if (name == "speed")
    speed = value.ends_with('%')
                ? DataContainer::Instance()->Config.StoryTextSpeed * ReadNumber(value.substr(0, value.size() - 1)) / 100
                : ReadNumber(value);
  else if (name == "pause")
    return ReadNumber(value);
  else if (name == "sound")
    SoundManager::Instance()->Play(SoundChannel::SFX, value);
  else if (name == "emotion" && cat)
    cat->SetEmotion(ParseEnum<CatEmotion>(value, true).value_or(CatEmotion::None));
  else if (name == "emotion")
    Window()->SetEmotion(line.SpeakerType, value);
  else if (name == "carry" && cat)
    cat->CarryMenu(static_cast<int>(ReadNumber(value)));
  else if (name == "eat" && cat)
    cat->EatMenu(static_cast<int>(ReadNumber(value)));
  return 0;
}
}  // namespace

Task<> StoryManager::ReadText(StoryType type, int key, const DataTable::Story& line) {
  constexpr double systemPause = 0.5;
  auto text = Localization::Text(fmt::format("{}/{}", EnumName(type), key));
  if (text.empty()) co_return;
  TextReader reader(text);
  auto window = Window();
  window->Message.Set(reader.Shown);
  // The whole text is already set and only the number of visible letters grows; -1 shows all of
  // it. The system's text appears at once.
  window->MessageMaxVisibleCharacters.Set(line.SpeakerType == StorySpeakerType::System ? -1 : 0);
  if (line.SpeakerType == StorySpeakerType::System) {
    SoundManager::Instance()->Play(SoundChannel::SFX, "Story_System");
    co_return co_await Seconds(systemPause);
  }
  double speed = DataContainer::Instance()->Config.StoryTextSpeed, due = 0;
  int visible = 0;
  for (auto& [piece, isTag] : reader.Pieces) {
    if (isTag) {
      if (double pause = Evaluate(piece, line, speed); pause > 0) co_await Seconds(pause);
      continue;
    }
    for (size_t i = 0; i < piece.size(); i++) {
      // In UTF-8 the later bytes of a letter begin with the bits 10. An "é" is the bytes C3 A9:
      // the first is counted and the second passed over, so it is one visible letter with one
      // sound.
      if ((piece[i] & 0xC0) == 0x80) continue;  // the rest of a letter
      visible++;
      window->MessageMaxVisibleCharacters.Set(visible);
      if (_isSkipping || IsReleased()) break;
      // The cast is needed because std::isspace is undefined for negative values, which bytes of
      // non-ASCII letters can have.
      bool isSpace = std::isspace(static_cast<unsigned char>(piece[i]));
      if (auto voice = std::ispunct(static_cast<unsigned char>(piece[i])) ? "Story_Punctuation" : VoiceOf(line);
          !isSpace && !voice.empty())
        SoundManager::Instance()->Play(SoundChannel::SFX, voice);
      if (auto cat = SpeakingCat(line)) cat->Talk();
      // What a frame takes too much is carried over to the next letter. At 20 letters a second and
      // 0.016 seconds a frame, the first letter waits four frames and leaves -0.014, so the second
      // waits only three. After a slow frame several letters can follow without a wait.
      for (due += 1 / speed; due > 0 && !IsReleased(); due -= Clock::Delta()) co_await NextFrame();
    }
  }
  window->MessageMaxVisibleCharacters.Set(-1);
  // Lets the frame of a tap that hurried the text pass, or PlayLine would take the same tap as the
  // one that continues the story.
  co_await NextFrame();
}
