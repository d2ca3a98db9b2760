/*
 * Value types for geometry and colour, with the short operations inline. Default values are
 * neutral: zero vectors, an identity rotation and matrix, opaque black. Rotations and matrices act
 * on vectors to their right, so in a * b the right one acts first. Vector2, Vector3 and Quaternion
 * compare with a tolerance, while the other types that have an equality compare exactly.
 * Matrix4::Compose joins a position, rotation and scale into one transform, which Bounds and
 * points are then taken through.
 */
#pragma once
// Vectors, rotations and matrices. Left-handed: x right, y up, +z away from the viewer.
#include <cmath>
#include <cstdint>

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegToRad = kPi / 180.0f;
inline constexpr float kRadToDeg = 180.0f / kPi;

// NaN passes through, as both comparisons are false with it; test for it before casting the
// result.
inline float Clamp(float v, float low, float high) { return v < low ? low : v > high ? high : v; }
inline int Clamp(int v, int low, int high) { return v < low ? low : v > high ? high : v; }
inline float Clamp01(float v) { return Clamp(v, 0.0f, 1.0f); }
// Never leaves the stretch from a to b, unlike LerpUnclamped, where 0 to 10 at t = 1.5 gives 15.
inline float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
inline float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
// Where v lies between a and b, 0..1; 0 when a equals b.
inline float InverseLerp(float a, float b, float v) { return a == b ? 0.0f : Clamp01((v - a) / (b - a)); }
// Into [0, length).
float Repeat(float t, float length);
// Back and forth between 0 and length.
float PingPong(float t, float length);
// Moves by at most maxDelta and stops on the target.
float MoveTowards(float current, float target, float maxDelta);
// Shortest way round, in degrees, -180..180.
float DeltaAngle(float current, float target);
// Takes the shorter way round and may leave 0..360: halfway from 350 to 10 is 360.
float LerpAngle(float a, float b, float t);
float MoveTowardsAngle(float current, float target, float maxDelta);
// Eases in and out with 3t² - 2t³: at t = 0.25 it has covered 0.15625 of the way.
float SmoothStep(float a, float b, float t);
// The caller keeps velocity between calls, one variable for each smoothed value, as it carries the
// motion on. smoothTime and deltaTime share a unit; a deltaTime of zero or less changes nothing.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float maxSpeed,
                 float deltaTime);
// Halves to even.
int RoundToInt(float v);
int FloorToInt(float v);
int CeilToInt(float v);
// The tolerance grows with the values, so this is of little use for comparing with zero.
bool Approximately(float a, float b);
float Sign(float v);  // 1 for zero
float PerlinNoise(float x, float y);

struct Vector2 {
  float x = 0, y = 0;
  constexpr Vector2() = default;
  constexpr Vector2(float x, float y) : x(x), y(y) {}
  // Any index but 0 means y. A const vector can't be indexed, so copy it first.
  float& operator[](int i) { return i == 0 ? x : y; }
  Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  Vector2 operator*(float s) const { return {x * s, y * s}; }
  // Component by component; Dot gives the scalar product.
  Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
  Vector2 operator/(float s) const { return {x / s, y / s}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 o) {
    x += o.x;
    y += o.y;
    return *this;
  }
  Vector2& operator-=(Vector2 o) {
    x -= o.x;
    y -= o.y;
    return *this;
  }
  Vector2& operator*=(float s) {
    x *= s;
    y *= s;
    return *this;
  }
  bool operator==(const Vector2& o) const;  // closer than 1e-5
  // Saves the root where lengths are only compared; compare with the square of the limit.
  float SqrLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SqrLength()); }
  Vector2 Normalized() const;  // zero when shorter than 1e-5
};
inline Vector2 operator*(float s, Vector2 v) { return v * s; }
inline float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
// Positive when b points to the left of a.
inline float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Clamp01(t); }

struct Vector3 {
  float x = 0, y = 0, z = 0;
  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Implicit, so a Vector2 can be passed where a Vector3 is expected and lands at z = 0.
  constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  Vector2 XY() const { return {x, y}; }
  // Any index but 0 and 1 means z. Not const, which is why Bounds::Raycast works on copies.
  float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
  Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
  Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(const Vector3& o) {
    x += o.x;
    y += o.y;
    z += o.z;
    return *this;
  }
  Vector3& operator-=(const Vector3& o) {
    x -= o.x;
    y -= o.y;
    z -= o.z;
    return *this;
  }
  Vector3& operator*=(float s) {
    x *= s;
    y *= s;
    z *= s;
    return *this;
  }
  bool operator==(const Vector3& o) const;  // closer than 1e-5
  float SqrLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SqrLength()); }
  Vector3 Normalized() const;  // zero when shorter than 1e-5
};
inline Vector3 operator*(float s, const Vector3& v) { return v * s; }
// A function here, while Vector2 has an operator for it.
inline Vector3 Scale(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// x cross y is z, and up cross forward is right. Swapping the arguments flips the result.
inline Vector3 Cross(const Vector3& a, const Vector3& b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
inline Vector3 Lerp(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * Clamp01(t); }
// Turns the direction evenly and blends the length, where Lerp cuts straight across.
Vector3 Slerp(const Vector3& a, const Vector3& b, float t);
Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDelta);
float Angle(const Vector3& a, const Vector3& b);                             // degrees, 0..180
// Positive when Cross(a, b) points to the same side as axis; only the axis's direction matters,
// not its length.
float SignedAngle(const Vector3& a, const Vector3& b, const Vector3& axis);  // degrees
Vector3 Project(const Vector3& v, const Vector3& onto);
// The normal may have any length; one near zero leaves v unchanged.
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal);

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  constexpr Vector4() = default;
  constexpr Vector4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
  // With w = 0 a matrix's translation has no effect on the vector; a position needs w = 1.
  constexpr Vector4(const Vector3& v, float w = 0) : x(v.x), y(v.y), z(v.z), w(w) {}
  bool operator==(const Vector4&) const = default;
};

// A rotation as long as its length is 1, which the fields don't enforce: normalise after setting
// them by hand or after many products, as rounding errors add up.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  // Degrees; applied z, then x, then y.
  static Quaternion Euler(float x, float y, float z);
  static Quaternion Euler(const Vector3& degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
  static Quaternion AngleAxis(float degrees, const Vector3& axis);
  // Turns +z to forward, and +y as near to up as that allows. A forward of zero gives the
  // identity.
  static Quaternion LookRotation(const Vector3& forward, const Vector3& up = {0, 1, 0});
  // The shortest turn that takes one direction to the other; lengths don't matter, and a zero
  // vector gives the identity.
  static Quaternion FromTo(const Vector3& from, const Vector3& to);
  Vector3 EulerAngles() const;  // degrees, 0..360
  // Only the inverse at length 1, where flipping the axis is enough.
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;
  Quaternion operator*(const Quaternion& b) const;  // b first
  Vector3 operator*(const Vector3& v) const;
  bool operator==(const Quaternion& o) const;  // dot above 0.999999
};
inline float Dot(const Quaternion& a, const Quaternion& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);  // normalised
// Turns at constant speed along the shorter way; Lerp is cheaper but runs faster in the middle.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
// Degrees, 0..180, whichever sign the quaternions have.
float Angle(const Quaternion& a, const Quaternion& b);

// Channels aren't limited to 0..1, so sums and products may go beyond until Color32 clamps them.
struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  static Color White() { return {1, 1, 1, 1}; }
  static Color Clear() { return {0, 0, 0, 0}; }
  // All three parts run 0..1, the hue wrapping round. Alpha comes out as 1.
  static Color Hsv(float h, float s, float v);
  void ToHsv(float& h, float& s, float& v) const;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // Scales alpha too; WithAlpha puts the old one back.
  Color operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
  Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  bool operator==(const Color&) const = default;
};
inline Color Lerp(const Color& a, const Color& b, float t) { return a + (b + a * -1.0f) * Clamp01(t); }

// One byte a channel. It converts to and from Color implicitly, and a byte survives the way there
// and back.
struct Color32 {
  uint8_t r = 0, g = 0, b = 0, a = 255;
  constexpr Color32() = default;
  constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
  Color32(const Color& c);  // clamped, rounded
  operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
  bool operator==(const Color32&) const = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  float XMax() const { return x + width; }
  float YMax() const { return y + height; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  Vector2 Size() const { return {width, height}; }
  // The low edges belong to the rectangle and the high ones don't, so of two side by side only one
  // contains a point on their border. A negative size contains nothing.
  bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
  // Touching edges don't count as an overlap.
  bool Overlaps(const Rect& o) const { return o.XMax() > x && o.x < XMax() && o.YMax() > y && o.y < YMax(); }
  bool operator==(const Rect&) const = default;
};

// The direction need not have length 1; distances from both Raycast functions count in its lengths
// and fit At().
struct Ray {
  Vector3 origin, direction;
  Vector3 At(float distance) const { return origin + direction * distance; }
};

struct Plane {
  Vector3 normal;
  float distance = 0;  // normal . p + distance = 0
  // Has no normal yet, so Raycast finds nothing.
  Plane() = default;
  Plane(const Vector3& normal, const Vector3& point);
  // Positive on the side the normal points to. It is a true distance only for a unit normal, which
  // the other constructor ensures.
  float DistanceTo(const Vector3& p) const { return Dot(normal, p) + distance; }
  bool Raycast(const Ray& ray, float& enter) const;  // false when parallel or behind
};

struct Matrix4 {
  // Entry (row, column) is m[column * 4 + row], so the translation sits at 12, 13 and 14.
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // columns
  float& At(int row, int column) { return m[column * 4 + row]; }
  float At(int row, int column) const { return m[column * 4 + row]; }
  static Matrix4 Compose(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  static Matrix4 Translate(const Vector3& v) { return Compose(v, {}, {1, 1, 1}); }
  static Matrix4 Ortho(float left, float right, float bottom, float top, float nearPlane, float farPlane);
  static Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
  Matrix4 operator*(const Matrix4& b) const;
  Matrix4 Inverse() const;  // identity when it has none
  Matrix4 Transposed() const;
  Vector3 Point(const Vector3& p) const;      // with translation, without division
  Vector3 Project(const Vector3& p) const;    // with division by w
  Vector3 Direction(const Vector3& v) const;  // without translation
  float Determinant3() const;                 // below zero: mirrored
  Vector3 Translation() const { return {m[12], m[13], m[14]}; }
  bool operator==(const Matrix4&) const = default;
};

// A box along the axes, kept as center and half its size; extents must not be negative. The
// default is a point at the origin, which Encapsulate would include, so start from the first real
// point.
struct Bounds {
  Vector3 center, extents;
  // min must not exceed max on any axis: 0 and 4 give center 2 and extent 2.
  static Bounds MinMax(const Vector3& min, const Vector3& max) {
    return {(min + max) * 0.5f, (max - min) * 0.5f};
  }
  Vector3 Min() const { return center - extents; }
  Vector3 Max() const { return center + extents; }
  Vector3 Size() const { return extents * 2.0f; }
  void Encapsulate(const Vector3& p);
  void Encapsulate(const Bounds& b);
  bool Contains(const Vector3& p) const;
  // True also when the ray starts inside, with a distance that isn't positive.
  bool Raycast(const Ray& ray, float& distance) const;
  float SqrDistance(const Vector3& p) const;
  // The box around the turned box, so turning back and forth makes it grow.
  Bounds Transformed(const Matrix4& matrix) const;
};

}  // namespace engine
