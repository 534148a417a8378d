#pragma once

// A list whose items name their templates themselves: <NamedItemList templateBy="LayoutStyle" items="{Groups}"/>.
class NamedItemList : public ItemList {
 public:
  std::string TemplateBy;  // the member that holds the name; without a name there is no cell
  Template TemplateFor(const std::shared_ptr<Context>& item) override;
};
