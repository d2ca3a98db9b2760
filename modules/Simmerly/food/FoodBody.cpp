/*
 * Keeps a food's physics body: makes it, builds its fixtures from the pieces' hulls, and moves or
 * brakes it. Init comes first, as the other methods work on its body. After each fixed step the
 * position and angle are copied into b2dPosition and b2dAngle, which keep their last finite
 * values.
 */
#include "modules/Simmerly/food/FoodBody.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FoodBody::Init(Vector2 position, float degrees) {
  // A second call leaves the existing body as it is.
  if (body_) return;
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = b2dPosition = position;
  def.angle = b2dAngle = degrees * kDegToRad;
  def.angularDamping = 0.4f;
  def.userData = kFood;
  body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
}

// Below 0: food passes through food.
static int32_t GetFoodGroupIndex() {
  // Pieces collide when the tool allows it and isn't joining food. With 0 the usual filter
  // decides; without a tool they pass through each other.
  Ref<ToolRootController> tool = ToolRootController::Instance();
  return tool && tool->AllowFoodInnerCollision && !tool->AttachingFoodEnabled ? 0 : -1;
}

void FoodBody::MakeShape(const FoodInstance& food, float scale) {
  // Leaves before the old fixtures are destroyed, so a bad scale keeps the last shape.
  if (!std::isfinite(scale)) return Log::Warning("Invalid scale detected.");
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // Asks for the first fixture again each time, since a destroyed one can't lead to the next.
  for (FixtureHandle one = B2D::GetFixtureList(body_); one; one = B2D::GetFixtureList(body_))
    B2D::DestroyShape(one);
  ShapeDef def(1);
  def.friction = 0.6f * (tool ? tool->FrictionMultiplier : 1);
  def.restitution = 0.15f;
  def.groupIndex = GetFoodGroupIndex();
  food.ForEachPiece([&](const FoodInstance& piece) {
    const Matrix4& place = piece.objectTransform;
    // Takes the x or y row without its z column, as the hull is flat. The scale covers the offset
    // too, so pieces keep their places relative to each other.
    auto row = [&](int i) { return Vector3(place.At(i, 0), place.At(i, 1), place.At(i, 3)) * scale; };
    B2D::AddTriangleFixtures(body_, piece.HullTriangles, row(0), row(1), def);
  });
  B2D::SetAwake(body_, true);
}

JointHandle FoodBody::HoldByFinger(const BodyHandle& body, Vector2 at) {
  float mass = B2D::GetMass(body);
  MouseJointDef def(B2DModule::Simmerly().Instance->MouseBody(), body);
  def.target = at;
  // Grows with the mass, so heavy and light food can be pulled equally hard: a mass of 2 allows a
  // force of 50.
  def.maxForce = 25 * mass;
  def.frequencyHz = 100 * mass;
  def.dampingRatio = 50 * mass;
  B2D::SetAwake(body, true);
  B2D::SetGravityScale(body, 0);
  return B2D::CreateMouseJoint(def);
}

void FoodBody::MakeSensor() {
  // Sensors still report contacts but no longer push anything.
  for (FixtureHandle one = B2D::GetFixtureList(body_); one; one = B2D::IterateFixtures(one))
    B2D::SetSensor(one, true);
}

// Empties the handle as the body goes, so OnStep skips it and Init can make another.
void FoodBody::DisableBody() { B2D::DestroyBody(std::exchange(body_, {})); }

void FoodBody::SetVelocity(Vector2 speed) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, speed);
}

void FoodBody::Move(Vector2 position, float degrees) {
  // The copies are set along with the body, so a reader needn't wait for the next step.
  b2dPosition = position;
  b2dAngle = degrees * kDegToRad;
  B2D::SetTransform(body_, position, b2dAngle);
}

void FoodBody::OnStep() {
  if (!body_) return;
  Vector2 position = B2D::GetPosition(body_);
  if (std::isfinite(position.x) && std::isfinite(position.y))
    b2dPosition = position;
  else
    Log::Warning("Invalid position detected in FixedUpdate.");
  float angle = B2D::GetAngle(body_);
  if (std::isfinite(angle))
    b2dAngle = angle;
  else
    Log::Warning("Invalid angle detected in FixedUpdate.");
  BrakeInAir();
}

void FoodBody::BrakeInAir() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool || !tool->UseAirFriction) return;
  float step = Time::FixedDeltaTime();
  if (Vector2 speed = Velocity(); speed.SqrLength() > 0) {
    // Takes off a share per step: friction 5 at 0.02 s turns a speed of 2 into 1.8. The clamp
    // stops it at 0 instead of reversing it, and below the threshold it is set to rest.
    speed *= 1 - Clamp01(tool->airFriction * step);
    B2D::SetLinearVelocity(body_, speed.Length() < tool->airFrictionThreshold ? Vector2() : speed);
  }
  if (float spin = B2D::GetAngularVelocity(body_); spin != 0) {
    spin *= 1 - Clamp01(tool->airRotationFriction * step);
    B2D::SetAngularVelocity(body_, std::abs(spin) < tool->airRotationFrictionThreshold ? 0 : spin);
  }
}

}  // namespace Simmerly
