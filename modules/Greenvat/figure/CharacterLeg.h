#pragma once
// A leg of hip, knee and foot. Its foot stands still until it makes a step; hip and knee reach for it, and
// stretch a little when it is far.
#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class CharacterProceduralLegs;

class CharacterLeg final : public CharacterSubcomponent {
 public:
  CharacterLeg(CharacterProceduralLegs& owner, engine::Ref<engine::SceneObject> hip);
  bool IsWhole() const { return footTransform_.Get() != nullptr; }  // it has a foot
  void Setup() override;
  void Tick() override;
  void OnJumpStart() override;
  void OnFlyStart() override;

  void StartFootstep();
  bool IsDoingFootstep() const { return doingFootstep_; }
  float DistanceToIdlePosition() const;
  float DeformationFactor() const;  // 1 at rest, above it is stretched
  void RecomputeLegLength();
  void ResetTransforms();
  float DirectionSign() const { return legDirectionSign_; }
  float Length() const { return legLength_; }
  static float SampleCurveWithStartMargin(const engine::Curve& curve, float value, float margin,
                                          float startValue);

 private:
  engine::Vector3 IdlePosition() const { return character->body->TransformPoint(footLocalToBody_); }
  float FlyStart();  // how much of the way into the flight's pose is done
  void HangInFlight(float share);
  void Jump();
  void Stand();
  void Step();
  engine::Vector3 KneeTarget(float share);
  float KneeBend(float share);
  void SetLegConfig(const engine::Vector3& kneePos, const engine::Vector3& foot);

  CharacterProceduralLegs& legs;
  engine::Ref<engine::SceneObject> transform_, kneeTransform_, footTransform_;
  engine::Vector3 footPosition_;
  float hipToKneeLength_ = 0, kneeToFootLength_ = 0, legLength_ = 0, originalLegLength_ = 0,
        legToBodyLength_ = 0;
  float legDirectionSign_ = 1;
  engine::Quaternion hipLookRotationCorrector_, kneeLookRotationCorrector_;
  engine::Vector3 hipOriginalLocalPosition_, originalFootLocalPosition_, footLocalToBody_, kneeOriginalLocal_;
  engine::Quaternion hipOriginalLocalRotation_, originalFootLocalRotation_, kneeOriginalLocalRot_;
  float kneeRelativePos_ = 0.5f, kneeBendingWeight_ = 0, prevKneeBendingWeight_ = 0;
  engine::Vector2 kneeBendingHorizontalVertical_{1, 1};

  bool doingFootstep_ = false;
  engine::Vector3 footStepStartPosition_;
  float footStepTime_ = 0, footStepDuration_ = 1;
  bool jumping_ = false, dominantLeg_ = false, doingFlyStart_ = false, setFootPos_ = false;
  engine::Vector3 jumpStartPosition_, flyingStartPosition_;
  float legRaiseMaxVerticalOffset_ = 0, flyingRotationTime_ = 0, flyingStartTime_ = -1, uniqueLegSpeedRandom_;
  engine::Quaternion flyingRotation_, swimmingRotation_;
};

}  // namespace Greenvat
