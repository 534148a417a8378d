#include "engine/view/solid_mesh.h"
#include "engine/world/ground_mesh.h"

namespace engine {

FIELDS(Ground, Area)
FIELDS(GroundLink, Area, Start, End)

namespace {

Static<GroundMesh> s_mesh;

// <Obstacle size="7 4 5"/>: paths lead around this box, which stands at its object's position, aligned with the world's
// axes. This also holds while the object is hidden, since it may appear before the ground is built again.
struct Obstacle : Component {
  vec3 Size{1};

  GroundMesh::Block Block() const {
    auto toWorld = Object().Matrix();
    auto size = Size * glm::length(vec3(toWorld[0]));
    constexpr float below = 1;  // the ground may be uneven
    return {Object().Position() - vec3(size.x / 2, below, size.z / 2),
            Object().Position() + vec3(size.x / 2, size.y, size.z / 2)};
  }
};
FIELDS(Obstacle, Size)

void AddFaces(const Solid& solid, const Names& area, std::vector<GroundMesh::Face>& faces) {
  SolidShape shape{solid.Form, solid.Size, 0, solid.Top};
  if (shape.IsSpot()) return;  // a shadow
  auto& mesh = shape.Mesh(1);
  auto toWorld = solid.Object().Matrix();
  auto corner = [&](size_t i) { return vec3(toWorld * vec4(mesh.Corners[mesh.Triangles[i]].Place, 1)); };
  constexpr float steepest = 0.64f;  // the cosine of 50 degrees
  for (size_t i = 0; i < mesh.Triangles.size(); i += 3) {
    std::array corners{corner(i), corner(i + 1), corner(i + 2)};
    auto up = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
    float level = steepest * glm::length(up);
    // The sides keep walkers from getting underneath.
    if (up.y >= -level) faces.push_back({corners, area, up.y > level});
  }
}

}  // namespace

const GroundMesh& WalkableGround() { return *s_mesh; }

void Ground::Build() {
  std::vector<GroundMesh::Face> faces;
  for (auto ground : Scenes::FindAll<Ground>())
    for (auto solid : ground->Object().GetAll<Solid>())
      if (solid->IsEnabled() && solid->Object().GetAbove<Ground>() == ground) AddFaces(*solid, ground->Area, faces);
  std::vector<GroundMesh::Block> blocks;
  for (auto obstacle : Scenes::FindAll<Obstacle>(true)) blocks.push_back(obstacle->Block());
  std::vector<GroundLink*> links;
  for (auto link : Scenes::FindAll<GroundLink>())
    if (link->IsEnabled() && link->Start && link->End) links.push_back(link);
  *s_mesh = GroundMesh(std::move(faces), blocks, links);
  for (auto link : links)
    for (auto& end : {link->Start, link->End})
      if (!s_mesh->Nearest(end->Position(), GroundMesh::LinkReach))
        Log::Warning("[Ground] the link '{}' finds no ground at '{}'", link->Object().Name, end->Name);
}

std::optional<Names> Ground::AreaAt(vec3 point, float distance) {
  auto spot = s_mesh->Nearest(point, distance);
  return spot ? std::optional(spot->Area) : std::nullopt;
}

}  // namespace engine
