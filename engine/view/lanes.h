#pragma once

// Eight numbers that are computed at once, each in its own lane. A plain number applies to all lanes, and
// `a < b ? c : d` chooses lane by lane. Only the sources that CMakeLists.txt lists as painting may include this.
namespace engine::Lanes {

constexpr int Count = 8;

using Floats = float __attribute__((ext_vector_type(Count)));
using Ints = int32_t __attribute__((ext_vector_type(Count)));
using Words = uint32_t __attribute__((ext_vector_type(Count)));

constexpr Ints Numbers{0, 1, 2, 3, 4, 5, 6, 7};
constexpr Floats Steps{0, 1, 2, 3, 4, 5, 6, 7};

inline Ints ToInts(Floats values) { return __builtin_convertvector(values, Ints); }
inline Floats ToFloats(Ints values) { return __builtin_convertvector(values, Floats); }
inline Floats Min(Floats one, Floats other) { return one < other ? one : other; }
inline Floats Max(Floats one, Floats other) { return one > other ? one : other; }
inline Floats Clamp(Floats values, float least, float most) { return Min(Max(values, least), most); }
inline Floats Ceil(Floats values) { return __builtin_elementwise_ceil(values); }
inline Floats Root(Floats values) { return __builtin_elementwise_sqrt(values); }

inline bool All(Ints conditions) { return __builtin_reduce_and(conditions) < 0; }
inline unsigned BitsOf(Ints conditions) { return __builtin_reduce_or(conditions & (1 << Numbers)); }
inline float Least(Floats values) { return __builtin_reduce_min(values); }
inline float Greatest(Floats values) { return __builtin_reduce_max(values); }

// Eight positions, directions or colours.
struct Vectors {
  Floats X = 0, Y = 0, Z = 0;

  Vectors() = default;
  Vectors(Floats x, Floats y, Floats z) : X(x), Y(y), Z(z) {}
  Vectors(vec3 all) : X(all.x), Y(all.y), Z(all.z) {}
  vec3 operator[](int lane) const { return {X[lane], Y[lane], Z[lane]}; }
  void Set(int lane, vec3 value) {
    X[lane] = value.x;
    Y[lane] = value.y;
    Z[lane] = value.z;
  }
};

inline Vectors operator+(const Vectors& a, const Vectors& b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
inline Vectors operator-(const Vectors& a, const Vectors& b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
inline Vectors operator*(const Vectors& a, const Vectors& b) { return {a.X * b.X, a.Y * b.Y, a.Z * b.Z}; }
inline Vectors operator*(const Vectors& a, Floats b) { return {a.X * b, a.Y * b, a.Z * b}; }
inline Floats Dot(const Vectors& a, const Vectors& b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
inline Floats Length(const Vectors& a) { return Root(Dot(a, a)); }
inline Vectors Mix(const Vectors& from, const Vectors& to, Floats share) { return from + (to - from) * share; }

// One coordinate of the vectors after `matrix`.
inline Floats Row(const glm::mat4& matrix, int row, const Vectors& a) {
  return matrix[3][row] + matrix[0][row] * a.X + matrix[1][row] * a.Y + matrix[2][row] * a.Z;
}
inline Vectors Transformed(const glm::mat4& matrix, const Vectors& a) {
  return {Row(matrix, 0, a), Row(matrix, 1, a), Row(matrix, 2, a)};
}

// What determines the light on corners.
struct Corners {
  Vectors Place, Normal;
  Floats Distance;  // from the camera
};

}  // namespace engine::Lanes
