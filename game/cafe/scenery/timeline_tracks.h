#pragma once

#include "game/app/services/sound_manager.h"

// The game's own tracks. In a timeline each acts on its `object`, and holds clips of its own kind:
//   <UITextPlayableTrack object="Sign/Menu">
//     <UITextPlayableAsset at="3" seconds="1" newText="DING!"/>
//   </UITextPlayableTrack>

// Base of tracks whose clips act independently.
class ClipTrack : public TimelineTrack {
 public:
  void Mix(SceneObject* object) final;

 protected:
  virtual void OnClipStarted(SceneObject& object, TimelineClip& clip) {}
  virtual void OnClipPlaying(SceneObject& object, TimelineClip& clip) {}
  virtual void OnClipEnded(SceneObject& object, TimelineClip& clip) {}

 private:
  std::map<TimelineClip*, double> _playing;  // with their time in the last frame
};

// ---- values of a material, blended from clip to clip

ENUM(ShaderControlType, SetFloat, SetVector, SetColor)

struct ShaderControlAsset : TimelineClip {
  float FloatVal = 0;
  vec4 VectorVal{0};
  Rgba ColorVal{0, 0, 0, 1};
};

// For solids. Between clips a value stays unchanged. "_Color" is the colour of the material itself.
class ShaderTrack : public TimelineTrack {
 public:
  std::string ShaderVarName;
  ShaderControlType VariableType{};

  void Mix(SceneObject* object) override;

 private:
  virtual Visual* TargetOn(SceneObject& object) const { return object.Get<Solid>(); }
};

// ---- sounds, by their names in the game. A loop ends with its clip, any other one plays out

struct AudioPlayerClip : TimelineClip {
  std::string SoundName;
  SoundChannel Channel = SoundChannel::SFX;
  bool IsLoop = false;
};

class AudioPlayerTrack : public ClipTrack {
  void OnClipStarted(SceneObject& object, TimelineClip& clip) override;
  void OnClipEnded(SceneObject& object, TimelineClip& clip) override;
};

// ---- the text of a sign; it stays after its clip

struct UITextPlayableAsset : TimelineClip {
  std::string NewText;

  void SetUIText(Label* label) { _label = label; }  // unlike a sign, this label gets its old text back after the clip
  void RememberText();
  void RestoreText();

 private:
  Ref<Label> _label;
  std::string _textBefore;
};

class UITextPlayableTrack : public ClipTrack {
  void OnClipStarted(SceneObject& object, TimelineClip& clip) override;
  void OnClipPlaying(SceneObject& object, TimelineClip& clip) override;
  void OnClipEnded(SceneObject& object, TimelineClip& clip) override;
};

// ---- shows the next ingredient of the menu that the tower cooks

struct TowerIngredientSpriteClip : TimelineClip {};

class TowerIngredientSpriteTrack : public ClipTrack {
  void OnClipStarted(SceneObject& object, TimelineClip& clip) override;
};
