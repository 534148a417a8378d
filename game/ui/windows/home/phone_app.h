#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/foundation/announced.h"
#include "game/ui/badge_type.h"
#include "game/ui/window_name.h"

// How an app of the phone opens. An app that no feature has announced stays locked.
// ANNOUNCE(PhoneApp{.Type = AppType::Mail, .Content = ContentType::Post, .Window = WindowName::Post});
struct PhoneApp {
  AppType Type;
  std::optional<ContentType> Content;  // that installs it; none: it is there from the start
  std::optional<WindowName> Window;
  std::optional<BadgeType> Badge;
  Action OnOpen;                    // after the window has opened, or instead of it
  bool (*IsOffered)() = {};         // for an app that not every player gets
  bool IsInstalledInStory = false;  // with an animation, when a story unlocks its content

  static const PhoneApp* Find(AppType type);  // or none
  void Open() const;                          // over the phone's first screen
  static void OpenWithPhone(AppType type);    // from anywhere: all other windows close
  static Task<> InstallInStory(ContentType content);
};
