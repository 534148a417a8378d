#include "engine/view/text.h"
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/data/data_container.h"
#include "game/data/tables/cat.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/story/story_actors.h"
#include "game/progression/story/story_manager.h"
#include "game/progression/story/story_text.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"

using DataTable::StorySpeakerType;

namespace {
std::shared_ptr<StoryWindowContext> Window() { return ContextOf<StoryWindowContext>(); }
bool IsReleased() { return MobileInputManager::HasTouch(TouchPhase::Ended); }

// When a story begins, the player may still be tapping in the cafe, or holding a button. Taps do not skip its first
// text until the player has paused.
class BusyFinger {
 public:
  explicit BusyFinger(bool isPossible)
      : _heeded(isPossible ? Clock::Time() + surprise : 0), _latest(_heeded + patience) {}

  bool IsThere() {
    constexpr double rest = 0.5;
    if (Clock::Time() >= _heeded) return false;
    if (!Input::Touches().empty()) _heeded = std::clamp(Clock::Time() + rest, _heeded, _latest);
    return true;
  }

 private:
  static constexpr double surprise = 0.8, patience = 1.5;  // seconds
  double _heeded, _latest;                                 // when taps begin to count, and the latest time for it
};

// ---- story tags: they change the speed, pause, or make the speaker do something

struct StoryTag {
  std::string Name, Value;
  bool IsOwn() const {
    static const std::set<std::string> names = {"speed", "pause", "emotion", "carry", "eat", "sound"};
    return names.contains(Name);
  }
};
StoryTag ReadTag(std::string body) {
  std::erase(body, ' ');
  auto end = body.find('=');
  if (end == std::string::npos) return {};
  auto value = body.substr(end + 1);
  return {body.substr(0, end), value.substr(0, value.find('='))};
}

SpecialCat* SpeakingCat(const DataTable::Story& line) {
  bool isCat = line.SpeakerType == StorySpeakerType::Cat && CafeSceneManager::HasInstance();
  return isCat ? CafeSceneManager::Instance()->GetSpecialCat(line.SpeakerIndex) : nullptr;
}

// Returns a pause in seconds.
double Evaluate(const StoryTag& tag, const DataTable::Story& line, double& speed) {
  auto cat = SpeakingCat(line);
  if (tag.Name == "pause") return ReadNumber(tag.Value);
  if (tag.Name == "speed") {
    bool isPercent = tag.Value.ends_with('%');
    double value = ReadNumber(isPercent ? tag.Value.substr(0, tag.Value.size() - 1) : tag.Value);
    if (value > 0) speed = isPercent ? DataContainer::Instance()->Config.StoryTextSpeed * value / 100 : value;
  }
  if (tag.Name == "sound") SoundManager::Instance()->Play(SoundChannel::SFX, tag.Value);
  if (tag.Name == "emotion" && cat) cat->SetEmotion(ParseEnum<CatEmotion>(tag.Value, true).value_or(CatEmotion::None));
  if (tag.Name == "emotion" && StoryActors::IsOfTheHouse(line.SpeakerType))
    Window()->SetEmotion(line.SpeakerType, EnumName(ParseEnum<CatEmotion>(tag.Value, true).value_or(CatEmotion::None)));
  if (tag.Name == "carry" && cat) cat->CarryMenu(static_cast<int>(ReadNumber(tag.Value)));
  if (tag.Name == "eat" && cat) cat->EatMenu(static_cast<int>(ReadNumber(tag.Value)));
  return 0;
}

// Cuts a text at each "<" and ">", so that texts and tags alternate.
std::vector<std::string> Cut(const std::string& text) {
  std::vector<std::string> pieces(1);
  for (char letter : text)
    if (letter == '<' || letter == '>')
      pieces.emplace_back();
    else
      pieces.back().push_back(letter);
  return pieces;
}
bool IsTag(size_t piece) { return piece % 2; }

// Other tags are markup, and stay in the text.
std::string WithoutOwnTags(const std::vector<std::string>& pieces) {
  std::string shown;
  for (size_t i = 0; i < pieces.size(); i++)
    if (!IsTag(i))
      shown += pieces[i];
    else if (!ReadTag(pieces[i]).IsOwn())
      shown += "<" + pieces[i] + ">";
  return shown;
}

// ---- voices

bool IsSpace(char32_t letter) { return letter == U' ' || letter == U'\n' || letter == U'\t' || letter == U'\u00A0'; }
bool IsPunctuation(char32_t letter) {
  constexpr std::u32string_view others = U"«»¡¿·";
  bool isGeneral = letter >= 0x2010 && letter <= 0x205E;  // dashes, quotation marks, dots
  return letter < 0x80 ? std::ispunct(static_cast<int>(letter))
                       : isGeneral || others.find(letter) != std::u32string_view::npos;
}

std::string VoiceOf(const DataTable::Story& line) {
  static const std::vector<int> sister = {0, 3, 4, 5, 6, 7};
  switch (line.SpeakerType) {
    case StorySpeakerType::Owner:
      return fmt::format("Story_Owner_{}", Random::Int(0, 9));
    case StorySpeakerType::Partner:
      return fmt::format("Story_Partner_{}", Random::Int(0, 7));
    case StorySpeakerType::Sister:
      return fmt::format("Story_Sister_{}", AnyOf(sister));
    case StorySpeakerType::Cat: {
      auto cat = DataContainer::Instance()->CatDict.Find(line.SpeakerIndex);
      return cat ? fmt::format("Story_Cat_{}_{}",
                               line.SpeakerIndex == CatId::Stranger ? CatId::Pumpkin : line.SpeakerIndex,
                               Random::Int(0, std::max(1, cat->StorySoundCount)))
                 : "";
    }
    default:
      return "";
  }
}

// Several letters share a tone, since one for each would gurgle. `nextTone` is when the next one may sound. Of the
// marks in a row, the first does not wait for it.
void Speak(char32_t letter, char32_t before, const DataTable::Story& line, double& nextTone) {
  constexpr double syllable = 0.08;  // seconds
  bool isMark = IsPunctuation(letter);
  auto voice = isMark ? "Story_Punctuation" : VoiceOf(line);
  bool isDue = Clock::Time() >= nextTone || (isMark && !IsPunctuation(before));
  if (!IsSpace(letter) && !voice.empty() && isDue) {
    SoundManager::Instance()->Play(SoundChannel::SFX, voice);
    nextTone = Clock::Time() + syllable;
  }
  if (auto cat = SpeakingCat(line)) cat->Talk();
  StoryActors::Talk(line.SpeakerType);
}

// Shows a text letter by letter. A tap shows the rest up to the next story tag, whose pause still counts.
struct Typewriter {
  const DataTable::Story& Line;
  const bool& IsSkipping;
  BusyFinger Busy;
  double Speed = DataContainer::Instance()->Config.StoryTextSpeed;  // letters a second
  double Due = 0;                                                   // until the next letter
  double NextTone = 0;                                              // of the speaker's voice
  int Shown = 0;
  char32_t Before = 0;

  void Show(int count) { Window()->MessageMaxVisibleCharacters.Set(Shown = count); }
  void ShowAll() { Window()->MessageMaxVisibleCharacters.Set(-1); }
  bool IsHurried() { return !Busy.IsThere() && IsReleased(); }

  Task<> Write(std::u32string letters) {
    constexpr double breath = 0.5;
    int end = Shown + static_cast<int>(letters.size());
    for (char32_t letter : letters) {
      if (IsSkipping || IsHurried()) break;
      if (letter == U'\n' && IsPunctuation(Before))
        co_await Seconds(breath);
      else
        Speak(letter, Before, Line, NextTone);
      Before = letter;
      Show(Shown + 1);
      double pause = Speed > 0 ? 1 / Speed : 0;
      Due += pause;
      do {
        co_await NextFrame();
        Due -= Clock::Delta();
      } while (Due > 0.001 && !IsHurried());
      Due = std::max(Due, -pause);  // at most one letter a frame, even after a slow frame
    }
    Show(end);
    if (!letters.empty()) Before = letters.back();
  }
};
}  // namespace

std::string WithoutStoryCommands(const std::string& text) { return WithoutOwnTags(Cut(text)); }
int KeyOfLine(StoryType type, const DataTable::Story& line) {
  return type == StoryType::MainStory ? line.StoryIndex : static_cast<const DataTable::CatStory&>(line).LocalKey;
}
std::string StoryText(StoryType type, int lineKey) {
  return Localization::Text(fmt::format("{}/{}", EnumName(type), lineKey));
}

// No line before this one has a text.
static bool IsFirstText(StoryType type, int firstLine, int line) {
  for (int earlier = firstLine; earlier < line; earlier++)
    if (!WithoutStoryCommands(StoryText(type, earlier)).empty()) return false;
  return true;
}

Task<> StoryManager::ReadText(StoryType type, int key, const DataTable::Story& line) {
  constexpr double systemPause = 0.5;
  auto text = StoryText(type, key);
  if (text.empty()) co_return;
  Typewriter writer{line, _isSkipping, BusyFinger(IsFirstText(type, _story->LocalKey, key))};
  Window()->Message.Set(WithoutStoryCommands(text));
  if (line.SpeakerType == StorySpeakerType::System) {
    writer.ShowAll();
    SoundManager::Instance()->Play(SoundChannel::SFX, "Story_System");
    co_await Seconds(systemPause);
    co_return;
  }

  writer.Show(0);
  auto pieces = Cut(text);
  for (size_t i = 0; i < pieces.size() && !_isSkipping; i++) {
    if (!IsTag(i)) {
      co_await writer.Write(CodePoints(pieces[i]));
    } else if (auto tag = ReadTag(pieces[i]); tag.IsOwn()) {
      double pause = Evaluate(tag, line, writer.Speed);
      co_await (pause > 0 ? Seconds(pause) : NextFrame());
    }
  }
  writer.ShowAll();
  while (writer.Busy.IsThere() && !_isSkipping) co_await NextFrame();
  co_await NextFrame();
}
