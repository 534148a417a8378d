#pragma once

#include "game/logic/feature_logic.h"

// What mice and cats say, and how cats feel.
class SpeechBubbleLogic : public FeatureLogic {
 public:
  SpeechBubbleLogic();
  void ShowHappyEmojiBubble(SceneObject& cat), ShowUpsetEmojiBubble(SceneObject& cat),
      ShowSadEmojiBubble(SceneObject& cat);
  void RemoveTermBubbles();

 private:
  void ShowEmoji(SceneObject& cat, int emojiIndex);
};
