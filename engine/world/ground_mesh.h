#pragma once

class dtNavMesh;
class dtNavMeshQuery;
class dtQueryFilter;

namespace engine {

// The ground that walkers walk on, and the paths across it.
class GroundMesh {
 public:
  static constexpr float LinkReach = 2;  // how far the end of a link may be from the ground

  struct Face {  // a triangle of a solid
    std::array<vec3, 3> Corners;
    Names Area;
    bool IsWalkable = false;
  };
  struct Block {  // an area that nobody may walk on
    vec3 Low, High;
  };
  struct Spot {
    vec3 Place;
    Names Area;
    unsigned Polygon = 0;
  };

  GroundMesh() = default;
  GroundMesh(std::vector<Face> faces, const std::vector<Block>& blocks, const std::vector<GroundLink*>& links);

  std::optional<Spot> Nearest(vec3 place, float distance) const;
  // Whether the straight way stays on the ground. It may graze the edge at its end.
  bool IsInSight(const Spot& from, vec3 to) const;
  // If the goal is out of reach, the path leads to the nearest reachable place. Without ground at the start there is no
  // path.
  std::vector<PathCorner> FindPath(vec3 from, vec3 to, const Names& areas) const;
  Ref<GroundLink> LinkBetween(vec3 start, vec3 end) const;

 private:
  unsigned char NumberOf(const Names& area);
  unsigned short FlagsOf(const Names& areas) const;
  vec3 OnFace(vec3 place) const;
  // Polygons and places on them.
  unsigned PolygonNear(vec3 place, float distance, const dtQueryFilter& allowed, vec3& found) const;
  std::pair<unsigned, vec3> NearestInReach(unsigned start, vec3 place, const dtQueryFilter& allowed) const;

  std::vector<Face> _faces;
  std::vector<Names> _areas;  // numbered from 1
  std::vector<Ref<GroundLink>> _links;
  std::shared_ptr<dtNavMesh> _mesh;
  std::shared_ptr<dtNavMeshQuery> _query;
};

const GroundMesh& WalkableGround();  // the mesh made by Ground::Build

}  // namespace engine
