/*
 * Runs the till of a renovated cafe. A frame after being enabled, OpenCounter creates the logic
 * and starts a routine that waits for enough cash and then shows a bubble; a tap on the bubble
 * collects the cash and starts the routine again. _till is null in a cafe without a renovation and
 * after Disabled, so the bubble routine and GetReward may run only while the counter is open.
 */
#include "game/cafe/boxes/cashier.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/collect_effect.h"

FIELDS(Cashier)

void Cashier::Enabled() {
  After(NextFrame(), [this] { OpenCounter(); });  // once the cafe and its windows exist
}

void Cashier::Disabled() {
  _till.reset();
  OnRemoveInteractableBubble.Raise();
}

void Cashier::OpenCounter() {
  int cafe = GameLogic::Cafe().CurrentCafeIndex();
  bool isOpen = GameLogic::Cafe().GetPrestigeCount(cafe) > 0;
  Object().Find("Counter")->SetActive(isOpen);
  if (!isOpen) return;
  _till = std::make_unique<CashierLogic>(cafe);
  StartRoutine("Bubble", ShowBubbleWhenWorthIt());
}

Task<> Cashier::ShowBubbleWhenWorthIt() {
  constexpr int cashWorthABubble = 10;
  co_await NextFrame();  // the tapped bubble disappears first
  while (_till->Cash() < cashWorthABubble) co_await Seconds(1);
  // The routine ends here, with one bubble standing. OnClickBubble starts the next wait.
  ShowBubble(ObjectFactory::GetItemTypeSprite(ItemType::Cash));
}

void Cashier::OnClickBubble() {
  // Collects before the routine restarts, so that its test sees what is left in the till.
  GetReward();
  ShowSpeechBubble();
  OnRemoveInteractableBubble.Raise();
  StartRoutine("Bubble", ShowBubbleWhenWorthIt());
  StoryManager::Instance()->PlayHint(StoryId::Cashier);
}

void Cashier::GetReward() {
  int cash = _till->GetReward();
  if (cash == 0) return;
  auto from = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(Item(ItemType::Cash, cash), from);
}

void Cashier::ShowSpeechBubble() {
  SpeechBubbleLogic::Instance()->AddSpeechBubbleContext(Object(), Localization::TermsUnder("Speech/Cashier"),
                                                        InteractableBubblePivot(),
                                                        DataContainer::Instance()->Config.SpeechDuration);
}
