/*
 * Reads mesh tags into assets, with one MeshPart for each child, and keeps the list of enabled
 * lights.
 */
#include "engine/assets/asset_tag.h"

namespace engine {

FIELDS(Solid, Form, Shape, Size, Round, Top, Glow)
FIELDS(MeshPart, Form, At, Size, Turn, Round, Top, Glow, Color)
FIELDS(Light, ToSun, LampAt, Sun, Sky, Bounce, Lamp, Fog, Top, Bottom, LampPower, LampRadius, FogFrom, FogTo)

namespace {

Static<std::vector<const Light*>> s_lights;

// <mesh name="Cup"><cylinder size="1 1 1" color="Cream"/><ball .../></mesh>
Asset ReadMesh(const FileElement& tag) {
  auto data = std::make_shared<MeshData>();
  for (auto& child : tag.Children) {
    auto form = ParseEnum<SolidForm>(child.Tag, true);
    if (!form) child.At.Refuse("a mesh consists of solids");
    // Set before ReadRecord, so that a cone is pointed unless its tag gives another top.
    MeshPart part{.Form = *form, .Top = form == SolidForm::Cone ? 0.f : 1.f};
    ReadRecord(child, &part, typeid(MeshPart));
    data->Parts.push_back(part);
  }
  return Mesh(data);
}
ASSET_TAG("mesh", Mesh, ReadMesh)

}  // namespace

void Light::Enabled() { s_lights->push_back(this); }
// The list holds plain pointers, so a light must leave it before it is destroyed.
void Light::Disabled() { std::erase(*s_lights, this); }

const std::vector<const Light*>& Light::All() { return *s_lights; }

}  // namespace engine
