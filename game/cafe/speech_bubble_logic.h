#pragma once

#include "game/foundation/singleton.h"

class RaycastReceiver;

// What mice and cats say, and how cats feel. A tap on the floor ends all talk.
class SpeechBubbleLogic : public Singleton<SpeechBubbleLogic> {
 public:
  // ---- words, from the next frame on; one of several terms is chosen at random
  void AddSpeechBubbleContext(SceneObject& target, const std::string& text, vec3 pivot, float duration);
  void AddSpeechBubbleContext(SceneObject& target, const std::vector<std::string>& terms, vec3 pivot, float duration);
  // One says something, then the other one answers.
  void StartDualSpeechBubbleContext(SceneObject& first, SceneObject& second, vec3 pivot, const std::string& firstText,
                                    const std::string& secondText);
  void RemoveDualSpeechBubbleContext(SceneObject& first, SceneObject& second);  // only before the answer

  // ---- feelings, at once
  void AddEmojiBubbleContext(SceneObject& target, const Picture& emoji, vec3 pivot, float duration);
  void ShowHappyEmojiBubble(SceneObject& cat);
  void ShowUpsetEmojiBubble(SceneObject& cat);
  void ShowSadEmojiBubble(SceneObject& cat);

  // ---- silence
  void RemoveTargetBubbleContext(const SceneObject& target);
  void RemoveTermBubblesContext();
  void RemoveEmojiBubblesContext();
  void RemoveAllSpeechBubblesContext();

 private:
  void OnAwake() override;
  void OnReceiverDetected(RaycastReceiver* receiver);
  void ShowEmoji(SceneObject& cat, int emojiIndex);
  Routine _answer;
};
