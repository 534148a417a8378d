#include <gtest/gtest.h>

#include <random>

#include "engine/canvas/fingers.h"

#include "game/save/save_load_facade.h"
#include "tests/errors_fail.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/setting.h"
#include "tests/simulated_player.h"

// Touches the whole game at random. It knows no window by name, and prefers buttons that it has rarely pressed, so that
// new features are tested as soon as a player can reach them. For a longer run:
//   TOUCHES=20000 SEED=7 ./check 'RandomTouches*'
namespace {

class RestlessFinger {
 public:
  std::set<std::string> SeenWindows;

  // It never presses buttons whose paths contain one of the spared words.
  RestlessFinger(TestGame& game, std::vector<std::string> spared) : _game(game), _spared(std::move(spared)) {}

  void DoSomething() {
    auto window = SimulatedPlayer::TopWindow();
    SeenWindows.insert(window);
    _deeds.push_back(window + ": ");
    Act();
    constexpr std::array pauses{0.03, 0.1, 0.3, 0.6, 0.6, 1.0};  // seconds; the short ones make double taps
    double pause = pauses[Any(pauses.size())];
    _game.RunSeconds(pause, std::min(pause, 0.1));
    if (Program::IsQuitting()) _game.Boot(std::chrono::minutes(Any(600)));
  }

  std::string LastDeeds() const {
    constexpr size_t told = 12;
    return fmt::format("\n  {}", fmt::join(std::span(_deeds).last(std::min(told, _deeds.size())), "\n  "));
  }

 private:
  struct Target {
    std::string Path;
    vec2 Point;
  };

  int Any(size_t count) { return static_cast<int>(_dice() % count); }
  vec2 AnyPoint() { return vec2{Any(1000), Any(1000)} / 1000.f * Screen::Size(); }
  void Note(const std::string& deed) { _deeds.back() += deed; }

  void Act() {
    int percent = Any(100);
    if (percent < 72)
      TapWhatIsSeen();
    else if (percent < 84)
      TapAnywhere();
    else if (percent < 91)
      Drag();
    else if (percent < 99)
      PressBack();
    else
      LookAway();
  }

  void TapWhatIsSeen() {
    auto targets = Targets();
    if (targets.empty()) {
      TapAnywhere();
      return;
    }
    std::ranges::shuffle(targets, _dice);
    bool isCurious = Any(4) > 0;
    auto& target = isCurious ? *std::ranges::min_element(targets, {}, [this](auto& one) { return _taps[one.Path]; })
                             : targets.front();
    _taps[target.Path]++;
    Note(target.Path);
    PlayScript::Touch(target.Point);
  }

  void TapAnywhere() {
    auto point = AnyPoint();
    if (auto hit = Canvas::At(point); hit && IsSpared(Fingers::PathOf(*hit))) return;
    Note(fmt::format("touch {:.0f} {:.0f}", point.x, point.y));
    PlayScript::Touch(point);
  }

  void Drag() {
    Note("drag");
    auto from = AnyPoint();
    auto to = AnyPoint();
    Input::Feed({.Phase = TouchPhase::Began, .Position = from});
    Input::Feed({.Phase = TouchPhase::Moved, .Position = to});
    Input::Feed({.Phase = TouchPhase::Ended, .Position = to});
  }

  void PressBack() {
    Note("back");
    Input::FeedKey("Escape");
  }

  void LookAway() {
    Note("away");
    Program::OnPaused.Raise(true);
    Clock::Pass(Any(2) ? Any(60) : Any(100'000));
    Program::OnPaused.Raise(false);
  }

  // All buttons that nothing covers, and objects on the floor that can be tapped.
  std::vector<Target> Targets() const {
    std::vector<Target> targets;
    for (auto canvas : std::vector(Canvas::All()))
      for (auto button : canvas->Object().GetAll<Button>())
        if (auto& object = button->Object(); Fingers::WhyNot(object).empty())
          targets.push_back({Fingers::PathOf(object), *Fingers::MiddleOf(object)});
    if (auto camera = Camera::Main())
      for (auto box : Scenes::FindAll<TouchBox>()) {
        vec2 point = camera->WorldToScreen(box->Object().ToWorld(box->Center));
        if (Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(point) && !Canvas::At(point))
          targets.push_back({Fingers::PathOf(box->Object()), point});
      }
    std::erase_if(targets, [this](auto& target) { return IsSpared(target.Path); });
    return targets;
  }

  bool IsSpared(const std::string& path) const {
    return std::ranges::any_of(_spared, [&](auto& word) { return path.find(word) != std::string::npos; });
  }

  TestGame& _game;
  std::vector<std::string> _spared;
  std::mt19937 _dice{static_cast<unsigned>(SettingOr("SEED", 1))};
  std::map<std::string, int> _taps;
  std::vector<std::string> _deeds;
};

class RandomTouches : public testing::Test {
 protected:
  void TouchAndPlayOn(size_t leastWindows, std::vector<std::string> spared = {}) {
    RestlessFinger finger(_game, std::move(spared));
    ErrorsFail errors([&] { return ", after:" + finger.LastDeeds(); });
    for (int left = SettingOr("TOUCHES", 600); left > 0 && !HasFailure(); left--) finger.DoSomething();
    if (HasFailure()) return;
    EXPECT_GE(finger.SeenWindows.size(), leastWindows) << fmt::format("{}", fmt::join(finger.SeenWindows, " "));
    EXPECT_NO_THROW(ExpectPlayable()) << "after:" << finger.LastDeeds();
  }

  // A patient player must still get home, where the cafe earns and the phone opens.
  void ExpectPlayable() {
    constexpr double patience = 10;  // minutes
    auto cafe = [] { return Saved::CurrentCafe(); };
    auto isAtHome = [] {
      return UINavigation::IsCurrent(WindowName::Home) && PlayScript::CanPress("Home/PhoneButton");
    };
    SimulatedPlayer player(_game);
    player.PlayUntil(isAtHome, patience);
    cafe()->ResetCoin();  // a fortune would hide the earnings, and keep the player shopping
    cafe()->ResetMouseCoin();
    player.PlayUntil([&] { return cafe()->Coin.HasValue() && isAtHome(); }, patience);
    _game.Press("Home/PhoneButton");
    EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::Phone));
    EXPECT_TRUE(SaveLoadFacade::IsSavable());
  }

  LateGame _game;
};

TEST_F(RandomTouches, LeaveANewGamePlayable) {
  _game.Boot();
  TouchAndPlayOn(8, {"Card/Paper/Cancel"});  // a cancelled sign-in counts as an error
}

TEST_F(RandomTouches, LeaveAnAdvancedGamePlayable) {
  constexpr int plenty = 50'000;
  _game.Begin({.Fame = plenty});  // everything that fame unlocks
  for (auto type : {ItemType::Coin, ItemType::MouseCoin}) Item::AddItem({type, BigNumber(1, 6)});
  for (auto type : {ItemType::Cash, ItemType::Gem}) Item::AddItem({type, plenty});
  TouchAndPlayOn(12, {"Account"});  // another account would begin a new game
}

TEST_F(RandomTouches, LeaveTheRoasteryPlayable) {
  constexpr int plenty = 500;
  _game.Begin({.Fame = FameFor(ContentType::Roasting)});
  for (auto type : {ItemType::Cash, ItemType::Gem, ItemType::RoasteryTicket}) Item::AddItem({type, plenty});
  _game.Press("Home/RoasteryButton/Button");
  TouchAndPlayOn(8, {"BeforeCafeButton", "WorldButton", "Account"});
}

}  // namespace
