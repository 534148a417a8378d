/*
 * Puts speech and emoji bubbles on the floor window and takes them away again. Plain speech waits
 * for the next frame, while emojis and the first line of a dialogue appear at once. A dialogue
 * keeps its pending answer in _answer, which a tap or a new dialogue stops. The floor window is
 * looked up on each use, since it can be absent.
 */
#include "game/cafe/speech_bubble_logic.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(SpeechBubbleLogic)

namespace {
std::shared_ptr<InGameWindowContext> Floor() { return ContextOf<InGameWindowContext>(); }
}  // namespace

void SpeechBubbleLogic::OnAwake() {
  Listen(CameraRaycaster::OnReceiverDetected, &SpeechBubbleLogic::OnReceiverDetected);
}

void SpeechBubbleLogic::OnReceiverDetected(RaycastReceiver* receiver) {
  // Without a receiver or a floor window nothing is stopped, not even a pending answer.
  if (!receiver || !Floor()) return;
  auto manager = receiver->Object().Get<ManagerMouse>();
  if (manager && (manager->State == MouseState::Angry || manager->State == MouseState::Tumble)) return;  // it complains
  // Stopping the answer comes with removing the bubbles, or the second speaker would reply to a
  // line that is gone.
  StopRoutine(_answer);
  RemoveTermBubblesContext();
}

// ---- bubbles

// A tap removes all speech bubbles of its frame, so the speech that it triggers begins one frame later.
void SpeechBubbleLogic::AddSpeechBubbleContext(SceneObject& target, const std::string& text, vec3 pivot,
                                               float duration) {
  // The text is copied into the callback and the speaker is held as a Ref, since either could be
  // gone a frame later. The window is checked again for the same reason.
  After(NextFrame(), [=, speaker = Ref(&target)] {
    if (speaker && Floor()) Floor()->AddSpeechBubbleContext(*speaker.Get(), text, pivot, duration);
  });
}
void SpeechBubbleLogic::AddSpeechBubbleContext(SceneObject& target, const std::vector<std::string>& terms, vec3 pivot,
                                               float duration) {
  // The term is drawn and translated now, and only the bubble waits for the next frame. An empty
  // list says nothing.
  if (!terms.empty()) AddSpeechBubbleContext(target, Localization::Text(AnyOf(terms)), pivot, duration);
}
// Unlike speech, this needs the floor window to exist when it is called.
void SpeechBubbleLogic::AddEmojiBubbleContext(SceneObject& target, const Picture& emoji, vec3 pivot, float duration) {
  Floor()->AddEmojiBubbleContext(target, emoji, pivot, duration);
}

void SpeechBubbleLogic::RemoveTargetBubbleContext(const SceneObject& target) {
  Floor()->RemoveTargetBubbleContext(target);
}
void SpeechBubbleLogic::RemoveTermBubblesContext() { Floor()->RemoveTermBubblesContext(); }
void SpeechBubbleLogic::RemoveEmojiBubblesContext() { Floor()->RemoveEmojiBubblesContext(); }
void SpeechBubbleLogic::RemoveAllSpeechBubblesContext() { Floor()->RemoveAllBubblesContext(); }

// ---- two who talk

void SpeechBubbleLogic::StartDualSpeechBubbleContext(SceneObject& first, SceneObject& second, vec3 pivot,
                                                     const std::string& firstText, const std::string& secondText) {
  auto& config = DataContainer::Instance()->Config;
  // There is one _answer for all pairs, so a new dialogue must first drop the answer that still
  // waits, even if it belongs to other speakers.
  RemoveDualSpeechBubbleContext(first, second);
  Floor()->AddSpeechBubbleContext(first, firstText, pivot, config.DualSpeechDuration);
  // The answer comes when the first line has run its time, and it stays for SpeechDuration rather
  // than DualSpeechDuration.
  _answer = After(Seconds(config.DualSpeechDuration), [=, other = Ref(&second)] {
    if (other && Floor())
      Floor()->AddSpeechBubbleContext(*other.Get(), secondText, pivot,
                                      DataContainer::Instance()->Config.SpeechDuration);
  });
}
void SpeechBubbleLogic::RemoveDualSpeechBubbleContext(SceneObject& first, SceneObject& second) {
  if (!_answer) return;
  StopRoutine(_answer);
  for (auto speaker : {&first, &second}) RemoveTargetBubbleContext(*speaker);
}

// ---- cats

void SpeechBubbleLogic::ShowEmoji(SceneObject& cat, int emojiIndex) {
  AddEmojiBubbleContext(cat, ObjectFactory::GetCatEmojiSprite(emojiIndex), {0, 620, 0},
                        DataContainer::Instance()->Config.CatSpeechDuration);
}
void SpeechBubbleLogic::ShowHappyEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(0, 4)); }
void SpeechBubbleLogic::ShowUpsetEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(5, 7)); }
// A draw of 0 gives emoji 7, and any other draw gives emoji 4.
void SpeechBubbleLogic::ShowSadEmojiBubble(SceneObject& cat) { ShowEmoji(cat, Random::Int(0, 2) ? 4 : 7); }
