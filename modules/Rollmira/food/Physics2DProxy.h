#pragma once
// Food lies in a flat world, on the plane that its station defines. This knows the plane, and finds food
// there.
#include "engine/physics2d/Physics2D.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class Food;

class Physics2DProxy {
 public:
  using Vector3 = engine::Vector3;
  void SetFoodParamaters(Food& food) const;
  engine::Ref<Food> TouchToFood(const Toolkit::STTouch& touch, float radius) const;
  std::vector<engine::Ref<Food>> OverlapBoxToFood(engine::Vector2 point, engine::Vector2 size) const;
  void SetPhysicsPlane(const Vector3& normal, const Vector3& point, bool depthFakePhysicsEnabled);
  void SetGravity(const Vector3& gravity);
  Vector3 GetGravity() const;
  void SetPhysicsParameters(float linearDrag, float angularDrag);

 private:
  engine::Plane plane_{{0, 0, -1}, {}};
  float linearDragOffset_ = 0, angularDragOffset_ = 0;
  bool depthFakePhysicsEnabled_ = false;
};

}  // namespace Rollmira
