#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/foundation/announced.h"
#include "game/ui/badge_type.h"
#include "game/ui/window_name.h"

// How an app of the phone opens. One that nobody has announced stays locked.
// ANNOUNCE(PhoneApp{.Type = AppType::Mail, .Content = ContentType::Post, .Window = WindowName::Post});
struct PhoneApp {
  AppType Type;
  std::optional<ContentType> Content;  // that installs it; none: it is there from the start
  std::optional<WindowName> Window;
  std::optional<BadgeType> Badge;
  Action OnOpen;                    // after the window has opened, or in its place
  bool (*IsOffered)() = {};         // for an app that not every player gets
  bool IsInstalledInStory = false;  // before the player's eyes, when a story opens its content

  static const PhoneApp* Find(AppType type);  // or none
  void Open() const;                          // over the phone's first screen
  static void OpenWithPhone(AppType type);    // from anywhere: all other windows close
  static Task<> InstallInStory(ContentType content);
};
