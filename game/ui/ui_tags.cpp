/*
 * Registers two layout tags, each with the components it stands for.
 */
#include "game/ui/ui_tags.h"

void AddUITags() {
  Scenes::AddTag("window", {"Canvas", "Group", "ContextHolder", "UIWindow"});
  Scenes::AddTag("button", {"Button", "ClickCommand"});
}
