#pragma once
// Where a flat room's walls are, for whoever wants the nearest one, or the one before it.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics2d/Collider2D.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class RoomCollidersController : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("colliders", colliders); }
  void LateSetup() override;
  Vector3 GetClosestPosition(const Vector3& position) const;  // 0 without walls
  bool Raycast(const engine::Ray& ray, engine::Vector2& hit) const;

 private:
  std::vector<engine::Ref<engine::Collider2D>> colliders;
  std::vector<engine::Bounds> bounds_;
};

}  // namespace Creakhall
