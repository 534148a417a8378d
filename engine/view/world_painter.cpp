/*
 * Paints the scenes by turning their objects into a list of parts, sorting it and passing it to
 * the target. Collect walks the object trees, while AddSolid and AddFlat append what can be seen,
 * with a box in the world and an area on the target; FindOrder sorts by these. Work is kept
 * between frames: a solid is rendered again when its Look differs noticeably from the painted one,
 * and the order is reused while the parts stand as before. Lights, view and counters have to be
 * set before collecting, since every Look refers to them.
 */
#include "engine/view/world_painter.h"

#include "engine/view/flat_painter.h"
#include "engine/view/lanes.h"
#include "engine/view/pace.h"

namespace engine {
namespace {

using namespace Lanes;

constexpr int ManyWalkers = 30;  // with this many or more, solids have fewer corners
constexpr float Nearest = 0.5f;  // metres in front of the camera; anything nearer is cut off

// The part of a mesh on the inner side of a plane, closed where it was cut.
SolidMesh Cut(const SolidMesh& mesh, vec3 outwards, float limit, bool isClosed = true) {
  // A corner is inside if its product with `outwards` is at most `limit`. All old corners are
  // copied, even those cut off, so the old indices stay valid.
  SolidMesh cut{.Corners = mesh.Corners};
  std::vector<vec3> edge;
  auto beyond = [&](int corner) { return glm::dot(mesh.Corners[corner].Place, outwards) - limit; };
  auto between = [&](int inside, int outside) {
    auto &from = mesh.Corners[inside], &to = mesh.Corners[outside];
    // Distances of -1 inside and 3 outside give a share of 0.25. Callers pass the inner corner
    // first, so two triangles with a common edge get the same point.
    float share = beyond(inside) / (beyond(inside) - beyond(outside));
    cut.Corners.push_back({glm::mix(from.Place, to.Place, share), glm::mix(from.Normal, to.Normal, share),
                           std::lerp(from.Alpha, to.Alpha, share)});
    edge.push_back(cut.Corners.back().Place);
    return static_cast<int>(cut.Corners.size()) - 1;
  };
  for (size_t i = 0; i < mesh.Triangles.size(); i += 3) {
    std::vector<int> kept;
    for (int k = 0; k < 3; k++) {
      int corner = mesh.Triangles[i + k], next = mesh.Triangles[i + (k + 1) % 3];
      bool isIn = beyond(corner) <= 0, isNextIn = beyond(next) <= 0;
      if (isIn) kept.push_back(corner);
      if (isIn != isNextIn) kept.push_back(isIn ? between(corner, next) : between(next, corner));
    }
    // One corner inside leaves three points and so one triangle, two leave four points and two
    // triangles, none leaves nothing. The points keep their order around, and with it the way the
    // triangle faces.
    for (size_t k = 2; k < kept.size(); k++) cut.Triangles.insert(cut.Triangles.end(), {kept[0], kept[k - 1], kept[k]});
  }
  // Closes the hole with a fan around the cut, which needs a convex outline. Points that occur
  // twice, from neighbouring triangles, merely add triangles without area.
  if (!isClosed || edge.size() < 3) return cut;
  vec3 middle = std::accumulate(edge.begin(), edge.end(), vec3(0)) / static_cast<float>(edge.size());
  // The helper axis is chosen so that it is not parallel to `outwards`; otherwise the cross
  // product would be zero and could not be normalized.
  auto side = glm::normalize(glm::cross(outwards, std::abs(outwards.x) > 0.5f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
  auto other = glm::cross(outwards, side);
  // The edge points come in the order of the mesh's triangles. Sorting them by their angle around
  // the middle makes an outline, and all triangles of the fan turn the same way.
  std::ranges::sort(edge, {}, [&](vec3 place) {
    return std::atan2(glm::dot(place - middle, other), glm::dot(place - middle, side));
  });
  int first = static_cast<int>(cut.Corners.size()), count = static_cast<int>(edge.size());
  for (auto place : edge) cut.Corners.push_back({place, outwards});
  for (int i = 2; i < count; i++) cut.Triangles.insert(cut.Triangles.end(), {first, first + i - 1, first + i});
  return cut;
}

// Most components are of exactly this class, which saves a slow cast.
template <class T>
T* As(Component& component) {
  if (&typeid(component) == &typeid(T)) return component.IsOver() ? nullptr : static_cast<T*>(&component);
  return static_cast<T*>(KindOfComponent<T>.Of(component));
}

bool HoldsAnyOf(const SceneObject& object, const Names& layers) {
  return std::ranges::any_of(object.Children(), [&](auto& child) {
    return child->IsActiveSelf() && (layers.Allows(child->Layer) || HoldsAnyOf(*child, layers));
  });
}

// Packs each colour into the bytes of a PaintColour.
Ints PaintColoursOf(Vectors colours, Floats alphas, float grey) {
  if (grey > 0) {
    Floats brightness = Dot(colours, Brightness);
    colours = Mix(colours, {brightness, brightness, brightness}, std::min(grey, 1.f));
  }
  auto byteOf = [](Floats part) { return ToInts(Clamp(part, 0, 1) * 255 + 0.5f); };
  // Red lies in the lowest byte and alpha in the highest; a part of 0.5 becomes 128. ShadeCorners
  // reinterprets the number as a PaintColour, so the two layouts have to agree.
  return byteOf(colours.X) | byteOf(colours.Y) << 8 | byteOf(colours.Z) << 16 | byteOf(alphas) << 24;
}

// `side` is -1 for mirrored things, whose triangles turn the other way round.
void KeepFacing(const std::vector<int>& all, const PaintCorner* corners, float side, std::vector<int>& facing) {
  // Makes room for all triangles first, because each is copied to `next` whether it is kept or
  // not. One that faces away is overwritten by its successor or cut off at the end.
  facing.resize(all.size());
  int* next = facing.data();
  for (auto triangle = all.data(), end = triangle + all.size(); triangle != end; triangle += 3) {
    vec2 toB = corners[triangle[1]].Place - corners[triangle[0]].Place;
    vec2 toC = corners[triangle[2]].Place - corners[triangle[0]].Place;
    std::memcpy(next, triangle, 3 * sizeof(int));
    // Avoids a branch, which the processor could not predict.
    next += 3 * ((toB.x * toC.y - toB.y * toC.x) * side < 0);
  }
  facing.resize(next - facing.data());
}

}  // namespace

void WorldPainter::Paint(const Camera& camera, PaintTarget& target, bool hasBackground) {
  _picture++;
  View view(camera, target.Size());
  // SetLights stands first because it has to run in every frame; behind the || it would be skipped
  // whenever the view has changed.
  bool isNew = SetLights(camera) || _view != view;
  if (isNew) {
    // The number is part of each Look, so raising it makes all solids render again.
    _sight++;
    _absences.clear();
  }
  if (_view && _view != view) Pace::Enliven();
  _view = view;
  _sees = camera.Sees;
  _parts.swap(_before);
  _parts.clear();
  _things.clear();
  _turns.swap(_turnsBefore);
  _turns.clear();
  _next = 0;
  int walkers = 0;
  for (auto scene : Scenes::Searched())
    for (auto& object : scene->Objects()) Collect(*object, {.Light = &_lights.at(scene)}, walkers);
  // AddSolid has used the count of the last frame, as this one was not complete until now.
  _walkers = walkers;
  // The order consists of indices into _parts, so it can be reused if the new list matches the
  // last one part by part.
  if (isNew || !std::ranges::equal(_before, _parts, &Part::StandsLike)) _order = FindOrder();
  if (hasBackground) PaintBackground(_lights.at(camera.Object().InScene()), target);
  for (int i : _order) {
    auto& part = _parts[i];
    if (auto solid = part.Solid)
      target.FillLasting({solid->Corners, solid->Triangles, solid->Place.Left, solid->Place.Right, solid->Version});
    else
      PaintFlat(part, target);
  }
  // Drops solids that were not met in this picture, once they pile up. Those that were met have to
  // stay, because _turns and _parts point to them.
  if (_solids.size() > _parts.size() * 2)
    std::erase_if(_solids, [this](auto& solid) { return solid.second.Picture != _picture; });
  if (_absences.size() > _before.size()) _absences.clear();
}

// Each scene has its own light. One without a light uses that of the camera's scene.
bool WorldPainter::SetLights(const Camera& camera) {
  auto lightOf = [](const Scene* scene, const Light* missing) {
    auto own = std::ranges::find(Light::All(), scene, [](auto light) { return light->Object().InScene(); });
    return own == Light::All().end() ? missing : *own;
  };
  auto first = Light::All().empty() ? nullptr : Light::All().front();
  auto around = lightOf(camera.Object().InScene(), first);
  float paleFrom = camera.Focus > 0 ? camera.Focus : camera.PaleFrom;
  std::map<const Scene*, Shading> lights;
  for (auto scene : Scenes::Searched()) lights.emplace(scene, Shading(lightOf(scene, around), paleFrom));
  // If nothing has changed, the old map stays, because the looks hold pointers to its shadings and
  // are compared by them.
  if (lights == _lights) return false;
  _lights = std::move(lights);
  return true;
}

// `around` is passed by value, so what an object adds to matrix, layer and thing reaches its
// children but not its siblings.
void WorldPainter::Collect(SceneObject& object, Surroundings around, int& walkers) {
  if (!object.IsActiveSelf()) return;
  if (!object.Layer.IsEmpty()) around.Layer = object.Layer;
  bool isSeen = _sees.Allows(around.Layer);
  // An object in a hidden layer is still walked through if something below it is in a visible one.
  if (!isSeen && !HoldsAnyOf(object, _sees)) return;
  around.ToWorld = around.ToWorld * object.LocalMatrix();
  // Rendering needs the inverse of this matrix. An even scale of 0.00005 has a determinant of
  // about 1.25e-13 and is left out.
  if (std::abs(glm::determinant(glm::mat3(around.ToWorld))) < 1e-12f) return;  // shrunk to nothing
  auto partsBefore = _parts.size();
  // The outermost copy makes a thing, and copies inside it belong to it. Parts of a thing are
  // sorted among themselves.
  bool isThing = object.IsCopy && around.Thing < 0;
  if (isThing) {
    // Counted before the check for absence, so the detail of solids does not depend on which
    // walkers are being skipped.
    if (object.Get<Walker>()) walkers++;
    if (IsAway(object, around)) return;
    around.Thing = static_cast<int>(_things.size());
    _things.push_back({around.ToWorld});
  }
  if (auto canvas = object.Get<Canvas>()) {  // everything below it is drawn as part of it
    auto size = canvas->Size;
    if (canvas->IsInWorld && canvas->IsEnabled() && isSeen)
      AddFlat(*canvas, {-size.x / 2, -size.y / 2, size.x, size.y}, 1, canvas->Order, around);
    return;
  }
  for (auto& component : object.Components()) {
    if (!isSeen || !component->IsEnabled()) continue;
    if (auto solid = As<Solid>(*component))
      AddSolid(*solid, around);
    else if (auto visual = As<Visual>(*component))
      AddFlat(*visual, visual->Bounds(), Painter::UnitsPerMetre, visual->Order, around);
  }
  for (auto& child : object.Children()) Collect(*child, around, walkers);
  if (isThing && _parts.size() == partsBefore) NoteAbsence(object, around);
}

// Half of a large cafe may be out of view, so objects there are skipped for a few frames. One that has moved is checked
// again at once.
bool WorldPainter::IsAway(const SceneObject& object, const Surroundings& around) const {
  constexpr float step = 0.5f;  // metres
  auto known = _absences.find(&object);
  if (known == _absences.end()) return false;
  auto& absence = known->second;
  return Clock::Frame() < absence.UntilFrame && glm::distance(absence.At, vec3(around.ToWorld[3])) < step;
}

void WorldPainter::NoteAbsence(const SceneObject& object, const Surroundings& around) {
  constexpr int frames = 4;  // too few for any part of it to come into sight
  vec3 place(around.ToWorld[3]);
  auto seen = _view->ToTarget * vec4(place, 1);
  // An object counts as far if its origin is more than a quarter of the picture outside: at a
  // width of 800, left of -200 or right of 1000. One behind the camera does not.
  auto margin = _view->Size / 4.f, at = vec2(seen) / seen.w;
  bool isFar =
      seen.w > 0 && (glm::any(glm::lessThan(at, -margin)) || glm::any(glm::greaterThan(at, _view->Size + margin)));
  // In frame 100, thing 5 gets 100 + 4 + 1, so it is skipped up to frame 104 and collected again
  // in 105.
  if (isFar)
    _absences[&object] = {place, Clock::Frame() + frames + around.Thing % frames};  // not all in one frame
  else
    _absences.erase(&object);
}

void WorldPainter::AddPart(Part part, const Surroundings& around, bool isAlone) {
  int thing = around.Thing;
  // A part outside any copy becomes a thing of its own. So does one that is alone, but it
  // remembers the thing it came from, so that FindOrder can leave out both together.
  if (thing < 0 || isAlone) {
    thing = static_cast<int>(_things.size());
    _things.push_back({around.ToWorld, around.Thing});
  }
  part.Light = around.Light;
  _things[thing].Parts.push_back(static_cast<int>(_parts.size()));
  _parts.push_back(std::move(part));
}

void WorldPainter::AddSolid(Solid& solid, const Surroundings& around) {
  // Holds everything the rendering of a solid depends on. A new influence has to be added here, or
  // LooksLike will keep the old picture.
  Look look{.Sight = _sight,
            .Light = around.Light,
            .ToWorld = around.ToWorld,
            .Shape = {solid.Form, solid.Size, solid.Round, solid.Top},
            .Colour = solid.Tint(),
            .Glow = solid.Glow,
            .Detail = _walkers > ManyWalkers ? 0.7f : 1};
  if (!solid.Materials.empty()) {
    look.Grey = solid.Value("_Grayscale");
    // -1 stands for no filling and leaves the solid whole, while 0 is an empty one, which is not
    // painted.
    look.FillHeight = solid.Value("_FillAmount", -1);
    look.FillWidth = solid.Value("_Fillpercentage", -1);
    look.Wobble = {solid.Value("_WobbleX"), solid.Value("_WobbleZ")};
  }
  if (!solid.Shape) {
    AddSolid(solid, 0, look, around);
    return;
  }
  int number = 0;
  for (auto& part : solid.Shape.Data()->Parts) {
    auto own = look;
    own.Shape = {part.Form, part.Size, part.Round, part.Top};
    own.Colour = look.Colour * part.Color;
    own.Glow = std::max(look.Glow, part.Glow);
    // Each part is turned, moved and then stretched with the whole: at 0.5 along an axis of size
    // 2, it lies 1 from the middle.
    own.ToWorld = around.ToWorld * glm::scale(glm::mat4(1), solid.Size) * glm::translate(glm::mat4(1), part.At) *
                  glm::mat4_cast(part.Turn);
    AddSolid(solid, number++, own, around);
  }
}

void WorldPainter::AddSolid(Solid& source, int number, const Look& look, const Surroundings& around) {
  if (look.Colour.A <= 0 || look.FillHeight == 0 || look.FillWidth == 0) return;
  auto& solid = SolidOf({&source, number});
  // The old look is kept when the change is too small. Slow movements therefore add up against
  // what was last painted, instead of being lost frame by frame.
  if (!LooksLike(solid.Look, look)) {
    solid.Look = look;
    std::tie(solid.Place.Low, solid.Place.High) = look.Shape.Bounds(look.ToWorld);
    Render(solid);
  }
  // Out of sight or turned away. Its entry stays, so it is not rendered again until its look
  // changes.
  if (solid.Triangles.empty()) return;
  solid.Place.Order = source.Order;
  // Uses the matrix of the painted look, not the current one, so that the part agrees with its
  // corners and box.
  AddPart({.Source = &source, .ToWorld = solid.Look.ToWorld, .Place = solid.Place, .Solid = &solid}, around,
          look.Shape.IsSpot());
}

// Most come in the same order as in the last frame, which saves looking them up.
WorldPainter::PaintedSolid& WorldPainter::SolidOf(const Source& source) {
  // If the last frame had A, B, C and this one has A, X, B, then X is looked up and, being new,
  // leaves _next alone, so B is found at once.
  bool isNext = _next < _turnsBefore.size() && _turnsBefore[_next]->first == source;
  auto known = isNext ? _turnsBefore[_next] : &*_solids.try_emplace(source).first;
  auto& solid = known->second;
  // Turn is an index into _turnsBefore only if the solid was met in the last picture. Going on
  // behind it also skips solids that have disappeared.
  if (solid.Picture == _picture - 1) _next = solid.Turn + 1;
  solid.Picture = _picture;
  solid.Turn = _turns.size();
  _turns.push_back(known);
  return solid;
}

// Things that move less than the eye can see count as standing still. Slow clouds would cause half the picture to be
// repainted in every frame, so they all move together, every few frames.
bool WorldPainter::LooksLike(const Look& painted, const Look& look) const {
  if (painted == look) return true;
  constexpr int beat = 8;                                      // frames
  float leastMove = Clock::Frame() % beat == 0 ? 0.1f : 0.5f;  // pixels
  auto moved = look.ToWorld - painted.ToWorld;
  float metres = glm::length(vec3(moved[3]));
  // An upper limit for the movement of any corner of the box: the shift, plus half the size times
  // the change of each axis.
  for (int axis = 0; axis < 3; axis++) metres += glm::length(vec3(moved[axis])) * look.Shape.Size[axis] / 2;
  // 0.004 metres at 100 pixels per metre are 0.4 pixels: ignored in most frames, but painted on
  // the beat.
  if (metres * _view->PixelsAt(look.ToWorld[3]) > leastMove) return false;
  // With the movement taken out, all the rest has to be equal.
  auto unmoved = look;
  unmoved.ToWorld = painted.ToWorld;
  return painted == unmoved;
}

void WorldPainter::AddFlat(Component& source, Rect area, float unitsPerMetre, int order, const Surroundings& around) {
  if (area.Width <= 0 || area.Height <= 0) return;
  Part part{
      .Source = &source, .ToWorld = around.ToWorld * glm::scale(glm::mat4(1), vec3(1 / unitsPerMetre)), .Area = area};
  part.Place = PlaceIn(part, glm::mat4(1));
  part.Place.Order = order;
  std::array<vec2, 3> seen;
  // Projects the lower left, lower right and upper left corners. If one is behind the camera or
  // almost level with it, the whole is left out, as dividing by its depth would be meaningless.
  for (int i = 0; i < 3; i++) {
    vec4 corner(area.X + (i == 1 ? area.Width : 0), area.Y + (i == 2 ? area.Height : 0), 0, 1);
    auto at = _view->ToTarget * part.ToWorld * corner;
    if (at.w < 0.1f) return;
    seen[i] = vec2(at) / at.w;
  }
  auto across = seen[1] - seen[0], up = seen[2] - seen[0];
  if (across.x * up.y - across.y * up.x < 0) return;  // seen from behind
  // The fourth corner completes a parallelogram, which is exact without perspective and an
  // estimate with it.
  for (auto corner : {seen[0], seen[1], seen[2], seen[1] + up}) part.Place.AddSeen(corner, corner);
  if (IsOnTarget(part.Place)) AddPart(std::move(part), around);
}

void WorldPainter::Render(PaintedSolid& solid) const {
  static size_t s_version = 0;
  // Counted across all painters, so each rendering gets a new number for FillLasting.
  solid.Version = ++s_version;
  auto& look = solid.Look;
  // Cleared before the early returns, because AddSolid takes an empty list as nothing to paint.
  solid.Triangles.clear();
  auto [isOutOfSight, reachesCamera] = WhereIs(solid.Place);
  if (isOutOfSight) return;
  float scale =
      std::sqrt(std::max({glm::dot(look.ToWorld[0], look.ToWorld[0]), glm::dot(look.ToWorld[1], look.ToWorld[1]),
                          glm::dot(look.ToWorld[2], look.ToWorld[2])}));
  // Detail counts squared: 0.7 asks for the mesh of a solid about half as large.
  auto mesh = &look.Shape.Mesh(scale * _view->PixelsAt(look.ToWorld[3]) * look.Detail * look.Detail);
  SolidMesh cut;
  auto half = look.Shape.Size / 2.f;
  if (look.FillHeight >= 0) {
    constexpr float steepest = 0.5f;
    auto slope = glm::clamp(look.Wobble, -steepest, steepest);
    auto up = glm::normalize(vec3(-slope.x, 1, -slope.y));
    // Height is a length from the base, not a share: with a size of 2, a fill of 0.5 cuts at -0.5.
    // The factor up.y keeps the surface at that height on the middle axis, however it is tilted.
    mesh = &(cut = Cut(*mesh, up, (look.FillHeight - half.y) * up.y));
  }
  // Width is a share: 0.25 of a size of 2 cuts at -0.5. Cut returns a new mesh before `cut` is
  // assigned, so `mesh` may already point to `cut`.
  if (look.FillWidth >= 0) mesh = &(cut = Cut(*mesh, {1, 0, 0}, look.FillWidth * look.Shape.Size.x - half.x));
  if (reachesCamera) {
    // The third row of the matrix gives the depth of a point, so this plane keeps depths of at
    // least Nearest. Its direction has no unit length, which is fine only because the cut stays
    // open.
    vec4 distance = glm::transpose(_view->ToTarget * look.ToWorld)[2];
    mesh = &(cut = Cut(*mesh, -vec3(distance), distance.w - Nearest, false));
  }
  // Has to come before the check below, since it computes the area on the target.
  ShadeCorners(*mesh, solid);
  if (!IsOnTarget(solid.Place)) return;
  float side = glm::determinant(glm::mat3(look.ToWorld)) < 0 ? -1 : 1;
  KeepFacing(mesh->Triangles, solid.Corners.data(), side, solid.Triangles);
}

// Computed from the eight corners of its box.
WorldPainter::Whereabouts WorldPainter::WhereIs(const Layered& box) const {
  // The bits of a lane's number choose the corner: lane 5, binary 101, takes the high x, low y and
  // high z.
  auto ends = [&](int axis) { return (Numbers & 1 << axis) == 0 ? Floats(box.Low[axis]) : Floats(box.High[axis]); };
  Vectors corners(ends(0), ends(1), ends(2));
  auto seen = Transformed(_view->ToTarget, corners);
  Floats depth = Row(_view->ToTarget, 3, corners);
  auto size = _view->Size;
  // Compares with the size times depth instead of dividing, so a depth of zero does no harm. The
  // box is out of sight if all corners lie beyond the same side.
  return {.IsOutOfSight =
              All(seen.X < 0) || All(seen.Y < 0) || All(seen.X > size.x * depth) || All(seen.Y > size.y * depth),
          .ReachesCamera = !_view->IsFlat && !All(seen.Z >= Nearest)};
}

bool WorldPainter::IsOnTarget(const Layered& place) const {
  return place.Right.x >= 0 && place.Right.y >= 0 && place.Left.x <= _view->Size.x && place.Left.y <= _view->Size.y;
}

// Computes where the corners are on the target, and their colours.
[[gnu::flatten]] void WorldPainter::ShadeCorners(const SolidMesh& mesh, PaintedSolid& solid) const {
  const auto& look = solid.Look;
  // Normals need the inverse transpose, or uneven scaling would tilt them off their surface.
  glm::mat4 toNormal(glm::transpose(glm::inverse(glm::mat3(look.ToWorld))));
  auto colour = look.Shape.IsSpot() ? look.Colour * look.Light->SpotColor() : look.Colour;
  int count = static_cast<int>(mesh.Corners.size());
  // Rounded up to whole groups: with 8 lanes, 10 corners take 16 places. The spare lanes repeat
  // the last corner, so they do not widen the area.
  solid.Corners.resize((count + Count - 1) / Count * Count);
  constexpr float far = std::numeric_limits<float>::max();
  // Starts inside out. If no corner is kept, it stays so, and IsOnTarget turns it down.
  Floats left = far, bottom = far, right = -far, top = -far;
  for (int first = 0; first < count; first += Count) {
    Vectors places, normals;
    Floats alphas;
#pragma unroll
    for (int lane = 0; lane < Count; lane++) {
      auto& corner = mesh.Corners[std::min(first + lane, count - 1)];
      places.Set(lane, corner.Place);
      normals.Set(lane, corner.Normal);
      alphas[lane] = corner.Alpha;
    }
    places = Transformed(look.ToWorld, places);
    normals = Transformed(toNormal, normals);
    auto seen = Transformed(_view->ToTarget, places);
    Floats depth = Row(_view->ToTarget, 3, places);
    Floats x = seen.X / Max(depth, 1e-3f), y = seen.Y / Max(depth, 1e-3f);
    auto lit =
        look.Light->At({colour.R, colour.G, colour.B}, {places, normals * (1 / Length(normals)), seen.Z}, look.Glow);
    Ints colours = PaintColoursOf(lit, colour.A * alphas, look.Grey);
#pragma unroll
    for (int lane = 0; lane < Count; lane++) {
      solid.Corners[first + lane].Place = {x[lane], y[lane]};
      solid.Corners[first + lane].Colour = std::bit_cast<PaintColour>(int32_t{colours[lane]});
    }
    Ints isKept = depth >= Nearest * 0.99f;  // a cut mesh still lists the corners that were cut off
    left = isKept ? Min(left, x) : left;
    right = isKept ? Max(right, x) : right;
    bottom = isKept ? Min(bottom, y) : bottom;
    top = isKept ? Max(top, y) : top;
  }
  solid.Place.Left = {Least(left), Least(bottom)};
  solid.Place.Right = {Greatest(right), Greatest(top)};
}

// The box around a part, along the axes of the whole thing.
Layered WorldPainter::PlaceIn(const Part& part, const glm::mat4& toThing) const {
  auto place = part.Place;
  auto matrix = toThing * part.ToWorld;
  if (part.Solid) {
    std::tie(place.Low, place.High) = part.Solid->Look.Shape.Bounds(matrix);
    return place;
  }
  // Only the box is computed anew; order and area on the target stay. It starts from the empty box
  // of a new Layered, so Add takes in just these corners.
  place.Low = Layered().Low;
  place.High = Layered().High;
  for (vec2 corner : {vec2(0, 0), vec2(1, 0), vec2(1, 1), vec2(0, 1)}) {
    vec3 at(matrix * vec4(part.Area.X + part.Area.Width * corner.x, part.Area.Y + part.Area.Height * corner.y, 0, 1));
    place.Add(at, at);
  }
  return place;
}

// Sorts whole things first, then the parts of each.
std::vector<int> WorldPainter::FindOrder() const {
  std::vector<Layered> things;
  for (auto& thing : _things) {
    // The order closest to 0 wins: parts with 5 and -2 give the whole -2. INT_MAX gives way to any
    // smaller one.
    Layered whole{.Order = INT_MAX};
    for (int i : thing.Parts) {
      auto& place = _parts[i].Place;
      whole.Add(place.Low, place.High);
      whole.AddSeen(place.Left, place.Right);
      // Some parts may have an order of their own.
      if (std::abs(place.Order) < std::abs(whole.Order)) whole.Order = place.Order;
    }
    things.push_back(whole);
  }
  std::vector<int> order;
  std::vector<Layered> parts;
  for (int i : PaintOrder(things, _view->Eye)) {
    auto& thing = _things[i];
    if (IsInTheWay(things[thing.Caster < 0 ? i : thing.Caster])) continue;
    if (thing.Parts.size() <= 1) {
      order.insert(order.end(), thing.Parts.begin(), thing.Parts.end());
      continue;
    }
    // In the thing's own axes the boxes stay tight when it is turned, so they overlap less. The
    // eye has to be taken into the same space.
    auto toThing = glm::inverse(thing.ToWorld);
    parts.clear();
    for (int part : thing.Parts) parts.push_back(PlaceIn(_parts[part], toThing));
    for (int part : PaintOrder(parts, vec3(toThing * vec4(_view->Eye, 1)))) order.push_back(thing.Parts[part]);
  }
  return order;
}

// Whether it would fill the picture and hide what the camera looks at.
bool WorldPainter::IsInTheWay(const Layered& thing) const {
  constexpr float room = 5;    // metres in front of its focus that belong to what it looks at
  constexpr float flat = 0.2;  // as high as long: floors hide nothing
  auto size = thing.High - thing.Low;
  if (_view->Focus <= room || size.y < flat * std::max(size.x, size.z)) return false;
  auto way = _view->Forward * (_view->Focus - room);
  float enters = 0, leaves = 1;  // fractions of the way
  for (int axis = 0; axis < 3; axis++) {
    // Clips the way by the box, axis by axis. With a focus of 20 the way is 15 long, and a box 6
    // to 9 ahead covers it from 0.4 to 0.6. It is in the way if something is left after all three
    // axes.
    auto [first, last] = std::minmax(
        {(thing.Low[axis] - _view->Eye[axis]) / way[axis], (thing.High[axis] - _view->Eye[axis]) / way[axis]});
    enters = std::max(enters, first);
    leaves = std::min(leaves, last);
  }
  return enters < leaves;
}

void WorldPainter::PaintFlat(const Part& part, PaintTarget& target) const {
  auto middle = part.Place.Middle();
  float distance = (_view->ToTarget * vec4(middle, 1)).z;
  constexpr float glow = 0.3f;
  // One light, taken at the middle, serves the whole area. It is limited to 1, so it can darken or
  // tint but not brighten.
  auto light = glm::min(part.Light->At(vec3(1), middle, {0, 0, -1}, distance, glow), vec3(1));
  PaintMood mood{.Tint = {light.r, light.g, light.b}};
  FlatPainter painter(target, mood);
  auto toTarget = _view->ToTarget * part.ToWorld;
  // AddFlat is called with canvases and visuals alone, so whatever is no canvas can be cast
  // without a check.
  if (auto canvas = dynamic_cast<Canvas*>(part.Source))
    painter.PaintCanvas(*canvas, toTarget);
  else
    painter.Paint(static_cast<Visual&>(*part.Source), part.Area, toTarget);
}

void WorldPainter::PaintBackground(const Shading& light, PaintTarget& target) const {
  constexpr int curved = 12;
  // Colours run straight between corners, so a curved course is put together from 12 strips. At a
  // height of 600, the first reaches from 0 to 50, and each begins with the colour that ended the
  // one below.
  int bands = light.IsBackgroundEven() ? 1 : curved;
  auto size = target.Size();
  for (int band = 0; band < bands; band++) {
    vec2 heights = vec2(band, band + 1) / static_cast<float>(bands);
    auto bottom = PaintColour::Of(light.Background(heights.x)), top = PaintColour::Of(light.Background(heights.y));
    float low = size.y * heights.x, high = size.y * heights.y;
    const PaintCorner corners[] = {
        {{0, low}, bottom}, {{size.x, low}, bottom}, {{size.x, high}, top}, {{0, high}, top}};
    static constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    target.Fill(corners, triangles, {});
  }
}

}  // namespace engine
