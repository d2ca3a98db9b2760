#pragma once
// Sits and tweets until the car, a dog or a bump frightens it. Then it flies away from them, stays inside the
// world's edges and above what lies ahead, and lands where there is room once it has been left alone.
#include "engine/physics3d/Contact3D.h"
#include "modules/Drivlo/creatures/Edges.h"
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVBird final : public QVLivingObject, public engine::IContact3DHandler {
 public:
  enum class BirdState { Idle, LiftOff, Hovering, Fleeing, LookingForLandingSpot, Landing };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != BirdState::Idle; }
  void WingsFlap();  // called by its clips

 private:
  void BirdThink();
  void CheckGround();
  float FindThreat();  // its squared distance
  void Flee(float distanceSqr);
  void LookForLandingSpot();
  bool SpotIsFree();
  bool HandleStuck(float& turnMultiplier);
  void Steer(float angle, float turnMultiplier);
  void StartFlight(bool smooth);
  void StartTweet();
  engine::Routine BirdLiftOff();
  engine::Routine BirdLand(float waitTime);
  engine::Routine ChaseSound(float extraWaitTime);
  engine::Routine Tweet(float extraWaitTime);

  engine::Vector3 curTarget_, HeightControlForce;
  Edges edges_;
  engine::Ref<engine::AudioSource> WingsAudio;
  Clips tweetSounds, chasedSounds, wingSounds;
  engine::Ref<engine::AudioClip> scaredSound;
  BirdState MyState = BirdState::Idle;
  float EdgeOffset = 14, ignoreDistance = 20, ignoreDistanceOthers = 10, ignoreCountdownTime = 3;
  float MinFlightSpeed = 0, MaxFlightSpeed = 0, TorqueMultiplier = 0, RandomRotateAmount = 0;
  float HeightTest = 18, LiftAdjust = 0, DescentAdjust = 0, LLSLiftAdjust = 0, LLSDescentAdjust = 0;
  float StuckExtraRise = 0, StuckTurnMultiplier = 4, LandRadius = 2;
  float reachSqr_ = 1, distToTargetLerp_ = 0, currentFlySpeed_ = 0, landLerp_ = 1;  // how near the threat is
  engine::Quaternion landFromRotation_;
  engine::Vector3 landFromPosition_;
  double ignoreTimer_ = 0;
  bool bChasedSound_ = false, bTweeting_ = false;
};

// On its figure, whose clips call it.
class QVBirdAnimEvents final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void WingsFlap();
};

}  // namespace Drivlo
