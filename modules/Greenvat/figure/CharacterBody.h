#pragma once
// Sways the plant's body above its legs: it bobs, leans into its way, crouches before a jump, gives way when
// it lands, and is pushed aside.
#include <vector>

#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class CharacterBody final : public CharacterSubcomponent {
 public:
  void Setup() override;
  void Tick() override;
  void OnTouchStart() override;
  void OnTouchUpdate(float verticalWay) override { _touchVerticalOffset = std::abs(verticalWay); }
  void OnTouchEnd() override { _touchVerticalOffset = 0; }
  void OnJumpStart() override { _doingJumpStart = true; }
  void OnJumpEnd() override;
  void OnFlyStart() override { _flyingDirectionSign = Motion().airDirection; }

  void ApplyPushForce(const engine::Vector3& force);
  void SetScaleModifier(const engine::Vector3& scale);  // of the body; its parts keep their size
  void Reset();
  engine::SceneObject& Object() const { return *character->body; }

  float legLength = 0.5f;
  engine::Vector2 bodyVelocityOffsetClamp{0.2f, 0.5f};
  float maxPushForce = 20, damingPushForce = 20, pushForceLerpToZero = 20, legLengthModifier = 1;

 private:
  void CacheScaleTransforms();
  void MoveClocks();
  engine::Vector3 GroundedOffset();
  void Anticipate();
  void LeanIntoVelocity();
  void Fly();
  void RecoverFromPushes();
  engine::Quaternion Sway();
  engine::Quaternion Swim();

  struct TransformScaleModifer {
    engine::Ref<engine::SceneObject> transform;
    engine::Vector3 originalScale;
  };
  std::vector<TransformScaleModifer> _scaleModifiers;
  engine::Vector3 _originalLocalPos;
  engine::Quaternion _originalLocalRotation;
  float _verticalOffsetGroundedMovementWeight = 1;
  float _verticalOffsetAnimationStartTime = -100, _onTouchRotationAnimationStartTime = -100,
        _onTouchRotationSign = 1, _touchVerticalOffset = 0;
  float _movingVerticalOffsetTime = 0, _idleOffsetTime = 0;
  float _sidewaysWalkRotationSign = 1, _forwardRotationTime = 0;
  engine::Vector3 _velocityOffset, _jumpPrepareOffset;
  bool _doingJumpStart = true;
  float _landingTime = -100, _landForceFactor = 0;
  float _flyingDirectionSign = 1, _flyingLoopWeight = 0;
  engine::Quaternion _flyingBodyRotationStart, _flyingBodyRotation;
  engine::Vector3 _flyingBodyTranslationStart;
  engine::Vector3 _externalForce, _externalPushForce;
  float _pushForceRecoverTime = -100;
};

}  // namespace Greenvat
