/*
 * Answers taps on the owner and the guest with speech bubbles. While the owner's animator is in
 * the talking state, a tap on either goes up to the Miniroom, which checks that the owner is at
 * home and calls back StartVisitorConversation. In other states a tap on the owner shows a line
 * that suits the state.
 */
#include "game/cafe/achievements/owner.h"

#include "game/cafe/achievements/miniroom.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/data/data_container.h"

FIELDS(Owner, Visitor)
FIELDS(OwnersGuest)

namespace {

constexpr vec3 BubblePivot{0, 200, 0};

// Drinking is matched by prefix, the others exactly. A state without a topic gives nullopt, and
// the tap then shows nothing.
std::optional<std::string> TopicOf(const std::string& state) {
  if (state == OwnerState::Sleep) return "Sleep";
  if (state.starts_with(OwnerState::Drink)) return "Coffee";
  if (state == OwnerState::Sit) return "Idle";
  return std::nullopt;
}

}  // namespace

bool Owner::IsTalking() const { return Object().Get<Animator>()->State() == OwnerState::Talk; }

void Owner::OnClickObject() {
  if (IsTalking())
    Object().GetAbove<Miniroom>()->TriggerVisitorTouch();
  else
    ShowSingleSpeechBubble();
}

void Owner::ShowSingleSpeechBubble() {
  auto topic = TopicOf(Object().Get<Animator>()->State());
  if (!topic) return;
  auto bubbles = SpeechBubbleLogic::Instance();
  bubbles->RemoveTermBubblesContext();
  bubbles->AddSpeechBubbleContext(Object(), Localization::TermsUnder("Speech/Owner/Speech/" + *topic), BubblePivot,
                                  DataContainer::Instance()->Config.SpeechDuration);
  PlayTapHaptic();
}

void Owner::StartVisitorConversation() {
  constexpr int interviews = 9;
  // One number serves both lines, so question and answer belong together: interview 4 uses the
  // terms ending in 4/0 and 4/1.
  auto interview = fmt::format("Speech/Owner/Speech/Interview/{}/", Random::Int(0, interviews));
  SpeechBubbleLogic::Instance()->StartDualSpeechBubbleContext(
      Object(), *Visitor.Get(), BubblePivot, Localization::Text(interview + "0"), Localization::Text(interview + "1"));
}

void Owner::RemoveDualSpeechBubble() {
  SpeechBubbleLogic::Instance()->RemoveDualSpeechBubbleContext(Object(), *Visitor.Get());
}

void OwnersGuest::OnRaycastReceived() { Object().GetAbove<Miniroom>()->TriggerVisitorTouch(); }
