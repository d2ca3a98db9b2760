// The way of an animal: around what stands there, over the ground and through water.
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/utils/Vec.h"

using namespace engine;
using Toolkit::Vec3;

namespace Wildmere {

static constexpr float DISTANCE_TO_FINISH = 0.5f;
static float HeadingOf(Vector2 way) { return std::atan2(way.x, way.y) * kRadToDeg; }

// --- Heading

bool Movement::Raycast(Vector2 way, int filter, float eyeSightDistance) const {
  const Vector2 from = OnMap(position), to = from + way * eyeSightDistance;
  return !NatureController::Instance()->IsSafePos(to, 0) ||
         WildmereLib::RaycastMaskedIgnore(from, to, animalGameObject->CollisionRadius, filter,
                                          animalGameObject->AnimalInstance->CollsionRefPtr);
}

// Past what three feelers meet: ahead, and to both sides.
float Movement::CollisionAvoidance(const Vector3& toTarget) {
  const Vector2 way = OnMap(toTarget).Normalized();
  const bool isAtFood = animalBehaviour->foodTarget && Vec3::Distance(position, targetPosition) <= radius;
  if (isFlying || finished || isAtFood) return HeadingOf(way);
  const float eye = Clamp(35 * RealVelocityMagnitude, 2.0f, 5.0f),
              wide = Clamp01((eye - 2) / 3) * 0.3f + 0.2f;
  const Vector2 right = Vector2(way.x + way.y, way.y - way.x) * wide,
                left = Vector2(way.x - way.y, way.x + way.y) * wide;
  if ((checkCollisionTime += Time::DeltaTime()) > 0.25f) {
    const int filter = AnimalController::GetCollsionFilter(isFlying);
    checkCollisionTime = 0;
    hit_right = Raycast(right, filter, eye);
    hit_left = Raycast(left, filter, eye);
    hit_forward = Raycast(way, filter, eye);
  }
  inFrontOfWall = hit_left && hit_right && hit_forward;
  Vector2 free = way;
  if (inFrontOfWall)
    free = -way;
  else if (hit_left && !hit_right)
    free = hit_forward ? right : (way + right) * wide;
  else if (hit_right && !hit_left)
    free = hit_forward ? Vector2(-way.y, way.x) : (way + left) * wide;
  else if (hit_forward)
    free = right;
  return HeadingOf(free);
}

void Movement::Turn() {
  targetRotation = animalBehaviour->IsSleeping() ? 0 : CollisionAvoidance(targetVelocity);
  if (targetRotation == 0) return;
  const float rate = Lerp(rotationWalkSpeed, rotationRunSpeed,
                          (RealVelocityMagnitude - walkSpeed) / std::max(0.01f, runSpeed - walkSpeed)),
              multiplier = inFrontOfWall                 ? 1
                           : extraRotationMultiplier > 0 ? extraRotationMultiplier
                                                         : Clamp(RealVelocityMagnitude, 0.01f, 1.5f);
  eulerAngles.y = MoveTowardsAngle(eulerAngles.y, targetRotation, Time::DeltaTime() * rate * multiplier);
}

// --- A step

Vector3 Movement::SolveCollisions(const Vector3& at) {
  Vector2 free = OnMap(at);
  const int filter = AnimalController::GetCollsionFilter(isFlying);
  if (!isFlying)
    for (CollisionRefObject* object : CollisionRefObject::GetAll<CollisionRefObject>(free, radius, filter)) {
      const auto* other = dynamic_cast<AnimalObjectInstance*>(object);
      if (other && (other == animalGameObject->AnimalInstance ||
                    other->animalGameObject->Category == AnimalCategory::Bird))
        continue;
      animalBehaviour->OnCollision(*object);
      const Vector2 middle = object->CollisionPosition;
      free = middle + (free - middle).Normalized() * (object->CollisionRadius + radius);
    }
  return InWorld(NatureController::Instance()->PosSafe2D(free, radius), at.y);
}

// Along its heading, slower near its target.
void Movement::Move() {
  velocity = engine::MoveTowards(velocity, targetVelocity, 30 * Time::DeltaTime());
  velocityMagnitude = velocity.Length() * movementCorrectorDueToRotation *
                      Clamp01(Vec3::Distance(target, position) / (2 * radius));
  const Vector3 step = Vector3(forward.x, 0, forward.z) * (velocityMagnitude * Time::DeltaTime());
  targetPosition = SolveCollisions(position + step);
}

void Movement::FeelGround() {
  Move();
  const WildmereLib::Slope ground = WildmereLib::GetDepthAndAngle(OnMap(targetPosition), AngleDistance,
                                                                  altitude, eulerAngles.x, eulerAngles.y);
  depth = ground.depth;
  surfaceRotation = ground.angle;
  movementCorrectorDueToRotation =
      targetPosition.y < waterLevel ? 1 : std::abs(std::cos(surfaceRotation * 0.5f * kDegToRad));
  swimingBlend = 1 - Clamp01(depth - waterLevel + WaterBorderMargin);
  lastGroundVersion = NatureController::Instance()->GroundVersion;
}

// With the slope, half of it across; and into bends.
void Movement::Lean() {
  targetPosition.y = Lerp(depth, swimingAltitude, swimingBlend);
  normal = WildmereLib::GetNormal(OnMap(targetPosition));
  const Quaternion body = Quaternion::Euler(eulerAngles);
  const Vector3 fitted = Quaternion::LookRotation(body * Vector3(0, 0, 1), normal).EulerAngles();
  const float k = isFlying ? 1 : animalBehaviour->IsSleeping() ? 0 : 0.5f;
  const float pitch =
      LerpAngle(LerpAngle(fitted.x, surfaceRotation, k), swimingSurfaceRotation, swimingBlend);
  eulerAngles.x = MoveTowardsAngle(eulerAngles.x, pitch, 100 * Time::DeltaTime());
  const float lateral = (body.Inverse() * targetVelocity).x;
  const float tilt =
      IsSwiming() ? 0 : MaxSpeedTilt * Clamp01(RealVelocityMagnitude / ((walkSpeed + runSpeed) / 2));
  const float bend = lateral == 0 ? 0 : lateral < 0 ? tilt : -tilt;
  eulerAngles.z = MoveTowardsAngle(eulerAngles.z, LerpAngle(fitted.z, bend, k),
                                   Time::DeltaTime() * (bend == 0 ? 10 : 30));
}

void Movement::Place() {
  if (!(targetPosition == position)) {
    Owner().SetPosition(targetPosition);
    position = targetPosition;
    if (animalGameObject->AnimalInstance) animalGameObject->AnimalInstance->UpdateCollision();
    distanceToTarget = Vec3::Distance(position, target);
    finished = distanceToTarget <= DISTANCE_TO_FINISH;
  }
  Owner().SetEulerAngles(eulerAngles);
  if (!finished || velocityMagnitude <= 0) return;
  targetVelocity = engine::MoveTowards(targetVelocity, {}, 10 * Time::DeltaTime());
  velocity = engine::MoveTowards(velocity, {}, 10 * Time::DeltaTime());
  velocityMagnitude = velocity.Length();
}

// What it really moved.
void Movement::OnLateFrame() {
  const float seconds = std::max(1e-4f, Time::DeltaTime());
  forward = Owner().Forward();
  position = Owner().Position();
  movementVector = position - previousPosition;
  movement = Vec3::Distance(position, previousPosition);
  RealVelocityMagnitude = movement / seconds;
  RotationVelocity = (eulerAngles.y - previousRotation.y) / seconds;
  previousRotation = eulerAngles;
  altitude = engine::MoveTowards(altitude, StandingAltitude, 2 * Time::DeltaTime());
  fleePositions.clear();
  previousPosition = position;
}

}  // namespace Wildmere
