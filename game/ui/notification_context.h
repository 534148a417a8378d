#pragma once

#include "game/data/items/content.h"
#include "game/foundation/announced.h"
#include "game/ui/badge_type.h"
#include "game/ui/red_dot_rule.h"

// One badge and the rule that lights it.
class NotificationContext : public Context {
 public:
  Property<bool> IsNotificationActive;

  void Initialize() override;
  void RefreshNotification();

 protected:
  virtual bool IsLit() = 0;
  virtual RedDotCauses DependsOn() { return {}; }
  static bool IsUnlocked(ContentType content);  // what most rules ask first
};

// A badge that is lit by a red dot rule.
template <class Rule>
class RuleNotificationContext : public NotificationContext {
 public:
  void Initialize() override {
    NotificationContext::Initialize();
    Listen(RedDotController::Instance()->Source<Rule>().OnStatusRefreshed, &NotificationContext::RefreshNotification);
  }

 protected:
  bool IsLit() override { return IsRedDotLit<Rule>(); }
};

// ANNOUNCE(Badge::Of<PostNotificationContext>(BadgeType::Post, Badge::AlsoOnPhoneButton));
struct Badge {
  enum Reach { OnItsOwn, AlsoOnPhoneButton };

  BadgeType Type;
  Reach Shown;
  std::shared_ptr<NotificationContext> (*Create)();

  template <class T>
  static Badge Of(BadgeType type, Reach shown = OnItsOwn) {
    return {type, shown, []() -> std::shared_ptr<NotificationContext> { return Make<T>(); }};
  }
};
