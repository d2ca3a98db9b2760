#pragma once
// A leg of hip, knee and foot. Its foot stands still until it makes a step; hip and knee reach for it, and
// stretch a little when it is far.
#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class CharacterProceduralLegs;

class CharacterLeg final : public CharacterSubcomponent {
 public:
  CharacterLeg(CharacterProceduralLegs& owner, engine::Ref<engine::SceneObject> hip);
  bool IsWhole() const { return footTransform.Get() != nullptr; }  // it has a foot
  void Setup() override;
  void Tick() override;
  void OnJumpStart() override;
  void OnFlyStart() override;

  void StartFootstep();
  bool IsDoingFootstep() const { return doingFootstep; }
  float DistanceToIdlePosition() const;
  float DeformationFactor() const;  // 1 at rest, above it is stretched
  void RecomputeLegLength();
  void ResetTransforms();
  float DirectionSign() const { return legDirectionSign; }
  float Length() const { return legLength; }
  static float SampleCurveWithStartMargin(const engine::Curve& curve, float value, float margin,
                                          float startValue);

 private:
  engine::Vector3 IdlePosition() const { return character->body->TransformPoint(_footLocalToBody); }
  float FlyStart();  // how much of the way into the flight's pose is done
  void HangInFlight(float share);
  void Jump();
  void Stand();
  void Step();
  engine::Vector3 KneeTarget(float share);
  float KneeBend(float share);
  void SetLegConfig(const engine::Vector3& kneePos, const engine::Vector3& foot);

  CharacterProceduralLegs& legs;
  engine::Ref<engine::SceneObject> transform, _kneeTransform, footTransform;
  engine::Vector3 footPosition;
  float _hipToKneeLength = 0, _kneeToFootLength = 0, legLength = 0, _originalLegLength = 0,
        legToBodyLength = 0;
  float legDirectionSign = 1;
  engine::Quaternion _hipLookRotationCorrector, _kneeLookRotationCorrector;
  engine::Vector3 _hipOriginalLocalPosition, _originalFootLocalPosition, _footLocalToBody, _kneeOriginalLocal;
  engine::Quaternion _hipOriginalLocalRotation, _originalFootLocalRotation, _kneeOriginalLocalRot;
  float _kneeRelativePos = 0.5f, _kneeBendingWeight = 0, _prevKneeBendingWeight = 0;
  engine::Vector2 _kneeBendingHorizontalVertical{1, 1};

  bool doingFootstep = false;
  engine::Vector3 _footStepStartPosition;
  float _footStepTime = 0, _footStepDuration = 1;
  bool _jumping = false, _dominantLeg = false, _doingFlyStart = false, _setFootPos = false;
  engine::Vector3 _jumpStartPosition, _flyingStartPosition;
  float _legRaiseMaxVerticalOffset = 0, _flyingRotationTime = 0, _flyingStartTime = -1, _uniqueLegSpeedRandom;
  engine::Quaternion _flyingRotation, _swimmingRotation;
};

}  // namespace Greenvat
