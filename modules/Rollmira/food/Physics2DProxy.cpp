/*
 * Keeps the plane and drag offsets that the foods in the scene share, and turns touches and boxes
 * into foods. A setter stores its values and also pushes them to the foods already in the scene,
 * while SetFoodParamaters gives the stored ones to a single food. Lookups ask the 2D physics for
 * colliders on the food layer and let the food manager map them to foods. Gravity is not kept here
 * but lives in the global physics settings.
 */
#include "modules/Rollmira/food/Physics2DProxy.h"

#include <array>
#include <cmath>

#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"

using namespace engine;

namespace Rollmira {

static const QueryFilter2D kFoodOnly{.layers = Layer::Mask(Layer::kFood)};

void Physics2DProxy::SetFoodParamaters(Food& food) const {
  food.UpdatePhysicsPlane(plane_, depthFakePhysicsEnabled_);
  food.UpdateDrag(linearDragOffset_, angularDragOffset_);
}

Ref<Food> Physics2DProxy::TouchToFood(const Toolkit::STTouch& touch, float radius) const {
  float distance;
  Ray ray = touch.ToRay();
  if (!plane_.Raycast(ray, distance)) return nullptr;
  Vector2 point = ray.At(distance).XY();
  std::array<Ref<Collider2D>, 32> found;
  // An exact hit wins. The circle of the given radius is tried only if nothing lies under the
  // point itself, so a near miss still finds food without stealing a precise touch.
  if (Physics2D::OverlapPoint(point, found, kFoodOnly) == 0)
    if (Physics2D::OverlapCircle(point, radius, found, kFoodOnly) == 0) return nullptr;
  return TheGame().foodManager->GetFood(found[0].Get());
}

std::vector<Ref<Food>> Physics2DProxy::OverlapBoxToFood(Vector2 point, Vector2 size) const {
  std::array<Ref<Collider2D>, 32> found;
  int count = Physics2D::OverlapBox(point, size, 0, found, kFoodOnly);
  std::vector<Ref<Food>> foods;
  // Colliders for which the manager has no food are skipped, so the result can be shorter than
  // count. The buffer limits one query to 32 colliders.
  for (int i = 0; i < count; ++i)
    if (Ref<Food> food = TheGame().foodManager->GetFood(found[static_cast<size_t>(i)].Get()))
      foods.push_back(food);
  return foods;
}

void Physics2DProxy::SetPhysicsPlane(const Vector3& normal, const Vector3& point,
                                     bool depthFakePhysicsEnabled) {
  plane_ = Plane(normal, point);
  depthFakePhysicsEnabled_ = depthFakePhysicsEnabled;
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods)
    food->UpdatePhysicsPlane(plane_, depthFakePhysicsEnabled);
}

void Physics2DProxy::SetGravity(const Vector3& gravity) {
  PhysicsSettings2D::Current().gravity = gravity.XY();
  Vector3& solid = PhysicsSettings3D::Current().gravity;
  // The 3D gravity keeps its old strength and takes only a direction: down the y axis if the given
  // y is not zero, else along negative z. With a strength of 9.81, passing (0, 0, 0) stops 2D
  // gravity but leaves (0, 0, -9.81) in 3D.
  solid = (gravity.y != 0 ? Vector3(0, -1, 0) : Vector3(0, 0, -1)) * solid.Length();
}

Vector3 Physics2DProxy::GetGravity() const { return PhysicsSettings2D::Current().gravity; }

void Physics2DProxy::SetPhysicsParameters(float linearDrag, float angularDrag) {
  linearDragOffset_ = linearDrag;
  angularDragOffset_ = angularDrag;
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) food->UpdateDrag(linearDrag, angularDrag);
}

}  // namespace Rollmira
