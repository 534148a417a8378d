#include "game/ui/ui_tags.h"

#include "game/app/services/sound_manager.h"

FIELDS(ClickCommand, Sound)

void AddUITags() {
  Scenes::AddTag("window", {"Canvas", "Group", "ContextHolder", "UIWindow"});
  Scenes::AddTag("button", {"Button", "ClickCommand"});
}

void ClickCommand::Created() {
  auto button = Object().Get<Button>();
  if (!button) return;
  Listen(button->OnDown, &ClickCommand::OnDown);
  Listen(button->OnUp, &ClickCommand::OnUp);
  Listen(button->OnClick, &ClickCommand::OnClick);
}
void ClickCommand::OnDown() { Object().ScaleTo(vec3(0.94f), 0.06); }
void ClickCommand::OnUp() { Object().ScaleTo(vec3(1), 0.1); }
void ClickCommand::OnClick() { SoundManager::Instance()->Play(SoundChannel::SFX, Sound); }
