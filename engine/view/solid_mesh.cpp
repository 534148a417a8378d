/*
 * Builds the triangles of boxes, balls, cylinders, cones and soft spots, with no more corners than
 * their size on screen calls for. SolidShape::Mesh boils a shape and a scale down to a MeshKey,
 * and Build turns such a key into a mesh through the builder for its form. The builders append
 * corners in a fixed order and join them by index, so a change in the order of the Add calls must
 * be matched in the index arithmetic. Bounds needs no mesh and works from the size and the matrix.
 */
#include "engine/view/solid_mesh.h"

#include "engine/view/recent.h"

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

class MeshBuilder {
 public:
  SolidMesh Mesh;

  int Add(vec3 place, vec3 normal, float alpha = 1) {
    Mesh.Corners.push_back({place, normal, alpha});
    return static_cast<int>(Mesh.Corners.size()) - 1;
  }
  // Adds a triangle, turned to face the same way as the normals of its corners.
  void Triangle(int a, int b, int c) {
    auto &from = Mesh.Corners[a], &to = Mesh.Corners[b], &last = Mesh.Corners[c];
    auto way = glm::cross(to.Place - from.Place, last.Place - from.Place);
    // The cross product is as long as twice the triangle's area. Triangles without area are
    // dropped, so builders may join corners that coincide, as in the first ring of a soft box.
    if (glm::dot(way, way) < 1e-12f) return;
    // Callers may list the corners in either direction, but their normals must already point
    // outwards, since these alone decide the winding.
    if (glm::dot(way, from.Normal + to.Normal + last.Normal) < 0) std::swap(b, c);
    Mesh.Triangles.insert(Mesh.Triangles.end(), {a, b, c});
  }
  void Quad(int a, int b, int c, int d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
  }
  // Joins two consecutive rings of corners.
  void Band(int ring, int count) {
    // The second ring must start exactly `count` corners after the first. The modulo closes the
    // ring.
    for (int i = 0; i < count; i++) {
      int next = (i + 1) % count;
      Quad(ring + i, ring + count + i, ring + count + next, ring + next);
    }
  }
};

// The normal of a side that leans inwards, so that it is lit correctly.
vec3 Leaning(vec3 outwards, float halfWidth, float height, float top) {
  // The side moves inwards by this slope per unit of height, so its normal tilts upwards by as
  // much. Half a width of 0.5, a height of 1 and a top of 0.5 give 0.25.
  outwards.y += (1 - top) * halfWidth / height;
  return glm::normalize(outwards);
}

// Edges with one step: each corner of the box becomes three, one on each side that meets there.
void BuildBox(MeshBuilder& builder, const SolidShape& shape, float radius) {
  auto half = shape.Size / 2.f;
  // The bits of the first index say where the corner is: bit 0 for x, bit 1 for y, bit 2 for z,
  // set on the positive half. The second index is the axis that the side faces.
  std::array<std::array<int, 3>, 8> corners;
  for (int corner = 0; corner < 8; corner++)
    for (int side = 0; side < 3; side++) {
      // The corner lies at full reach along the axis of its side and is drawn back by the radius
      // along the other two. With size 1 and radius 0.1, corner 7 of side 0 is at (0.5, 0.4, 0.4).
      vec3 place, normal(0);
      for (int axis = 0; axis < 3; axis++)
        place[axis] = (corner >> axis & 1 ? 1.f : -1.f) * (axis == side ? half[axis] : half[axis] - radius);
      normal[side] = corner >> side & 1 ? 1 : -1;
      if (side != 1 && shape.Top != 1) normal = Leaning(normal, half[side], shape.Size.y, shape.Top);
      // Runs from 1 at the lower end to Top at the upper one. With a Top of 0.5, the middle is
      // 0.75 wide.
      float width = std::lerp(1.f, shape.Top, place.y / shape.Size.y + 0.5f);
      corners[corner][side] = builder.Add(place * vec3(width, 1, width), normal);
    }
  for (int side = 0; side < 3; side++) {
    // Bits that step along the two axes of the side. Side 0 has one = 2 and other = 4, which gives
    // the quads 0, 2, 6, 4 and 1, 3, 7, 5.
    int one = 1 << (side + 1) % 3, other = 1 << (side + 2) % 3, own = 1 << side;
    for (int at : {0, own})
      builder.Quad(corners[at][side], corners[at + one][side], corners[at + one + other][side],
                   corners[at + other][side]);
    // Without a radius, the three corners at each place coincide and leave no gap to fill.
    if (radius <= 0) continue;
    int u = (side + 1) % 3, v = (side + 2) % 3;  // the edges along this axis
    for (int at : {0, one, other, one + other})
      builder.Quad(corners[at][u], corners[at + own][u], corners[at + own][v], corners[at][v]);
  }
  if (radius > 0)
    for (auto& corner : corners) builder.Triangle(corner[0], corner[1], corner[2]);
}

// Edges with more steps: the eight parts of a ball, pulled apart.
void BuildSoftBox(MeshBuilder& builder, const SolidShape& shape, float radius, int steps) {
  // The box of the ball centres. Each corner is one of its eight corners plus a direction times
  // the radius.
  auto inside = shape.Size / 2.f - radius;
  // Neighbouring quarters both have a corner at the angle where they meet. The gap between these
  // two becomes the flat side.
  int around = 4 * (steps + 1);
  for (int end : {1, -1})
    for (int i = 0; i <= steps; i++) {
      float down = (static_cast<float>(i) / static_cast<float>(steps) + (end < 0 ? 1 : 0)) * Pi / 2;
      for (int quarter = 0; quarter < 4; quarter++)
        for (int j = 0; j <= steps; j++) {
          float turn = (static_cast<float>(quarter) + static_cast<float>(j) / static_cast<float>(steps)) * Pi / 2;
          vec3 way(std::sin(down) * std::cos(turn), std::cos(down), std::sin(down) * std::sin(turn));
          vec3 corner(quarter == 0 || quarter == 3 ? inside.x : -inside.x, static_cast<float>(end) * inside.y,
                      quarter < 2 ? inside.z : -inside.z);
          auto place = corner + way * radius;
          float width = std::lerp(1.f, shape.Top, place.y / shape.Size.y + 0.5f);
          builder.Add(place * vec3(width, 1, width), way);
        }
    }
  int rings = 2 * (steps + 1);
  for (int ring = 0; ring + 1 < rings; ring++) builder.Band(ring * around, around);
  // At the poles, the corners of a quarter share one place, so one from each quarter is enough to
  // close the flat end.
  for (int ring : {0, (rings - 1) * around})
    builder.Quad(ring, ring + steps + 1, ring + 2 * (steps + 1), ring + 3 * (steps + 1));
}

void BuildBall(MeshBuilder& builder, const SolidShape& shape, int around) {
  int rings = around / 2;
  auto half = shape.Size / 2.f;
  auto add = [&](float down, float turn) {
    vec3 way(std::sin(down) * std::cos(turn), std::cos(down), std::sin(down) * std::sin(turn));
    // On a stretched ball, the normal is not the direction from the middle: it leans towards the
    // shorter axes, hence the division.
    return builder.Add(way * half, glm::normalize(way / half));
  };
  // The poles take indexes 0 and 1, so the rings start at 2. With 6 corners around there are 3
  // rings of triangles, but only 2 rings of corners.
  int top = add(0, 0), bottom = add(Pi, 0), first = bottom + 1;
  for (int ring = 1; ring < rings; ring++)
    for (int i = 0; i < around; i++)
      add(static_cast<float>(ring) * Pi / static_cast<float>(rings),
          static_cast<float>(i) * 2 * Pi / static_cast<float>(around));
  for (int ring = 0; ring + 2 < rings; ring++) builder.Band(first + ring * around, around);
  int last = first + (rings - 2) * around;
  for (int i = 0; i < around; i++) {
    int next = (i + 1) % around;
    builder.Triangle(top, first + i, first + next);
    builder.Triangle(bottom, last + i, last + next);
  }
}

void BuildCylinder(MeshBuilder& builder, const SolidShape& shape, int around, float radius) {
  auto half = shape.Size / 2.f;
  // The radius as a share of the half width, because `ring` takes relative widths. The lower limit
  // avoids a division by zero.
  float inwards = radius / std::max(half.x, 0.001f);
  auto ring = [&](float width, float y, float upwards) {  // upwards: 1 faces straight up, -1 straight down
    for (int i = 0; i < around; i++) {
      float turn = static_cast<float>(i) * 2 * Pi / static_cast<float>(around);
      vec3 way(std::cos(turn), 0, std::sin(turn));
      auto normal = upwards != 0 ? vec3(0, upwards, 0)
                                 : Leaning(glm::normalize(vec3(way.x / half.x * half.z, 0, way.z)), half.x,
                                           shape.Size.y, shape.Top);
      builder.Add({way.x * half.x * width, y, way.z * half.z * width}, normal);
    }
    return static_cast<int>(builder.Mesh.Corners.size()) - around;
  };
  auto widthAt = [&](float y) { return std::lerp(1.f, shape.Top, y / shape.Size.y + 0.5f); };
  auto cap = [&](int first, float upwards) {
    float y = upwards * half.y;
    int middle = builder.Add({0, y, 0}, {0, upwards, 0});
    for (int i = 0; i < around; i++) builder.Triangle(middle, first + i, first + (i + 1) % around);
  };
  // The ring is added before `cap` adds its middle, so the lower cap takes indexes 0 to `around`
  // and the upper ring starts at around + 1. The limit of 0 keeps a narrow top from turning inside
  // out.
  cap(ring(std::max(0.f, 1 - inwards), -half.y, -1), -1);
  cap(ring(std::max(0.f, shape.Top - inwards), half.y, 1), 1);
  int side = ring(widthAt(radius - half.y), radius - half.y, 0);
  ring(widthAt(half.y - radius), half.y - radius, 0);
  builder.Band(side, around);
  // Without a radius, the caps and the side already meet. They still have separate corners, so the
  // edge is lit sharply.
  if (radius <= 0) return;
  auto edge = [&](int flat, int upright) {
    for (int i = 0; i < around; i++) {
      int next = (i + 1) % around;
      builder.Quad(flat + i, upright + i, upright + next, flat + next);
    }
  };
  edge(0, side);
  edge(around + 1, side + around);
}

void BuildSpot(MeshBuilder& builder, const SolidShape& shape, int around) {
  // Opacity falls from 1 in the middle to 0 at the rim, in uneven steps that make the edge look
  // soft.
  constexpr float rings[] = {0.45f, 0.75f, 1}, alphas[] = {0.8f, 0.3f, 0};
  int middle = builder.Add(vec3(0), {0, 1, 0});
  for (int ring = 0; ring < 3; ring++)
    for (int i = 0; i < around; i++) {
      float turn = static_cast<float>(i) * 2 * Pi / static_cast<float>(around);
      builder.Add(vec3(std::cos(turn) * shape.Size.x, 0, std::sin(turn) * shape.Size.z) / 2.f * rings[ring], {0, 1, 0},
                  alphas[ring]);
    }
  for (int i = 0; i < around; i++) builder.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % around);
  for (int ring = 0; ring < 2; ring++) builder.Band(middle + 1 + ring * around, around);
}

// The result is even, as BuildBall halves it to get its rings. 50 pixels give 2 * 7 = 14 corners;
// from about 100 pixels on it stays at 20.
int CornersAround(float pixels) { return std::clamp(2 * static_cast<int>(std::lround(std::sqrt(pixels))), 6, 20); }

struct MeshKey {
  SolidShape Shape;
  float Radius = 0;
  int Steps = 0;  // the steps of an edge, or the corners of a circle
  // Shape.Round is left out on purpose: the builders read only Radius, so shapes that differ in
  // Round alone can share a mesh. MeshKeyHash must not use more than is compared here.
  bool operator==(const MeshKey& other) const {
    return Shape.Form == other.Shape.Form && Shape.Size == other.Shape.Size && Shape.Top == other.Shape.Top &&
           Radius == other.Radius && Steps == other.Steps;
  }
};
struct MeshKeyHash {
  size_t operator()(const MeshKey& key) const {
    size_t hash = static_cast<size_t>(key.Shape.Form) * 31 + key.Steps;
    for (float value : {key.Shape.Size.x, key.Shape.Size.y, key.Shape.Size.z, key.Shape.Top, key.Radius})
      hash = std::rotl(hash, 13) * 0x9E3779B97F4A7C15 + std::bit_cast<uint32_t>(value);
    return hash;
  }
};

SolidMesh Build(const MeshKey& key) {
  MeshBuilder builder;
  auto& shape = key.Shape;
  // This has to come first: a spot is also a cylinder, and BuildCylinder divides by the height.
  if (shape.IsSpot())
    BuildSpot(builder, shape, key.Steps);
  else if (shape.Form == SolidForm::Ball)
    BuildBall(builder, shape, key.Steps);
  else if (shape.Form != SolidForm::Box)
    BuildCylinder(builder, shape, key.Steps, key.Radius);
  else if (key.Steps > 1)
    BuildSoftBox(builder, shape, key.Radius, key.Steps);
  else
    BuildBox(builder, shape, key.Radius);
  // A member is not moved by a plain return, so the move avoids copying both vectors.
  return std::move(builder.Mesh);
}

}  // namespace

const SolidMesh& SolidShape::Mesh(float pixelsPerMetre) const {
  static Static<Remembered<4096, MeshKey, SolidMesh, MeshKeyHash>> meshes;
  MeshKey key{*this};
  float smallest = std::min({Size.x, Size.y, Size.z});
  key.Radius = Form == SolidForm::Cone || Form == SolidForm::Ball || IsSpot() ? 0 : Round * smallest;
  float pixels = key.Radius * pixelsPerMetre;
  if (Form == SolidForm::Box) {
    // The key holds steps instead of the scale, so that nearby scales lead to the same mesh. A
    // radius of 0.06 at 200 pixels per metre is 12 pixels, which gives 2 steps.
    key.Steps = pixels <= 11 ? 1 : pixels <= 40 ? 2 : 3;
  } else {
    float widest = Form == SolidForm::Ball ? std::max({Size.x, Size.y, Size.z}) : std::max(Size.x, Size.z);
    key.Steps = CornersAround(widest * pixelsPerMetre / 2);
    // Too small to be seen on a round solid, and dropping it saves both edge bands.
    if (pixels < 2) key.Radius = 0;
  }
  return meshes->Get(key, [&] { return Build(key); });
}

std::pair<vec3, vec3> SolidShape::Bounds(const glm::mat4& matrix) const {
  auto half = Size / 2.f;
  vec3 middle(matrix[3]);
  // x and z are reaches to both sides, so their signs are dropped. y keeps its sign because it
  // leads from the lower to the upper end, which may differ in width.
  auto x = glm::abs(vec3(matrix[0])) * half.x, y = vec3(matrix[1]) * half.y, z = glm::abs(vec3(matrix[2])) * half.z;
  auto round = [](vec3 a, vec3 b) { return glm::sqrt(a * a + b * b); };
  if (Form == SolidForm::Ball) {
    auto reach = glm::sqrt(x * x + y * y + z * z);
    return {middle - reach, middle + reach};
  }
  // A box reaches as far as both its half axes together, a circle only as far as the root of their
  // squares. Turned by 45 degrees, a box of width 1 reaches 0.71 and a cylinder 0.5.
  auto wide = Form == SolidForm::Box ? x + z : round(x, z), narrow = wide * Top;  // at the lower and the upper end
  return {glm::min(middle - y - wide, middle + y - narrow), glm::max(middle - y + wide, middle + y + narrow)};
}

}  // namespace engine
