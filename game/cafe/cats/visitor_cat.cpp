/*
 * Runs a guest's visit: it walks to the middle, sits down, waits, and leaves after its drink or
 * when its patience ends. _waitingTime links the two halves, as WaitForMenu counts it up and
 * OnEatComplete turns it into the tip. Call StopWaitingForMenu before EatMenu, which does not stop
 * the wait itself.
 */
#include "game/cafe/cats/visitor_cat.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/data/data_container.h"
#include "game/logic/floor/sales.h"
#include "game/ui/collect_effect.h"

namespace {
std::vector<std::string> Choices(const std::string& group, std::initializer_list<int> numbers) {
  std::vector<std::string> skins;
  // "Fur" and 10000 give "Fur/Fur_10000".
  for (int number : numbers) skins.push_back(fmt::format("{0}/{0}_{1}", group, number));
  return skins;
}
}  // namespace

void VisitorCat::OnInitialized() {
  constexpr float speed = 20;
  auto clothes = {10000, 10001, 10002, 20000, 20001, 20002};
  WearAnyOf({Choices("Clothes_Bottom", clothes), Choices("Clothes_Top", clothes), Choices("Face", {10000}),
             Choices("Fur", {10000, 10001, 10002})});
  Object().SetPosition({LeftEdge, 0, SeatLine});
  ShowFromSide(true);
  // 45 units at speed 20 take 2.25 seconds.
  _walk = WalkTo(0, -LeftEdge / speed).OnEnd([self = Ref(this)] {
    if (self && !self->_isLeaving) self->SitDown();
  });
}

void VisitorCat::SitDown() {
  _isSeated = true;
  ShowFromFront();
  StartRoutine("Wait", WaitForMenu());
  // Raised last, so that listeners find the cat seated and its wait already running, and can stop
  // it.
  OnReachedTarget.Raise();
}

Task<> VisitorCat::WaitForMenu() {
  constexpr float complaint = 10;  // before the patience ends
  float patience = static_cast<float>(DataContainer::Instance()->BrewingConfig.CustomerWaitTime);
  // Drawn once, so that the eyes and the bubble at the end show the same mood.
  bool isAngry = Random::Real() < 0.5, isComplaining = false;
  for (; _waitingTime < patience; _waitingTime += Clock::Delta()) {
    // With a patience of 60 it complains after 50 seconds; with less than 10, at once. The flag
    // keeps the animation from restarting each frame.
    if (!isComplaining && _waitingTime > patience - complaint) {
      isComplaining = true;
      Skeleton().Play(EyesTrack, isAngry ? "Front_Progress_Angry" : "Front_Progress_Sad", true);
    }
    co_await NextFrame();
  }
  if (isAngry)
    SpeechBubbleLogic::Instance()->ShowUpsetEmojiBubble(Object());
  else
    SpeechBubbleLogic::Instance()->ShowSadEmojiBubble(Object());
  CafeSceneManager::Instance()->LeaveVisitorCat();
}
void VisitorCat::StopWaitingForMenu() {
  // _waitingTime keeps its value for the tip.
  StopRoutine("Wait");
  SetEmotion(CatEmotion::None);
}

// Hides Cat::EatMenu, which is not virtual: a call through a Cat brings neither tip nor departure.
void VisitorCat::EatMenu(int menuIndex) {
  Listen(Skeleton().OnCompleted, &VisitorCat::OnEatComplete);
  Cat::EatMenu(menuIndex);
}

void VisitorCat::OnEatComplete(int track) {
  // The skeleton reports other tracks here too.
  if (track != EatTrack) return;
  // Stops first, so that one drink pays only once.
  StopListening(Skeleton().OnCompleted);
  if (auto tip = Sales::TipForCoffee(SceneControl::CurrentCafeIndex(), _waitingTime); tip.HasValue()) {
    Item coins(ItemType::Coin, tip);
    Item::AddItem(coins, ItemChangeReason::SellMenu);
    auto place = CameraManager::Instance()->ScreenPointOf(Object().Position() + vec3(0, 14, 0));
    CollectEffect::ExecuteEffectWithText(coins, place, true);
  }
  SpeechBubbleLogic::Instance()->ShowHappyEmojiBubble(Object());
  CafeSceneManager::Instance()->LeaveVisitorCat();
}
