/*
 * Queues the skills of completed collections and shows each as a message that rises and fades.
 * EnqueueCollectionSkill only appends; a check every second takes the front skill, fills in the
 * texts and starts ShowAndFade. The flag _isSkillMessageShowing is held for the whole run of that
 * routine, so the next skill cannot overwrite texts that are still being read.
 */
#include "game/ui/windows/system/collection_message_window_context.h"

#include "game/app/services/sound_manager.h"
#include "game/data/items/skill.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(CollectionMessageWindowContext, CollectionName, SkillDescription, MessageAlpha, MessagePosition)

namespace {

std::optional<std::string> NameTermOf(const Skill& skill) {
  switch (skill.SkillCasterType) {
    case SkillCasterType::InteriorCollection:
      return fmt::format("Skin/Collection/{}", skill.CasterIndex);
    case SkillCasterType::ManagerCollection:
      return fmt::format("Manager/Collection/{}", skill.CasterIndex);
    case SkillCasterType::CoffeeBeanCollection:
      return fmt::format("CoffeeBean/Collection/{}", skill.CasterIndex);
    default:
      return {};
  }
}

}  // namespace

void CollectionMessageWindowContext::Initialize() {
  EverySecond([this] { ShowPendingCollectionSkills(); });
}

void CollectionMessageWindowContext::Dispose() {
  _pendingSkills.clear();
  WindowContext::Dispose();
}

void CollectionMessageWindowContext::EnqueueCollectionSkill(std::shared_ptr<Skill> skill) {
  _pendingSkills.push_back(std::move(skill));
}

void CollectionMessageWindowContext::ShowPendingCollectionSkills() {
  if (_isSkillMessageShowing || _pendingSkills.empty()) return;
  // Returning before the pop keeps the skill in the queue until one of the home screens is current
  // again.
  if (!UINavigation::IsCurrent(WindowName::Home) && !UINavigation::IsCurrent(WindowName::RoastHome)) return;
  auto skill = _pendingSkills.front();
  _pendingSkills.pop_front();
  if (auto term = NameTermOf(*skill))
    CollectionName.Set(Localization::Fill(ScriptLocalization::UI_Collection_Message::Title(),
                                          {{LocalizeParams::Name, Localization::Text(*term)}}));
  else
    Log::Error("Unknown skill caster type: {}", EnumName(skill->SkillCasterType));
  SkillDescription.Set(skill->GetSkillDescription());
  StartRoutine(ShowAndFade());
}

Task<> CollectionMessageWindowContext::ShowAndFade() {
  constexpr double reading = 2, fading = 1;
  constexpr float rise = 60;  // units
  _isSkillMessageShowing = true;
  MessageAlpha.Set(1);
  MessagePosition.Set(vec3(0));
  SoundManager::Instance()->Play(SoundChannel::SFX, "Gacha_8-2");
  // Alpha runs from 1 down to 0, so the offset grows as it fades: 0 at alpha 1, 30 at 0.5 and 60
  // at 0.
  auto fade = [this](float alpha) {
    MessageAlpha.Set(alpha);
    MessagePosition.Set({0, rise * (1 - alpha), 0});
  };
  co_await Animate(1.f, 0.f, fading, fade).Delay(reading).Curve(Ease::InOutCirc);
  _isSkillMessageShowing = false;
}
