/*
 * Keeps how far a list has moved from its upper left end and places the content accordingly.
 * Drags, the wheel, tweens and gliding change the offset; Place turns it into the content's
 * origin, and Tell turns it into Position. Both note the position in _told, so a Position that
 * differs from it was set elsewhere and wins in the next Place. Pages glides to the offset of its
 * current page instead of running out freely.
 */
namespace engine {

FIELDS(Scroll, Position, IsHorizontal, IsVertical, Halt)
FIELDS(Pages, Page)

namespace {

constexpr float Slowing = 0.135f;  // the share of its speed that a list keeps after a second
constexpr float Least = 10;        // units per second; below this it stops
constexpr float Pull = 12;         // how fast a list comes back to where it belongs

float Share(float seconds) { return 1 - std::exp(-Pull * seconds); }  // of the way there

}  // namespace

void Scroll::Halt() {
  _speed = vec2(0);
  _way.Stop();
}

vec2 Scroll::Range() {
  if (auto canvas = Object().GetAbove<Canvas>()) canvas->Elements();
  return _range;
}

Tween Scroll::ScrollTo(vec2 offset, double seconds) {
  Halt();
  Range();
  if (seconds <= 0) {
    _offset = Limited(offset);
    return {};
  }
  // The tween heads for the offset as given and each step is limited, so a goal past the end stops
  // at the end.
  return _way = Animate(_offset, offset, seconds, [this](vec2 place) { _offset = Limited(place); });
}

bool Scroll::TakesDrags(vec2 way) const { return std::abs(way.x) > std::abs(way.y) ? IsHorizontal : IsVertical; }

void Scroll::DragBegin(const Pointer& pointer) {
  Halt();
  _isDragging = true;
}

void Scroll::Drag(const Pointer& pointer) {
  if (!_view) return;
  auto now = _view->PointAt(pointer.Position), before = _view->PointAt(pointer.Position - pointer.Delta);
  if (!now || !before) return;
  // A finger moving left or up increases the offset, so the content follows it. The factor drops
  // an axis that does not scroll.
  auto moved = vec2(before->x - now->x, now->y - before->y) * vec2(IsHorizontal, IsVertical);
  for (int axis = 0; axis < 2; axis++) {
    float beyond = _offset[axis] - Limited(_offset)[axis];
    // Only movement farther out is damped. In a view 400 units high, 100 units past the end leave
    // 0.25 of the movement, and 200 leave none.
    if (beyond * moved[axis] > 0)  // the farther past the end, the harder it is to drag
      moved[axis] *= std::max(0.f, 0.5f - std::abs(beyond) / std::max(_view->Extent()[axis], 1.f));
  }
  _offset += moved;
  _dragged += moved;
}

void Scroll::DragEnd(const Pointer& pointer) { _isDragging = false; }

void Scroll::Turn(float steps) {
  Halt();
  auto along = IsVertical ? vec2(0, 1) : vec2(1, 0);
  _offset = Limited(_offset - along * steps * 160.f);
}

void Scroll::LateFrame() {
  float seconds = Clock::RealDelta();
  if (seconds <= 0) return;
  // Blending evens out the speed that is left at release, and a finger that rests lets it fade. At
  // 60 frames a second, a third of the new speed is taken.
  if (_isDragging)
    _speed = glm::mix(_speed, std::exchange(_dragged, vec2(0)) / seconds, std::min(1.f, 20 * seconds));
  else if (!_way)
    Glide(seconds);
}

void Scroll::Glide(float seconds) {
  // The power makes the slowing independent of the frame rate: two frames of half a second slow as
  // much as one of a second.
  _speed *= std::pow(Slowing, seconds);
  for (int axis = 0; axis < 2; axis++) {
    float beyond = _offset[axis] - Limited(_offset)[axis];
    if (beyond != 0) _speed[axis] *= 1 - Share(seconds);
    if (std::abs(_speed[axis]) < Least) _speed[axis] = 0;
    _offset[axis] += _speed[axis] * seconds - (std::abs(beyond) < 0.5f ? beyond : beyond * Share(seconds));
  }
}

void Scroll::Place(Panel& view, Panel* content) {
  _view = view;
  _content = content;
  if (!content) return;
  auto area = view.Area(), inner = content->Area();
  auto range = glm::max(content->Extent() - view.Extent(), vec2(0)) * vec2(IsHorizontal, IsVertical);
  auto position = Position.Get();
  // Position counts from the bottom and the offset from the top: with a range of 400, a y of 0.25
  // gives 300. Otherwise the offset stays, so a growing list does not jump.
  for (int axis = 0; axis < 2; axis++)
    // Other code has set it, or there is now something to scroll.
    if (position[axis] != _told[axis] || _range[axis] == 0)
      _offset[axis] = range[axis] * (axis == 0 ? position.x : 1 - position.y);
  // Set after the loop, which needs the old range to see whether there was anything to scroll.
  _range = range;
  _told = position;
  auto& place = content->Object().Origin;
  if (IsHorizontal) place.x = area.X - inner.X - _offset.x;
  if (IsVertical) place.y = area.Y + area.Height - (inner.Y + inner.Height) + _offset.y;
}

void Scroll::Tell() {
  // An axis without a range keeps its last value, which also avoids a division by zero.
  if (_range.x > 0) _told.x = _offset.x / _range.x;
  if (_range.y > 0) _told.y = 1 - _offset.y / _range.y;
  Position.Set(_told);
}

std::vector<vec2> Pages::Places() const {
  std::vector<vec2> places;
  if (!_content || !_view) return places;
  auto list = _content->Area(), view = _view->Area();
  for (auto& child : _content->Object().Children()) {
    auto page = child->Get<Panel>();
    // Page counts only the children that pass here, so hiding one renumbers those after it.
    if (!page || !child->IsActiveSelf() || page->IsFree) continue;
    auto area = page->Area();
    vec2 middle(child->Origin.x + area.X + area.Width / 2 - list.X,
                list.Y + list.Height - (child->Origin.y + area.Y + area.Height / 2));
    places.push_back(Limited(middle - vec2(view.Width, view.Height) / 2.f));
  }
  return places;
}

void Pages::DragEnd(const Pointer& pointer) {
  Scroll::DragEnd(pointer);
  auto places = Places();
  if (places.empty()) return;
  auto distance = [&](vec2 place) { return glm::distance(place, _offset); };
  int nearest = static_cast<int>(std::ranges::min_element(places, {}, distance) - places.begin());
  int along = IsHorizontal ? 0 : 1;
  bool isFlick = std::abs(_speed[along]) > _view->Extent()[along] / 2;
  // A flick turns the page only if the drag itself has not already done so; otherwise one movement
  // would skip a page.
  if (isFlick && nearest == Page.Get()) nearest += _speed[along] > 0 ? 1 : -1;
  Page.Set(std::clamp(nearest, 0, static_cast<int>(places.size()) - 1));
}

void Pages::Glide(float seconds) {
  auto places = Places();
  // Returns before _hasOpened is set, so the direct jump to the page waits until there are pages.
  if (places.empty()) return;
  auto goal = places[std::clamp(Page.Get(), 0, static_cast<int>(places.size()) - 1)];
  bool isThere = !std::exchange(_hasOpened, true) || glm::distance(goal, _offset) < 0.5f;
  _offset = isThere ? goal : glm::mix(_offset, goal, Share(seconds));
}

}  // namespace engine
