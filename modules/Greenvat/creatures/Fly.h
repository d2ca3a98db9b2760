#pragma once
// Sits on perches and sleeps there, circles heads, and is food for one species.
#include "engine/render/TrailRenderer.h"
#include "modules/Greenvat/creatures/BugEyes.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"

namespace Greenvat {

class CharacterPlant;

// Where it rests: on something, or circling in the air.
enum class FlyPOItype { Stand, Orbit };

class FlyPOI : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("type", type); }
  FlyPOItype type = FlyPOItype::Stand;
};

class Fly : public UpdateManagedBehaviour, public ILateSetuppable, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Idle, Flying, Eaten };
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;
  // On weekdays it rises early.
  static bool SleepsAt(int64_t utcSeconds);

 private:
  void StartIdling();
  bool IsSeen(const Vector3& place) const;
  void Idle(float seconds);
  void Sit(float seconds, float away, const engine::Bounds& plant);
  void StartFlying();
  void FlyAbout(float seconds);
  void FollowPlant(CharacterPlant& plant, const Vector3& mouth, float away);
  void BeStartled(float seconds);
  void BeEaten();
  void Digest(float seconds);
  Vector3 Orbit(float radius, float seconds);
  void Place(const Vector3& at);
  void Face(const Vector3& way, float share);
  void BeatWings(float seconds);

  engine::Ref<Toolkit::LivingBody> body;
  engine::Ref<engine::TrailRenderer> trail;  // of its flight
  float damp = 0.9f, maxSpeed = 20, idleSpeed = 1, orbitSpeed = 10, orbitRadius = 2, mouthOffset = 2;
  engine::Curve idleUpAndDownCurve{"0:0 0.6:0.25 1.2:0"}, sidewaysMovementCurve{"0:0 1.4:-0.5 2.8:0"},
      orbitRadiusCurve{"0:1 2.5:0.6 5:1"},
      orbitWeightBasedOnDistanceToFollowCurve = engine::Curve::Linear(0, 1),
      normalizedSpeedToFlyPitchCurve{"0:0.9 1:1.4"};

  BugEyes eyes_;
  std::vector<engine::Ref<FlyPOI>> pois_;
  std::array<engine::Ref<engine::SceneObject>, 2> wings_;
  SceneAudioHub::Source flyingLoop_;
  State state_ = State::None;
  Vector3 velocity_, prevVelocity_, followPos_, position_;
  engine::Vector2 turn_;  // up and aside, in degrees
  bool isHunted_ = false, beats_ = false, hasPerched_ = false;
  size_t currentIdlePOIIt_ = 0;
  float closeToTargetTime_ = 0, closeToMouthTime_ = 0, orbitTime_ = 0, idleAnimationTime_ = 0,
        orbitWeight_ = 0, stateTime_ = 0, movementFactor_ = 1, wingsFlyChangeSpeedTime_ = 0.1f, wingTime_ = 0;
  // How often the room was entered since the last one, also in earlier visits: few are long enough for five.
  static inline int appearCount_ = 0;
};

}  // namespace Greenvat
