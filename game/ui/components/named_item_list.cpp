/*
 * Chooses a cell template for each item by reading the item's TemplateBy member through reflection
 * and comparing its text with the template names.
 */
#include "game/ui/components/named_item_list.h"

FIELDS(NamedItemList, TemplateBy)

Template NamedItemList::TemplateFor(const std::shared_ptr<Context>& item) {
  auto context = item.get();
  auto field = context ? Classes::FindField(typeid(*context), TemplateBy) : nullptr;
  // A null item ends here too, since no field is looked up for it.
  if (!field) throw std::runtime_error(fmt::format("'{}': its items have no {}", Object().Name, TemplateBy));
  auto value = field->Read(Classes::Whole(*context));
  // A value that is no string is compared by its dumped text, so the number 3 looks for a template
  // named 3.
  auto name = value.is_string() ? value.get<std::string>() : value.dump();
  if (name.empty()) return {};
  auto found = std::ranges::find(Templates, name, &Template::Name);
  if (found != Templates.end()) return *found;
  Log::Error("[NamedItemList] '{}' has no template {}", Object().Name, name);
  return {};
}
