// Where an animal wants to go. The way there is in MovementSteps.cpp.
#include "modules/Wildmere/animals/Movement.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "toolkit/values/Vec.h"

using namespace engine;
using Toolkit::Vec3;

namespace Wildmere {

static Vector3 Flat(const Vector3& v) { return {v.x, 0, v.z}; }

void Movement::Fields(FieldVisitor& f) {
  f("WalkSpeedRange", WalkSpeedRange), f("RunSpeedRange", RunSpeedRange),
      f("RotationWalkSpeedRange", RotationWalkSpeedRange), f("RotationRunSpeedRange", RotationRunSpeedRange);
  f("WalkProbability", WalkProbability), f("DecelerateDistance", DecelerateDistance),
      f("NeighbourRadius", NeighbourRadius), f("MaxSpeedTilt", MaxSpeedTilt), f("SwimSpeed", SwimSpeed);
  f("SwimingAltitude", SwimingAltitude), f("StandingAltitude", StandingAltitude),
      f("WaterBorderMargin", WaterBorderMargin), f("WaterLevelMargin", WaterLevelMargin);
  f("FlockWeight", FlockWeight), f("FleeWeight", FleeWeight), f("Wander", Wander),
      f("extraRotationMultiplier", extraRotationMultiplier), f("AngleDistance", AngleDistance);
}

void Movement::OnCreate() {
  position = Owner().Position();
  forward = Owner().Forward();
}

void Movement::OnStart() {
  animalGameObject = Get<AnimalGameObject>();
  animalBehaviour_ = Get<AnimalBehaviour>();
  radius = animalGameObject->AnimalInstance->CollisionRadius;
  walkSpeed = Draw(WalkSpeedRange);
  runSpeed = Draw(RunSpeedRange);
  rotationWalkSpeed_ = Draw(RotationWalkSpeedRange);
  rotationRunSpeed_ = Draw(RotationRunSpeedRange);
  previousPosition_ = target = targetPosition_ = position;
  previousRotation_ = eulerAngles_ = Owner().EulerAngles();
  altitude_ = StandingAltitude;
  targetRotation_ = eulerAngles_.y = Random::Range(0.0f, 360.0f);
  Owner().SetEulerAngles(eulerAngles_);
  waterLevel = NatureController::Instance()->WaterLevel;
  // Turns the field from a multiple of the radius into a height, so this must run only once. With
  // water at 10, radius 0.6, scale 1 and the default 1.5 it swims at 9.1. Only afterwards is
  // waterLevel lowered, to 9.5 with a margin of 0.5; the other way round it would swim too deep.
  SwimingAltitude = swimingAltitude =
      waterLevel - radius * SwimingAltitude * animalGameObject->BoneScaleFor(TransformType::Overall);
  waterLevel -= WaterLevelMargin;
}

// --- Where to

void Movement::UpdateTarget(const Vector3& at) {
  // The target can differ from the place asked for, as it is moved into the map.
  target = NatureController::Instance()->PosSafe(at, radius);
  distanceToTarget_ = Vec3::Distance(position, target);
  // At 0.4 from its target a walking animal is there, a flying one is not yet.
  finished = distanceToTarget_ <= (isFlying ? 0.1f : 0.5f);
}
Vector3 Movement::GoTo(const Vector3& at) {
  UpdateTarget(at);
  return target;
}
Vector3 Movement::WalkTo(const Vector3& at) {
  // Outlasts the call: later calls of UpdateTarget keep this pace.
  MaxSpeed = walkSpeed;
  return GoTo(at);
}
Vector3 Movement::RunTo(const Vector3& at) {
  MaxSpeed = runSpeed;
  return GoTo(at);
}
Vector3 Movement::MoveTo(const Vector3& at) {
  return Random::Value() < WalkProbability ? WalkTo(at) : RunTo(at);
}

void Movement::DoFleeFrom(const Vector3& from) {
  fatigueCoeficient = 1;
  // Steer only asks whether this list is empty, and OnLateFrame empties it, so fleeing has to be
  // asked for again in each frame.
  fleePositions_.push_back(from);
}

void Movement::LookAt(const Vector3& at, float speed) {
  const Vector3 way = Flat(at - position);
  if (way.SqrLength() < 1e-10f) return;
  const Quaternion wanted = Quaternion::LookRotation(way), now = Quaternion::Euler(eulerAngles_);
  // The absolute value makes q and -q, which are the same rotation, give the same angle; the limit
  // of 1 keeps rounding from pushing acos out of its range into NaN.
  const float angle = 2 * std::acos(std::min(std::abs(Dot(wanted, now)), 1.0f)) * kRadToDeg;
  // The speed is in degrees for this one call: with 90 degrees to go, a speed of 9 turns it a
  // tenth of the way.
  const Quaternion turned = angle == 0 ? wanted : Slerp(now, wanted, std::min(1.0f, speed / angle));
  targetRotation_ = eulerAngles_.y = turned.EulerAngles().y;
}
void Movement::RotateTowards(const Quaternion& wanted, float speed) {
  const float angle = Angle(Owner().Rotation(), wanted);
  const Quaternion turned = Slerp(Owner().Rotation(), wanted, angle > 0 ? std::min(1.0f, speed / angle) : 1);
  // Place writes eulerAngles_ to the owner, so without this copy the next frame would undo the
  // turn.
  eulerAngles_ = turned.EulerAngles();
  Owner().SetRotation(turned);
}
void Movement::MoveTowards(const Vector3& at, float speed) {
  const Vector3 next = engine::MoveTowards(position, at, speed);
  // All three change together: an old targetPosition_ would let Place pull it back, and an old
  // previousPosition_ would make OnLateFrame take this step for speed. The height stays as it is.
  position = targetPosition_ = previousPosition_ = {next.x, position.y, next.z};
  Owner().SetPosition(position);
  velocity = targetVelocity_ = {};
}

// --- The others

void Movement::UpdateNeighbours() {
  checkNeighboursTime_ = 0;
  for (Others* others : {&neighbours, &chaseNeighbours, &fleeNeighbours, &flockNeighbours}) others->clear();
  auto add = [this](Others& others, const std::vector<AnimalCategory>& kinds,
                    const AnimalGameObject& animal) {
    if (!IsAmong(kinds, animal.Category)) return;
    others.emplace_back(&animal.Mover());
    // The nearest one is the first.
    if (Distance(others.back()->position, position) < Distance(others.front()->position, position))
      std::swap(others.front(), others.back());
  };
  for (const AnimalObjectInstance* other :
       AnimalController::Instance()->GetAnimalsInArea(OnMap(position), NeighbourRadius)) {
    const Ref<AnimalGameObject>& animal = other->animalGameObject;
    if (!animal || animal == animalGameObject) continue;
    neighbours.emplace_back(&animal->Mover());
    add(chaseNeighbours, animalBehaviour_->ChaseAnimalCategories, *animal);
    add(fleeNeighbours, animalBehaviour_->FleeFromAnimalCategories, *animal);
    add(flockNeighbours, animalBehaviour_->FlockAnimalCategories, *animal);
  }
  // A quarry, once taken, is not exchanged here for a nearer one, while the prosecutor gives way
  // to the nearest enemy of each new look.
  if (!chaseNeighbours.empty() && !quarry && !IsSwiming()) quarry = chaseNeighbours.front();
  if (!fleeNeighbours.empty()) prosecutor = fleeNeighbours.front();
  // A leader takes no leader here, so two neighbours cannot choose each other.
  if (!flockNeighbours.empty() && !leader && !isLeader) {
    leader = flockNeighbours.front();
    leader->isLeader = true;
  }
}

// --- Steering

Vector3 Movement::Seek(const Vector3& to, bool isDeltaMovement) const {
  const Vector3 way = Flat(to - position);
  // Steer passes a point just ahead with isDeltaMovement set; slowing down must then go by the
  // distance to the real target, or that short offset would brake it everywhere.
  const float away = way.Length(), left = isDeltaMovement ? Vec3::Distance(position, target) : away;
  if (away <= 0) return {};
  const float ease = left < DecelerateDistance ? Ease::QuintEaseOut(left, 0, 1, DecelerateDistance) : 1;
  return way / away * (ease * MaxSpeed * fatigueCoeficient);
}

Vector3 Movement::Chase(const Movement& m) const {
  // How long the way takes at full speed: 8 away at MaxSpeed 4 gives 2 seconds, so for a quarry
  // running at 3 it aims 6 ahead of it.
  const float time = Distance(position, m.position) / MaxSpeed;
  return Seek(m.position + m.velocity * time, false);
}
Vector3 Movement::Evade(const Movement& m) const {
  const float time = Distance(position, m.position) / MaxSpeed;
  return -Seek(m.position + m.velocity.Normalized() * time, false);
}
Vector3 Movement::FollowLeader(const Movement& l) const {
  // A standing leader has no direction of movement, so its forward tells where behind is. The
  // place is 5 radii back, 3 units for a radius of 0.6.
  const Vector3 way = l.velocity == Vector3() ? l.forward : l.velocity;
  return Arrive(l.position - way.Normalized() * (5 * radius));
}
Vector3 Movement::Arrive(const Vector3& p) const { return Flat(p - position) / 3; }

Vector3 Movement::DoWander() {
  const Vector3 way = (RealVelocityMagnitude == 0 ? forward : velocity).Normalized();
  wanderAngle_ += 5 * Random::Range(-0.5f, 0.5f);
  return way * 2 + Vec3::FromAngle(wanderAngle_);
}

// Away from all enemies around.
Vector3 Movement::ComputeFlee() const {
  Vector3 sum;
  float count = 0;
  for (const Ref<Movement>& other : neighbours) {
    // Neighbours are gathered only every two seconds, so one may be gone by now.
    if (!other || !other->animalGameObject) continue;
    const AnimalCategory kind = other->animalGameObject->Category;
    // A kind that it both chases and flees from counts as prey here.
    if (IsAmong(animalBehaviour_->ChaseAnimalCategories, kind) ||
        !IsAmong(animalBehaviour_->FleeFromAnimalCategories, kind))
      continue;
    sum += Evade(*other);
    ++count;
  }
  return count > 0 ? sum / count : sum;
}

// Where its kind goes, and not too close together. It thinks about that now and then.
Vector3 Movement::ComputeFlock(float alignmentWeight, float cohesionWeight, float separationWeight) {
  constexpr float kPeriod = 2;
  // Between two reckonings the last steering is returned. The time grows only when this is called
  // and starts at 0.4, so the first reckoning comes after some 1.6 seconds of flocking.
  if ((computeFlockTime_ += Time::DeltaTime()) <= kPeriod) return flockSteering_;
  computeFlockTime_ = 0;
  Vector3 alignmentForce, separationForce;
  // Zero stands for no flock around; Steer tests for it before it uses the middle.
  flockPosition = {};
  float count = 0;
  for (const Ref<Movement>& other : neighbours)
    if (other && other->animalGameObject &&
        IsAmong(animalBehaviour_->FlockAnimalCategories, other->animalGameObject->Category)) {
      alignmentForce += other->velocity;
      flockPosition += other->position;
      ++count;
    }
  if (count > 0) {
    alignmentForce = alignmentForce / count;
    flockPosition = flockPosition / count;
    cohesionForce_ = separationForce = position - flockPosition;
  }
  flockSteering_ = alignmentForce.Normalized() * alignmentWeight +
                   cohesionForce_.Normalized() * cohesionWeight +
                   separationForce.Normalized() * separationWeight;
  return flockSteering_;
}

Vector3 Movement::AvoidWalls() const {
  if (animalBehaviour_->State() == AnimationState::DIE) return {};
  const NatureController& nature = *NatureController::Instance();
  // Looks one second ahead at the present speed. Only the part of the correction along the inward
  // normal is kept: (-2, 0, 1) with a normal of (-1, 0, 0) gives (-2, 0, 0).
  const Vector3 ahead = position + forward * velocityMagnitude, out = nature.PosSafe(ahead, radius) - ahead,
                inwards = nature.GetClosestEdgeNormal(position);
  return out == Vector3() ? out : inwards * Dot(out, inwards);
}

void Movement::Steer() {
  Vector3 way;
  float flock = 0, flee = 0, all = 1;
  // The first case that holds wins, so a flight asked for in this frame or a way to food goes
  // straight to the target, ahead of wandering, enemies, prey and leader. In a chase all is 11,
  // and flocking with a FlockWeight of 1 makes it 13.
  if (!fleePositions_.empty() || animalBehaviour_->IsAfterFood() || animalBehaviour_->IgnoreNeighbours()) {
    way = Seek(target, false);
  } else if (Wander) {
    way = Seek(position + DoWander(), false);
  } else if (prosecutor) {
    way = Evade(*prosecutor) * 10;
    flock = 2;
    flee = 5 * FleeWeight;
    all = 11;
  } else if (quarry) {
    way = Chase(*quarry) * 10;
    flock = 2;
    all = 11;
  } else if (followLeader_ && leader) {
    way = FollowLeader(*leader) * 10;
    flock = 5;
    all = 11;
  } else {
    way = Seek(target, false);
  }
  if (const Vector3 away = ComputeFlee(); flee != 0 && !(away == Vector3())) {
    way += Flat(away) * flee;
    all += flee * FleeWeight;
  }
  if (flock *= FlockWeight; flock != 0)
    if (const Vector3 together = ComputeFlock(0.5f, 0.1f, 0.4f); !(together == Vector3())) {
      way += Flat(together) * flock;
      all += flock;
    }
  if (groupalPlay && !(flockPosition == Vector3()))
    if (const Vector3 middle = Seek(flockPosition, false); !(middle == Vector3())) {
      way = Flat(middle) * (0.25f * all);
      all *= 1.25f;
    }
  way = Flat(way) / all;
  if (const Vector3 wall = AvoidWalls(); !(wall == Vector3())) way = (way + wall * 10) / 11;
  // Seek keeps only the direction of way and sets its length from MaxSpeed and the distance left.
  // Dividing by all therefore matters just for the balance against the wall above.
  targetVelocity_ = Flat(Seek(position + way, true));
}

void Movement::OnFrame() {
  constexpr float kLookAround = 2;
  if ((checkNeighboursTime_ += Time::DeltaTime()) >= kLookAround) UpdateNeighbours();
  if (!finished) Steer();
  Turn();
  // A resting animal skips the ground unless the ground has changed, or it turns, or it is still
  // rising or sinking to its height.
  if (lastGroundVersion_ != NatureController::Instance()->GroundVersion || !finished ||
      RotationVelocity != 0 || altitude_ != StandingAltitude)
    FeelGround();
  Lean();
  Place();
}

}  // namespace Wildmere
