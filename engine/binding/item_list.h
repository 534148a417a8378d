#pragma once

namespace engine {

// What a list shows: view-models, or a number of cells without any.
struct ListItems {
  CollectionBase* Collection = nullptr;
  int Count = 0;
};
void from_json(const Json& json, ListItems& items);

// Copies a template for each item of a collection, in the frame's binding step. An item that stays in the collection
// keeps its cell.
struct ItemList : Component {
  std::vector<Template> Templates;
  int InsertIndex = 0;  // of the first cell among the children

  // The first template whose `context` class fits. Without a template an item has no cell.
  virtual Template TemplateFor(const std::shared_ptr<Context>& item);
  void Items(const ListItems& items);  // follows the collection's changes
  SceneObject* CellOf(const Context& item) const;
  void Fill();  // runs in the binding step; callers that need the cells at once may call it earlier

  static void FillChanged();

  void Enabled() override;

 private:
  struct Cell {
    std::shared_ptr<Context> Item;
    Ref<SceneObject> Object;
  };
  void FillSoon();
  void KeepCells(std::vector<Cell>& old);
  SceneObject* MakeCell(const std::shared_ptr<Context>& item);

  ListItems _items;
  std::vector<Cell> _cells;
  bool _isWaiting = false;
};

}  // namespace engine
