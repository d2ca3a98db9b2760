#pragma once
// The solver's shapes of one collider, checked before the solver sees them: it ends the program over a bad
// one.
#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/physics2d/Outline.h"

namespace engine {

class Collider2D;

inline bool IsFinite(Vector2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }
// Beyond this the solver's numbers overflow, and it ends the program.
inline constexpr float kFarthest = 1e6f;
inline bool InReach(float v) { return std::abs(v) <= kFarthest; }  // false for what is no number
inline bool InReach(Vector2 v) { return InReach(v.x) && InReach(v.y); }

inline b2Vec2 ToSolver(Vector2 v) { return {v.x, v.y}; }
inline Vector2 FromSolver(b2Vec2 v) { return {v.x, v.y}; }

// Where points of a collider's object lie, seen from its body.
struct Place2D {
  Vector2 x{1, 0}, y{0, 1}, origin;
  Vector2 Point(Vector2 p) const { return x * p.x + y * p.y + origin; }
  float Scale() const { return std::max(x.Length(), y.Length()); }
  bool Gone() const;                  // scaled away, as things that pop up are at first
  bool Near(const Place2D& o) const;  // no difference that the solver would notice
  // The place of an object as a body at that pose sees it.
  static Place2D Of(const Matrix4& toWorld, const b2Transform& body);
};

// How far two shapes are apart, and where: 0 when they overlap. The solver keeps a thin skin around all
// corners and edges, so that things that lie on each other touch with it only.
enum class Skin : bool { kIgnore, kInclude };
b2DistanceOutput Gap(const b2Shape& a, const b2Transform& placeA, const b2Shape& b, const b2Transform& placeB,
                     Skin skin = Skin::kIgnore);

// Gives a body the mass of its parts, or (above 0) another one that lies as theirs does. The solver isn't
// asked to add them up: it ends the program when a small shape far from its body loses all inertia to
// rounding. So fixtures are made without density.
void GiveMass(b2Body& body, const std::vector<b2MassData>& parts, float mass = 0,
              const std::optional<Vector2>& center = {});

// Joints that fight each other can drive a body's numbers past all bounds.
bool IsSound(const b2Body& body);  // its numbers are numbers
void ForgetSpeed(b2Body& body);    // also of one that stands still: it would pass bad numbers on

// The turn about z, -pi to pi, of an object that may also be tilted.
float FlatAngle(const Quaternion& rotation);

class Shapes2D {
 public:
  explicit Shapes2D(const Place2D& place) : place_(place) {}

  void AddFilled(const Outline& outline);  // may be concave
  void AddCircle(Vector2 center, float radius,
                 float share = 1);  // share: of its area, for shapes that overlap
  void AddLine(const Outline& points);
  // A part of a longer line, that holds only what is on its right.
  void AddLink(Vector2 before, Vector2 from, Vector2 to, Vector2 after);
  void AddPart(const Place2D& place, const Collider2D& part);  // another collider's, which lies there

  struct Item {
    std::unique_ptr<b2Shape> shape;
    float share;
  };
  std::vector<Item> items;
  std::string problem;  // why something was left out; empty when all is well

 private:
  void AddConvex(const Outline& piece);
  Outline Placed(const Outline& points);
  Place2D place_;
};

}  // namespace engine
