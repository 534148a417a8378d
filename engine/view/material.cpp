#include "engine/assets/asset_file.h"

namespace engine {
namespace {

// <material name="Gold" color="Honey" _Grayscale="0.5"/>: what is no colour is a value that effects read.
Asset ReadMaterial(const AssetFile& file, const pugi::xml_node& tag) {
  Material material;
  for (auto attribute : tag.attributes()) {
    std::string name = attribute.name();
    if (name == "color")
      ValueForm<Rgba>::Read(attribute.value(), material.Color);
    else if (name != "name" && name != "labels")
      ValueForm<vec4>::Read(attribute.value(), material.Values[name]);
  }
  return material;
}
ASSET_TAG("material", Material, ReadMaterial)

}  // namespace
}  // namespace engine
