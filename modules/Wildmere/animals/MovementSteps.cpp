// The way of an animal: around what stands there, over the ground and through water.
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/values/Vec.h"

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
  const bool isAtFood = animalBehaviour_->foodTarget && Vec3::Distance(position, targetPosition_) <= radius;
  if (isFlying || finished || isAtFood) return HeadingOf(way);
  // The feelers grow with the real speed: at 0.1 eye is 3.5 and wide 0.35; from about 0.15 on they
  // are 5 and 0.5.
  const float eye = Clamp(35 * RealVelocityMagnitude, 2.0f, 5.0f),
              wide = Clamp01((eye - 2) / 3) * 0.3f + 0.2f;
  // The way turned by 45 degrees to either side. For (0, 1) and wide 0.5, right is (0.5, 0.5), so
  // a side feeler with eye 5 reaches about 3.5.
  const Vector2 right = Vector2(way.x + way.y, way.y - way.x) * wide,
                left = Vector2(way.x - way.y, way.x + way.y) * wide;
  // The hits are kept between two looks, so for a quarter of a second it steers by the last ones.
  if ((checkCollisionTime_ += Time::DeltaTime()) > 0.25f) {
    const int filter = AnimalController::GetCollsionFilter(isFlying);
    checkCollisionTime_ = 0;
    hit_right_ = Raycast(right, filter, eye);
    hit_left_ = Raycast(left, filter, eye);
    hit_forward_ = Raycast(way, filter, eye);
  }
  inFrontOfWall = hit_left_ && hit_right_ && hit_forward_;
  Vector2 free = way;
  // With both sides blocked but the way ahead open, no case applies and it goes straight on. With
  // only the left blocked, wide 0.5 bends (0, 1) to (0.25, 0.75), about 18 degrees to the right.
  if (inFrontOfWall)
    free = -way;
  else if (hit_left_ && !hit_right_)
    free = hit_forward_ ? right : (way + right) * wide;
  else if (hit_right_ && !hit_left_)
    free = hit_forward_ ? Vector2(-way.y, way.x) : (way + left) * wide;
  else if (hit_forward_)
    free = right;
  return HeadingOf(free);
}

void Movement::Turn() {
  targetRotation_ = animalBehaviour_->IsSleeping() ? 0 : CollisionAvoidance(targetVelocity_);
  // Zero means no turn, so a sleeping animal keeps its heading.
  if (targetRotation_ == 0) return;
  // At a walking speed of 1.5, a rotationWalkSpeed_ of 120 becomes 180 degrees a second, if
  // neither a wall nor extraRotationMultiplier steps in; an animal that hardly moves hardly turns.
  const float rate = Lerp(rotationWalkSpeed_, rotationRunSpeed_,
                          (RealVelocityMagnitude - walkSpeed) / std::max(0.01f, runSpeed - walkSpeed)),
              multiplier = inFrontOfWall                 ? 1
                           : extraRotationMultiplier > 0 ? extraRotationMultiplier
                                                         : Clamp(RealVelocityMagnitude, 0.01f, 1.5f);
  eulerAngles_.y = MoveTowardsAngle(eulerAngles_.y, targetRotation_, Time::DeltaTime() * rate * multiplier);
}

// --- A step

Vector3 Movement::SolveCollisions(const Vector3& at) {
  Vector2 free = OnMap(at);
  const int filter = AnimalController::GetCollsionFilter(isFlying);
  // Each object pushes it out to the sum of both radii, starting from where the last one left it.
  // The map has the final word, so a push does not end outside.
  if (!isFlying)
    for (CollisionRefObject* object : CollisionRefObject::GetAll<CollisionRefObject>(free, radius, filter)) {
      const auto* other = dynamic_cast<AnimalObjectInstance*>(object);
      if (other && (other == animalGameObject->AnimalInstance ||
                    other->animalGameObject->Category == AnimalCategory::Bird))
        continue;
      animalBehaviour_->OnCollision(*object);
      const Vector2 middle = object->CollisionPosition;
      free = middle + (free - middle).Normalized() * (object->CollisionRadius + radius);
    }
  return InWorld(NatureController::Instance()->PosSafe2D(free, radius), at.y);
}

// Along its heading, slower near its target.
void Movement::Move() {
  velocity = engine::MoveTowards(velocity, targetVelocity_, 30 * Time::DeltaTime());
  // With radius 0.6 it slows down from 1.2 before the target: 0.3 away leaves a quarter of the
  // speed.
  velocityMagnitude = velocity.Length() * movementCorrectorDueToRotation_ *
                      Clamp01(Vec3::Distance(target, position) / (2 * radius));
  // Steps go along the heading, not the velocity, so it walks a curve while Turn brings it round.
  const Vector3 step = Vector3(forward.x, 0, forward.z) * (velocityMagnitude * Time::DeltaTime());
  targetPosition_ = SolveCollisions(position + step);
}

void Movement::FeelGround() {
  // Comes first, because the ground is felt at the new targetPosition_; the corrector found below
  // slows the next step.
  Move();
  const WildmereLib::Slope ground = WildmereLib::GetDepthAndAngle(OnMap(targetPosition_), AngleDistance,
                                                                  altitude_, eulerAngles_.x, eulerAngles_.y);
  depth = ground.depth;
  surfaceRotation = ground.angle;
  movementCorrectorDueToRotation_ =
      targetPosition_.y < waterLevel ? 1 : std::abs(std::cos(surfaceRotation * 0.5f * kDegToRad));
  // Here depth is a height. With a margin of 1, ground at waterLevel gives 0, ground 0.25 below it
  // gives 0.25, and ground 1 or more below it gives 1.
  swimingBlend = 1 - Clamp01(depth - waterLevel + WaterBorderMargin);
  lastGroundVersion_ = NatureController::Instance()->GroundVersion;
}

// With the slope, half of it across; and into bends.
void Movement::Lean() {
  targetPosition_.y = Lerp(depth, swimingAltitude, swimingBlend);
  normal = WildmereLib::GetNormal(OnMap(targetPosition_));
  const Quaternion body = Quaternion::Euler(eulerAngles_);
  const Vector3 fitted = Quaternion::LookRotation(body * Vector3(0, 0, 1), normal).EulerAngles();
  // Flying follows surfaceRotation and bend wholly, sleep only the fit to the ground's normal, and
  // the rest half of each.
  const float k = isFlying ? 1 : animalBehaviour_->IsSleeping() ? 0 : 0.5f;
  const float pitch =
      LerpAngle(LerpAngle(fitted.x, surfaceRotation, k), swimingSurfaceRotation, swimingBlend);
  eulerAngles_.x = MoveTowardsAngle(eulerAngles_.x, pitch, 100 * Time::DeltaTime());
  const float lateral = (body.Inverse() * targetVelocity_).x;
  // With walk 1.5 and run 4.5 the full tilt comes at a speed of 3; at 1.5 it is 7.5 of 15 degrees.
  const float tilt =
      IsSwiming() ? 0 : MaxSpeedTilt * Clamp01(RealVelocityMagnitude / ((walkSpeed + runSpeed) / 2));
  const float bend = lateral == 0 ? 0 : lateral < 0 ? tilt : -tilt;
  eulerAngles_.z = MoveTowardsAngle(eulerAngles_.z, LerpAngle(fitted.z, bend, k),
                                    Time::DeltaTime() * (bend == 0 ? 10 : 30));
}

void Movement::Place() {
  if (!(targetPosition_ == position)) {
    Owner().SetPosition(targetPosition_);
    position = targetPosition_;
    if (animalGameObject->AnimalInstance) animalGameObject->AnimalInstance->UpdateCollision();
    distanceToTarget_ = Vec3::Distance(position, target);
    finished = distanceToTarget_ <= DISTANCE_TO_FINISH;
  }
  Owner().SetEulerAngles(eulerAngles_);
  if (!finished || velocityMagnitude <= 0) return;
  // Steer does not run once it is there, so the wanted velocity has to be braked here or it would
  // stay.
  targetVelocity_ = engine::MoveTowards(targetVelocity_, {}, 10 * Time::DeltaTime());
  velocity = engine::MoveTowards(velocity, {}, 10 * Time::DeltaTime());
  velocityMagnitude = velocity.Length();
}

// What it really moved.
void Movement::OnLateFrame() {
  const float seconds = std::max(1e-4f, Time::DeltaTime());
  forward = Owner().Forward();
  position = Owner().Position();
  movementVector = position - previousPosition_;
  movement = Vec3::Distance(position, previousPosition_);
  RealVelocityMagnitude = movement / seconds;
  RotationVelocity = (eulerAngles_.y - previousRotation_.y) / seconds;
  previousRotation_ = eulerAngles_;
  // Rises and sinks at 2 a second, so going up by 4 takes two seconds; OnFrame goes on feeling the
  // ground until it is exactly there.
  altitude_ = engine::MoveTowards(altitude_, StandingAltitude, 2 * Time::DeltaTime());
  fleePositions_.clear();
  previousPosition_ = position;
}

}  // namespace Wildmere
