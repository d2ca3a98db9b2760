/*
 * Declares a roll with one radius all along its axis, made by a front that goes straight across
 * the sheets. The start planes and the touched place are set when rolling begins, and later
 * updates measure the front against them. The base drives the winding through the protected hooks.
 */
#pragma once
// From a side: a straight roll. It may turn a little towards where the finger goes.
#include "modules/Rollmira/rolling/IRollShape.h"

namespace Rollmira {

class CylinderRollShape final : public IRollShape {
 public:
  float GetCompletionRate(const Data& data) const override;
  float GetCompletionRate(const Data& data, const Vector3& localPos) const override;
  Vector3 GetEndPos(const Data& data, const Vector3& localPos) const override;
  Vector3 GetStartPos(const Vector3& localPos) const override;
  void RollStart(Data& data, const Vector3& localRollPos) override;
  void RollTouchUpdate(Data& data, const Vector3& localRollPos) override;
  bool RollCompletingUpdate(Data& data, float deltaTime) override;
  bool RollRollbackUpdate(Data& data, float deltaTime) override;
  void ClearRolling() override;
  // The place does not matter here, which is why callers may pass an empty one. A circumference of
  // 0.9 gives a radius of about 0.143.
  float Radius(const Vector3&) const override { return rollingCircumference / (2 * engine::kPi); }

  float rollingCircumference = 0.9f;

 protected:
  Wound Wind(const Vector3& place, bool isSheet) const override;
  Vector3 SqueezeScale() const override { return {1.1f, 0.95f, 0.95f}; }
  bool SqueezesAtSurface() const override { return false; }
  void SetAlignAnimationTime(const Data& data, RollIngredient& food) const override;
  Vector3 GetSuckedInPosition(const Data& data, const RollIngredient& food) const override;
  Quaternion GetRotation(RollIngredient& food) const override;
  Vector3 GetScale(const RollIngredient& food) const override;

 private:
  float RollLength() const;
  void Roll(Data& data, const Vector3& localRollPos);
  // The first stays as RollStart made it; the second turns with the direction.
  engine::Plane origStartLocalPlane_, startLocalPlane_;
  Vector3 startRollLocalPos_, rollingLocalTargetDirection_;
  // Null until RollStart; not owned.
  const engine::Curve* radiusModifier_ = nullptr;
};

}  // namespace Rollmira
