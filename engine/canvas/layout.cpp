/*
 * Keeps a flat list of each canvas's objects, parents before children, and gives the listed panels
 * their places and sizes. Canvas::Elements does the work on demand: it lists the objects again
 * when their revision has changed, lays them out again when a fingerprint of what affects the
 * layout differs, and then places the content of scrolls. The layout runs down from the root,
 * fixing a child's size before placing its own children; sizes that depend on content are first
 * measured by looking further down. FrameSteps::LayOut does this for the enabled canvases and then
 * notifies their scrolls.
 */
namespace engine {

FIELDS(Canvas, Order, IsInWorld, Size)
FIELDS(Panel, Anchor, Pivot, Offset, Size, IsFree)
FIELDS(Stack, Way, Padding, Spacing, Cell, IsFitting)
FIELDS(Group, Alpha, IsInteractable, BlocksTouches)

namespace {

Label* LabelOf(const Element& element) {
  for (auto visual : element.Visuals)
    if (auto label = dynamic_cast<Label*>(visual)) return label;
  return nullptr;
}

// Gives every element its place and size, parents before children.
class Layout {
 public:
  explicit Layout(const std::vector<Element>& elements) : _elements(elements) {}

  // Places the children of an element whose own size is known.
  void PlaceChildren(int parent) {
    auto& around = _elements[parent];
    auto extent = around.Panel->Extent();
    bool isStack = around.Stack;
    if (isStack) Arrange(parent, extent);
    ForChildren(parent, [&](int child) {
      auto& panel = *_elements[child].Panel;
      if (isStack && !panel.IsFree) return;
      // x and y are the lower anchor, z and w the upper one, as fractions of the parent. In a
      // parent 400 wide with anchors 0 and 1, a size of -40 gives 360, and with pivot 0.5 and no
      // offset the corner lies at 200 - 180 = 20.
      vec2 low(panel.Anchor), span = vec2(panel.Anchor.z, panel.Anchor.w) - low;
      auto size = SizeBelow(child, extent);
      Put(child, (low + span * panel.Pivot) * extent + panel.Offset - panel.Pivot * size, size);
    });
  }

 private:
  template <class F>
  void ForChildren(int parent, F action) const {
    // End skips the descendants of a child, so this visits direct children only.
    for (int child = parent + 1; child < _elements[parent].End; child = _elements[child].End) action(child);
  }
  template <class F>
  void ForStacked(int parent, F action) const {
    ForChildren(parent, [&](int child) {
      if (!_elements[child].Panel->IsFree) action(child);
    });
  }

  // The size of an element that no stack places.
  vec2 SizeBelow(int child, vec2 parent) const {
    auto& panel = *_elements[child].Panel;
    auto size = (vec2(panel.Anchor.z, panel.Anchor.w) - vec2(panel.Anchor)) * parent + panel.Size;
    return IsFitting(child) ? Fitted(child, size) : size;
  }

  // `corner` is the lower left corner, relative to the parent's.
  void Put(int child, vec2 corner, vec2 size) {
    auto& element = _elements[child];
    auto& parent = *_elements[element.Parent].Panel;
    element.Panel->SetExtent(size);
    element.Object->Origin = vec3(corner + element.Panel->Pivot * size - parent.Pivot * parent.Extent(), 0);
    PlaceChildren(child);
  }

  bool IsFitting(int element) const { return _elements[element].Stack && _elements[element].Stack->IsFitting; }
  static int Along(const Stack& stack) { return stack.Way == StackWay::Row ? 0 : 1; }
  // Padding holds left, bottom, right and top in x, y, z and w.
  static vec2 Inside(const Stack& stack, vec2 extent) {
    return extent - vec2(stack.Padding.x + stack.Padding.z, stack.Padding.y + stack.Padding.w);
  }

  vec2 Fitted(int parent, vec2 size) const {
    auto& stack = *_elements[parent].Stack;
    auto content = ContentOf(parent, size);
    int along = Along(stack);
    size[along] = content[along];
    // Along the stack the content decides; across it, a size of its own wins.
    if (size[1 - along] <= 0) size[1 - along] = content[1 - along];
    return size;
  }

  // The space that a stack's children take, with its padding.
  vec2 ContentOf(int parent, vec2 extent) const {
    auto& stack = *_elements[parent].Stack;
    auto inside = Inside(stack, extent);
    vec2 content(0);
    int count = 0, along = Along(stack);
    ForStacked(parent, [&](int child) {
      count++;
      if (stack.Way == StackWay::Grid) return;
      auto size = SizeIn(stack, child, inside);
      content[along] += size[along];
      content[1 - along] = std::max(content[1 - along], size[1 - along]);
    });
    if (stack.Way == StackWay::Grid && count > 0) {
      // Without a known width the cells form a single row.
      int columns = extent.x > 0 ? Columns(stack, inside.x) : count;
      // The rows are rounded up: 7 children in 3 columns take (7 + 2) / 3 = 3 rows.
      vec2 cells(std::min(columns, count), (count + columns - 1) / columns);
      content = cells * (stack.Cell + stack.Spacing) - stack.Spacing;
    } else if (count > 1) {
      content[along] += static_cast<float>(count - 1) * stack.Spacing[along];
    }
    return content + extent - inside;
  }

  vec2 SizeIn(const Stack& stack, int child, vec2 inside) const {
    int along = Along(stack), across = 1 - along;
    auto size = _elements[child].Panel->Size;
    // A size of zero or less counts from the inner size: 0 fills it, -20 leaves 20 free. If the
    // stack's own size is unknown, the size stays 0 and is measured below.
    if (size[across] <= 0) size[across] = inside[across] > 0 ? size[across] + inside[across] : 0;
    if (IsFitting(child)) return Fitted(child, size);
    bool isScroll = _elements[child].Scroll && _elements[child].End > child + 1;
    if (isScroll && size[along] > 0)  // no longer than its content
      size[along] = std::min(size[along], SizeBelow(child + 1, size)[along]);
    // Across comes first, so in a column a label has its width before it is asked how high its
    // wrapped text gets.
    for (int axis : {across, along})
      if (size[axis] <= 0) size[axis] = Wanted(child, size)[axis];
    return size;
  }

  // The space that an element without a size of its own takes in a stack.
  vec2 Wanted(int element, vec2 size) const {
    if (_elements[element].Stack) return ContentOf(element, size);
    auto label = LabelOf(_elements[element]);
    return label ? label->Wanted(size.x) : vec2(0);
  }

  static int Columns(const Stack& stack, float width) {
    auto cell = stack.Cell.x + stack.Spacing.x;
    // One gap is added because the last column has none after it, and half a unit absorbs
    // rounding. A width of 320 with cells of 100 and gaps of 10 gives 330.5 / 110, so 3 columns.
    // The result is at least 1, as callers divide by it.
    return cell > 0 ? std::max(1, static_cast<int>((width + stack.Spacing.x + 0.5f) / cell)) : 1;
  }

  void Arrange(int parent, vec2 extent) {
    auto& stack = *_elements[parent].Stack;
    auto inside = Inside(stack, extent);
    vec2 place(stack.Padding.x, extent.y - stack.Padding.w);  // the upper left corner of the next child
    if (stack.Way == StackWay::Grid) {
      ArrangeGrid(parent, place, inside.x);
      return;
    }
    ForStacked(parent, [&](int child) {
      auto size = SizeIn(stack, child, inside);
      if (stack.Way == StackWay::Column) {
        Put(child, {place.x + (inside.x - size.x) / 2, place.y - size.y}, size);
        place.y -= size.y + stack.Spacing.y;
      } else {
        Put(child, {place.x, place.y - (inside.y + size.y) / 2}, size);
        place.x += size.x + stack.Spacing.x;
      }
    });
  }

  void ArrangeGrid(int parent, vec2 place, float width) {
    auto& stack = *_elements[parent].Stack;
    int count = 0, number = 0, columns = Columns(stack, width);
    ForStacked(parent, [&](int) { count++; });
    ForStacked(parent, [&](int child) {
      // The last row may be shorter and is centred on its own. With 5 children in 3 columns it
      // holds 2; for cells of 100 and gaps of 10 they use 210 of a width of 320 and move right by
      // 55.
      int row = number / columns, column = number++ % columns, inRow = std::min(columns, count - row * columns);
      float used = static_cast<float>(inRow) * (stack.Cell.x + stack.Spacing.x) - stack.Spacing.x;
      auto offset = vec2(column, -row) * (stack.Cell + stack.Spacing);
      Put(child, place + offset + vec2((width - used) / 2, -stack.Cell.y), stack.Cell);
    });
  }

  const std::vector<Element>& _elements;
};

// Everything that affects a layout, hashed to one number.
class Fingerprint {
 public:
  // Hashes raw bytes, so the values must hold no padding and no pointers to their content. Text
  // goes in as its hash.
  template <class... T>
  void Add(const T&... values) {
    (AddBytes(&values, sizeof(T)), ...);
  }
  uint64_t Value = 0xcbf29ce484222325;

 private:
  void AddBytes(const void* bytes, size_t count) {
    for (size_t done = 0; done < count; done += 8) {
      uint64_t part = 0;
      std::memcpy(&part, static_cast<const char*>(bytes) + done, std::min<size_t>(count - done, 8));
      Value = (std::rotl(Value, 29) ^ part) * 0x9e3779b97f4a7c15;
    }
  }
};

uint64_t FingerprintOf(const std::vector<Element>& elements) {
  Fingerprint print;
  print.Add(elements.front().Panel->Extent(), Screen::Size());
  for (auto& element : elements) {
    auto panel = element.Panel;
    auto stack = element.Stack;
    print.Add(panel->Anchor, panel->Pivot, panel->Offset, panel->Size, panel->IsFree);
    if (stack) print.Add(stack->Padding, stack->Spacing, stack->Cell, stack->Way, stack->IsFitting);
    bool isInStack = element.Parent >= 0 && elements[element.Parent].Stack && !panel->IsFree;
    // Text matters only where a stack has to measure it. Elsewhere a label that changes, such as a
    // counter, needs no new layout.
    if (!isInStack || (panel->Size.x > 0 && panel->Size.y > 0)) continue;
    if (auto label = LabelOf(element)) print.Add(std::hash<std::string>()(label->Shown()), label->FontSize);
  }
  return print.Value;
}

struct Canvases {
  std::vector<Canvas*> Enabled;
};
Static<Canvases> s_canvases;

}  // namespace

// The pivot is the zero point: a panel 200 wide with pivot 0.25 reaches from -50 to 150.
Rect Panel::Area() const { return {-Pivot.x * _extent.x, -Pivot.y * _extent.y, _extent.x, _extent.y}; }

float Group::AlphaAt(const SceneObject& object) {
  float alpha = 1;
  for (auto above = &object; above; above = above->Parent())
    if (auto group = above->Get<Group>(); group && group->IsEnabled()) alpha *= group->Alpha;
  return alpha;
}

void Canvas::Enabled() { s_canvases->Enabled.push_back(this); }
void Canvas::Disabled() { std::erase(s_canvases->Enabled, this); }

const std::vector<Canvas*>& Canvas::All() {
  auto& canvases = s_canvases->Enabled;
  std::erase_if(canvases, [](auto canvas) { return canvas->IsOver(); });
  // Order can change while a canvas is enabled, so it is checked on each call. Equal ones stay in
  // the order in which they were enabled.
  if (!std::ranges::is_sorted(canvases, {}, &Canvas::Order)) std::ranges::stable_sort(canvases, {}, &Canvas::Order);
  return canvases;
}

vec2 Canvas::Extent() const {
  if (IsInWorld) return Size;
  auto screen = Screen::Size();
  // The smaller scale fits the whole Size on the screen, and the other axis gets longer. For a
  // Size of 1000 by 2000 on a screen of 1200 by 1800 it is 0.9, so the extent is about 1333 by
  // 2000.
  return screen / std::min(screen.x / Size.x, screen.y / Size.y);
}

void Canvas::List(SceneObject& object, int parent) {
  if (!object.Get<Panel>()) object.Add<Panel>();
  int place = static_cast<int>(_elements.size());
  auto& element = _elements.emplace_back();
  element.Object = &object;
  element.Parent = parent;
  bool isInner = parent >= 0 && object.Get<Canvas>();  // it lists its own elements
  for (auto& component : object.Components()) {
    if (auto panel = dynamic_cast<Panel*>(component.get())) element.Panel = panel;
    if (!component->IsEnabled() || isInner) continue;
    if (auto visual = dynamic_cast<Visual*>(component.get()))
      element.Visuals.push_back(visual);
    else if (auto stack = dynamic_cast<Stack*>(component.get()))
      element.Stack = stack;
    else if (auto group = dynamic_cast<Group*>(component.get()))
      element.Group = group;
    else if (auto touchable = dynamic_cast<Touchable*>(component.get())) {
      element.Touchables.push_back(touchable);
      if (auto scroll = dynamic_cast<Scroll*>(touchable)) element.Scroll = scroll;
    }
  }
  if (!isInner)
    for (auto& child : object.Children())
      if (child->IsActiveSelf()) List(*child, place);
  // Looked up again, because the recursion may have moved the vector's elements and left the
  // reference dangling.
  _elements[place].End = static_cast<int>(_elements.size());
}

Canvas* Canvas::Around() const { return Object().Parent() ? Object().Parent()->GetAbove<Canvas>() : nullptr; }

const std::vector<Element>& Canvas::Elements() {
  auto around = Around();
  // The outer canvas sets the extent of this one's root, so it has to go first.
  if (around) around->Elements();
  if (_revision != Object().Revision()) {
    _elements.clear();
    List(Object(), -1);
    _revision = Object().Revision();
    // Reset so that the comparison below finds a difference and the new list gets a layout.
    _layout = 0;
  }
  auto& panel = *_elements.front().Panel;
  if (!around) panel.SetExtent(Extent());
  auto layout = FingerprintOf(_elements);
  if (std::exchange(_layout, layout) != layout) {
    if (!around && !IsInWorld) {
      auto screen = Screen::Size();
      // Puts the root's lower left corner at the screen's (0, 0).
      Object().Origin = vec3(panel.Pivot * screen, 0);
      Object().LocalScale = vec3(screen.x / Extent().x);
    }
    Layout(_elements).PlaceChildren(0);
  }
  // Runs on every call, since the fingerprint holds nothing of a scroll's own state.
  for (int i = 0; i < std::ssize(_elements); i++) {
    auto& element = _elements[i];
    if (!element.Scroll) continue;
    int content = i + 1;  // its first child, or the first child of a "Viewport" that fills it
    if (content < element.End && _elements[content].Panel->Object().Name == "Viewport") content++;
    element.Scroll->Place(*element.Panel, content < element.End ? _elements[content].Panel : nullptr);
  }
  return _elements;
}

void FrameSteps::LayOut() {
  // Collected first and held as Ref, because what Tell sets off may change the lists or remove
  // scrolls.
  std::vector<Ref<Scroll>> scrolls;
  for (auto canvas : Canvas::All())
    for (auto& element : canvas->Elements())
      if (element.Scroll) scrolls.push_back(element.Scroll);
  for (auto& scroll : scrolls)
    if (scroll) scroll->Tell();
}

}  // namespace engine
