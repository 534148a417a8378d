#include "game/devtools/finger.h"

#include "engine/canvas/fingers.h"
#include "engine/scene/object_tree.h"
#include "game/app/scenes/mobile_input_manager.h"
#include "game/ui/screen_places.h"
#include "game/ui/scroll_into_sight.h"

namespace {

constexpr int MostSwipes = 8;         // for one tap
constexpr double SwipeSeconds = 0.4;  // then the finger rests, so that nothing glides on
constexpr double RestSeconds = 0.4;
constexpr double SulkSeconds = 20;  // before it swipes again for a target that it could not reach

// In pixels.
struct Swipe {
  vec2 From, To;
};

// A tap whose target must be swiped into view first.
struct Reach {
  Ref<SceneObject> Target;
  vec2 TargetWasAt;
  ::Swipe Swipe;
  int SwipesLeft;
  double Seconds = 0;
  bool HasArrived = false;
};

struct Hand {
  bool MaySwipe = false;
  std::optional<::Reach> Reach;
  std::vector<std::pair<Ref<SceneObject>, double>> Missed;  // and when
};
Static<Hand> s_hand;

bool IsOnScreen(vec2 point) { return Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(point); }

std::optional<vec2> PlaceOf(SceneObject& target) {
  if (target.GetAbove<Canvas>()) return Fingers::MiddleOf(target);
  auto box = target.GetBelow<TouchBox>();
  if (!box || !Camera::Main()) return std::nullopt;
  return vec2(Camera::Main()->WorldToScreen(box->Object().ToWorld(box->Center)));
}

// ---- tapping

// Taps the middle, or a spot closer to the edge if something is in front of the middle.
bool TapBox(const TouchBox& box) {
  constexpr vec2 spots[] = {{0, 0}, {0, .3}, {-.3, 0}, {.3, 0}, {-.4, .4}, {.4, .4}, {0, -.3}, {-.4, -.4}, {.4, -.4}};
  auto camera = Camera::Main();
  auto picker = camera->Object().Get<CameraRaycaster>();
  auto receiver = box.Object().GetAbove<RaycastReceiver>();
  if (!picker || !receiver) return false;
  for (auto spot : spots) {
    auto point = vec2(camera->WorldToScreen(box.Object().ToWorld(box.Center + box.Size * vec3(spot, 0))));
    if (!IsOnScreen(point) || Canvas::At(point) || picker->TryDetectRaycastReceiver(point) != receiver) continue;
    PlayScript::Touch(point);
    return true;
  }
  return false;
}

bool Tap(SceneObject& target) {
  if (target.GetAbove<Canvas>()) return Canvas::Tap(target);
  auto box = target.GetBelow<TouchBox>();
  return box && Camera::Main() && TapBox(*box);
}

// ---- swiping

// Limits the swipe to the screen.
Swipe SwipeFrom(vec2 start, vec2 way) { return {start, glm::clamp(start + way, vec2(1), Screen::Size() - 1.f)}; }

// Towards the middle of the outermost list that hides the target, because lists may contain other lists.
std::optional<Swipe> SwipeInList(SceneObject& target, vec2 place) {
  std::optional<Swipe> swipe;
  for (auto around = target.Parent(); around; around = around->Parent()) {
    auto scroll = around->Get<Scroll>();
    if (!scroll) continue;
    auto view = around->Get<Panel>();
    auto area = view->Area();
    auto inView = view->PointAt(place);
    if (!inView) continue;
    vec2 isBeyond(scroll->IsHorizontal && (inView->x < area.X || inView->x > area.X + area.Width),
                  scroll->IsVertical && (inView->y < area.Y || inView->y > area.Y + area.Height));
    auto middle = *Fingers::MiddleOf(*around);
    if (isBeyond != vec2(0)) swipe = SwipeFrom(middle, (middle - place) * isBeyond);
  }
  auto under = swipe ? Canvas::At(swipe->From) : nullptr;
  bool isListFree = under && under->GetAbove<Canvas>() == target.GetAbove<Canvas>() && under->GetAbove<Scroll>();
  return isListFree ? swipe : std::nullopt;
}

// Towards the middle of the screen, where there are no buttons. Begins on a free spot of the floor, with room to move.
std::optional<Swipe> SwipeOverFloor(vec2 place) {
  constexpr float free = 0.15f;  // of the screen, to each side of its middle
  auto view = Camera::Main() ? Camera::Main()->Object().Get<PanZoom>() : nullptr;
  if (!view || !view->IsEnabled() || !view->CanPan) return std::nullopt;
  auto middle = Screen::Size() / 2.f;
  auto way = (middle - place) * vec2(glm::greaterThan(glm::abs(middle - place), Screen::Size() * free));
  if (way == vec2(0)) return std::nullopt;
  for (float back : {1.f, 0.5f, 0.f, -0.5f})
    if (auto start = middle - glm::sign(way) * Screen::Size() * free * back; !Canvas::At(start))
      return SwipeFrom(start, way);
  return std::nullopt;
}

bool BeginSwipe(SceneObject& target, int swipesLeft) {
  auto place = PlaceOf(target);
  if (!place) return false;
  bool isOnFloor = !target.GetAbove<Canvas>() || target.GetAbove<FollowTarget>();
  auto swipe = isOnFloor ? SwipeOverFloor(*place) : SwipeInList(target, *place);
  if (!swipe) return false;
  Input::Feed({.Phase = TouchPhase::Began, .Position = swipe->From});
  s_hand->Reach = {.Target = target, .TargetWasAt = *place, .Swipe = *swipe, .SwipesLeft = swipesLeft};
  return true;
}

// Taps the target, swipes again as long as that moves it, or gives up.
void EndSwipe(const Reach& reach) {
  constexpr float hardly = 8;  // pixels
  Input::Feed({.Phase = TouchPhase::Ended, .Position = reach.Swipe.To});
  if (!reach.Target || !reach.Target->IsActive() || Tap(*reach.Target)) return;
  auto place = PlaceOf(*reach.Target);
  bool hasMoved = place && glm::distance(*place, reach.TargetWasAt) > hardly;
  if (hasMoved && reach.SwipesLeft > 0 && BeginSwipe(*reach.Target, reach.SwipesLeft - 1)) return;
  s_hand->Missed.emplace_back(reach.Target, Clock::RealTime());
}

bool TapOrFetch(SceneObject& target) {
  if (!target.IsActive()) return false;
  if (Tap(target)) return true;
  if (!s_hand->MaySwipe) {
    bool hasJumped = ScrollIntoSight(target);
    if (hasJumped) Tap(target);
    return hasJumped;
  }
  auto& missed = s_hand->Missed;
  std::erase_if(missed, [](auto& miss) { return Clock::RealTime() - miss.second > SulkSeconds; });
  return std::ranges::none_of(missed, [&](auto& miss) { return miss.first.Get() == &target; }) &&
         BeginSwipe(target, MostSwipes);
}

}  // namespace

namespace Finger {

bool Press(const std::string& path) {
  auto element = PlayScript::Find(path);
  return element && TapOrFetch(*element);
}

bool PressIn(const Context& cell, const std::string& button) {
  for (auto holder : Scenes::FindAll<ContextHolder>())
    if (holder->Get().get() == &cell)
      if (auto element = ObjectFiles::FindBelow(holder->Object().Children(), button); element && TapOrFetch(*element))
        return true;
  return false;
}

bool TapOnFloor(SceneObject& thing) { return TapOrFetch(thing); }

bool TouchAnywhere() {
  PlayScript::Touch(Screen::Size() / 2.f);
  return true;
}

bool PressBackKey() {
  Input::FeedKey("Escape");
  return true;
}

bool Type(const std::string& field, const std::string& text) {
  if (!Press(field)) return false;
  Input::FeedText(text);
  return true;
}

void WithSwipes(const Action& touch) {
  s_hand->MaySwipe = true;
  touch();
  s_hand->MaySwipe = false;
}

bool IsSwiping() { return s_hand->Reach.has_value(); }

void MoveOn(double seconds) {
  auto& reach = s_hand->Reach;
  if (!reach) return;
  reach->Seconds += seconds;
  if (!reach->HasArrived) {
    float share = static_cast<float>(std::min(1., reach->Seconds / SwipeSeconds));
    Input::Feed({.Phase = TouchPhase::Moved, .Position = glm::mix(reach->Swipe.From, reach->Swipe.To, share)});
    reach->HasArrived = share == 1;
  } else if (reach->Seconds >= SwipeSeconds + RestSeconds) {
    EndSwipe(*std::exchange(reach, std::nullopt));
    MoveOn(seconds);  // with the next swipe, if another is needed
  }
}

}  // namespace Finger
