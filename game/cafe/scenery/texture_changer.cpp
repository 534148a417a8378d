/*
 * Puts one mesh of the list on all eyes at once. Blinks and the animator go through
 * AnimatorChangeTexture, which gives way while the timeline player plays, whereas ChangeTexture
 * does not ask. When the player starts or stops, the first look returns.
 */
#include "game/cafe/scenery/texture_changer.h"

#include "game/cafe/scenery/whim.h"

FIELDS(TextureChanger, Textures, Eyes, IdleTextureIndex, EyeColor, Player, UpdateTexture, AnimatorChangeTexture,
       ChangeTexture)

void TextureChanger::Created() {
  if (auto figure = Object().Parent(); figure && !Player) Player = figure->Get<TimelinePlayer>();
  if (!Player) return;
  for (auto event : {&Player->OnPlayed, &Player->OnStopped}) Listen(*event, [this] { UpdateTexture(0); });
}

void TextureChanger::Enabled() {
  // UpdateTexture needs a solid on each eye, so one bad entry empties the whole list and no
  // blinking starts.
  if (Eyes.empty() || std::ranges::any_of(Eyes, [](auto& eye) { return !eye || !eye->template Get<Solid>(); })) {
    Log::Error("[TextureChanger] the eyes of {} are invalid", Object().Name);
    Eyes.clear();
    return;
  }
  UpdateTexture(0);
  StartRoutine("Blink", CheckIdleState());
}

void TextureChanger::UpdateTexture(int index) {
  if (Eyes.empty()) Log::Warning("Target material instance is not initialized.");
  if (Textures.empty()) return;
  for (auto& eye : Eyes) {
    auto& solid = *eye->Get<Solid>();
    // With three looks, index 7 shows the last and -1 the first.
    solid.Shape = Textures[std::clamp(index, 0, static_cast<int>(Textures.size()) - 1)];
    solid.Color = EyeColor.value_or(solid.Color);
  }
}

void TextureChanger::AnimatorChangeTexture(int index) {
  if (!IsTimelinePlaying()) UpdateTexture(index);
}

void TextureChanger::ChangeTexture(int index) {
  if (IsEnabled() && Object().IsActive())
    UpdateTexture(index);
  else
    Log::Warning("TextureChanger component not found or is not active.");
}

// ---- blinking

Task<> TextureChanger::CheckIdleState() {
  constexpr double twice = 0.3, between = 0.1;
  for (;;) {
    co_await Seconds(Whim::Between(3, 4));  // not whole seconds, or figures that came together would blink together
    // A busy figure is asked again only after another full wait.
    if (!IsIdle()) continue;
    co_await Blink();
    if (!Whim::Happens(twice)) continue;
    co_await Seconds(between);
    co_await Blink();
  }
}

Task<> TextureChanger::Blink() {
  constexpr double shut = 0.1;
  AnimatorChangeTexture(IdleTextureIndex);
  co_await Seconds(shut);
  // Both halves of a blink ask again whether a timeline plays. If one starts while the eyes are
  // shut, its look stays untouched here.
  AnimatorChangeTexture(0);
}

bool TextureChanger::IsIdle() const {
  auto animator = Object().Get<Animator>();
  // A figure without an animator counts as idle whenever no timeline plays.
  return !IsTimelinePlaying() && (!animator || animator->State() == "Idle");
}
