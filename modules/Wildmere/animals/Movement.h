#pragma once
// How every animal gets about. Behaviours say where to and how fast; this steers there, with its kind and
// away from its enemies, around what stands in the way, over the ground and through water.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Wildmere/animals/AnimalObjectInstance.h"

namespace Wildmere {

class AnimalBehaviour;

class Movement final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Others = std::vector<engine::Ref<Movement>>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // --- Where to: into the map.
  void UpdateTarget(const Vector3& at);  // as fast as before
  Vector3 WalkTo(const Vector3& at);
  Vector3 RunTo(const Vector3& at);
  Vector3 MoveTo(const Vector3& at);  // either
  Vector3 GoTo(const Vector3& at);
  void Stand() { UpdateTarget(position); }
  void DoFleeFrom(const Vector3& from);
  void DoFollowLeader() { followLeader_ = true; }
  void IgnoreFollowLeader() { followLeader_ = false; }
  // On the spot, by so many degrees at most.
  void LookAt(const Vector3& at, float speed);
  void RotateTowards(const Quaternion& target, float speed);
  void MoveTowards(const Vector3& at, float speed);  // on the ground; then it rests

  float Radius() const { return radius; }
  bool IsRunning() const { return RealVelocityMagnitude > walkSpeed; }
  bool IsSwiming() const { return swimingBlend > 0; }
  bool FinishedRotation() const { return targetRotation_ == eulerAngles_.y; }

  Vector3 position, forward, target;
  bool finished = false;  // it is there
  float MaxSpeed = 10, walkSpeed = 1, runSpeed = 4;
  float fatigueCoeficient = 1;
  float WalkProbability = 0.5f, NeighbourRadius = 5, SwimSpeed = 2;
  bool isFlying = false, Wander = false;
  float StandingAltitude = 0;                         // above the ground
  float SwimingAltitude = 1.5f, swimingAltitude = 0;  // the height of the body in water: at the surface; now
  float swimingSurfaceRotation = 0;                   // its pitch there
  // As it was last.
  Vector3 velocity, movementVector, normal;
  float velocityMagnitude = 0, movement = 0, RealVelocityMagnitude = 0, RotationVelocity = 0;
  float depth = 0, surfaceRotation = 0, waterLevel = 0, swimingBlend = 0;  // 1 in water, less at the shore
  bool inFrontOfWall = false;

  // --- Those around; the first one is the nearest.
  Others neighbours, chaseNeighbours, fleeNeighbours, flockNeighbours;
  engine::Ref<Movement> quarry, prosecutor, leader;
  bool isLeader = false, groupalPlay = false;
  Vector3 flockPosition;

 private:
  void UpdateNeighbours();
  // --- Steering
  Vector3 Seek(const Vector3& to, bool isDeltaMovement) const;
  Vector3 Chase(const Movement& m) const;
  Vector3 Evade(const Movement& m) const;
  Vector3 FollowLeader(const Movement& l) const;
  Vector3 Arrive(const Vector3& p) const;
  Vector3 DoWander();
  Vector3 ComputeFlock(float alignmentWeight, float cohesionWeight, float separationWeight);
  Vector3 ComputeFlee() const;
  Vector3 AvoidWalls() const;
  void Steer();
  // --- Heading
  float CollisionAvoidance(const Vector3& toTarget);
  bool Raycast(Vector2 way, int filter, float eyeSightDistance) const;
  void Turn();
  // --- A step
  void Move();
  Vector3 SolveCollisions(const Vector3& at);
  void FeelGround();
  void Lean();
  void Place();

  Vector2 WalkSpeedRange{1.2f, 1.8f}, RunSpeedRange{4, 5}, RotationWalkSpeedRange{110, 160},
      RotationRunSpeedRange{200, 280};
  float DecelerateDistance = 2, MaxSpeedTilt = 15, WaterBorderMargin = 1, WaterLevelMargin = 0.5f,
        FlockWeight = 1, FleeWeight = 3, extraRotationMultiplier = -1, AngleDistance = 0.5f;

  engine::Ref<AnimalGameObject> animalGameObject;
  engine::Ref<AnimalBehaviour> animalBehaviour_;
  float radius = 0.6f, rotationWalkSpeed_ = 120, rotationRunSpeed_ = 240;
  Vector3 targetVelocity_, eulerAngles_, targetPosition_, previousPosition_, previousRotation_;
  float targetRotation_ = 0, altitude_ = 0, distanceToTarget_ = 0, movementCorrectorDueToRotation_ = 1;
  Vector3 cohesionForce_, flockSteering_;
  std::vector<Vector3> fleePositions_;  // of this frame
  bool followLeader_ = false, hit_right_ = false, hit_left_ = false, hit_forward_ = false;
  float wanderAngle_ = 0, checkNeighboursTime_ = 0, computeFlockTime_ = 0.4f, checkCollisionTime_ = 0.3f;
  int lastGroundVersion_ = -1;
};

}  // namespace Wildmere
