#include "game/devtools/habit.h"

namespace {

// Plays as a guest, and keeps the account that it has.
class AccountHabit : public Habit {
 public:
  AccountHabit() {
    Handle(WindowName::ManageAccount, {"ManageAccount/Guest", "ManageAccount/Stay", "ManageAccount/CloseSignIn",
                                       "ManageAccount/CloseSignOut", "ManageAccount/CloseWithdraw"});
  }
};
HABIT(AccountHabit)

}  // namespace
