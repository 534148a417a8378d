#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/save/change_event_type.h"
#include "game/foundation/announced.h"
#include "game/ui/badge_type.h"

// One badge and the rule that lights it. Nothing polls: it is looked at anew in each cafe, when a content unlocks,
// after the changes of the save that concern it, and when its feature asks the NotificationContainerContext.
class NotificationContext : public Context {
 public:
  Property<bool> IsNotificationActive;

  void Initialize() override;
  void RefreshNotification();

 protected:
  virtual bool IsLit() = 0;
  virtual bool Concerns(ChangeEventType change) const { return false; }
  void RefreshSoon();  // in the next frame, when all changes of this one are made

  // What most rules ask first.
  static bool IsAppInstalled(AppType app);
  static bool IsUnlocked(ContentType content);

 private:
  void OnAssetChanged(ChangeEventType change, const std::any& details);
  Routine _soon;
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
