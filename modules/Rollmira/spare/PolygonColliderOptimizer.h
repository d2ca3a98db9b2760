#pragma once
// Beside a collider whose outlines have more points than they need: keeps them, and writes them back
// simplified.
#include "engine/core/Fields.h"
#include "engine/physics2d/Colliders2D.h"

namespace Rollmira {

class PolygonColliderOptimizer final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("tolerance", tolerance), f("coll", coll); }
  void OnCreate() override { Recompute(true); }
  void Recompute(bool fetchPaths);  // true: from what the collider has now

  double tolerance = 0;  // how far a point may lie from what is left; 0: all of them stay

 private:
  void FetchPaths();
  engine::Ref<engine::PolygonCollider2D> coll;  // none: that of the same object
  std::vector<std::vector<engine::Vector2>> originalPaths_;
};

}  // namespace Rollmira
