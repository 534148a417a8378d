#pragma once

namespace engine {

// Copies a template for each item of a collection, in the frame's binding step. An item that stays keeps its cell.
struct ItemList : Component {
  std::vector<Template> Templates;  // the first whose `context` class fits an item is taken
  int InsertIndex = 0;              // of the first cell among the children

  virtual Template TemplateFor(const std::shared_ptr<Context>& item);
  void Show(CollectionBase* items);  // follows its changes
  void Show(int count);              // that many cells without an item
  SceneObject* CellOf(const Context& item) const;
  void Fill();  // the binding step; at once where a caller needs the cells

  void Destroyed() override;

 private:
  struct Cell {
    std::shared_ptr<Context> Item;
    Ref<SceneObject> Object;
  };
  CollectionBase* _items = nullptr;
  int _count = 0;
  std::vector<Cell> _cells;
};

}  // namespace engine
