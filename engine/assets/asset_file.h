#pragma once

#include <pugixml.hpp>

namespace engine {

// An XML file of content/. What is wrong in it is told with its name and the line.
class AssetFile {
 public:
  explicit AssetFile(std::string path);
  const std::string& Path() const { return _path; }
  pugi::xml_node Root() const { return _document.document_element(); }
  [[noreturn]] void Refuse(const pugi::xml_node& tag, const std::string& why) const;

  // Attributes are the fields of a record, the first letter small; tags inside add records to its lists: <voice> to
  // Voices. What every asset has, `name` and `labels`, is left out.
  void ReadRecord(const pugi::xml_node& tag, void* record, const std::type_info& type) const;

 private:
  std::string _path, _text;
  pugi::xml_document _document;
};

// What makes an asset of a tag. Stands in the source file of its type.
struct AssetTag {
  using Reader = std::function<Asset(const AssetFile& file, const pugi::xml_node& tag)>;
  AssetTag(const std::string& tag, size_t type, Reader read);
};
#define ASSET_TAG(tag, Type, read) \
  static const ::engine::AssetTag ENGINE_JOIN(assetTag, __LINE__)(tag, ::engine::AssetIndex<Type>, read);

}  // namespace engine
