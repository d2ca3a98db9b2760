#pragma once
// How every animal gets about. Behaviours say where to and how fast; this steers there, with its kind and
// away from its enemies, around what stands in the way, over the ground and through water.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Wildmere {

class AnimalBehaviour;
class AnimalGameObject;

class Movement final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // Where to; into the map.
  void UpdateTarget(const Vector3& at);  // as fast as before
  void WalkTo(const Vector3& at);
  void RunTo(const Vector3& at);
  void MoveTo(const Vector3& at);  // either
  void Stop() { UpdateTarget(position_); }
  void LookAt(const Vector3& at, float degrees);  // turns on the spot, by so much at most
  void SlideTo(const Vector3& at, float distance);
  void DoFleeFrom() {
    Fatigue = 1;
    flees_ = true;
  }

  bool Finished() const { return finished_; }
  const Vector3& Target() const { return target_; }
  const Vector3& Position() const { return position_; }
  Vector3 Forward() const;
  const Vector3& Velocity() const { return velocity_; }
  float WalkSpeed() const { return walkSpeed_; }
  float RunSpeed() const { return runSpeed_; }
  float Speed() const { return speed_; }            // as it really moves
  float SurfacePitch() const { return angles_.x; }  // of the ground under it, degrees; above 0 downhill
  const Vector3& FlockPosition() const { return flockPosition_; }
  float TurnSpeed() const { return turnSpeed_; }        // degrees a second
  float SwimingBlend() const { return swimingBlend_; }  // 1 in water, less at the shore
  float WaterDepth() const { return waterLevel_ - ground_; }
  bool InFrontOfWall() const { return inFrontOfWall_; }

  // Those around, the nearest first.
  using Others = std::vector<engine::Ref<Movement>>;
  Others ChaseNeighbours, FleeNeighbours, FlockNeighbours;
  engine::Ref<Movement> Quarry, Prosecutor, Leader;
  bool FollowsLeader = false, IsLeader = false, PlaysWithGroup = false;

  float MaxSpeed = 10, Fatigue = 1;
  bool IsFlying = false, Wander = false;
  float StandingAltitude = 0;                   // above the ground: flyers
  float SwimingAltitude = 0, SwimingAngle = 0;  // the height of the body in water, and its pitch
  float SurfaceAltitude() const { return surfaceAltitude_; }
  float NeighbourRadius() const { return m_NeighbourRadius; }
  float SwimSpeed() const { return m_SwimSpeed; }

 private:
  void UpdateNeighbours();
  Vector3 Seek(const Vector3& to, bool slowsAtTarget = false) const;
  Vector3 Evade(const Movement& other) const;
  Vector3 Steering();
  Vector3 Flock();
  Vector3 AvoidWalls() const;
  float CollisionAvoidance(const Vector3& way);
  bool Raycast(Vector2 way, float distance) const;
  void Turn();
  void Move();
  Vector3 SolveCollisions(const Vector3& at);
  void StandOnGround();
  void Lean();

  Vector2 m_WalkSpeedRange{1.2f, 1.8f}, m_RunSpeedRange{4, 5}, m_RotationWalkSpeedRange{110, 160},
      m_RotationRunSpeedRange{200, 280};
  float m_WalkProbability = 0.5f, m_DecelerateDistance = 2, m_NeighbourRadius = 5, m_MaxSpeedTilt = 15,
        m_SwimSpeed = 1.6f;
  float m_SwimingDepth = 0.6f;  // how deep it lies in the water, in radii
  float m_WaterBorderMargin = 1, m_WaterLevelMargin = 0.5f, m_FlockWeight = 1, m_FleeWeight = 3,
        m_BodyLength = 0.8f;

  engine::Ref<AnimalGameObject> animal_;
  engine::Ref<AnimalBehaviour> behaviour_;
  Vector3 position_, target_, targetVelocity_, velocity_, previous_, angles_, flockSteering_, flockPosition_;
  float walkSpeed_ = 1, runSpeed_ = 4, walkTurn_ = 120, runTurn_ = 240;
  float speed_ = 0, turnSpeed_ = 0, previousHeading_ = 0, altitude_ = 0, ground_ = 0, waterLevel_ = 0,
        surfaceAltitude_ = 0, swimingBlend_ = 0;
  float wanderAngle_ = 0, neighbourTime_ = 0, flockTime_ = 0.4f, probeTime_ = 0.3f;
  bool finished_ = true, flees_ = false, inFrontOfWall_ = false, hitLeft_ = false, hitRight_ = false,
       hitForward_ = false;
  int groundVersion_ = -1;
};

}  // namespace Wildmere
