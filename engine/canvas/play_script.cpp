/*
 * Plays a script that presses, touches, waits, checks texts and saves pictures. The constructor
 * splits the file into numbered lines; each call of Step plays lines until one sets a wait, and
 * adds the line's number to an error that stops it. A press finds its object by path, works out in
 * Aim whether a finger would reach it, and then goes straight to the canvas or, for things on the
 * floor, through the input.
 */
#include "engine/canvas/fingers.h"
#include "engine/view/text.h"

namespace engine {
namespace {

constexpr double AnswerSeconds = 0.1;   // seconds that the game has to respond to a touch
constexpr double PatienceSeconds = 60;  // seconds to wait for an element

// A path may leave out levels: "Shop/Buy" also finds Buy in Shop/Window. If an object matches the
// first name but not the rest, the search goes on below it.
SceneObject* FindBelow(SceneObject& object, std::span<const std::string> names, bool all) {
  if (!all && !object.IsActiveSelf()) return nullptr;
  if (object.Name == names.front()) {
    if (names.size() == 1) return &object;
    for (auto& child : object.Children())
      if (auto found = FindBelow(*child, names.subspan(1), all)) return found;
  }
  for (auto& child : object.Children())
    if (auto found = FindBelow(*child, names, all)) return found;
  return nullptr;
}

SceneObject& Need(const std::string& path) {
  if (auto found = PlayScript::Find(path)) return *found;
  // Hidden objects are found too, so that the error can say what is inactive instead of that
  // nothing is there.
  if (auto hidden = PlayScript::Find(path, true)) return *hidden;
  throw std::runtime_error("there is no object " + path);
}

// Why a touch would not reach something on the floor: there, objects pick up touches themselves.
std::string WhyNotOnFloor(const TouchBox& box, vec2& middle) {
  auto camera = Camera::Main();
  if (!camera) return "there is no main camera";
  auto place = camera->WorldToScreen(box.Object().ToWorld(box.Center));
  middle = vec2(place);
  if (!box.Object().IsActive()) return "it is not active";
  // A depth of zero or less does not lie in front of the camera, whatever x and y say.
  if (place.z <= 0 || !Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(middle)) return "it lies off the screen";
  auto cover = Canvas::At(middle);
  // Canvases are asked first; the floor counts only where they leave the point free.
  if (!cover) cover = TouchBox::Pick(camera->ScreenRay(middle));
  return cover == &box.Object() ? "" : "it is covered by " + (cover ? Fingers::PathOf(*cover) : "nothing");
}

// Where a finger hits the object, or why it does not.
struct Aim {
  std::string Problem;
  bool IsOnFloor = false;
  vec2 Middle;
  explicit Aim(SceneObject& object) {
    auto box = object.GetAbove<Canvas>() ? nullptr : object.GetBelow<TouchBox>();
    IsOnFloor = box;
    Problem = box ? WhyNotOnFloor(*box, Middle) : Fingers::WhyNot(object);
  }
};

// The text without its tags.
std::string Visible(const Label& label) {
  std::string text;
  for (auto& piece : RichText::Read(label.Shown())) text += piece.Text;
  return text;
}

}  // namespace

SceneObject* PlayScript::Find(const std::string& path, bool all) {
  std::vector<std::string> names;
  std::istringstream steps(path);
  for (std::string name; std::getline(steps, name, '/');) names.push_back(name);
  if (names.empty()) return nullptr;
  auto canvases = Canvas::All();
  // The highest Order comes first, so it wins when two canvases hold the same path.
  for (auto canvas : canvases | std::views::reverse)
    if (auto found = FindBelow(canvas->Object(), names, all)) return found;
  auto scenes = Scenes::Open();
  scenes.push_back(&Scenes::Kept());
  for (auto scene : scenes)
    for (auto& object : scene->Objects())
      if (auto found = FindBelow(*object, names, all)) return found;
  return nullptr;
}

void PlayScript::Press(const std::string& path) {
  auto& object = Need(path);
  Aim aim(object);
  if (!aim.Problem.empty()) throw std::runtime_error(fmt::format("{} cannot be pressed: {}", path, aim.Problem));
  if (aim.IsOnFloor)
    Touch(aim.Middle);
  else
    Canvas::Tap(object);
}

bool PlayScript::CanPress(const std::string& path) {
  auto object = Find(path);
  return object && Aim(*object).Problem.empty();
}

void PlayScript::Touch(vec2 point) {
  Input::Feed({.Phase = TouchPhase::Began, .Position = point});
  Input::Feed({.Phase = TouchPhase::Ended, .Position = point});
}

void PlayScript::Expect(const std::string& path, const std::string& text) {
  std::vector<std::string> shown;
  for (auto label : Need(path).GetAll<Label>()) shown.push_back(Visible(*label));
  // The text may be that of one label or of all of them joined by spaces: labels "Gold" and "20"
  // match "Gold 20".
  if (!std::ranges::count(shown, text) && fmt::format("{}", fmt::join(shown, " ")) != text)
    throw std::runtime_error(fmt::format("{} shows '{}', not '{}'", path, fmt::join(shown, "', '"), text));
}

void PlayScript::Shot(const std::string& file) { Files::Write(file, Screen::Capture().Png()); }

PlayScript::PlayScript(const std::string& file) {
  auto text = Files::Read(file);
  if (!text) throw std::runtime_error("cannot read the script " + file);
  std::istringstream lines(*text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    // Counts blank lines and remarks too, so that errors name the line in the file.
    number++;
    std::istringstream words(line);
    Line next{number};
    if (!(words >> next.Word) || next.Word.starts_with('#')) continue;
    std::getline(words >> std::ws, next.Rest);
    _lines.push_back(next);
  }
}

bool PlayScript::Step(double seconds) {
  _waiting -= seconds;
  // Subtracting frame times leaves rounding errors, so a millionth of a second counts as nothing.
  while (_next < _lines.size() && _waiting <= 1e-6) {
    // Advanced before Play, as an await steps back to be played again.
    auto& line = _lines[_next++];
    try {
      Play(line);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("script line {}: {}: {}", line.Number, line.Word, error.what()));
    }
  }
  return _next < _lines.size() || _waiting > 1e-6;
}

void PlayScript::Play(const Line& line) {
  if (line.Word == "wait") {
    _waiting = ReadNumber(line.Rest);
  } else if (line.Word == "await") {
    _waiting = AnswerSeconds;
    if (CanPress(line.Rest)) {
      _awaited = 0;
    } else if ((_awaited += AnswerSeconds) < PatienceSeconds) {
      // The same line runs again after 0.1 seconds, so it is tried about 600 times before it gives
      // up.
      _next--;
    } else {
      Press(line.Rest);  // throws, and names the problem
    }
  } else if (line.Word == "press") {
    Press(line.Rest);
    _waiting = AnswerSeconds;
  } else if (line.Word == "touch") {
    auto point = ReadNumbers(line.Rest, 2);
    Touch({point[0], point[1]});
    _waiting = AnswerSeconds;
  } else if (line.Word == "shot") {
    Shot(line.Rest);
  } else if (line.Word == "expect") {
    std::istringstream words(line.Rest);
    std::string path, text;
    // A path with spaces has to stand in quotes; without them it ends at the first space.
    std::getline(words >> std::quoted(path) >> std::ws, text);
    Expect(path, text);
  } else {
    throw std::runtime_error("there is no such word");
  }
}

}  // namespace engine
