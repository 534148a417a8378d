/*
 * Shows emoji bubbles on cats through the in-game window context, and clears the term bubbles when
 * the camera raycast reports a receiver. The mood methods differ in the sprite index they draw;
 * ShowEmoji adds the offset and the configured duration.
 */
#include "game/logic/speech_bubble_logic.h"

#include "game/cafe/mobile_input_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

SpeechBubbleLogic::SpeechBubbleLogic() {
  Listen(CameraRaycaster::OnReceiverDetected, [this](RaycastReceiver* receiver) {
    if (receiver) RemoveTermBubbles();
  });
}

void SpeechBubbleLogic::ShowEmoji(SceneObject& cat, int emojiIndex) {
  WindowContextContainer::Instance()->Get<InGameWindowContext>()->AddEmojiBubbleContext(
      cat, ObjectFactory::GetCatEmojiSprite(emojiIndex), {0, 620, 0},
      DataContainer::Instance()->Config.CatSpeechDuration);
}
void SpeechBubbleLogic::ShowHappyEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(0, 4)); }
void SpeechBubbleLogic::ShowUpsetEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(5, 7)); }
// A draw of 0 gives sprite 7, and other values give sprite 4.
void SpeechBubbleLogic::ShowSadEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(0, 2) ? 4 : 7); }

void SpeechBubbleLogic::RemoveTermBubbles() {
  if (auto floor = WindowContextContainer::Instance()->Get<InGameWindowContext>()) floor->RemoveTermBubblesContext();
}
