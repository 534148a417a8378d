/*
 * Opens the mentoring app when a mentor can be registered or the badge is active. Touch leaves the
 * registration view to Choose; otherwise rewards come first, then the search for a mentor, the
 * points and the draws. _searchesLeft links the two: Choose uses it up, and at 0 WantsMentor turns
 * false, so Touch goes on to the points.
 */
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/mentoring/mentoring_window_context.h"

namespace {

// Asks a neighbour to be its mentor, collects points and honours, and spends the points on draws.
class MentoringHabit : public Habit {
 public:
  MentoringHabit() {
    Handle(WindowName::Mentoring, [this] { return Touch(*ContextOf<MentoringWindowContext>()); });
  }

  bool PlayAtHome() override {
    // Must come before WantsMentor, which is false while no searches are left.
    _searchesLeft = MostSearches;
    return (WantsMentor() || NotificationContainerContext::IsActive(BadgeType::Mentoring)) &&
           _visits.Try([this] { return OpenApp(AppType::Mentoring); });
  }

 private:
  static constexpr int MostSearches = 3;  // in one visit, because the server may not answer

  bool WantsMentor() const { return _searchesLeft > 0 && GameLogic::Mentoring().CanRegister().IsSuccess; }

  bool Touch(MentoringWindowContext& window) {
    if (window.IsRegistrationViewActive.Get()) return Choose(window);
    if (Finger::Press("Mentoring/FirstReward/Confirm")) return true;
    for (auto& honor : window.HonorRewardItemContexts)
      if (honor->IsGrantable.Get())
        return Finger::PressIn(*honor, "Slot/Button") || Finger::Press("Mentoring/MentorTab");

    // The first case that holds wins. With no mentor wanted, nothing to receive, 60 points and a
    // cost of 50, it draws; with 40 points the button is null and nothing is pressed.
    auto button = WantsMentor()                                                   ? "Mentoring/Find"
                  : window.ReceivableMentoringPoint.Get() > 0                     ? "Mentoring/Receive"
                  : window.RetainedMentoringPoint.Get() >= window.GachaCost.Get() ? "Mentoring/Once"
                                                                                  : nullptr;
    // On another page this turns to the mentee tab first, and a later call presses the button.
    return button && Finger::Press(window.ViewPage.Get() == MentoringPage::Mentee ? button : "Mentoring/MenteeTab");
  }

  bool Choose(MentoringWindowContext& window) {
    if (window.IsNickNameInputValid.Get()) return Finger::Press("Mentoring/Register");
    if (window.NickNameToRegister.Get().empty()) return Finger::Type("Mentoring/NickName", "Bramble");
    // Reached with a name that is filled in but not valid yet. The count drops even if the button
    // cannot be pressed.
    return _searchesLeft-- > 0 && Finger::Press("Mentoring/Search");
  }

  NowAndThen _visits{std::chrono::minutes(10)};
  int _searchesLeft = MostSearches;
};
HABIT(MentoringHabit)

}  // namespace
