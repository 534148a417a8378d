#pragma once

namespace engine {

// How a part is painted. `Values` are for effects, such as _Grayscale.
struct Material {
  Rgba Color;
  OrderedMap<std::string, vec4> Values;
  std::string Address;  // of one that came from content/

  std::string Name() const { return Address.substr(Address.rfind('/') + 1); }
  explicit operator bool() const { return !Address.empty(); }
  bool operator==(const Material&) const = default;
};

struct MeshData;
struct Mesh : AssetHandle<MeshData> {  // a shape made of solids
  using AssetHandle::AssetHandle;
};

}  // namespace engine
