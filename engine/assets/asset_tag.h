#pragma once

#include "engine/scene/file_element.h"

namespace engine {

// What makes an asset of a tag in a file of <assets>. Stands in the source file of its type.
struct AssetTag {
  using Reader = Asset (*)(const FileElement& tag);  // what it throws is told with the tag's place
  AssetTag(const std::string& tag, size_t type, Reader read);
};
#define ASSET_TAG(tag, Type, read) \
  static const ::engine::AssetTag ENGINE_JOIN(assetTag, __LINE__)(tag, ::engine::AssetIndex<Type>, read);

// Attributes are the fields of a record, the first letter small; tags inside add records to its lists: <voice> to
// Voices. What every asset has, `name` and `labels`, is left out.
void ReadRecord(const FileElement& tag, void* record, const std::type_info& type);

}  // namespace engine
