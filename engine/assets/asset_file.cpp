#include "engine/assets/asset_file.h"

namespace engine {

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
    Refuse(tag, "it has no " + name);
  };
  for (auto attribute : tag.attributes()) {
    std::string name = attribute.name();
    if (name == "name" || name == "labels") continue;
    auto& field = find(name);
    try {
      field.Write(record, attribute.value());
    } catch (const std::exception& error) {
      Refuse(tag, error.what());
    }
  }
  for (auto child : tag.children()) {
    auto& list = find(child.name() + std::string("s"));
    auto added = list.Access->AddRecord ? list.Access->AddRecord(list.In(record)) : Record();
    if (!added.Address) Refuse(child, "it does not belong there");
    ReadRecord(child, added.Address, *added.Type);
  }
}

}  // namespace engine
