#pragma once

#include "engine/scene/file_element.h"

namespace engine {

// Registers the function that turns a tag in a file of <assets> into an asset. Belongs in the source file of the
// asset's type.
struct AssetTag {
  using Reader = Asset (*)(const FileElement& tag);  // errors are reported with the tag's file and line
  AssetTag(const std::string& tag, size_t type, Reader read);
};
#define ASSET_TAG(tag, Type, read) \
  static const ::engine::AssetTag ENGINE_JOIN(assetTag, __LINE__)(tag, ::engine::AssetIndex<Type>, read);

// Reads a record. Attributes set its fields, with the first letter in lower case. Tags inside add records to its lists:
// <voice> adds to Voices. `name` and `labels`, which every asset has, are ignored.
void ReadRecord(const FileElement& tag, void* record, const std::type_info& type);

}  // namespace engine
