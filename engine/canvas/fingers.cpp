/*
 * Turns the touches of each frame into events for widgets. Step opens a Press when a finger goes
 * down, hands its moves to Move and ends it with Release, which decides whether it was a click.
 * The receiver of an event is found in two stages: a hit test over the flat element lists of the
 * canvases gives the front element, then a walk up its parents gives the widget that takes the
 * click or drag. The shared state keeps the open presses, the selection and the last click.
 * Handlers may remove widgets, so these are held as Ref.
 */
#include "engine/canvas/fingers.h"

#include "engine/canvas/question.h"

namespace engine {
namespace {

constexpr double Quick = 0.3;  // seconds between the clicks of a double click

struct Press {
  int Finger = 0;
  vec2 Start{0};
  Ref<SceneObject> Hit;
  Ref<Touchable> Pressed, Dragged;
};

// Quick taps in one place, one after the other.
struct TapRow {
  double Began = 0, Last = 0;
  vec2 Place{0};

  void GoOn(vec2 point) {
    bool isNear = glm::distance(point, Place) <= Screen::Size().y / 16;
    // The row goes on while each gap is shorter than ReadingSeconds and each tap is near the last,
    // so Began may lie far back.
    if (!isNear || Clock::RealTime() - Last >= Question::ReadingSeconds) Began = Clock::RealTime();
    Last = Clock::RealTime();
    Place = point;
  }
};

struct FingerState {
  std::vector<Press> Presses;
  Ref<SceneObject> Selected;
  Ref<Touchable> Clicked;
  int Clicks = 0;
  double ClickTime = 0;
  vec2 ClickPlace{0};
  bool HasSlid = false;  // between going down and coming up
  std::string ClickedPath;
  TapRow Row;
};
Static<FingerState> s_state;

Ray RayAt(const SceneObject& element, vec2 screen) {
  for (auto above = &element; above; above = above->Parent())
    if (auto canvas = above->Get<Canvas>(); canvas && canvas->IsInWorld && Camera::Main())
      return Camera::Main()->ScreenRay(screen);
  // Canvases on the screen use screen units as world units, so a ray straight along z meets them
  // at the same x and y.
  return {vec3(screen, -10'000), vec3(0, 0, 1)};
}

// Where the ray meets the element's plane, in the element's units.
std::optional<vec2> Meet(const Transform& element, const Ray& ray) {
  auto from = element.ToLocal(ray.From), way = element.ToLocal(ray.From + ray.Way) - from;
  if (way.z == 0) return {};
  float distance = -from.z / way.z;
  return distance < 0 ? std::nullopt : std::optional(vec2(from + way * distance));
}

bool Covers(const Panel& panel, const Ray& ray) {
  auto point = Meet(panel.Object(), ray);
  return point && panel.Area().Contains(*point);
}

// Buttons shrink while a finger presses them. Their size at rest counts, or the finger would slip off the edge.
bool IsHit(const Element& element, const Ray& ray) {
  bool isCanvas = element.Parent < 0;
  bool takesClicks = std::ranges::any_of(element.Touchables, &Touchable::TakesClicks);
  auto point = Meet(*element.Object, ray);
  // A shrunk element makes local distances larger. At scale 0.9 a finger 48 units from the pivot
  // reads as 53.3, outside a half width of 50; multiplied by the scale it is 48 again and still
  // hits.
  if (point && takesClicks && !isCanvas) *point *= vec2(element.Object->LocalScale);
  return point && element.Panel->Area().Contains(*point);
}

bool TakesAnyDrag(const Touchable& touchable) { return touchable.TakesDrags({1, 0}) || touchable.TakesDrags({0, 1}); }

// One visual is enough, so an Image without a Touchable still stops a touch from reaching what
// lies behind it.
bool TakesTouches(const Element& element) {
  return std::ranges::any_of(element.Visuals, [](auto visual) { return visual->TakesTouches(); }) ||
         std::ranges::any_of(element.Touchables,
                             [](auto touchable) { return touchable->TakesClicks() || TakesAnyDrag(*touchable); });
}

std::vector<Canvas*> CanvasesFromTheBack() {
  // A copy, because the partition must not reorder the shared list. Being stable, it keeps the
  // order within both groups.
  std::vector<Canvas*> canvases = Canvas::All();
  // Canvases in the world are behind the others.
  std::ranges::stable_partition(canvases, [](auto canvas) { return canvas->IsInWorld; });
  return canvases;
}

// Adds them from back to front.
void AddHits(Canvas& canvas, vec2 point, const Names& layers, std::vector<SceneObject*>& hits) {
  auto& elements = canvas.Elements();
  auto ray = RayAt(canvas.Object(), point);
  for (size_t i = 0; i < elements.size();) {
    auto& element = elements[i];
    auto scale = element.Object->LocalScale;
    // A closed element takes its whole subtree out of the test: a group that lets touches through,
    // a scale of zero, or a scroll whose panel the ray misses, so that content scrolled out of it
    // gets no touch.
    bool isClosed = (element.Group && !element.Group->BlocksTouches) || scale.x == 0 || scale.y == 0 ||
                    (element.Scroll && !Covers(*element.Panel, ray));
    if (!isClosed && TakesTouches(element) && layers.Allows(element.Object->EffectiveLayer()) && IsHit(element, ray))
      hits.push_back(element.Object);
    i = isClosed ? element.End : i + 1;
  }
}

bool IsUsable(const Touchable& touchable) {
  for (auto object = &touchable.Object(); object; object = object->Parent())
    if (auto group = object->Get<Group>(); group && group->IsEnabled() && !group->IsInteractable) return false;
  return touchable.IsUsable();
}

// The first component at or above the object that `takes` asks for.
template <class Takes>
Touchable* FindAbove(SceneObject* object, Takes takes) {
  for (; object; object = object->Parent())
    for (auto& component : object->Components())
      if (auto touchable = dynamic_cast<Touchable*>(component.get()))
        if (touchable->IsEnabled() && takes(*touchable)) return touchable;
  return nullptr;
}
// Does not ask IsUsable, so a button that is locked stops the click instead of passing it on to a
// widget around it.
Touchable* ClickTaker(SceneObject* hit) {
  return FindAbove(hit, [](Touchable& touchable) { return touchable.TakesClicks(); });
}
Touchable* DragTaker(SceneObject* hit, vec2 way) {
  auto taker = FindAbove(hit, [&](Touchable& touchable) { return touchable.TakesDrags(way) && IsUsable(touchable); });
  if (taker) return taker;
  // If nothing takes this direction, the nearest taker of another one gets the drag: a sideways
  // slide in a list that moves only up and down still goes to the list.
  return FindAbove(hit, [](Touchable& touchable) { return TakesAnyDrag(touchable) && IsUsable(touchable); });
}

// Tells the widget itself first, then its listeners.
void Send(const Ref<Touchable>& to, void (Touchable::*own)(const Pointer&), Event<Pointer> Touchable::* event,
          const Pointer& pointer) {
  if (to) Log::Guard(to->Object().Name, [&] { (to.Get()->*own)(pointer); });
  // The widget's own handler may have removed it, hence the second test.
  if (to) (to.Get()->*event).Raise(pointer);
}

Press Down(const Pointer& pointer) {
  auto hit = Canvas::At(pointer.Position);
  Press press{pointer.Finger, pointer.Position, hit};
  for (auto object = hit; object; object = object->Parent())
    if (auto touchable = object->Get<Touchable>()) touchable->Hold();
  if (auto taker = ClickTaker(hit); taker && IsUsable(*taker)) press.Pressed = taker;
  // Runs before Down is sent, so the old selection hears OnDeselect first. A touch that presses
  // nothing clears the selection.
  Fingers::Select(press.Pressed ? &press.Pressed->Object() : nullptr);
  Send(press.Pressed, &Touchable::Down, &Touchable::OnDown, pointer);
  return press;
}

bool IsSlide(vec2 way) { return glm::length(way) >= Screen::Size().y / 100; }

void Move(Press& press, const Pointer& pointer) {
  auto way = pointer.Position - press.Start;
  // Measured from the start, not from the last move, so slow movement adds up. At a screen height
  // of 1080 a slide begins at 10.8 pixels.
  if (!press.Dragged && IsSlide(way)) {
    press.Dragged = DragTaker(press.Hit.Get(), way);
    // The press can still become a click, and the next move searches again.
    if (!press.Dragged) return;
    // Another widget takes over. Emptying Pressed here keeps Release from sending a second Up.
    if (press.Pressed && !(press.Pressed == press.Dragged))
      Send(std::exchange(press.Pressed, {}), &Touchable::Up, &Touchable::OnUp, pointer);
    Send(press.Dragged, &Touchable::DragBegin, &Touchable::OnDragBegin, pointer);
  }
  Send(press.Dragged, &Touchable::Drag, &Touchable::OnDrag, pointer);
}

void Click(const Ref<Touchable>& target, Pointer pointer) {
  auto& state = *s_state;
  bool isQuick = state.Clicked == target && Clock::RealTime() - state.ClickTime <= Quick;
  state.Clicks = isQuick ? state.Clicks + 1 : 1;
  state.Clicked = target;
  state.ClickTime = Clock::RealTime();
  state.ClickPlace = pointer.Position;
  // The state is written before the event goes out, since a handler may remove the target or ask
  // for the last tap.
  state.ClickedPath = Fingers::PathOf(target->Object());
  pointer.Clicks = state.Clicks;
  Send(target, &Touchable::Click, &Touchable::OnClick, pointer);
}

// Whether this is the second half of a double tap whose target is gone. Whatever has taken its place must not get the
// tap, be it the answer to a question or a button below a window that has closed.
bool IsMeantForWhatIsGone(vec2 point) {
  if (!Fingers::IsSecondTap(point)) return false;
  auto taker = ClickTaker(Canvas::At(point));
  // Paths are compared, not objects, so a widget rebuilt under the same path still gets its second
  // tap.
  return taker && Fingers::PathOf(taker->Object()) != s_state->ClickedPath;
}

bool IsUnread(vec2 point) {
  auto taker = ClickTaker(Canvas::At(point));
  auto question = taker ? taker->Object().GetAbove<Question>() : nullptr;
  return question && !question->CanBeAnswered(s_state->Row.Began);
}

void Release(const Press& press, const Pointer& pointer, bool isCancelled = false) {
  // Decided before Up is sent, as its handlers may move or remove what lies under the finger. The
  // finger has to come up over the widget that it pressed.
  bool isClick = !isCancelled && !press.Dragged && press.Pressed &&
                 press.Pressed == ClickTaker(Canvas::At(pointer.Position)) && IsUsable(*press.Pressed);
  Send(press.Pressed, &Touchable::Up, &Touchable::OnUp, pointer);
  if (isClick && press.Pressed) {
    s_state->HasSlid = IsSlide(pointer.Position - press.Start);
    Click(press.Pressed, pointer);
  }
  Send(press.Dragged, &Touchable::DragEnd, &Touchable::OnDragEnd, pointer);
}

bool IsBelow(const SceneObject* object, const SceneObject& above) {
  while (object && object != &above) object = object->Parent();
  return object;
}

}  // namespace

std::optional<vec2> Panel::PointAt(vec2 screen) const { return Meet(Object(), RayAt(Object(), screen)); }

std::vector<SceneObject*> Canvas::AllAt(vec2 point, const Names& layers) {
  std::vector<SceneObject*> hits;
  for (auto canvas : CanvasesFromTheBack()) AddHits(*canvas, point, layers, hits);
  std::ranges::reverse(hits);
  return hits;
}

SceneObject* Canvas::At(vec2 point, const Names& layers) {
  std::vector<SceneObject*> hits;
  auto canvases = CanvasesFromTheBack();
  for (auto canvas : canvases | std::views::reverse) {
    AddHits(*canvas, point, layers, hits);
    // Hits are added from back to front, so the last one is in front. Canvases further back need
    // no test.
    if (!hits.empty()) return hits.back();
  }
  return nullptr;
}

SceneObject* Canvas::Selected() { return s_state->Selected.Get(); }

bool Canvas::Tap(SceneObject& element) {
  if (!Fingers::WhyNot(element).empty()) return false;
  Fingers::Tap(*Fingers::MiddleOf(element));
  return true;
}

// Skips the checks that Step makes for second taps and unread questions, and leaves the row of
// taps as it is.
void Fingers::Tap(vec2 point) {
  Pointer pointer{.Position = point};
  Release(Down(pointer), pointer);
}

std::optional<vec2> Fingers::LastTap() { return s_state->HasSlid ? std::nullopt : std::optional(s_state->ClickPlace); }

bool Fingers::IsSecondTap(vec2 point) {
  auto& state = *s_state;
  return Clock::RealTime() - state.ClickTime <= Quick &&
         glm::distance(point, state.ClickPlace) <= Screen::Size().y / 40;
}

void Fingers::Select(SceneObject* element) {
  Ref<SceneObject> before = std::exchange(s_state->Selected, element);
  if (!before || before == element) return;
  if (auto touchable = before->Get<Touchable>()) touchable->OnDeselect.Raise();
}

std::string Fingers::PathOf(const SceneObject& object) {
  return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name : object.Name;
}

std::optional<vec2> Fingers::MiddleOf(const SceneObject& element) {
  auto panel = element.Get<Panel>();
  auto canvas = element.GetAbove<Canvas>();
  if (!panel || !canvas) return {};
  // Called for its effect: it brings the layout up to date before the area is read.
  canvas->Elements();
  auto area = panel->Area();
  auto middle = element.ToWorld(vec3(area.X + area.Width / 2, area.Y + area.Height / 2, 0));
  return vec2(canvas->IsInWorld && Camera::Main() ? Camera::Main()->WorldToScreen(middle) : middle);
}

std::string Fingers::WhyNot(SceneObject& element) {
  for (auto above = &element; above; above = above->Parent())
    if (!above->IsActiveSelf()) return PathOf(*above) + " is not active";
  auto middle = MiddleOf(element);
  if (!middle) return "it stands on no canvas";
  if (!Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(*middle)) return "it lies off the screen";
  for (auto above = element.Parent(); above; above = above->Parent())
    if (above->Get<Scroll>() && !Covers(*above->Get<Panel>(), RayAt(element, *middle)))
      return "it is scrolled out of " + PathOf(*above);
  auto hit = Canvas::At(*middle);
  auto taker = ClickTaker(hit), wanted = ClickTaker(&element);
  // The click may land on a widget inside the element or on the one that would take the element's
  // own clicks, such as a button around a label.
  if (!taker || (taker != wanted && !IsBelow(&taker->Object(), element)))
    return hit && !IsBelow(hit, element) ? "it is covered by " + PathOf(*hit) : "nothing there takes clicks";
  return IsUsable(*taker) ? "" : PathOf(taker->Object()) + " cannot be used now";
}

void Fingers::Step() {
  auto& presses = s_state->Presses;
  for (auto& touch : Input::Touches()) {
    Pointer pointer{.Finger = touch.Finger, .Position = touch.Position, .Delta = touch.Delta};
    if (touch.Phase == TouchPhase::Began) {
      if (!touch.IsFirst) continue;
      // Comes first, because IsUnread reads the start of the row.
      s_state->Row.GoOn(touch.Position);
      // A refused tap leaves no Press, so the later phases of its finger are skipped below.
      if (!IsMeantForWhatIsGone(touch.Position) && !IsUnread(touch.Position)) presses.push_back(Down(pointer));
      continue;
    }
    auto found = std::ranges::find(presses, touch.Finger, &Press::Finger);
    if (found == presses.end()) continue;
    if (touch.Phase == TouchPhase::Moved) Move(*found, pointer);
    if (touch.Phase != TouchPhase::Ended && touch.Phase != TouchPhase::Cancelled) continue;
    // Copied and taken out before Release, so that its handlers find the list without this finger.
    auto press = *found;
    presses.erase(found);
    Release(press, pointer, touch.Phase == TouchPhase::Cancelled);
  }
  if (float steps = Input::Wheel(); steps != 0)
    if (auto top = Canvas::At(Input::Pointer()))
      if (auto scroll = top->GetAbove<Scroll>()) scroll->Turn(steps);
}

}  // namespace engine
