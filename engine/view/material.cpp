#include "engine/assets/asset_tag.h"

namespace engine {
namespace {

// <material name="Gold" color="Honey" _Grayscale="0.5"/>: attributes that are not colours are values for effects.
Asset ReadMaterial(const FileElement& tag) {
  Material material;
  for (auto& [name, value, place] : tag.Attributes)
    if (name == "color")
      ValueForm<Rgba>::Read(value, material.Color);
    else if (name != "name" && name != "labels")
      ValueForm<vec4>::Read(value, material.Values[name]);
  return material;
}
ASSET_TAG("material", Material, ReadMaterial)

}  // namespace
}  // namespace engine
