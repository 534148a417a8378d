/*
 * Parses an XML file when it is constructed and fills typed records from its tags, looking up the
 * fields by name. Errors in the syntax, and those told through Refuse(), carry the path and the
 * line, which is one more than the line breaks before the offset.
 */
#include "engine/assets/asset_file.h"

namespace engine {

// A file that cannot be read counts as empty text, which the parser refuses, so it throws here
// too.
AssetFile::AssetFile(std::string path) : _path(std::move(path)), _text(Files::Read(_path).value_or("")) {
  auto result = _document.load_buffer(_text.data(), _text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (result) return;
  auto line = 1 + std::count(_text.begin(), _text.begin() + std::min<size_t>(result.offset, _text.size()), '\n');
  throw std::runtime_error(fmt::format("{}:{}: {}", _path, line, result.description()));
}

void AssetFile::Refuse(const pugi::xml_node& tag, const std::string& why) const {
  auto line = 1 + std::count(_text.begin(), _text.begin() + std::max<ptrdiff_t>(tag.offset_debug(), 0), '\n');
  throw std::runtime_error(fmt::format("{}:{}: <{}>: {}", _path, line, tag.name(), why));
}

void AssetFile::ReadRecord(const pugi::xml_node& tag, void* record, const std::type_info& type) const {
  auto find = [&](std::string name) -> const Field& {
    name[0] = static_cast<char>(std::toupper(name[0]));
    if (auto field = Classes::FindField(type, name)) return *field;
    throw std::runtime_error("it has no " + name);
  };
  for (auto attribute : tag.attributes())
    if (std::string name = attribute.name(); name != "name" && name != "labels")
      find(name).Write(record, attribute.value());
  for (auto child : tag.children()) {
    // The tag <voice> looks for the field Voices.
    auto& list = find(child.name() + std::string("s"));
    auto added = list.Access->AddRecord ? list.Access->AddRecord(list.In(record)) : Record();
    if (!added.Address) throw std::runtime_error(fmt::format("<{}> does not belong there", child.name()));
    // Filled completely before the next sibling is added, so the address is no longer needed if
    // the list then moves its records.
    ReadRecord(child, added.Address, *added.Type);
  }
}

}  // namespace engine
