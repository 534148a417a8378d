#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "engine/view/text.h"
#include "game/app/scenes/scene_control.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/screen_places.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/ui/window_ways.h"

namespace {

std::vector<FeatureWindows>& Features() {
  static std::vector<FeatureWindows> s_features;
  return s_features;
}

bool HasWay(WindowName window) {
  return std::ranges::any_of(
      Features(), [=](auto& feature) { return std::ranges::count(feature.Windows, window, &WayToWindow::Window) > 0; });
}

void WaitForScene(TestGame& game) {
  constexpr int patience = 100;
  for (int i = 0; i < patience && SceneControl::IsSceneMoving(); i++) game.RunSeconds(0.2, 0.1);
}

// On the screen, in pixels.
Rect AreaOf(const SceneObject& object) {
  auto area = object.Get<Panel>()->Area();
  auto low = object.ToWorld({area.X, area.Y, 0}), high = object.ToWorld({area.X + area.Width, area.Y + area.Height, 0});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Overlap(const Rect& one, const Rect& other) {
  constexpr float rim = 4;  // their shadows and round corners
  return one.X + one.Width > other.X + rim && other.X + other.Width > one.X + rim &&
         one.Y + one.Height > other.Y + rim && other.Y + other.Height > one.Y + rim;
}

class EveryWindow : public testing::Test {
 public:
  EveryWindow(FeatureWindows feature, SaveSize size) : _feature(std::move(feature)), _size(size) {}

 private:
  void TestBody() override {
    PlayUpToSize();
    if (_feature.Prepare) _feature.Prepare(_game, _size);

    Show({768, 1024}, "German");
    Show({540, 960}, "English");
    for (auto& way : _feature.Windows) PressAllButtons(way);
    Ways::GoHome(_game);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  }

  void PlayUpToSize() {
    if (_size == SaveSize::Little && _feature.Fame == 0) {
      _game.Boot();
      SimulatedPlayer(_game).PlayToHome(0.25);
      return;
    }
    constexpr int allMedals = 10000;  // no story is left to come
    _game.Begin({.Fame = _size == SaveSize::Huge ? allMedals : _feature.Fame});
    if (_size != SaveSize::Huge) return;
    auto cafe = Saved::CurrentCafe();
    cafe->AddCoin({999, 9});
    cafe->AddMouseCoin({999, 9}, false);
    Saved::Resources()->AddCash(900'000, {}, "");
    Saved::Resources()->AddGem(0, 900'000, {}, "");
    for (auto tower : Tower::GetAll<Tower>()) tower->LevelUp(450);
    _game.ReachHome();
  }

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
      _doing = fmt::format("{}_{}_{}", EnumName(way.Window), EnumName(_size), language);
      auto& window = Open(way);
      EXPECT_TRUE(window.IsShown()) << _doing;
      ExpectRoom(window);
      if (auto folder = getenv("PICTURES")) {
        std::filesystem::create_directories(folder);
        PlayScript::Shot(fmt::format("{}/{}.png", folder, _doing));
      }
    }
  }

  // Texts have their room; what can be pressed lies on the screen, not over its neighbour, and nothing covers it.
  void ExpectRoom(UIWindow& window) {
    std::map<std::string, Rect> buttons;
    const Rect screen{-1, -1, Screen::Size().x + 2, Screen::Size().y + 2};
    for (auto& element : window.Object().Get<Canvas>()->Elements()) {
      auto& object = *element.Object;
      if (Group::AlphaAt(object) <= 0) continue;
      auto place = _doing + ": " + Fingers::PathOf(object);
      if (auto label = object.Get<Label>(); label && !label->Shown().empty()) {
        auto room = element.Panel->Extent();
        TextLayout layout({label->Shown(), label->FontSize, room, label->Align});
        EXPECT_LE(layout.Extent.x, room.x + 2) << place << " is cut: " << label->Shown();
        EXPECT_GE(layout.FontSize, std::min(label->FontSize, 24.f)) << place << ": " << label->Shown();
      }
      auto button = object.Get<Button>();
      if (!button || !button->IsUsable() || object.GetAbove<Scroll>() || object.GetAbove<FollowTarget>()) continue;
      auto area = AreaOf(object);
      EXPECT_TRUE(screen.Contains({area.X, area.Y}) && screen.Contains({area.X + area.Width, area.Y + area.Height}))
          << place << " leaves the screen";
      EXPECT_EQ(Fingers::WhyNot(object), "") << place;
      for (auto& [other, theirs] : buttons)
        EXPECT_FALSE(!place.starts_with(other) && Overlap(area, theirs)) << place << " lies over " << other;
      buttons[place + "/"] = area;
    }
  }

  void PressAllButtons(const WayToWindow& way) {
    std::vector<std::string> paths;
    for (auto button : Open(way).Object().GetAll<Button>()) {
      auto path = Fingers::PathOf(button->Object());
      auto isInPath = [&](auto& part) { return path.find(part) != std::string::npos; };
      if (Fingers::WhyNot(button->Object()).empty() && std::ranges::none_of(way.SparedButtons, isInPath) &&
          !std::ranges::count(paths, path))  // the cells of a list share theirs
        paths.push_back(path);
    }
    for (auto& path : paths) {
      _doing = path;
      Open(way);
      if (auto button = PlayScript::Find(path)) Canvas::Tap(*button);
      _game.RunSeconds(0.3);
      if (auto top = UINavigation::Current(); top && !top->IgnoresInteractable)
        EXPECT_TRUE(top->Object().Get<Group>()->IsInteractable) << _doing;
    }
  }

  const FeatureWindows _feature;
  const SaveSize _size;
  LateGame _game;
  std::string _doing;
  ErrorsFail _errors{[this] { return ", at " + _doing; }};
};

TEST(EveryWindowTest, HasAWayInTheTestsOfItsFeature) {
  TestGame game;
  game.Boot();
  for (auto& layout : WindowLayout::ReadAll()) {
    bool belongsToNoScene = layout.SceneNames && layout.SceneNames->empty();
    EXPECT_TRUE(HasWay(layout.Name) || belongsToNoScene)
        << EnumName(layout.Name) << " has none: see tests/ui/window_ways.h";
  }
}

}  // namespace

WindowWays::WindowWays(FeatureWindows feature) {
  Features().push_back(feature);
  for (auto size : EnumValues<SaveSize>())
    testing::RegisterTest(("EveryWindow/" + feature.Feature).c_str(), EnumName(size).c_str(), nullptr, nullptr,
                          __FILE__, __LINE__, [=]() -> testing::Test* { return new EveryWindow(feature, size); });
}

const std::vector<FeatureWindows>& WindowWays::All() { return Features(); }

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
