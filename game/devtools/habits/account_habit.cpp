/*
 * Carries a sign-in through several windows, one touch at a time. PlayAtHome starts it by opening
 * the settings, _isSigningIn keeps the wish alive for the window handlers, and Choose uses it up.
 */
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"

namespace {

// Begins as a guest, signs in when a mission asks for it, and keeps the account that it has.
class AccountHabit : public Habit {
 public:
  AccountHabit() {
    Handle(WindowName::Setting, [this] { return _isSigningIn && Finger::Press("Setting/Account"); });
    Handle(WindowName::AccountSettings, [this] { return _isSigningIn && Finger::Press("AccountSettings/SignIn"); });
    Handle(WindowName::ManageAccount, [this] { return Choose(); });
  }

  bool PlayAtHome() override {
    // Set anew at each call, so a sign-in left halfway is dropped. The 30 minutes start only when
    // OpenApp succeeds.
    _isSigningIn = Tasks::MissionAsksFor(OnboardingMission::DoLogin) &&
                   _attempts.Try([this] { return OpenApp(AppType::Setting); });
    return _isSigningIn;
  }

 private:
  bool Choose() {
    // The flag is cleared even if the press fails; the call then goes on to the ways out.
    if (std::exchange(_isSigningIn, false) && Finger::Press("ManageAccount/Google")) return true;
    auto waysOut = {"ManageAccount/Guest", "ManageAccount/Close", "ManageAccount/Device/Keep"};
    return std::ranges::any_of(waysOut, Finger::Press);
  }

  NowAndThen _attempts{std::chrono::minutes(30)};
  bool _isSigningIn = false;
};
HABIT(AccountHabit)

}  // namespace
