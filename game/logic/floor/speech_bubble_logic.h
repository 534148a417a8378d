#pragma once

#include "game/logic/feature_logic.h"

class RaycastReceiver;

// What mice and cats say, and how cats feel. A tap on the floor ends all talk.
class SpeechBubbleLogic : public FeatureLogic {
 public:
  SpeechBubbleLogic();
  // One says something, then the other one answers.
  void StartDualSpeechBubbleContext(SceneObject& first, SceneObject& second, vec3 pivot, const std::string& firstText,
                                    const std::string& secondText);
  void RemoveDualSpeechBubbleContext(SceneObject& first, SceneObject& second);  // before the answer

  void ShowHappyEmojiBubble(SceneObject& cat);
  void ShowUpsetEmojiBubble(SceneObject& cat);
  void ShowSadEmojiBubble(SceneObject& cat);

 private:
  void OnReceiverDetected(RaycastReceiver* receiver);
  void ShowEmoji(SceneObject& cat, int emojiIndex);
  Routine _answer;
};
