#pragma once
// A named box or circle around an object: the house's only test of what touches what. Rotation, scale and
// depth of the object don't count.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Hushwick {

enum class AreaTestType { None, Radius, Box };

struct Rectangle {
  engine::Vector2 blPos{-0.5f, -0.5f}, size{1, 1};  // the bottom left corner, from the object
  void Fields(engine::FieldVisitor& f) { f("blPos", blPos), f("size", size); }
  engine::Vector2 center() const { return blPos + size / 2; }
};
struct Circle {
  engine::Vector2 center;
  float radius = 0.5f;
  void Fields(engine::FieldVisitor& f) { f("center", center), f("radius", radius); }
};

class CBArea : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Rectangle boxTestRect;
  Circle radiusTestCircle;
  std::string areaName = "CBArea";
  AreaTestType TestType = AreaTestType::Radius;

  bool Contains(const engine::Vector3& point) const;
  bool Contains(float x, float y) const { return Contains(engine::Vector3(x, y, 0)); }
  // Two circles can't be compared.
  bool Overlaps(const CBArea& other) const;
  bool OverlapsCompletely(const CBArea& other) const;
  engine::Vector2 GetCenter() const;
  engine::Vector2 GetLeft() const;
  engine::Vector2 GetRight() const;
  engine::Vector2 GetTop() const;

  engine::Rect Box() const;  // in the world
  engine::Vector2 CircleCenter() const;
};

}  // namespace Hushwick
