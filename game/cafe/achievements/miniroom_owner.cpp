// The owner's day in the mini-room: alone, with a guest, or away at the bar.
#include "game/cafe/achievements/miniroom.h"
#include "game/cafe/achievements/owner.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/data_container.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"

namespace {

// Compared with GetTotalPercent in InitializeOwnerState; below this the owner's day simply repeats
// without a visit.
constexpr int PercentForGuests = 30;  // of all achievements: from then on, guests come

Wait GetRandomWait(double min, double max) { return Seconds(Random::Real(min, max)); }

void Trigger(SceneObject& character, const std::string& name) { character.Get<Animator>()->Trigger(name); }

void Play(SceneObject& character, const std::string& timeline) {
  character.Get<TimelinePlayer>()->Play(Assets::Get<Timeline>(timeline), TimelineEnd::Hold);
}

}  // namespace

// ---- at the bar

Task<> Miniroom::FindDripTowerWithDelay() {
  co_await Seconds(0.1);
  auto bar = DripTower::Get();
  if (!bar) co_return;
  Listen(bar->OnOwnerAppeared, &Miniroom::HandleDripTowerFocus);
  FollowStory();
}

// Reports of an unchanged state do nothing, because HideOwner and ShowOwner each test and set
// _isAtBar first. The bar's event and FollowStory can therefore both report the same thing.
void Miniroom::HandleDripTowerFocus(bool isAtBar) {
  if (isAtBar)
    HideOwner();
  else
    ShowOwner();
}

// Stories show the owner on the floor, even if there is no bar or a barista stands behind it.
void Miniroom::FollowStory() {
  auto bar = DripTower::Get();
  HandleDripTowerFocus(StoryManager::Instance()->IsPlayingStory() || (bar && bar->IsOwnerAppeared()));
}

// Stops the owner's routines before the exit plays, since either could otherwise trigger the
// animator again or bring in a guest after the owner has left.
void Miniroom::HideOwner() {
  if (std::exchange(_isAtBar, true)) return;
  Owner->RemoveDualSpeechBubble();
  StopRoutine("InitializeOwnerState");
  StopRoutine("VisitGuest");
  // InitializeOwnerState may have been stopped halfway through a coffee, before it could put the
  // cup away itself.
  OwnerCoffee->SetActive(false);
  if (Guest->IsActiveSelf()) StartRoutine("LetGuestLeave", LetGuestLeave());
  StartRoutine("TransitionToDripCoffee", TransitionToDripCoffee());
}

Task<> Miniroom::TransitionToDripCoffee() {
  Play(Owner->Object(), "Miniroom/OwnerDripCoffee");
  co_await Seconds(1);
  Owner->Object().SetActive(false);
}

// Has an effect only after HideOwner. As _isAtBar starts out false, a first report that the owner
// is not at the bar does not start a second day.
void Miniroom::ShowOwner() {
  if (!std::exchange(_isAtBar, false)) return;
  // Otherwise an owner who returns within a second of leaving would be switched off again by the
  // end of that routine.
  StopRoutine("TransitionToDripCoffee");
  Owner->Object().SetActive(true);
  Play(Owner->Object(), "Miniroom/OwnerIn");
  BeginOwnersDay();
}

// ---- alone

void Miniroom::BeginOwnersDay() { StartRoutine("InitializeOwnerState", InitializeOwnerState()); }

Task<> Miniroom::InitializeOwnerState() {
  auto& config = DataContainer::Instance()->Config;
  // Rounds before a guest comes, counted only from PercentForGuests on: below it the || in the
  // loop's condition skips the decrement. With 2, the second counted round brings it to 0 and ends
  // the loop. The first round runs in any case.
  int untilGuest = Random::Int(config.OwnerCoffeeTalkMinCount, config.OwnerCoffeeTalkMaxCount);
  do {
    Trigger(Owner->Object(), OwnerState::Sit);
    co_await GetRandomWait(5, 10);
    if (Random::Real() > 0.5) {
      Trigger(Owner->Object(), "Miniroom_DrinkCoffee");
      OwnerCoffee->SetActive(true);
      co_await Seconds(18);
      OwnerCoffee->SetActive(false);
    } else {
      Trigger(Owner->Object(), OwnerState::Sleep);
      co_await GetRandomWait(10, 20);
    }
  } while (GameLogic::Achievement().GetTotalPercent() < PercentForGuests || --untilGuest > 0);
  Owner->Object().Get<Animator>()->Play(OwnerState::Sit);
  ReceiveGuest();
}

// ---- with a guest

void Miniroom::ReceiveGuest() {
  Guest->SetActive(true);
  Play(*Guest.Get(), "Miniroom/GuestIn");
  StartRoutine("VisitGuest", VisitGuest());
}

// Closes the circle: the day alone leads to ReceiveGuest, that to this visit, and this back to
// BeginOwnersDay, which does not wait for the guest to be out of the door.
Task<> Miniroom::VisitGuest() {
  Trigger(*Guest.Get(), "Miniroom_TalkLeft");
  co_await Seconds(3);
  // A line the owner was saying alone must not hang over the conversation.
  SpeechBubbleLogic::Instance()->RemoveTermBubblesContext();
  Trigger(Owner->Object(), OwnerState::Talk);
  co_await GetRandomWait(7, 27);
  StartRoutine("LetGuestLeave", LetGuestLeave());
  BeginOwnersDay();
}

Task<> Miniroom::LetGuestLeave() {
  Owner->RemoveDualSpeechBubble();
  Play(*Guest.Get(), "Miniroom/GuestOut");
  co_await Seconds(3.3);
  Guest->SetActive(false);
}

// Taps on the owner and on the guest both end up here. During the guest's first three seconds the
// owner is not talking yet, so they are ignored.
void Miniroom::TriggerVisitorTouch() {
  if (_isAtBar || !Owner->IsTalking()) return;
  Owner->StartVisitorConversation();
  PlayFocusHaptic();
}
