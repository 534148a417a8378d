/*
 * Opens the windows of the registered features in a running game and checks their layout, lists,
 * camera gestures and buttons. A WindowWays object adds its feature to a shared list and registers
 * one test for each SaveSize, so these objects must exist before the tests are run. Such a test
 * plays up to its size, shows the windows on two screens in two languages, then presses the
 * buttons and must still find its way home. A separate test compares the shared list with the
 * window layouts. The steps that features use to reach their windows are defined at the end.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "engine/canvas/question.h"
#include "engine/view/text.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/components/button_hold_command.h"
#include "game/ui/screen_places.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/ui/window_ways.h"

namespace {

// The list is built at the first call, so a WindowWays object constructed before main finds it
// ready, whatever the order of construction.
std::vector<FeatureWindows>& Features() {
  static std::vector<FeatureWindows> s_features;
  return s_features;
}

bool HasWay(WindowName window) {
  return std::ranges::any_of(
      Features(), [=](auto& feature) { return std::ranges::count(feature.Windows, window, &WayToWindow::Window) > 0; });
}

void WaitForScene(TestGame& game) {
  // Waits for at most 100 * 0.2 = 20 seconds of game time and then returns without a failure, even
  // if the scene is still moving.
  constexpr int patience = 100;
  for (int i = 0; i < patience && SceneControl::IsSceneMoving(); i++) game.RunSeconds(0.2, 0.1);
}

// On the screen, in pixels.
Rect AreaOf(const SceneObject& object) {
  auto area = object.Get<Panel>()->Area();
  // Two opposite corners describe the area as long as the object is not rotated; position and
  // scale are included.
  auto low = object.ToWorld({area.X, area.Y, 0}), high = object.ToWorld({area.X + area.Width, area.Y + area.Height, 0});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// In units of the layout; capitals are 0.7 as high. Pictures in the text may be smaller.
float SmallestLetters(const TextLayout& layout) {
  // A text without letters keeps this largest value and so passes a check for a least size.
  float smallest = std::numeric_limits<float>::max();
  for (auto& run : layout.Runs)
    if (!run.IsGlyph) smallest = std::min(smallest, run.Size);
  return smallest;
}
// Compares the length of one upright unit here with one of the canvas, so the size of the screen
// cancels out. An object scaled to a half inside a parent scaled to a half gives 0.25.
float ScaleOf(const SceneObject& object) {
  auto unitOf = [](const SceneObject& one) { return glm::distance(one.ToWorld(vec3(0)), one.ToWorld({0, 1, 0})); };
  return unitOf(object) / unitOf(object.GetAbove<Canvas>()->Object());
}

// An object counts as below itself. Null, as for a point where nothing lies, gives false.
bool IsBelow(const SceneObject* object, const SceneObject& above) {
  while (object && object != &above) object = object->Parent();
  return object;
}

// A point near the edge of the button that nothing covers.
std::optional<vec2> RimOf(const SceneObject& button) {
  constexpr float near = 0.015f;  // the share of its size
  auto area = AreaOf(button);
  // Tries the middles of the four sides. For a button of 200 by 100 the first point is (100, 1.5)
  // from its corner. A hit on a child of the button counts as the button.
  for (vec2 part : {vec2(0.5f, near), vec2(0.5f, 1 - near), vec2(near, 0.5f), vec2(1 - near, 0.5f)})
    if (vec2 point = vec2(area.X, area.Y) + part * vec2(area.Width, area.Height); IsBelow(Canvas::At(point), button))
      return point;
  return {};
}

// Two places for fingers. Nothing covers the first one, so a gesture from there moves the camera.
std::optional<std::pair<vec2, vec2>> FreePlaces() {
  const vec2 apart(60, 60);
  for (float y = 0.9f; y > 0.1f; y -= 0.05f)
    for (float x : {0.5f, 0.35f, 0.65f, 0.2f, 0.8f})
      if (auto place = Screen::Size() * vec2(x, y); !Canvas::At(place)) return std::pair(place, place + apart);
  return {};
}

// Finger 0 goes along the way and other fingers go against it, so two fingers change their
// distance by twice the way. Positions are worked out from the start, not added up, so the last
// move ends exactly at the full way.
void Drag(TestGame& game, vec2 way, std::vector<std::pair<int, vec2>> fingers) {
  constexpr int frames = 10;
  for (auto& [finger, from] : fingers) Input::Feed({finger, TouchPhase::Began, from});
  for (int frame = 1; frame <= frames; frame++) {
    game.RunSeconds(0.03);
    for (auto& [finger, from] : fingers)
      Input::Feed({finger, TouchPhase::Moved, from + way * (finger == 0 ? 1.f : -1.f) * float(frame) / float(frames)});
  }
  for (auto& [finger, from] : fingers)
    Input::Feed({finger, TouchPhase::Ended, from + way * (finger == 0 ? 1.f : -1.f)});
  game.RunSeconds(1);  // it comes to rest
}

bool Overlap(const Rect& one, const Rect& other) {
  // With a right edge at 100, a neighbour that starts at 96 does not overlap yet, and one that
  // starts at 95 does.
  constexpr float rim = 4;  // their shadows and round corners
  return one.X + one.Width > other.X + rim && other.X + other.Width > one.X + rim &&
         one.Y + one.Height > other.Y + rim && other.Y + other.Height > one.Y + rim;
}

// One feature at one size of save. The game is a member, so a test starts with its own and nothing
// carries over from another size.
class EveryWindow : public testing::Test {
 public:
  EveryWindow(FeatureWindows feature, SaveSize size) : _feature(std::move(feature)), _size(size) {}

 private:
  void TestBody() override {
    PlayUpToSize();
    if (_feature.Prepare) _feature.Prepare(_game, _size);

    Show({768, 1024}, "English");
    Show(_size == SaveSize::Little ? ivec2(540, 1200) : ivec2(540, 960), "German");  // long words, little room
    // The presses come after both rounds of layout checks, because they change the state of the
    // game. They run with the narrow screen and German still set.
    for (auto& way : _feature.Windows) PressAllButtons(way);
    Ways::GoHome(_game);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  }

  void PlayUpToSize() {
    // Without any fame the little save is reached by really playing from the start; otherwise the
    // game begins at the given fame.
    if (_size == SaveSize::Little && _feature.Fame == 0) {
      _game.Boot();
      SimulatedPlayer(_game).PlayToHome(0.25);
      return;
    }
    constexpr int allMedals = 10000;  // no more stories will start
    _game.Begin({.Fame = _size == SaveSize::Huge ? allMedals : _feature.Fame});
    if (_size != SaveSize::Huge) return;
    // These amounts put long numbers into the labels, for which ExpectRoom then demands enough
    // room.
    auto cafe = Saved::CurrentCafe();
    cafe->AddCoin({999, 9});
    cafe->AddMouseCoin({999, 9}, false);
    Saved::Resources()->AddCash(900'000, {}, "");
    Saved::Resources()->AddGem(0, 900'000, {}, "");
    for (auto tower : Tower::GetAll<Tower>()) tower->LevelUp(450);
    _game.ReachHome();
    constexpr double celebrations = 10;  // seconds; they would hide the windows
    _game.RunSeconds(celebrations, 0.25);
  }

  // Goes back to the start of the feature first, so a window does not depend on the one opened
  // before it. A window that is missing throws, as there is nothing to return, and that ends this
  // test with a failure.
  UIWindow& Open(const WayToWindow& way) {
    WaitForScene(_game);
    _feature.GoToStart(_game);
    _game.RunSeconds(0.2);
    way.Open(_game);
    _game.RunSeconds(0.5);
    auto window = UIWindow::Get(way.Window);
    if (!window) throw std::runtime_error(EnumName(way.Window) + " belongs to no loaded scene");
    return *window;
  }

  void Show(ivec2 screen, const std::string& language) {
    Screen::SetSize(screen.x, screen.y);
    Localization::SetLanguage(language);
    for (auto& way : _feature.Windows) {
      // Set before the window opens, so that errors logged during the opening already carry its
      // name.
      _doing = fmt::format("{}_{}_{}", EnumName(way.Window), EnumName(_size), language);
      auto& window = Open(way);
      EXPECT_TRUE(window.IsShown()) << _doing;
      // Must come before the other checks, while the lists are still where the opening put them.
      ExpectListsAtTop(window);
      ExpectRoom(window);
      // Pictures are taken only if the environment names a folder for them.
      if (auto folder = getenv("PICTURES")) {
        std::filesystem::create_directories(folder);
        PlayScript::Shot(fmt::format("{}/{}.png", folder, _doing));
      }
      ExpectSamePlacesWhenLarger(window);
      ExpectZoom(way.Window);
      // Leaves the lists at their far end, so that the next opening shows whether they return to
      // the top.
      for (auto list : window.Object().GetAll<Scroll>()) list->Position.Set({0, 0});
    }
  }

  // A list that opens at its top does so again after the player has scrolled. Rows and pages may keep their place.
  void ExpectListsAtTop(const UIWindow& window) {
    for (auto list : window.Object().GetAll<Scroll>()) {
      auto path = Fingers::PathOf(list->Object());
      // A path is remembered once its list has opened at exactly 1. If it opens at 0 in the next
      // language, that fails; a list that has not yet opened at its top is not held to it.
      bool isAtTop = list->Position.Get().y == 1, mayKeepPlace = !list->IsVertical || list->Object().GetAbove<Pages>();
      if (isAtTop) _listsAtTop.insert(path);
      EXPECT_TRUE(isAtTop || mayKeepPlace || !_listsAtTop.contains(path))
          << _doing << ": " << path << " opens where it was left; a ScrollRectPositionSetter prevents that";
    }
  }

  // Everything that stands still keeps its place when the player enlarges the game's window.
  void ExpectSamePlacesWhenLarger(UIWindow& window) {
    constexpr float slight = 0.005f;  // of the screen
    auto places = [&] {
      _game.RunSeconds(0.1);
      std::map<std::string, vec2> shares;
      // Places are kept as shares of the screen. The point (270, 480) on 540 by 960 is (0.5, 0.5)
      // and must be so again at (540, 960) on 1080 by 1920.
      for (auto& element : window.Object().Get<Canvas>()->Elements())
        shares[Fingers::PathOf(*element.Object)] = vec2(element.Object->Position()) / Screen::Size();
      return shares;
    };
    auto screen = Screen::Size();
    // Two readings a tenth of a second apart find what moves by itself; an element whose places
    // differ is left out of the comparison.
    auto before = places(), now = places();
    Screen::SetSize(int(screen.x) * 2, int(screen.y) * 2);
    auto larger = places();
    // The size is put back before the comparison, so the checks that follow see the usual screen.
    Screen::SetSize(int(screen.x), int(screen.y));
    for (auto& [path, place] : now)
      if (before[path] == place && larger.contains(path))
        EXPECT_LT(glm::distance(larger[path], place), slight) << _doing << ": " << path << " moves with the window";
  }

  // Texts fit. Buttons are on the screen, do not overlap, and are not covered.
  void ExpectRoom(UIWindow& window) {
    std::map<std::string, Rect> buttons;
    const Rect screen{-1, -1, Screen::Size().x + 2, Screen::Size().y + 2};
    for (auto& element : window.Object().Get<Canvas>()->Elements()) {
      auto& object = *element.Object;
      if (Group::AlphaAt(object) <= 0) continue;
      auto place = _doing + ": " + Fingers::PathOf(object);
      if (auto label = object.Get<Label>(); label && !label->Shown().empty()) {
        // The text is laid out again with the room of its panel, and a layout wider than that by
        // more than 2 units counts as cut.
        auto room = element.Panel->Extent();
        TextLayout layout({label->Shown(), label->FontSize, room, label->Align});
        EXPECT_LE(layout.Extent.x, room.x + 2) << place << " is cut: " << label->Shown();
        // Size 40 at a scale of 0.7 gives 28 and passes; at 0.6 it gives 24 and fails.
        EXPECT_GE(SmallestLetters(layout) * ScaleOf(object), 27.5f) << place << ": " << label->Shown();
        EXPECT_EQ(label->Shown().find("{["), std::string::npos) << place << " is not filled in: " << label->Shown();
      }
      auto button = object.Get<Button>();
      // Buttons in a scrolled list or on a mark that follows a target may rightly lie outside the
      // screen or under something, so they are not checked for their place.
      if (!button || !button->IsUsable() || object.GetAbove<Scroll>() || object.GetAbove<FollowTarget>()) continue;
      auto area = AreaOf(object);
      EXPECT_TRUE(screen.Contains({area.X, area.Y}) && screen.Contains({area.X + area.Width, area.Y + area.Height}))
          << place << " leaves the screen";
      EXPECT_EQ(Fingers::WhyNot(object), "") << place;
      for (auto& [other, theirs] : buttons)
        EXPECT_FALSE(!place.starts_with(other) && Overlap(area, theirs)) << place << " lies over " << other;
      // The slash makes the path a prefix of what lies inside the button: "A/" begins "A/B" but
      // not "AB". A button inside another may therefore overlap it, while a neighbour with a
      // similar name may not.
      buttons[place + "/"] = area;
    }
  }

  // If one finger moves the camera, two fingers zoom.
  void ExpectZoom(WindowName window) {
    constexpr std::array moved{WindowName::Home,     WindowName::FocusMode, WindowName::UnderConstruction,
                               WindowName::Miniroom, WindowName::Photo,     WindowName::WorldMap};
    while (CameraManager::HasInstance() && CameraManager::Instance()->IsCameraMoving()) _game.RunSeconds(0.1);
    auto places = FreePlaces();
    // Position and rotation together, so a gesture that merely turns the camera counts as moving
    // it too. The wait above keeps the camera's own flight out of this comparison.
    auto eye = [] { return std::pair(Camera::Main()->Object().Position(), Camera::Main()->Object().Rotation()); };
    auto before = eye();
    if (places) Drag(_game, {40, 40}, {{0, places->first}});
    bool isMoved = eye() != before;
    bool isInHand = std::ranges::count(moved, window) && _size != SaveSize::Little;  // there nothing is in focus yet
    EXPECT_TRUE(isMoved || !isInHand) << _doing << ": a finger does not move the camera";
    // Without free places no frame has run and the camera is where it was, so the code below can
    // rely on places being set.
    if (!isMoved) return;

    auto& camera = *Camera::Main();
    auto seen = camera.ScreenRay(Screen::Size() / 2.f);
    auto point = seen.From + seen.Way * 45.f;
    // Measures how many pixels one unit of the world takes at a fixed point 45 units ahead. This
    // notices a zoom whether the camera comes nearer or narrows its view.
    auto size = [&] {
      return glm::distance(vec2(camera.WorldToScreen(point)), vec2(camera.WorldToScreen(point + vec3(1, 0, 0))));
    };
    float usual = size();
    // The fingers start (60, 60) apart. This drag spreads them to (180, 180), the next one closes
    // them to (10, 10). The two changes are added, so a camera already at one limit of its zoom
    // can still pass by the other direction.
    Drag(_game, {-60, -60}, {{0, places->first}, {1, places->second}});
    float spread = size();
    Drag(_game, {25, 25}, {{0, places->first}, {1, places->second}});
    EXPECT_GT(std::abs(spread - usual) + std::abs(size() - spread), usual / 20)
        << _doing << ": two fingers do not zoom";
  }

  // Presses slowly, near the edge of the button.
  void PressOnRim(SceneObject& button) {
    auto rim = RimOf(button);
    auto touchable = button.Get<Button>();
    // Hold buttons need another gesture, and a button on a moving mark may leave the point before
    // the finger lifts. These, and buttons without a free rim, get a plain tap.
    if (!rim || !touchable || button.Get<HoldCommand>() || button.GetAbove<FollowTarget>()) {
      Canvas::Tap(button);
      return;
    }
    if (button.GetAbove<Question>()) _game.RunSeconds(Question::ReadingSeconds);
    bool isClicked = false;
    Listener listener;
    listener.Listen(touchable->OnClick, [&] { isClicked = true; });
    Input::Feed({.Phase = TouchPhase::Began, .Position = *rim});
    _game.RunSeconds(0.2);
    Input::Feed({.Phase = TouchPhase::Ended, .Position = *rim});
    _game.RunSeconds(0.05);
    // The click may have closed the window and destroyed the button, so nothing of the button is
    // read after the touch.
    EXPECT_TRUE(isClicked) << _doing << " misses a press near its edge";
  }

  void PressAllButtons(const WayToWindow& way) {
    // Paths are collected first and pressed later, because a press can change or destroy the
    // window. For each path the window is opened afresh and the button looked up again; if it is
    // gone, nothing is pressed.
    std::vector<std::string> paths;
    for (auto button : Open(way).Object().GetAll<Button>()) {
      auto path = Fingers::PathOf(button->Object());
      auto isInPath = [&](auto& part) { return path.find(part) != std::string::npos; };
      if (Fingers::WhyNot(button->Object()).empty() && std::ranges::none_of(way.SparedButtons, isInPath) &&
          !std::ranges::count(paths, path))  // cells of a list share one path
        paths.push_back(path);
    }
    for (auto& path : paths) {
      _doing = path;
      Open(way);
      if (auto button = PlayScript::Find(path)) PressOnRim(*button);
      _game.RunSeconds(0.3);
      // After a press the window on top must take input again, or the player would be stuck there.
      if (auto top = UINavigation::Current(); top && !top->IgnoresInteractable)
        EXPECT_TRUE(top->Object().Get<Group>()->IsInteractable) << _doing;
    }
  }

  const FeatureWindows _feature;
  const SaveSize _size;
  LateGame _game;
  std::string _doing;
  std::set<std::string> _listsAtTop;
  // Declared last, so it is destroyed first and its function does not read _doing after that is
  // gone.
  ErrorsFail _errors{[this] { return ", at " + _doing; }};
};

TEST(EveryWindowTest, IsCoveredByTheTestsOfItsFeature) {
  TestGame game;
  game.Boot();
  for (auto& layout : WindowLayout::ReadAll()) {
    // An empty list of scenes exempts a window. A layout with no list at all still needs a way.
    bool belongsToNoScene = layout.SceneNames && layout.SceneNames->empty();
    EXPECT_TRUE(HasWay(layout.Name) || belongsToNoScene)
        << EnumName(layout.Name) << " has none: see tests/ui/window_ways.h";
  }
}

}  // namespace

WindowWays::WindowWays(FeatureWindows feature) {
  Features().push_back(feature);
  // The function captures a copy of the feature, since it runs long after this constructor has
  // returned. The tests are named by feature and size, so one of them can be chosen with a filter.
  for (auto size : EnumValues<SaveSize>())
    testing::RegisterTest(("EveryWindow/" + feature.Feature).c_str(), EnumName(size).c_str(), nullptr, nullptr,
                          __FILE__, __LINE__, [=]() -> testing::Test* { return new EveryWindow(feature, size); });
}

const std::vector<FeatureWindows>& WindowWays::All() { return Features(); }

// The café scene must be loaded before the home window is opened. The pop comes first, so no older
// window stays on the stack, and a finished quest is tapped away at the end.
void Ways::GoHome(TestGame& game) {
  WaitForScene(game);
  if (SceneControl::IsCafeSceneUnloaded()) {
    SceneControl::ChangeToCafeScene(SceneControl::CurrentCafeIndex());
    WaitForScene(game);
  }
  UINavigation::PopAll();
  UINavigation::OpenHome();
  if (auto reward = PlayScript::Find("Home/QuestComplete")) Canvas::Tap(*reward);
}

void Ways::Stay(TestGame&) {}

// Nothing is pushed yet: the returned function keeps the window's name and does it when it is
// called.
Way Ways::Pushed(WindowName window) {
  return [=](TestGame&) { UINavigation::Push(window); };
}

Way Ways::InPhone(WindowName window) {
  return [=](TestGame&) {
    UINavigation::OpenPhone();
    UINavigation::Push(window, {.HidesBefore = true});
  };
}

std::vector<Item> HugePresents() {
  std::vector<Item> items;
  for (auto type : {ItemType::Coin, ItemType::MouseCoin}) items.emplace_back(type, BigNumber(999, 9));
  for (auto type : {ItemType::Cash, ItemType::Gem}) items.emplace_back(type, 999'999);
  return items;
}
