#pragma once
// Sways the plant's body above its legs: it bobs, leans into its way, crouches before a jump, gives way when
// it lands, and is pushed aside.
#include <algorithm>
#include <limits>
#include <vector>

#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class CharacterBody final : public CharacterSubcomponent {
 public:
  void Setup() override;
  void Tick() override;
  void OnTouchStart() override;
  void OnTouchUpdate(float verticalWay) override { touchVerticalOffset_ = std::abs(verticalWay); }
  void OnTouchEnd() override { touchVerticalOffset_ = 0; }
  void OnJumpStart() override { doingJumpStart_ = true; }
  void OnJumpEnd() override;
  void OnFlyStart() override { flyingDirectionSign_ = Motion().airDirection; }

  void ApplyPushForce(const engine::Vector3& force);    // in the world
  void SetScaleModifier(const engine::Vector3& scale);  // of the body; its parts keep their size
  void WobbleScale(float strength, float speed);        // it pulses, as long as somebody calls this
  void Reset();
  engine::SceneObject& Object() const { return *character->body; }

  float legLength = 0.5f;
  engine::Vector2 bodyVelocityOffsetClamp{0.2f, 0.5f};  // in the world, whatever the plant's size
  float maxPushForce = 20, damingPushForce = 20, pushForceLerpToZero = 20;
  float minBodyY = -std::numeric_limits<float>::infinity();  // in the world

 private:
  void CacheScaleTransforms();
  float Size() const { return std::max(0.01f, character->root->LossyScale().x); }
  void MoveClocks();
  void StayAbove(float height);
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
  std::vector<TransformScaleModifer> scaleModifiers_;
  engine::Vector3 originalLocalPos_;
  engine::Quaternion originalLocalRotation_;
  float verticalOffsetGroundedMovementWeight_ = 1;
  float verticalOffsetAnimationStartTime_ = -100, onTouchRotationAnimationStartTime_ = -100,
        onTouchRotationSign_ = 1, touchVerticalOffset_ = 0;
  float movingVerticalOffsetTime_ = 0, idleOffsetTime_ = 0;
  float sidewaysWalkRotationSign_ = 1, forwardRotationTime_ = 0;
  engine::Vector3 velocityOffset_, jumpPrepareOffset_;
  bool doingJumpStart_ = true;
  float landingTime_ = -100, landForceFactor_ = 0;
  float flyingDirectionSign_ = 1, flyingLoopWeight_ = 0;
  engine::Quaternion flyingBodyRotationStart_, flyingBodyRotation_;
  engine::Vector3 flyingBodyTranslationStart_;
  engine::Vector3 externalForce_, externalPushForce_;
  float pushForceRecoverTime_ = -100;
};

}  // namespace Greenvat
