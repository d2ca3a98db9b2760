#pragma once
// The geometry of one way to roll up what lies on the mat. A rolling front goes across the sheets: what it
// has passed is wound around the roll, sheets and food alike.
#include "modules/Rollmira/rolling/RollingData.h"

namespace Rollmira {

class IRollShape {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Data = RollingDataContainer;
  virtual ~IRollShape() = default;

  // How far it is rolled up, or would be there: 0 to 1.
  virtual float GetCompletionRate(const Data& data) const = 0;
  virtual float GetCompletionRate(const Data& data, const Vector3& localPos) const = 0;
  virtual Vector3 GetEndPos(const Data& data, const Vector3& localPos) const = 0;
  virtual Vector3 GetStartPos(const Vector3& localPos) const = 0;  // where nothing is rolled up yet
  virtual void RollStart(Data& data, const Vector3& localRollPos) = 0;
  virtual void RollTouchUpdate(Data& data, const Vector3& localRollPos) = 0;
  virtual bool RollCompletingUpdate(Data& data, float deltaTime) = 0;  // true: it is complete
  virtual bool RollRollbackUpdate(Data& data, float deltaTime) = 0;    // true: all lies flat again
  virtual void ClearRolling() = 0;
  virtual float Radius(const Vector3& localPos) const = 0;  // of the roll there

  // The roll's middle, and the way along it: to its wide end.
  virtual Vector3 Middle() const { return centerLocalPos_; }
  virtual Vector3 Along() const { return rollingLocalAxis_.Normalized(); }

 protected:
  // Where something goes that the front has passed.
  struct Wound {
    Vector3 place, axisPoint;
    Quaternion turn;
    float share = 1;  // its way from the axis, as a part of the radius
  };
  virtual Wound Wind(const Vector3& place, bool isSheet) const = 0;
  virtual engine::Vector3 SqueezeScale() const = 0;
  virtual bool SqueezesAtSurface() const = 0;

  // What food does until the front has passed it.
  virtual void SetAlignAnimationTime(const Data& data, RollIngredient& food) const = 0;
  virtual Vector3 GetSuckedInPosition(const Data& data, const RollIngredient& food) const = 0;
  virtual Quaternion GetRotation(RollIngredient& food) const = 0;
  virtual Vector3 GetScale(const RollIngredient& food) const = 0;

  void SetFront(const Vector3& rollingLocalPos, const Vector3& direction, const Vector3& axis);
  void UppdatePressurePoints(Data& data) const;
  void RollMeshes(Data& data) const;
  void RollIngredients(Data& data) const;
  void Clear();

  static Vector3 Extents(const RollIngredient& food);
  // Long food is stretched a little, and squeezed until it fits.
  static Vector3 Squeezed(const RollIngredient& food, const Vector3& extents, float radius, bool mayBeRound);

  engine::Plane rollingLocalPlane_;
  Vector3 rollingLocalPos_, rollingLocalDirection_, rollingLocalAxis_, centerLocalPos_;

 private:
  bool HasPassed(const Vector3& place) const { return rollingLocalPlane_.DistanceTo(place) < 0; }
  void PushByFingers(const Data& data, const Vector3& scale, float behind, Vector3& place,
                     Vector3& result) const;
};

}  // namespace Rollmira
