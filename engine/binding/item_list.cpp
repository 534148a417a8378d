/*
 * Keeps a list's cells in step with its items. A change only queues the list in s_changed through
 * FillSoon, so several changes lead to one filling. FillChanged then fills the active lists: Fill
 * builds the new row of cells, KeepCells hands over the objects that can stay, and MakeCell spawns
 * the others.
 */
#include "engine/scene/object_tree.h"

namespace engine {

FIELDS(ItemList, Templates, InsertIndex, Items)

static Static<std::vector<Ref<ItemList>>> s_changed;

void from_json(const Json& json, ListItems& items) {
  items = {.Count = json.is_null() ? 0 : static_cast<int>(ReadWhole(json, 0, INT_MAX))};
}

Template ItemList::TemplateFor(const std::shared_ptr<Context>& item) {
  auto context = item.get();
  for (auto& candidate : Templates) {
    auto wanted = candidate.Data()->Root.ContextClass;
    // A template without a class fits everything, and a cell without an item takes the first
    // template.
    if (!wanted || !context || Classes::IsA(typeid(*context), *wanted)) return candidate;
  }
  Log::Error("[ItemList] '{}' has no template for {}", Object().Name,
             context ? Classes::NameOf(typeid(*context)) : "a cell");
  return {};
}

void ItemList::Items(const ListItems& items) {
  if (_items.Collection) StopListening(_items.Collection->OnChanged);
  _items = items;
  if (_items.Collection) Listen(_items.Collection->OnChanged, &ItemList::FillSoon);
  FillSoon();
}

void ItemList::FillSoon() {
  // While the flag is set, further changes do not queue the list again.
  if (!std::exchange(_isWaiting, true)) s_changed->push_back(this);
}
// FillChanged drops inactive lists from the queue, so the list must be queued again here.
void ItemList::Enabled() { FillSoon(); }

SceneObject* ItemList::CellOf(const Context& item) const {
  auto cell = std::ranges::find(_cells, &item, [](auto& one) { return one.Item.get(); });
  return cell == _cells.end() ? nullptr : cell->Object.Get();
}

void ItemList::Fill() {
  _isWaiting = false;
  auto old = std::exchange(_cells, std::vector<Cell>(_items.Collection ? _items.Collection->Count() : _items.Count));
  if (_items.Collection)
    for (size_t i = 0; i < _cells.size(); i++) _cells[i].Item = _items.Collection->At(static_cast<int>(i));
  KeepCells(old);
  int index = InsertIndex;
  for (size_t i = 0; i < _cells.size(); i++) {
    if (!_cells[i].Object) _cells[i].Object = MakeCell(_cells[i].Item);
    auto object = _cells[i].Object.Get();
    // A cell without a template takes no place: with InsertIndex 1 and three items, the second
    // lacking one, the objects get 1 and 2.
    if (!object) continue;
    if (Object().Child(index) != object) object->SetIndex(index);
    index++;
  }
}

// First finds the cells that stay in place, then those that moved. Cells without an item are destroyed.
void ItemList::KeepCells(std::vector<Cell>& old) {
  // Several cells may share a key, since an item can occur twice and cells without items all have
  // null.
  std::unordered_multimap<Context*, SceneObject*> moved;
  // From A, B, C to A, C, the first cell stays, B and C count as moved, C is taken up again and B
  // is destroyed.
  for (size_t i = 0; i < old.size(); i++) {
    if (i < _cells.size() && old[i].Item == _cells[i].Item)
      _cells[i].Object = old[i].Object;
    else if (old[i].Object)
      moved.emplace(old[i].Item.get(), old[i].Object.Get());
  }
  for (auto& cell : _cells) {
    if (moved.empty()) return;
    auto known = cell.Object ? moved.end() : moved.find(cell.Item.get());
    // Extracting the entry keeps the object from being given to a second cell or destroyed below.
    if (known != moved.end()) cell.Object = moved.extract(known).mapped();
  }
  for (auto& [item, object] : moved) object->Destroy();
}

SceneObject* ItemList::MakeCell(const std::shared_ptr<Context>& item) {
  auto chosen = TemplateFor(item);
  if (!chosen) return nullptr;
  return &chosen.Spawn(&Object(), [&](SceneObject& cell) {
    if (!item) return;
    auto holder = cell.Get<ContextHolder>();
    (holder ? *holder : cell.Add<ContextHolder>()).Set(item);
  });
}

void ItemList::FillChanged() {
  for (size_t i = 0; i < s_changed->size(); i++) {  // cells may hold lists themselves
    auto list = (*s_changed)[i].Get();
    if (!list) continue;
    // Cleared here too, because a list that is skipped as inactive must be able to queue itself
    // later.
    list->_isWaiting = false;
    // An inactive list is filled when it becomes active.
    if (list->Object().IsActive()) Log::Guard("ItemList", [&] { list->Fill(); });
  }
  s_changed->clear();
}

void FrameSteps::FillLists() { ItemList::FillChanged(); }

}  // namespace engine
