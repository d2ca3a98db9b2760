/*
 * Computes the longer functions on numbers, vectors, rotations, colours, matrices and boxes.
 * Callers give and get angles in degrees; radians exist only around the trigonometric calls. Angle
 * functions build on Repeat, and rotations are mostly made through AngleAxis or FromAxes. Nothing
 * is remembered between calls: SmoothDamp leaves its velocity with the caller. Many functions test
 * for lengths near zero first and fall back to zero, identity or a simpler blend, as dividing by
 * them would spread NaN or noise.
 */
#include "engine/core/Math.h"

#include <algorithm>
#include <limits>

namespace engine {

// Takes off whole lengths, rounding down, so negative values wrap upwards: Repeat(-30, 360) is -30
// + 360 = 330. A length that isn't positive, or a t that isn't finite, gives 0.
float Repeat(float t, float length) {
  if (!(length > 0) || !std::isfinite(t)) return 0;
  float r = t - std::floor(t / length) * length;
  // Rounding can land on length itself, as a tiny negative t plus 360 does; 0 keeps the range
  // half-open.
  return r >= length || r < 0 ? 0 : r;
}

// A triangle wave: for length 3, t = 4 stays 4 within the period of 6, and 3 - |4 - 3| = 2.
float PingPong(float t, float length) {
  float r = Repeat(t, length * 2);
  return length - std::fabs(r - length);
}

// Within reach it returns the target itself, so repeated steps end exactly there and don't swing
// around it. A negative maxDelta moves away.
float MoveTowards(float current, float target, float maxDelta) {
  if (std::fabs(target - current) <= maxDelta) return target;
  return current + (target > current ? maxDelta : -maxDelta);
}

// From 10 to 350 the difference of 340 becomes -20; from 350 to 10, -340 wraps to 20. Exactly half
// a turn comes out as +180.
float DeltaAngle(float current, float target) {
  float d = Repeat(target - current, 360);
  return d > 180 ? d - 360 : d;
}

float LerpAngle(float a, float b, float t) { return a + DeltaAngle(a, b) * Clamp01(t); }

// The result isn't wrapped unless the target is reached: from 350 towards 10 by 15 gives 365.
float MoveTowardsAngle(float current, float target, float maxDelta) {
  float d = DeltaAngle(current, target);
  if (-maxDelta < d && d < maxDelta) return target;
  return MoveTowards(current, current + d, maxDelta);
}

float SmoothStep(float a, float b, float t) {
  t = Clamp01(t);
  return a + (b - a) * t * t * (3 - 2 * t);
}

// A critically damped spring, solved with a rational approximation of the exponential.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float maxSpeed,
                 float deltaTime) {
  // Keeps omega finite when smoothTime is zero or negative.
  smoothTime = std::max(0.0001f, smoothTime);
  if (deltaTime <= 0) return current;
  float omega = 2 / smoothTime;
  float x = omega * deltaTime;
  // Stands in for exp(-x). The divisor only grows with x, so a long frame can't make the spring
  // blow up.
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  float maxChange = maxSpeed * smoothTime;
  // Caps the speed by pretending the target is no farther than maxSpeed covers in smoothTime;
  // reached is that nearer target.
  float change = Clamp(current - target, -maxChange, maxChange);
  float reached = current - change;
  float temp = (velocity + omega * change) * deltaTime;
  velocity = (velocity - omega * temp) * decay;
  float result = reached + (change + temp) * decay;
  // True when the result has passed the target, from either side. Stopping there and clearing the
  // velocity prevents swinging back.
  if ((target - current > 0) == (result > target)) {
    result = target;
    velocity = 0;
  }
  return result;
}

// Casting NaN or a float outside int's range is undefined, so those cases are settled first. The
// bound is 2^31 because a float can't hold the largest int exactly.
static int ToInt(float v) {
  if (std::isnan(v)) return 0;
  if (v >= 2147483648.0f) return std::numeric_limits<int>::max();
  if (v <= -2147483648.0f) return std::numeric_limits<int>::min();
  return static_cast<int>(v);
}
// Follows the current rounding mode, by default halves to even: 2.5 gives 2 and 3.5 gives 4.
int RoundToInt(float v) { return ToInt(std::nearbyint(v)); }
int FloorToInt(float v) { return ToInt(std::floor(v)); }
int CeilToInt(float v) { return ToInt(std::ceil(v)); }

// The tolerance is a millionth of the larger value, so 0 and 1e-7 differ. The tiny floor is what
// lets 0 equal 0 under the strict comparison.
bool Approximately(float a, float b) {
  return std::fabs(b - a) < std::max(1e-6f * std::max(std::fabs(a), std::fabs(b)), 1e-38f * 8);
}
float Sign(float v) { return v >= 0 ? 1.0f : -1.0f; }

// Gradient noise over a fixed shuffled table, 0..1.
float PerlinNoise(float x, float y) {
  // Mixes a grid corner into a number that is the same on every call. Only the low 8 bits of each
  // coordinate count, so the noise repeats every 256 units, negative ones included.
  auto hash = [](int ix, int iy) {
    uint32_t h = static_cast<uint32_t>(ix & 255) * 374761393u + static_cast<uint32_t>(iy & 255) * 668265263u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return h ^ (h >> 16);
  };
  // The corner's hash picks a unit direction; its dot product with the offset from that corner is
  // 0 at the corner itself.
  auto gradient = [&](int ix, int iy, float dx, float dy) {
    float angle = (hash(ix, iy) & 0xffff) / 65536.0f * 2 * kPi;
    return std::cos(angle) * dx + std::sin(angle) * dy;
  };
  // Its slope and curvature are zero at 0 and 1, so neighbouring cells join without creases.
  auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
  int ix = FloorToInt(x), iy = FloorToInt(y);
  float fx = x - std::floor(x), fy = y - std::floor(y);
  float u = fade(fx), v = fade(fy);
  float bottom = LerpUnclamped(gradient(ix, iy, fx, fy), gradient(ix + 1, iy, fx - 1, fy), u);
  float top = LerpUnclamped(gradient(ix, iy + 1, fx, fy - 1), gradient(ix + 1, iy + 1, fx - 1, fy - 1), u);
  // Unit gradients in two dimensions reach about ±0.7071, which the factor brings to ±0.5. At
  // whole coordinates the sum is 0, so the result there is 0.5.
  return Clamp01(LerpUnclamped(bottom, top, v) * 0.7071f + 0.5f);
}

// Equality with a tolerance doesn't chain: a may equal b and b equal c while a and c differ.
bool Vector2::operator==(const Vector2& o) const { return (*this - o).SqrLength() < 1e-10f; }
Vector2 Vector2::Normalized() const {
  float length = Length();
  return length > 1e-5f ? *this / length : Vector2();
}
bool Vector3::operator==(const Vector3& o) const { return (*this - o).SqrLength() < 1e-10f; }
Vector3 Vector3::Normalized() const {
  float length = Length();
  return length > 1e-5f ? *this / length : Vector3();
}

// Turns the direction along the arc and blends the length separately: halfway from (1, 0, 0) to
// (0, 3, 0) lies at 45 degrees with length 2.
Vector3 Slerp(const Vector3& a, const Vector3& b, float t) {
  t = Clamp01(t);
  float la = a.Length(), lb = b.Length();
  if (la < 1e-5f || lb < 1e-5f) return Lerp(a, b, t);
  Vector3 na = a / la, nb = b / lb;
  float dot = Clamp(Dot(na, nb), -1.0f, 1.0f);
  float length = LerpUnclamped(la, lb, t);
  // Nearly parallel vectors leave too little of side to normalise well, and a straight blend
  // hardly differs from the arc.
  if (dot > 0.9995f) return Lerp(na, nb, t).Normalized() * length;
  // What remains of nb without its part along na: the unit vector at right angles to na, in the
  // plane of the turn.
  Vector3 side = (nb - na * dot).Normalized();
  // Opposite vectors leave no side, so any perpendicular serves. The axis crossed with na is one
  // that na isn't close to.
  if (side.SqrLength() < 0.5f)
    side = Cross(na, std::fabs(na.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)).Normalized();
  float angle = std::acos(dot) * t;
  return (na * std::cos(angle) + side * std::sin(angle)) * length;
}

Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDelta) {
  Vector3 way = target - current;
  float length = way.Length();
  // The test for 0 prevents a division by zero when maxDelta is negative.
  return length <= maxDelta || length == 0 ? target : current + way / length * maxDelta;
}

// Rounding can push the cosine just past 1, where acos gives NaN, hence the clamp.
float Angle(const Vector3& a, const Vector3& b) {
  float length = std::sqrt(a.SqrLength() * b.SqrLength());
  return length < 1e-15f ? 0 : std::acos(Clamp(Dot(a, b) / length, -1.0f, 1.0f)) * kRadToDeg;
}
// From x to y about z is +90, as their cross product points along z. With opposite vectors it
// vanishes, and Sign(0) makes that +180.
float SignedAngle(const Vector3& a, const Vector3& b, const Vector3& axis) {
  return Angle(a, b) * Sign(Dot(axis, Cross(a, b)));
}
// Dividing by the squared length lets onto have any length: (3, 4, 0) onto (2, 0, 0) is 6 / 4 of
// it, (3, 0, 0).
Vector3 Project(const Vector3& v, const Vector3& onto) {
  float square = onto.SqrLength();
  return square < 1e-15f ? Vector3() : onto * (Dot(v, onto) / square);
}
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal) { return v - Project(v, normal); }

// Rotating a vector applies the quaternion twice, hence half the angle: 90 degrees about y gives y
// = w = 0.7071. The axis may have any length but zero.
Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
  Vector3 n = axis.Normalized();
  float half = degrees * kDegToRad / 2;
  float s = std::sin(half);
  return {n.x * s, n.y * s, n.z * s, std::cos(half)};
}

Quaternion Quaternion::Euler(float x, float y, float z) {
  return AngleAxis(y, {0, 1, 0}) * AngleAxis(x, {1, 0, 0}) * AngleAxis(z, {0, 0, 1});
}

// The axes are the columns of a rotation matrix and must be perpendicular unit vectors. Each
// branch takes its root for a component that is large, as the others are divided by it. For the
// identity, trace is 3, s is 4 and w is 1.
static Quaternion FromAxes(const Vector3& r, const Vector3& u, const Vector3& f) {
  float trace = r.x + u.y + f.z;
  Quaternion q;
  if (trace > 0) {
    float s = std::sqrt(trace + 1) * 2;
    q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
  } else if (r.x > u.y && r.x > f.z) {
    float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
    q = {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
  } else if (u.y > f.z) {
    float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
    q = {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
  } else {
    float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
    q = {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
  }
  return q.Normalized();
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
  Vector3 f = forward.Normalized();
  if (f.SqrLength() < 0.5f) return {};
  Vector3 r = Cross(up, f).Normalized();
  // With up along forward there is no right axis, so the shortest turn from +z is used.
  if (r.SqrLength() < 0.5f) return FromTo({0, 0, 1}, f);
  // The up axis is computed afresh, so the given one need not be perpendicular to forward.
  return FromAxes(r, Cross(f, r), f);
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to) {
  Vector3 a = from.Normalized(), b = to.Normalized();
  if (a.SqrLength() < 0.5f || b.SqrLength() < 0.5f) return {};
  float dot = Dot(a, b);
  // Opposite directions have no cross product to turn about; any perpendicular axis gives the half
  // turn, here from x, or from y if a lies along x.
  if (dot < -0.999999f) {
    Vector3 axis = Cross({1, 0, 0}, a);
    if (axis.SqrLength() < 1e-6f) axis = Cross({0, 1, 0}, a);
    return AngleAxis(180, axis);
  }
  Vector3 c = Cross(a, b);
  // Cross product and 1 + dot stand in the ratio of the half angle's sine and cosine. At 90
  // degrees both are 1, normalised to 0.7071.
  return Quaternion{c.x, c.y, c.z, 1 + dot}.Normalized();
}

Vector3 Quaternion::EulerAngles() const {
  // Rotation matrix entries of y * x * z order.
  float m12 = 2 * (y * z - w * x);
  Vector3 e;
  // m12 is minus the sine of the x angle. Near ±90 degrees y and z turn about the same line, so
  // the other branch sets z to 0 and puts the whole turn into y.
  if (std::fabs(m12) < 0.999999f) {
    e.x = std::asin(Clamp(-m12, -1.0f, 1.0f));
    e.y = std::atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y));
    e.z = std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
  } else {
    e.x = m12 < 0 ? kPi / 2 : -kPi / 2;
    e.y = std::atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
    e.z = 0;
  }
  return {Repeat(e.x * kRadToDeg, 360), Repeat(e.y * kRadToDeg, 360), Repeat(e.z * kRadToDeg, 360)};
}

Quaternion Quaternion::Normalized() const {
  float length = std::sqrt(x * x + y * y + z * z + w * w);
  if (length < 1e-10f) return {};
  return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::operator*(const Quaternion& b) const {
  return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
          w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
}

// Equals q * v * inverse(q) at the cost of two cross products, but only for a unit quaternion.
Vector3 Quaternion::operator*(const Vector3& v) const {
  Vector3 q(x, y, z);
  Vector3 t = Cross(q, v) * 2.0f;
  return v + t * w + Cross(q, t);
}

// q and -q are the same rotation, hence the absolute value. The tolerance is about 0.16 degrees.
bool Quaternion::operator==(const Quaternion& o) const { return std::fabs(Dot(*this, o)) > 0.999999f; }

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t) {
  t = Clamp01(t);
  // A negative dot means b lies the long way round; using -b takes the shorter one.
  float s = Dot(a, b) < 0 ? -t : t;
  float r = 1 - t;
  return Quaternion{a.x * r + b.x * s, a.y * r + b.y * s, a.z * r + b.z * s, a.w * r + b.w * s}.Normalized();
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
  t = Clamp01(t);
  float dot = Dot(a, b);
  float sign = dot < 0 ? -1.0f : 1.0f;
  dot = std::fabs(dot);
  // Here sin(angle) is close to zero and would be divided by. Lerp gets b unflipped, as it picks
  // the sign itself.
  if (dot > 0.9995f) return Lerp(a, b, t);
  float angle = std::acos(dot);
  float ra = std::sin(angle * (1 - t)) / std::sin(angle), rb = std::sin(angle * t) / std::sin(angle) * sign;
  return {a.x * ra + b.x * rb, a.y * ra + b.y * rb, a.z * ra + b.z * rb, a.w * ra + b.w * rb};
}

// The dot product is the cosine of half the angle, hence the 2. Its absolute value keeps the
// result within 0..180.
float Angle(const Quaternion& a, const Quaternion& b) {
  float dot = std::min(std::fabs(Dot(a, b)), 1.0f);
  return dot > 0.999999f ? 0 : std::acos(dot) * 2 * kRadToDeg;
}

// Hue counts turns, so 1 is red again like 0. Hue 0.5 at full s and v is sector 3 with f = 0: p =
// 0 and q = 1 give (0, 1, 1).
Color Color::Hsv(float h, float s, float v) {
  h = Repeat(h, 1) * 6;
  int sector = static_cast<int>(h);
  float f = h - sector, p = v * (1 - s), q = v * (1 - s * f), t = v * (1 - s * (1 - f));
  switch (sector) {
    case 0:
      return {v, t, p};
    case 1:
      return {q, v, p};
    case 2:
      return {p, v, t};
    case 3:
      return {p, q, v};
    case 4:
      return {t, p, v};
    default:
      return {v, p, q};
  }
}

void Color::ToHsv(float& h, float& s, float& v) const {
  float max = std::max({r, g, b}), min = std::min({r, g, b}), range = max - min;
  v = max;
  s = max > 0 ? range / max : 0;
  // Grey has no hue, and the division by range would fail, so it gets 0. Otherwise the largest
  // channel picks the third of the circle.
  if (range <= 0)
    h = 0;
  else if (max == r)
    h = Repeat((g - b) / range / 6, 1);
  else if (max == g)
    h = ((b - r) / range + 2) / 6;
  else
    h = ((r - g) / range + 4) / 6;
}

Color32::Color32(const Color& c) {
  // NaN slips through Clamp01 and can't be cast, so it becomes 0 first. 0.5 gives 127.5, rounded
  // to 128.
  auto byte = [](float v) {
    return static_cast<uint8_t>(std::nearbyint(Clamp01(std::isnan(v) ? 0 : v) * 255));
  };
  r = byte(c.r);
  g = byte(c.g);
  b = byte(c.b);
  a = byte(c.a);
}

Plane::Plane(const Vector3& n, const Vector3& point)
    : normal(n.Normalized()), distance(-Dot(normal, point)) {}

// enter counts in lengths of the ray's direction. It is set even when the plane lies behind and
// the result is false; a start on the plane is false too.
bool Plane::Raycast(const Ray& ray, float& enter) const {
  float slope = Dot(ray.direction, normal);
  if (std::fabs(slope) < 1e-9f) {
    enter = 0;
    return false;
  }
  enter = -(Dot(ray.origin, normal) + distance) / slope;
  return enter > 0;
}

// A point is scaled, then rotated, then moved: the columns are the rotated axes times the scale,
// with the position last. The rotation must have unit length.
Matrix4 Matrix4::Compose(const Vector3& p, const Quaternion& q, const Vector3& s) {
  Matrix4 r;
  r.m[0] = (1 - 2 * (q.y * q.y + q.z * q.z)) * s.x;
  r.m[1] = 2 * (q.x * q.y + q.w * q.z) * s.x;
  r.m[2] = 2 * (q.x * q.z - q.w * q.y) * s.x;
  r.m[4] = 2 * (q.x * q.y - q.w * q.z) * s.y;
  r.m[5] = (1 - 2 * (q.x * q.x + q.z * q.z)) * s.y;
  r.m[6] = 2 * (q.y * q.z + q.w * q.x) * s.y;
  r.m[8] = 2 * (q.x * q.z + q.w * q.y) * s.z;
  r.m[9] = 2 * (q.y * q.z - q.w * q.x) * s.z;
  r.m[10] = (1 - 2 * (q.x * q.x + q.y * q.y)) * s.z;
  r.m[12] = p.x;
  r.m[13] = p.y;
  r.m[14] = p.z;
  return r;
}

// Both projections look down -z, as view matrices turn the world's +z round; depth comes out as -1..1.
Matrix4 Matrix4::Ortho(float left, float right, float bottom, float top, float nearPlane, float farPlane) {
  Matrix4 r;
  // Maps left..right to -1..1: from 0 to 800, x = 200 becomes 0.5 - 1 = -0.5.
  r.At(0, 0) = 2 / (right - left);
  r.At(0, 3) = -(right + left) / (right - left);
  r.At(1, 1) = 2 / (top - bottom);
  r.At(1, 3) = -(top + bottom) / (top - bottom);
  r.At(2, 2) = -2 / (farPlane - nearPlane);
  r.At(2, 3) = -(farPlane + nearPlane) / (farPlane - nearPlane);
  return r;
}

Matrix4 Matrix4::Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane) {
  // The field of view is the vertical one, in degrees; 90 gives f = 1.
  float f = 1 / std::tan(fieldOfView * kDegToRad / 2);
  Matrix4 r;
  r.At(0, 0) = f / aspect;
  r.At(1, 1) = f;
  r.At(2, 2) = -(farPlane + nearPlane) / (farPlane - nearPlane);
  r.At(2, 3) = -2 * farPlane * nearPlane / (farPlane - nearPlane);
  // Puts -z into w, so that dividing by w shrinks what is farther away. The identity's 1 in the
  // corner must go for that.
  r.At(3, 2) = -1;
  r.At(3, 3) = 0;
  return r;
}

Matrix4 Matrix4::operator*(const Matrix4& b) const {
  Matrix4 r;
  for (int c = 0; c < 4; ++c)
    for (int row = 0; row < 4; ++row)
      r.m[c * 4 + row] = m[row] * b.m[c * 4] + m[4 + row] * b.m[c * 4 + 1] + m[8 + row] * b.m[c * 4 + 2] +
                         m[12 + row] * b.m[c * 4 + 3];
  return r;
}

// Gauss-Jordan elimination: the steps that turn the left half into the identity turn the right
// half into the inverse.
Matrix4 Matrix4::Inverse() const {
  double a[4][8];
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) {
      a[r][c] = At(r, c);
      a[r][c + 4] = r == c;
    }
  for (int column = 0; column < 4; ++column) {
    // The largest entry left in the column becomes the pivot, which avoids zeros on the diagonal
    // and limits rounding errors.
    int pivot = column;
    for (int r = column + 1; r < 4; ++r)
      if (std::fabs(a[r][column]) > std::fabs(a[pivot][column])) pivot = r;
    if (std::fabs(a[pivot][column]) < 1e-20) return {};
    std::swap(a[pivot], a[column]);
    double scale = 1 / a[column][column];
    for (double& v : a[column]) v *= scale;
    for (int r = 0; r < 4; ++r) {
      if (r == column || a[r][column] == 0) continue;
      // Copied, because the loop overwrites a[r][column].
      double factor = a[r][column];
      for (int c = 0; c < 8; ++c) a[r][c] -= factor * a[column][c];
    }
  }
  Matrix4 result;
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) result.At(r, c) = static_cast<float>(a[r][c + 4]);
  return result;
}

Matrix4 Matrix4::Transposed() const {
  Matrix4 r;
  for (int row = 0; row < 4; ++row)
    for (int c = 0; c < 4; ++c) r.At(row, c) = At(c, row);
  return r;
}

Vector3 Matrix4::Point(const Vector3& p) const { return Direction(p) + Translation(); }
Vector3 Matrix4::Direction(const Vector3& v) const {
  return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
          m[2] * v.x + m[6] * v.y + m[10] * v.z};
}
Vector3 Matrix4::Project(const Vector3& p) const {
  float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
  // For a matrix whose last row is 0, 0, 0, 1, w is 1 and this equals Point. A w near zero is
  // replaced to avoid dividing by it.
  return Point(p) / (std::fabs(w) < 1e-12f ? 1e-12f : w);
}
float Matrix4::Determinant3() const {
  return m[0] * (m[5] * m[10] - m[6] * m[9]) - m[4] * (m[1] * m[10] - m[2] * m[9]) +
         m[8] * (m[1] * m[6] - m[2] * m[5]);
}

void Bounds::Encapsulate(const Vector3& p) { Encapsulate(Bounds{p, {}}); }
void Bounds::Encapsulate(const Bounds& b) {
  // All corners are read before *this is overwritten, so b may be this very box.
  Vector3 low = Min(), high = Max(), bl = b.Min(), bh = b.Max();
  *this = MinMax({std::min(low.x, bl.x), std::min(low.y, bl.y), std::min(low.z, bl.z)},
                 {std::max(high.x, bh.x), std::max(high.y, bh.y), std::max(high.z, bh.z)});
}
bool Bounds::Contains(const Vector3& p) const { return SqrDistance(p) == 0; }
float Bounds::SqrDistance(const Vector3& p) const {
  // Per axis, only what sticks out beyond the extent counts: 4 from the center with extent 1
  // leaves 3, squared 9. Inside or on the border it is 0.
  Vector3 way = p - center;
  Vector3 out(std::max(0.0f, std::fabs(way.x) - extents.x), std::max(0.0f, std::fabs(way.y) - extents.y),
              std::max(0.0f, std::fabs(way.z) - extents.z));
  return out.SqrLength();
}
// The ray is within the box where its stretches between the three pairs of sides overlap: from the
// latest entry to the earliest exit.
bool Bounds::Raycast(const Ray& ray, float& distance) const {
  Vector3 low = Min(), high = Max(), origin = ray.origin, direction = ray.direction;
  float enter = -std::numeric_limits<float>::infinity(), leave = std::numeric_limits<float>::infinity();
  for (int i = 0; i < 3; ++i) {
    // A ray parallel to these sides never crosses them, so it must start between them; dividing
    // could give 0 / 0.
    if (direction[i] == 0) {
      if (origin[i] < low[i] || origin[i] > high[i]) return false;
      continue;
    }
    float a = (low[i] - origin[i]) / direction[i], b = (high[i] - origin[i]) / direction[i];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  // Negative when the ray starts inside the box, as the entry then lies behind it.
  distance = enter;
  return enter <= leave && leave >= 0;
}
Bounds Bounds::Transformed(const Matrix4& t) const {
  // Absolute values add up the most that any corner reaches along one axis. A cube with extents 1,
  // turned 45 degrees about z, reaches 1.414 along x and y.
  auto reach = [&](int row) {
    return std::fabs(t.At(row, 0)) * extents.x + std::fabs(t.At(row, 1)) * extents.y +
           std::fabs(t.At(row, 2)) * extents.z;
  };
  return {t.Point(center), {reach(0), reach(1), reach(2)}};
}

}  // namespace engine
