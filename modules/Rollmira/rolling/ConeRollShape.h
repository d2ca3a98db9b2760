/*
 * Holds the settings and state of a roll that turns about a centre instead of going straight on.
 * The public calls start, move, complete or undo the rolling front. The protected ones are the
 * hooks through which RollMeshes and RollIngredients of the base ask where sheets and food go. The
 * front itself is kept in the base, the centre and the turning direction here.
 */
#pragma once
// From a corner: a cone, which turns about a place beside the next corner.
#include "modules/Rollmira/rolling/IRollShape.h"

namespace Rollmira {

class ConeRollShape final : public IRollShape {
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
  float Radius(const Vector3& localPos) const override;

  float initRadius = 0.05f;
  float radiusGrowth = 0.15f;
  float centerDistanceFromCorners = 0.15f;
  float coneAngleSpeed = 5;  // how much faster the sheets are wound up than the front turns

 protected:
  Wound Wind(const Vector3& place, bool isSheet) const override;
  // The first side runs along the roll's axis: it grows longer while both others get thinner, and
  // 1.15 * 0.93 * 0.93 is about 0.99, so the bulk stays nearly the same.
  Vector3 SqueezeScale() const override { return {1.15f, 0.93f, 0.93f}; }
  // RollMeshes then squeezes about the finger's point on the front, not about the point raised by
  // the radius.
  bool SqueezesAtSurface() const override { return true; }
  void SetAlignAnimationTime(const Data& data, RollIngredient& food) const override;
  Vector3 GetSuckedInPosition(const Data& data, const RollIngredient& food) const override;
  Quaternion GetRotation(RollIngredient& food) const override;
  Vector3 GetScale(const RollIngredient& food) const override;

 private:
  // None counts as 1 too, like every direction but CouterClockwise.
  float Sign() const { return rollingDirection_ == RollingDirection::CouterClockwise ? -1.f : 1.f; }
  Vector3 DirectionAt(const Vector3& localPos) const;
  float RateOf(const Vector3& frontNormal) const;
  Vector3 RotatatePos(const Vector3& localPos, float angle) const;
  Vector3 SphericalProjectionToPlane(const Vector3& planeNormal, const Vector3& localPos) const;
  void TurnFront(const Vector3& localRollPos);
  void Roll(Data& data);
  bool Fits(const Vector3& extents) const;
  engine::Plane startLocalPlane_;
  Vector3 coneCenterLocalPos_, coneCenterWorldPos_, startRollingLocalAxis_;
  RollingDirection rollingDirection_ = RollingDirection::None;
};

}  // namespace Rollmira
