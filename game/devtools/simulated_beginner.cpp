#include "game/devtools/simulated_beginner.h"

#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"

namespace {

constexpr int LongWait = 24;    // turns at home, a minute
constexpr int LongVisit = 120;  // touches, five minutes; then the player wants to see the cafe again

void Leave(const UIWindow& window) {
  if (Finger::Press(EnumName(window.WindowName) + "/Close")) return;
  if (!window.Escapable) {
    Finger::TouchAnywhere();  // continues a story or the title screen
    return;
  }
  if (!Finger::Press("Phone/MainButton") && !Finger::Press("FocusMode/Cancel")) Finger::PressBackKey();
}

// Answers the cards of the phone's services. If one offers a purchase or a sign-in, a habit has asked for it. Ads are
// watched to the end.
void AnswerCard() {
  for (auto button : {"Card/Buy", "Card/Mocha", "Card/Later", "Card/Deny", "Card/Done"})
    if (Finger::Press(button)) return;
}

}  // namespace

SimulatedBeginner::SimulatedBeginner(const std::vector<std::string>& onlyHabits) {
  for (auto& name : onlyHabits)
    if (!Habit::Kinds().contains(name)) throw std::invalid_argument("there is no habit " + name);
  for (auto& [name, make] : Habit::Kinds())
    _seats.push_back({.Habit = make(), .PlaysAtHome = onlyHabits.empty() || std::ranges::count(onlyHabits, name) > 0});
}

void SimulatedBeginner::AfterFrame(double seconds) {
  _waited += seconds;
  if (Finger::IsSwiping()) {
    Finger::MoveOn(seconds);
    _waited = std::min(_waited, Habit::Pause / 2);  // it has looked around in the meantime
    return;
  }
  if (_waited < Habit::Pause) return;
  _waited -= Habit::Pause;
  for (auto& seat : _seats) seat.Habit->Watch();
  Finger::WithSwipes([this] { TouchSomething(); });
  Finger::MoveOn(seconds);
}

void SimulatedBeginner::TouchSomething() {
  auto top = UINavigation::Current();
  if (PlayScript::Find("Card/Paper")) {
    AnswerCard();
  } else if (!top) {
    Finger::TouchAnywhere();
  } else if (top->WindowName == WindowName::Home) {
    _touchesAway = 0;
    PlayAtHome();
  } else {
    bool isAskedToStay = top->WindowName == WindowName::Confirm || StoryManager::Instance()->IsStoryPaused();
    bool hasHadEnough = ++_touchesAway > LongVisit && top->Escapable && !isAskedToStay;
    if (hasHadEnough || !PlayIn(top->WindowName)) Leave(*top);
  }
}

void SimulatedBeginner::PlayAtHome() {
  std::vector<Seat*> queue;
  for (auto& seat : _seats) {
    seat.PassedOver++;
    if (seat.PlaysAtHome) queue.push_back(&seat);
  }
  std::ranges::stable_sort(queue, {}, [this](const Seat* seat) {
    return std::tuple(seat->PassedOver < LongWait, seat->Habit->Eagerness, -seat->PassedOver,
                      seat->Habit.get() == _leader);
  });
  for (auto seat : queue) {
    seat->PassedOver = 0;
    if (!seat->Habit->PlayAtHome()) continue;
    _leader = seat->Habit.get();
    return;
  }
}

bool SimulatedBeginner::PlayIn(WindowName window) {
  if (_leader && _leader->PlayIn(window)) return true;
  return std::ranges::any_of(_seats,
                             [&](Seat& seat) { return seat.Habit.get() != _leader && seat.Habit->PlayIn(window); });
}
