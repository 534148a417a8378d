/*
 * Carries the weights and times of timeline clips over to scene objects. ClipTrack remembers which
 * clips were playing at the last mix and derives calls for start, playing and end from that; the
 * tracks for sounds, signs and ingredients only answer these calls. ShaderTrack instead blends its
 * clips into one value and writes it to the material.
 */
#include "game/cafe/scenery/timeline_tracks.h"

#include "game/cafe/scenery/material_values.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/foundation/component_extension.h"

FIELDS(ShaderControlAsset, FloatVal, VectorVal, ColorVal)
FIELDS(ShaderTrack, ShaderVarName, VariableType)
FIELDS(AudioPlayerClip, SoundName, Channel, IsLoop)
FIELDS(AudioPlayerTrack)
FIELDS(UITextPlayableAsset, NewText)
FIELDS(UITextPlayableTrack)
FIELDS(TowerIngredientSpriteClip)
FIELDS(TowerIngredientSpriteTrack)

void ClipTrack::Mix(SceneObject* object) {
  for (auto& clip : Clips) {
    auto last = _playing.find(clip.get());
    // A time that runs backwards means a restart: after 1.9 comes 0.1, so the clip ends here and
    // starts again in the loop below.
    if (last == _playing.end() || (clip->Weight > 0 && clip->Time >= last->second)) continue;
    _playing.erase(last);  // it is over, or a loop has restarted
    OnClipEnded(*object, *clip);
  }
  // Starts wait until all ends are done. Otherwise a loop that ends could stop the speaker on
  // which the next clip has just begun.
  for (auto& clip : Clips) {
    if (clip->Weight <= 0) continue;
    // True only for a clip that was not in the map; for the others this just renews the time.
    if (_playing.insert_or_assign(clip.get(), clip->Time).second) OnClipStarted(*object, *clip);
    OnClipPlaying(*object, *clip);
  }
}

// ---- materials

void ShaderTrack::Mix(SceneObject* object) {
  constexpr float leastWeight = 0.5f;
  float weight = 0;
  vec4 sum(0);
  for (auto& any : Clips) {
    auto& clip = dynamic_cast<ShaderControlAsset&>(*any);
    auto [red, green, blue, alpha] = clip.ColorVal;
    // The entries must keep the order of ShaderControlType, whose value is the index.
    const vec4 byType[] = {vec4(clip.FloatVal), clip.VectorVal, {red, green, blue, alpha}};
    // Floats 0 and 4 with weights 0.25 and 0.75 give 3.
    sum += clip.Weight * byType[static_cast<int>(VariableType)];
    weight += clip.Weight;
  }
  auto target = TargetOn(*object);
  // With too little weight, as between clips, nothing is written and the last value stays.
  if (!target || weight < leastWeight) return;
  // This colour is a field of the material rather than one of its named values, and stays opaque
  // whatever alpha the clips have.
  if (VariableType == ShaderControlType::SetColor && ShaderVarName == "_Color")
    OwnMaterialOf(*target).Color = {sum.r, sum.g, sum.b, 1};
  else
    OwnMaterialOf(*target).Values[ShaderVarName] = sum;
}

// ---- sounds

void AudioPlayerTrack::OnClipStarted(SceneObject& object, TimelineClip& clip) {
  auto& sound = dynamic_cast<AudioPlayerClip&>(clip);
  SoundManager::Instance()->PlayThrough(ComponentExtension::GetOrAdd<Speaker>(object), sound.Channel, sound.SoundName,
                                        sound.IsLoop, true);
}

void AudioPlayerTrack::OnClipEnded(SceneObject& object, TimelineClip& clip) {
  if (auto speaker = object.Get<Speaker>(); speaker && dynamic_cast<AudioPlayerClip&>(clip).IsLoop) speaker->Stop();
}

// ---- signs

void UITextPlayableAsset::RememberText() {
  if (_label) _textBefore = _label->Text;
}

void UITextPlayableAsset::RestoreText() {
  if (_label) _label->Text = _textBefore;
}

void UITextPlayableTrack::OnClipStarted(SceneObject&, TimelineClip& clip) {
  dynamic_cast<UITextPlayableAsset&>(clip).RememberText();
}

void UITextPlayableTrack::OnClipPlaying(SceneObject& object, TimelineClip& clip) {
  // Written at every mix, so where two clips overlap the later one in the list wins.
  if (auto label = object.Get<Label>()) label->Text = dynamic_cast<UITextPlayableAsset&>(clip).NewText;
}

void UITextPlayableTrack::OnClipEnded(SceneObject&, TimelineClip& clip) {
  dynamic_cast<UITextPlayableAsset&>(clip).RestoreText();
}

void TowerIngredientSpriteTrack::OnClipStarted(SceneObject& object, TimelineClip&) {
  // A restarted clip counts as a start too, and moves on by another ingredient.
  if (auto tower = object.GetAbove<MenuTower>()) tower->ShowNextIngredient();
}
