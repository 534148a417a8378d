/*
 * Fills a record from a parsed tag by finding its fields by name at run time, and calls itself for
 * the tags inside, each with the record it has added to a list.
 */
#include "engine/assets/asset_tag.h"

namespace engine {

void ReadRecord(const FileElement& tag, void* record, const std::type_info& type) {
  auto find = [&](std::string name) -> const Field& {
    name[0] = static_cast<char>(std::toupper(name[0]));
    if (auto field = Classes::FindField(type, name)) return *field;
    throw std::runtime_error(fmt::format("<{}> has no {}", tag.Tag, name));
  };
  for (auto& attribute : tag.Attributes)
    if (attribute.Name != "name" && attribute.Name != "labels") find(attribute.Name).Write(record, attribute.Value);
  for (auto& child : tag.Children) {
    // A tag called voice looks for voices, which find turns into Voices.
    auto& list = find(child.Tag + "s");
    auto added = list.Access->AddRecord ? list.Access->AddRecord(list.In(record)) : Record();
    if (!added.Address) throw std::runtime_error(fmt::format("<{}> does not belong there", child.Tag));
    ReadRecord(child, added.Address, *added.Type);
  }
}

}  // namespace engine
