/*
 * Keeps the markers that float over the cafe floor: seats, showcases, tap bubbles and speech
 * bubbles. Those made here follow a scene object, and the window owns them in collections. A
 * bubble does not remove itself but raises OnRemove, on which the window takes it out of its
 * collection. Whether tap bubbles, showcases and the bar's marker are visible is decided in
 * MakeWay, which runs when the current window changes, on request and after a tap bubble is added.
 */
#include "game/ui/windows/floor/in_game_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/foundation/collection_extensions.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/showcase/showcase_context.h"

FIELDS(TowerContext, SeatIndex)
FIELDS(DripTowerContext, Progress, IsCookable, IsHide, PressBrewingButton)
FIELDS(InteractableBubbleContext, IsHide, BubbleSprite, IconSprite, Text, OnClick)
FIELDS(SpeechBubbleContext, Alpha, Text, EmojiSprite, SpeechType)
FIELDS(InGameWindowContext, Towers, Showcases, InteractableBubbles, SpeechBubbles)

// ---- towers

TowerContext::TowerContext(TowerSpace& seat) : FollowingContext(seat.Object()) {
  SeatIndex.Set(std::to_string(seat.SeatIndex));
}

void TowerContext::SetTower(::Tower* tower) { Tower = tower; }

// Moves the listeners from the old bar to the new one; without the first step the old bar would go
// on refreshing this marker. A missing tower, or one of another kind, leaves the marker without a
// bar and not cookable.
void DripTowerContext::SetTower(::Tower* tower) {
  TowerContext::SetTower(tower);
  if (_tower) {
    StopListening(_tower->OnProgressChanged);
    StopListening(_tower->OnCookableChanged);
  }
  _tower = dynamic_cast<DripTower*>(tower);
  if (!_tower) {
    IsCookable.Set(false);
    return;
  }
  Listen(_tower->OnProgressChanged, &DripTowerContext::Refresh);
  Listen(_tower->OnCookableChanged, &DripTowerContext::Refresh);
  // The events report later changes only, so the present state is fetched once by hand.
  Refresh();
}
// Needs a bar: SetTower returns early without one, and the listeners exist only while one is set.
void DripTowerContext::Refresh() {
  Progress.Set(_tower->Progress);
  IsCookable.Set(_tower->IsCookable && !_tower->IsCooking);
}
void DripTowerContext::PressBrewingButton() {
  if (_tower) _tower->CheckFocusInterrupted();
}

void InGameWindowContext::Initialize() { Listen(UINavigation::OnCurrentWindowChanged, &InGameWindowContext::MakeWay); }

void InGameWindowContext::Dispose() {
  Context::Dispose();
  DisposeAll(Towers);
  DisposeAll(Showcases);
  DisposeAll(InteractableBubbles);
  DisposeAll(SpeechBubbles);
}

// Empty seats are passed over, and the first match wins if several towers share an index.
std::shared_ptr<TowerContext> InGameWindowContext::GetTowerContextFromTowerIndex(int towerIndex) const {
  for (auto& seat : Towers)
    if (seat->Tower && seat->Tower->TowerIndex() == towerIndex) return seat;
  return nullptr;
}
std::shared_ptr<TowerContext> InGameWindowContext::GetTowerContext(int seatIndex) const {
  // Seat numbers are stored as text for the layout, so seat 3 is found by comparing with "3".
  for (auto& tower : Towers)
    if (tower->SeatIndex.Get() == std::to_string(seatIndex)) return tower;
  return nullptr;
}
void InGameWindowContext::AddTowerContext(TowerSpace& seat) {
  bool isBar = seat.SeatType == DataTable::TowerType::Drip;
  Towers.Add(isBar ? Make<DripTowerContext>(seat) : Make<TowerContext>(seat));
}
void InGameWindowContext::SetTowerContext(int seatIndex, Tower* tower) {
  if (auto context = GetTowerContext(seatIndex)) context->SetTower(tower);
}
void InGameWindowContext::RemoveTowerContext(int seatIndex) {
  auto context = GetTowerContext(seatIndex);
  if (!context) return;
  // The local pointer keeps the context alive after it leaves the collection, so it can still be
  // disposed.
  Towers.Remove(context);
  context->Dispose();
}

// ---- tap bubbles

InteractableBubbleContext::InteractableBubbleContext(FocusableObject& object, const Picture& icon,
                                                     const Picture& bubble)
    : FollowingContext(object.Object(), object.InteractableBubblePivot()), _object(&object) {
  IconSprite.Set(icon);
  BubbleSprite.Set(bubble);
  // Lets the object end its own bubble without a tap.
  Listen(object.OnRemoveInteractableBubble, [this] { OnRemove.Raise(); });
}
void InteractableBubbleContext::OnClick() {
  // The object reacts first, and the bubble asks for its removal even if the object is gone.
  if (_object) _object->OnClickBubble();
  OnRemove.Raise();
}

void InGameWindowContext::AddInteractableBubbleContext(FocusableObject& object, const Picture& icon, bool isGreen,
                                                       const std::string& text) {
  auto background = ObjectFactory::GetGameSprite(isGreen ? "UI_InteractableBubble_1" : "UI_InteractableBubble_0");
  AddInteractableBubbleContext(object, icon, background, text);
}
void InGameWindowContext::AddInteractableBubbleContext(FocusableObject& object, const Picture& icon,
                                                       const Picture& background, const std::string& text) {
  auto bubble = Make<InteractableBubbleContext>(object, icon, background);
  bubble->Text.Set(text);
  InteractableBubbles.Add(bubble);
  // A bubble added while the player is in focus mode or choosing a seat has to start hidden, and
  // no window change would see to that.
  MakeWay();
  // The handler holds the bubble weakly, since a shared pointer in it would keep the bubble alive
  // as long as the handler itself.
  Listen(bubble->OnRemove, [this, weak = std::weak_ptr(bubble)] {
    if (auto removed = weak.lock()) InteractableBubbles.Remove(removed);
  });
}
void InGameWindowContext::ChangeInteractableBubbleSprite(const SceneObject& target, const Picture& icon,
                                                         const Picture& background) {
  for (auto& bubble : InteractableBubbles) {
    // Only the first bubble that follows the target is changed.
    if (bubble->FollowTarget.Get() != &target) continue;
    bubble->IconSprite.Set(icon);
    bubble->BubbleSprite.Set(background);
    return;
  }
}
void InGameWindowContext::HideInteractableBubbleContext(bool isHidden) {
  // Stored, so that a later window change does not bring back bubbles that were hidden on request.
  _areBubblesHidden = isHidden;
  MakeWay();
}
// Hides the bubbles on request, in focus mode, and while the player chooses a seat for a tower.
void InGameWindowContext::MakeWay() {
  bool isHidden = _areBubblesHidden || UINavigation::ContainsWindow(WindowName::FocusMode) ||
                  UINavigation::ContainsWindow(WindowName::UnderConstruction);
  for (auto& bubble : InteractableBubbles) bubble->IsHide.Set(isHidden);
  for (auto& showcase : Showcases) showcase->IsHide.Set(isHidden);
  // Of the seat markers only the bar's is hidden; ordinary seats stay as they are.
  for (auto& tower : Towers)
    if (auto bar = std::dynamic_pointer_cast<DripTowerContext>(tower)) bar->IsHide.Set(isHidden);
}

// ---- speech

SpeechBubbleContext::SpeechBubbleContext(SceneObject& target, vec3 pivot, float duration)
    : FollowingContext(target, pivot) {
  constexpr double fade = 0.5;
  Animate(0.f, 1.f, fade, [this](float alpha) { Alpha.Set(alpha); });
  // The wait starts together with the fade-in, so the duration includes it: with 3 seconds, the
  // bubble is fully visible from 0.5 to 3 and asks for its removal at 3.5.
  After(Seconds(duration), [this] {
    Animate(1.f, 0.f, fade, [this](float alpha) { Alpha.Set(alpha); }).OnEnd([this] { OnRemove.Raise(); });
  });
}

void InGameWindowContext::AddSpeechBubbleContext(std::shared_ptr<SpeechBubbleContext> bubble) {
  SpeechBubbles.Add(bubble);
  Listen(bubble->OnRemove, [this, weak = std::weak_ptr(bubble)] {
    if (auto removed = weak.lock()) SpeechBubbles.Remove(removed);
  });
}
void InGameWindowContext::AddSpeechBubbleContext(SceneObject& target, const std::string& text, vec3 pivot,
                                                 float duration) {
  auto bubble = Make<SpeechBubbleContext>(target, pivot, duration);
  bubble->Text.Set(text);
  AddSpeechBubbleContext(bubble);
}
void InGameWindowContext::AddSpeechBubbleContext(SceneObject& target, const std::vector<std::string>& terms, vec3 pivot,
                                                 float duration) {
  // An empty list shows nothing, as there is no term to pick from.
  if (!terms.empty()) AddSpeechBubbleContext(target, Localization::Text(AnyOf(terms)), pivot, duration);
}
void InGameWindowContext::AddEmojiBubbleContext(SceneObject& target, const Picture& emoji, vec3 pivot, float duration) {
  auto bubble = Make<SpeechBubbleContext>(target, pivot, duration);
  bubble->EmojiSprite.Set(emoji);
  // The category is what RemoveEmojiBubblesContext later selects by.
  bubble->SpeechType.Set(SpeechCategory::Emoji);
  AddSpeechBubbleContext(bubble);
}
void InGameWindowContext::RemoveSpeechBubbles(const std::function<bool(SpeechBubbleContext&)>& isFitting) {
  // Runs backwards because a removal shifts the later entries down. If number 2 of 4 goes, number
  // 3 takes its place, and that one has already been checked.
  for (int i = SpeechBubbles.Count() - 1; i >= 0; i--)
    if (isFitting(*SpeechBubbles[i])) SpeechBubbles.RemoveAt(i);
}
void InGameWindowContext::RemoveSpeechBubbleContext(const SceneObject& target) {
  // Takes a copy of the pointer and not a reference, so the bubble survives its removal until it
  // is disposed. The return right after also matters, since the loop must not go on over a changed
  // collection. Only the first match goes; RemoveTargetBubbleContext takes them all.
  for (auto bubble : SpeechBubbles) {
    if (bubble->FollowTarget.Get() != &target) continue;
    SpeechBubbles.Remove(bubble);
    bubble->Dispose();
    return;
  }
}

void InGameWindowContext::RemoveTargetBubbleContext(const SceneObject& target) {
  RemoveSpeechBubbles([&](auto& bubble) { return bubble.FollowTarget.Get() == &target; });
}
void InGameWindowContext::RemoveTermBubblesContext() {
  RemoveSpeechBubbles([](auto& bubble) { return bubble.SpeechType.Get() == SpeechCategory::Term; });
}
void InGameWindowContext::RemoveEmojiBubblesContext() {
  RemoveSpeechBubbles([](auto& bubble) { return bubble.SpeechType.Get() == SpeechCategory::Emoji; });
}
void InGameWindowContext::RemoveAllBubblesContext() { DisposeAll(SpeechBubbles); }
