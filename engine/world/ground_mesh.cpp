/*
 * Turns the faces of the ground into a Detour navigation mesh and answers questions about places
 * and paths on it. The constructor rasterizes the faces with Recast, cuts out the blocks, adds the
 * links as one-way connections and sets up the query. If there is nothing to walk on, the query
 * stays empty, so Nearest finds nothing and FindPath returns no corners. Area numbers start at 1
 * and tie everything together: number n is entry n - 1 of _areas and bit n - 1 of the flags by
 * which searches are filtered.
 */
#include "engine/world/ground_mesh.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <Recast.h>

namespace engine {
namespace {

// The size of a walker, in metres.
constexpr float WalkerHeight = 2, WalkerRadius = 0.5f, WalkerClimb = 1;
constexpr int LongestPath = 512;    // polygons or corners of a path
constexpr int MostSearched = 4096;  // polygons that a search looks at

template <class T, auto Free>
struct Freed {
  void operator()(T* made) const { Free(made); }
};
template <class T, auto Free>
using Made = std::unique_ptr<T, Freed<T, Free>>;
using PolyMesh = Made<rcPolyMesh, rcFreePolyMesh>;

// Cuts the ground into cells and joins their tops into polygons.
PolyMesh MakePolygons(const std::vector<GroundMesh::Face>& faces, const std::vector<unsigned char>& areas,
                      const std::vector<GroundMesh::Block>& blocks) {
  // At least one face is needed, since corners[0] is read below; the constructor returns early
  // without any. Every three corners in a row form one triangle, in step with the entries of
  // areas.
  std::vector<vec3> corners;
  for (auto& face : faces) corners.insert(corners.end(), face.Corners.begin(), face.Corners.end());
  vec3 low, high;
  rcCalcBounds(&corners[0].x, static_cast<int>(corners.size()), &low.x, &high.x);
  constexpr float mostCells = 256;  // each way: the work grows with their square, and every scene waits for it
  // Ground 100 m wide gets cells of 100 / 256 = 0.39 m. Below 25.6 m the cells stay at 0.1 m, and
  // above 256 m they stay at 1 m, so that the number of cells grows again.
  float cell = std::clamp(std::max(high.x - low.x, high.z - low.z) / mostCells, 0.1f, 1.f), step = cell / 2;
  high.y += WalkerHeight;
  auto cells = [](float length, float size) { return static_cast<int>(std::ceil(length / size)); };
  // The climb is rounded down and the height up, so that rounding never lets a walker climb higher
  // or pass lower than its size allows. With a step of 0.3 m, the climb is 3 steps (0.9 m) and the
  // height 7 (2.1 m).
  int climb = static_cast<int>(WalkerClimb / step), height = cells(WalkerHeight, step);

  rcContext context(false);
  Made<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
  Made<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
  Made<rcContourSet, rcFreeContourSet> outlines(rcAllocContourSet());
  PolyMesh polygons(rcAllocPolyMesh());
  bool isMade =
      rcCreateHeightfield(&context, *solid, cells(high.x - low.x, cell), cells(high.z - low.z, cell), &low.x, &high.x,
                          cell, step) &&
      rcRasterizeTriangles(&context, &corners[0].x, areas.data(), static_cast<int>(faces.size()), *solid, climb);
  if (isMade) {
    // A low ledge takes over the area of the walkable floor right below it. This has to come
    // first: the second filter strips floors without headroom, and then the ledge would have
    // nothing to take over.
    rcFilterLowHangingWalkableObstacles(&context, climb, *solid);
    rcFilterWalkableLowHeightSpans(&context, height, *solid);
  }
  isMade = isMade && rcBuildCompactHeightfield(&context, height, climb, *solid, *open);
  // Blocks are cut out before the erosion below, so that paths keep the walker's radius away from
  // them as they do from other edges.
  if (isMade)
    for (auto& block : blocks) rcMarkBoxArea(&context, &block.Low.x, &block.High.x, RC_NULL_AREA, *open);
  // As these count cells, their real size varies with the ground: 8 cells are 0.08 square metres
  // at a cell of 0.1 m, but 8 at a cell of 1 m.
  constexpr int smallest = 8, merged = 400;  // regions, in cells
  constexpr float deviation = 1.3f;
  isMade = isMade && rcErodeWalkableArea(&context, cells(WalkerRadius, cell), *open) &&
           rcBuildDistanceField(&context, *open) && rcBuildRegions(&context, *open, 0, smallest, merged) &&
           rcBuildContours(&context, *open, deviation, 0, *outlines) &&
           rcBuildPolyMesh(&context, *outlines, DT_VERTS_PER_POLYGON, *polygons);
  // This leaves the constructor by exception, so Ground::Build keeps the mesh it had before.
  if (!isMade) throw std::runtime_error("the ground is too large or too fine to be walked on");
  return polygons;
}

vec3 PlaceOf(const float* numbers) { return {numbers[0], numbers[1], numbers[2]}; }

// Drops corners where a straight path merely passes from one polygon to the next, so that a walker who has stepped
// aside need not return to them.
void DropStraightCorners(std::vector<PathCorner>& path, vec3 from) {
  // A corner 1 cm beside the middle of a 2 m way adds 0.0001 m and is dropped; one 5 cm beside it
  // adds 0.0025 m and stays.
  constexpr float straight = 1e-3f;  // metres by which the way over the corner is longer
  // The last corner is the goal and is never dropped. After an erasure i stays, so the next corner
  // is measured from the same predecessor.
  for (size_t i = 0; i + 1 < path.size();) {
    auto before = i > 0 ? path[i - 1].Place : from, place = path[i].Place, after = path[i + 1].Place;
    float detour = glm::distance(before, place) + glm::distance(place, after) - glm::distance(before, after);
    // Both ends of a link have to stay: the corner that carries it, and the one after, where it
    // arrives.
    bool isAtLink = path[i].Link || (i > 0 && path[i - 1].Link);
    if (detour < straight && !isAtLink && path[i].Area == path[i + 1].Area)
      path.erase(path.begin() + static_cast<std::ptrdiff_t>(i));
    else
      i++;
  }
}

}  // namespace

// Each link must have both ends set, as they are read unchecked; Ground::Build passes only such
// links. _links keeps their order, because the mesh refers to them by index.
GroundMesh::GroundMesh(std::vector<Face> faces, const std::vector<Block>& blocks, const std::vector<GroundLink*>& links)
    : _faces(std::move(faces)), _links(links.begin(), links.end()) {
  if (_faces.empty()) return;
  std::vector<unsigned char> areas;
  for (auto& face : _faces) areas.push_back(face.IsWalkable ? NumberOf(face.Area) : RC_NULL_AREA);
  auto polygons = MakePolygons(_faces, areas, blocks);
  // Steep faces had to be rasterized too, in step with areas. From here on only OnFace uses the
  // faces, and it needs the walkable ones.
  std::erase_if(_faces, [](auto& face) { return !face.IsWalkable; });

  std::vector<float> ends, reaches(links.size(), LinkReach);
  std::vector<unsigned char> linkAreas, ways(links.size(), 0);  // one way only
  std::vector<unsigned short> linkFlags;
  std::vector<unsigned> numbers(links.size());
  std::iota(numbers.begin(), numbers.end(), 0);
  for (auto link : links) {
    for (auto place : {link->Start->Position(), link->End->Position()}) ends.insert(ends.end(), &place.x, &place.x + 3);
    linkAreas.push_back(NumberOf(link->Area));
    linkFlags.push_back(static_cast<unsigned short>(1 << (linkAreas.back() - 1)));
  }
  // A search filter passes only polygons that share a flag with it, so a polygon without flags
  // would never be found. Area number 3 becomes flag 4.
  for (int i = 0; i < polygons->npolys; i++)
    polygons->flags[i] = static_cast<unsigned short>(1 << (polygons->areas[i] - 1));

  // The plan merely points into the vectors and polygons above, which must live until
  // dtCreateNavMeshData has copied them. It gets no detail mesh, so heights on the mesh are coarse
  // and OnFace corrects them.
  dtNavMeshCreateParams plan{};
  plan.verts = polygons->verts;
  plan.vertCount = polygons->nverts;
  plan.polys = polygons->polys;
  plan.polyCount = polygons->npolys;
  plan.nvp = polygons->nvp;
  plan.polyAreas = polygons->areas;
  plan.polyFlags = polygons->flags;
  plan.offMeshConVerts = ends.data();
  plan.offMeshConRad = reaches.data();
  plan.offMeshConDir = ways.data();
  plan.offMeshConAreas = linkAreas.data();
  plan.offMeshConFlags = linkFlags.data();
  plan.offMeshConUserID = numbers.data();
  plan.offMeshConCount = static_cast<int>(links.size());
  plan.walkableHeight = WalkerHeight;
  plan.walkableRadius = WalkerRadius;
  plan.walkableClimb = WalkerClimb;
  plan.cs = polygons->cs;
  plan.ch = polygons->ch;
  plan.buildBvTree = true;
  std::copy_n(polygons->bmin, 3, plan.bmin);
  std::copy_n(polygons->bmax, 3, plan.bmax);
  unsigned char* data = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&plan, &data, &size)) return;  // nothing is wide enough to walk on
  _mesh = {dtAllocNavMesh(), dtFreeNavMesh};
  _query = {dtAllocNavMeshQuery(), dtFreeNavMeshQuery};
  // DT_TILE_FREE_DATA hands the data over to the mesh, which frees it at its own end.
  if (dtStatusFailed(_mesh->init(data, size, DT_TILE_FREE_DATA)) ||
      dtStatusFailed(_query->init(_mesh.get(), MostSearched)))
    throw std::runtime_error("the ground cannot be walked on");
}

// Polygons store their area as a number, searches as a flag.
unsigned char GroundMesh::NumberOf(const Names& area) {
  // Areas are only ever appended, so a number once given stays valid. Zero is left out because it
  // is RC_NULL_AREA, and 16 is the limit because the flags have 16 bits.
  auto known = std::ranges::find(_areas, area);
  if (known == _areas.end()) known = _areas.insert(known, area);
  auto number = known - _areas.begin() + 1;
  if (number > 16) throw std::runtime_error("the ground has more than 16 kinds of areas");
  return static_cast<unsigned char>(number);
}

unsigned short GroundMesh::FlagsOf(const Names& areas) const {
  // If the first of three areas is empty and only the third is allowed, the result is 1 + 4 = 5.
  unsigned flags = 0;
  for (size_t i = 0; i < _areas.size(); i++)
    if (_areas[i].IsEmpty() || areas.Allows(_areas[i])) flags |= 1u << i;
  return static_cast<unsigned short>(flags);
}

// The height of a polygon is only close to that of the ground.
vec3 GroundMesh::OnFace(vec3 place) const {
  // Of several floors above each other, the one closest in height wins. If none is within
  // WalkerClimb, the place keeps its height.
  float nearest = WalkerClimb, height = place.y;
  for (auto& [corners, area, isWalkable] : _faces) {
    auto a = corners[0], b = corners[1] - a, c = corners[2] - a, p = place - a;
    // Seen from above, the place is a + u * b + v * c. With b = (2, 0, 0), c = (0, 1, 2) and p at
    // x = 0.5, z = 1, whole is 4, u is 0.25 and v is 0.5, so y is a.y + 0.5. Upright faces would
    // make whole 0, but they are not walkable and so are gone.
    float whole = b.x * c.z - c.x * b.z, u = (p.x * c.z - c.x * p.z) / whole, v = (b.x * p.z - p.x * b.z) / whole;
    // Without this margin, rounding could make a place on the edge between two faces miss both.
    constexpr float edge = 1e-4f;
    if (u < -edge || v < -edge || u + v > 1 + edge) continue;
    float y = a.y + u * b.y + v * c.y;
    if (std::abs(y - place.y) < nearest) {
      nearest = std::abs(y - place.y);
      height = y;
    }
  }
  return {place.x, height, place.z};
}

unsigned GroundMesh::PolygonNear(vec3 place, float distance, const dtQueryFilter& allowed, vec3& found) const {
  // The search covers a box, made taller because a polygon may lie off the real ground. The
  // distance is checked again below, since a corner of the box is farther away than its sides. A
  // result of 0 means that found must not be used.
  vec3 reach(distance, distance + WalkerClimb, distance);
  dtPolyRef polygon = 0;
  _query->findNearestPoly(&place.x, &reach.x, &allowed, &polygon, &found.x);
  if (!polygon) return 0;
  found = OnFace(found);
  // Off the mesh, the search may find a place that is far away.
  return glm::distance(found, place) <= distance + 1e-3f ? polygon : 0;
}

std::optional<GroundMesh::Spot> GroundMesh::Nearest(vec3 place, float distance) const {
  vec3 found;
  auto polygon = _query ? PolygonNear(place, distance, {}, found) : 0;
  if (!polygon) return {};
  unsigned char area = 0;
  _mesh->getPolyArea(polygon, &area);
  return Spot{found, _areas[area - 1], polygon};
}

// The spot has to come from Nearest on this same mesh, as its polygon is looked up here without a
// check. Areas don't matter, since the default filter lets all of them pass.
bool GroundMesh::IsInSight(const Spot& from, vec3 to) const {
  constexpr float graze = 0.5f;  // metres
  vec3 wall;
  float share = 0;  // the fraction of the way until it leaves the ground
  int count = 0;
  dtQueryFilter all;
  _query->raycast(from.Polygon, &from.Place.x, &to.x, &all, &share, &wall.x, nullptr, &count, 0);
  // Ending just short of the goal counts as seeing it: over 10 m, a share of 0.96 leaves 0.4 m and
  // passes, while 0.9 leaves 1 m and does not.
  return share >= 1 || (1 - share) * glm::distance(from.Place, to) < graze;
}

std::vector<PathCorner> GroundMesh::FindPath(vec3 from, vec3 to, const Names& areas) const {
  if (!_query) return {};
  dtQueryFilter allowed;
  allowed.setIncludeFlags(FlagsOf(areas));
  vec3 begin, goal;
  // The start may be in any area, so that a walker standing where it is not allowed can still
  // leave; the goal must be in an allowed one.
  auto start = PolygonNear(from, LinkReach, {}, begin), end = PolygonNear(to, LinkReach, allowed, goal);
  constexpr float wayOut = 6;  // metres, for a walker that stands inside an obstacle
  if (!start) start = PolygonNear(from, wayOut, {}, begin);
  if (!start) return {};
  std::array<dtPolyRef, LongestPath> polygons, entered;
  int count = 0;
  // If the goal is out of reach, Detour still gives a path towards it, so only its last polygon
  // tells whether it arrives.
  auto isFound = [&] {
    _query->findPath(start, end, &begin.x, &goal.x, &allowed, polygons.data(), &count, LongestPath);
    return count > 0 && polygons[count - 1] == end;
  };
  if (!end || !isFound()) {
    // The lambda sees the new end and goal by reference. It is called again just to refill
    // polygons and count, and even a partial path is then used.
    std::tie(end, goal) = NearestInReach(start, to, allowed);
    isFound();
  }
  std::array<float, 3 * LongestPath> places;
  std::array<unsigned char, LongestPath> flags;
  // A corner at every crossing lets the path follow the height of the ground and shows where the
  // area changes. DropStraightCorners removes those that turn out needless.
  _query->findStraightPath(&begin.x, &goal.x, polygons.data(), count, places.data(), flags.data(), entered.data(),
                           &count, LongestPath, DT_STRAIGHTPATH_ALL_CROSSINGS);

  std::vector<PathCorner> path;
  Names area;
  constexpr float beside = 0.25f;  // metres
  // If it is, the path leads onto the ground first.
  bool isOffGround = std::hypot(begin.x - from.x, begin.z - from.z) > beside;
  for (int i = 0; i < count; i++) {
    // The corner gets the area that leads up to it; only afterwards does area change to that of
    // the polygon entered here, for the next corner.
    PathCorner corner{OnFace(PlaceOf(&places[3 * i])), area};
    if (flags[i] & DT_STRAIGHTPATH_OFFMESH_CONNECTION)
      if (auto link = _mesh->getOffMeshConnectionByRef(entered[i])) corner.Link = _links[link->userId];
    if (unsigned char number = 0; entered[i] && dtStatusSucceed(_mesh->getPolyArea(entered[i], &number)))
      area = _areas[number - 1];
    // The first corner is where the walker already stands, so it is left out unless a link begins
    // there or the walker must first get onto the ground.
    if (i > 0 || corner.Link || isOffGround) path.push_back(corner);
  }
  DropStraightCorners(path, isOffGround ? from : begin);
  return path;
}

// Looks through the polygons that can be reached from start, at most MostSearched of them, for the
// point closest to place. Without any candidate it returns start and place unchanged.
std::pair<unsigned, vec3> GroundMesh::NearestInReach(unsigned start, vec3 place, const dtQueryFilter& allowed) const {
  constexpr float everywhere = 1e6f;
  std::vector<dtPolyRef> inReach(MostSearched);
  int count = 0;
  _query->findPolysAroundCircle(start, &place.x, everywhere, &allowed, inReach.data(), nullptr, nullptr, &count,
                                MostSearched);
  std::pair<unsigned, vec3> nearest{start, place};
  float least = std::numeric_limits<float>::infinity();
  for (auto polygon : std::span(inReach).first(count)) {
    vec3 found;
    // A link is no ground on which a path could end.
    if (_mesh->getOffMeshConnectionByRef(polygon)) continue;
    _query->closestPointOnPoly(polygon, &place.x, &found.x, nullptr);
    if (float distance = glm::distance(found, place); distance < least) {
      least = distance;
      nearest = {polygon, found};
    }
  }
  return nearest;
}

// The direction counts, as links lead one way. Positions are read at the time of the call, and
// links that have since lost an end are skipped; the first match wins.
Ref<GroundLink> GroundMesh::LinkBetween(vec3 start, vec3 end) const {
  for (auto& link : _links)
    if (link && link->Start && link->End && glm::distance(link->Start->Position(), start) < LinkReach &&
        glm::distance(link->End->Position(), end) < LinkReach)
      return link;
  return {};
}

}  // namespace engine
