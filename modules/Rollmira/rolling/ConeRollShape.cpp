/*
 * Rolls a sheet into a cone: a front sweeps round a tip near one corner, and the angle it has
 * covered out of 90 degrees is the completion rate. RollStart fixes the tip, the direction and the
 * start plane that later calls measure from. The touch, completing and rollback updates move the
 * front through TurnFront and then call Roll, which works on meshes and ingredients and turns the
 * sheet. The remaining methods work out where a point or a piece of food goes for the present
 * front.
 */
#include "modules/Rollmira/rolling/ConeRollShape.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Rollmira {

using namespace RollingUtils;

static constexpr float kCompletionAngle = 90;
static Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }

// --- Round the cone's tip

Vector3 ConeRollShape::DirectionAt(const Vector3& localPos) const {
  // The way the front moves at this point, square to the line from the tip. The cross product with
  // up drops any height.
  return Cross(kUp, localPos - coneCenterLocalPos_).Normalized() * Sign();
}

float ConeRollShape::RateOf(const Vector3& frontNormal) const {
  float rate = SignedAngle(startLocalPlane_.normal, frontNormal, kUp) * Sign() / kCompletionAngle;
  // 45 degrees gives 0.5. A little behind the start counts as 0, but 90 degrees or more behind
  // gives -1, which RollTouchUpdate refuses. There is no upper limit here.
  return rate <= -1 ? -1 : std::max(rate, 0.f);
}

float ConeRollShape::GetCompletionRate(const Data&) const { return RateOf(rollingLocalPlane_.normal); }

float ConeRollShape::GetCompletionRate(const Data&, const Vector3& localPos) const {
  return RateOf(DirectionAt(localPos));
}

Vector3 ConeRollShape::RotatatePos(const Vector3& localPos, float angle) const {
  // A positive angle rolls on and a negative one rolls back, whichever direction was chosen.
  return coneCenterLocalPos_ + Quaternion::AngleAxis(Sign() * angle, kUp) * (localPos - coneCenterLocalPos_);
}

// As far from the tip, but on the plane.
Vector3 ConeRollShape::SphericalProjectionToPlane(const Vector3& planeNormal, const Vector3& localPos) const {
  // Height is dropped first, and the distance to the tip is kept: a point 3 along the plane and 4
  // off it lands 5 from the tip, not 3.
  Vector3 flat = localPos - kUp * Dot(localPos - coneCenterLocalPos_, kUp);
  return coneCenterLocalPos_ -
         Cross(kUp, planeNormal).Normalized() * (Sign() * Distance(coneCenterLocalPos_, flat));
}

Vector3 ConeRollShape::GetEndPos(const Data&, const Vector3& localPos) const {
  return RotatatePos(SphericalProjectionToPlane(startLocalPlane_.normal, localPos), kCompletionAngle);
}

IRollShape::Vector3 ConeRollShape::GetStartPos(const Vector3& localPos) const {
  return SphericalProjectionToPlane(startLocalPlane_.normal, localPos);
}

float ConeRollShape::Radius(const Vector3& localPos) const {
  return initRadius + Distance(coneCenterLocalPos_, localPos) * radiusGrowth;
}

// --- Rolling

void ConeRollShape::RollStart(Data& data, const Vector3& localRollPos) {
  const Data::Corners& corners = data.rollerCorners;
  size_t nearest = NearestCorner(localRollPos, corners), count = corners.size();
  // Adding the count before subtracting keeps the unsigned index valid: with four corners and
  // nearest 0, before is 3 and after is 1.
  Vector3 before = corners[(nearest + count - 1) % count], after = corners[(nearest + 1) % count];
  bool isClockwise = Distance(before, localRollPos) <= Distance(after, localRollPos);
  rollingDirection_ = isClockwise ? RollingDirection::Clockwise : RollingDirection::CouterClockwise;
  Vector3 center = Flat(isClockwise ? before : after);
  // The tip goes beside the neighbour corner that is closer to the finger, pushed outward from the
  // sheet's origin.
  coneCenterLocalPos_ = center + center.Normalized() * centerDistanceFromCorners;
  coneCenterWorldPos_ = data.rollingRoot->TransformPoint(coneCenterLocalPos_);
  Vector3 edge = (Flat(corners[nearest]) + center) * 0.5f;
  // Passes through the tip and faces from the middle of the edge toward the origin.
  startLocalPlane_ = Plane((-edge).Normalized(), coneCenterLocalPos_);
  // Needs the tip and the direction from above.
  TurnFront(localRollPos);
  startRollingLocalAxis_ = rollingLocalAxis_;
}

void ConeRollShape::TurnFront(const Vector3& localRollPos) {
  Vector3 direction = DirectionAt(localRollPos);
  // The axis points outward from the tip and climbs by radiusGrowth per unit, the same slope by
  // which Radius grows.
  SetFront(localRollPos, direction, Cross(kUp, direction).Normalized() * -Sign() + kUp * radiusGrowth);
}

void ConeRollShape::RollTouchUpdate(Data& data, const Vector3& localRollPos) {
  UppdatePressurePoints(data);
  float rate = GetCompletionRate(data, localRollPos);
  // Outside this range the front stays where it was, though the roll is still updated.
  if (rate >= 0 && rate <= 1) TurnFront(localRollPos);
  Roll(data);
}

void ConeRollShape::Roll(Data& data) {
  centerLocalPos_ = SphericalProjectionToPlane(rollingLocalPlane_.normal, {});
  RollMeshes(data);
  RollIngredients(data);
  // The sheet turns below the roll, about the cone's tip.
  float angle = SignedAngle(startLocalPlane_.normal, rollingLocalPlane_.normal, kUp);
  float share = Clamp01(RollCurve("rollingMovementConeCurve")(GetCompletionRate(data)));
  // Built from the original rotation on every call, so the turns do not add up over the frames.
  Quaternion turn = Quaternion::AngleAxis(-angle * share, data.origPosRot.rotation * kUp);
  SceneObject& root = *data.rollingRoot;
  root.SetRotation(turn * data.origPosRot.rotation);
  // Turning the root moves the tip, so the root is shifted to bring it back to its world position
  // from RollStart. This has to follow SetRotation.
  root.SetPosition(root.Position() + coneCenterWorldPos_ - root.TransformPoint(coneCenterLocalPos_));
}

bool ConeRollShape::RollCompletingUpdate(Data& data, float deltaTime) {
  constexpr float kAutoRollAngleSpeed = 90;
  // At 90 degrees per second a whole roll takes one second; a rollback, at 270, a third of that.
  TurnFront(RotatatePos(rollingLocalPos_, kAutoRollAngleSpeed * deltaTime));
  UppdatePressurePoints(data);
  Roll(data);
  return GetCompletionRate(data) >= 1;
}

bool ConeRollShape::RollRollbackUpdate(Data& data, float deltaTime) {
  constexpr float kAutoRollbackAngleSpeed = 270;
  TurnFront(RotatatePos(rollingLocalPos_, -kAutoRollbackAngleSpeed * deltaTime));
  UppdatePressurePoints(data);
  Roll(data);
  // RateOf gives 0 for a front slightly behind the start, so overshooting on the last step still
  // ends the rollback.
  return GetCompletionRate(data) <= 0;
}

void ConeRollShape::ClearRolling() {
  Clear();
  coneCenterLocalPos_ = {};
  startLocalPlane_ = {};
  rollingDirection_ = RollingDirection::None;
}

// --- What the front has passed

ConeRollShape::Wound ConeRollShape::Wind(const Vector3& place, bool) const {
  Vector3 tip = coneCenterLocalPos_ + kUp * place.y, way = place - tip;
  Vector3 along = ProjectOnPlane(rollingLocalAxis_, kUp);
  // out is the distance below the axis. With initRadius 0.1, growth 0.1, length 1 and height 0.05,
  // the radius is 0.2, out is 0.15 and share is 0.75, so higher points lie nearer the axis.
  float length = way.Length(), radius = initRadius + length * radiusGrowth, out = radius - place.y;
  float side = Dot(along, way) >= 0 ? 1.f : -1.f;
  Wound wound;
  wound.turn = Quaternion::AngleAxis(-Sign() * Angle(along, way) * coneAngleSpeed, rollingLocalAxis_);
  wound.axisPoint =
      tip + ProjectOnPlane(way, rollingLocalPlane_.normal).Normalized() * (length * side) + kUp * out;
  // With no turn the point hangs straight below the axis at its old height, so the sheet meets the
  // roll without a step.
  wound.place = wound.axisPoint + wound.turn * -kUp * out;
  wound.share = out / radius;
  return wound;
}

bool ConeRollShape::Fits(const Vector3& extents) const {
  constexpr float kLongest = 0.4f;
  // Thickness is held against the cone's radius at a distance of 0.4 from the tip.
  return std::max(extents.x, extents.y) <= kLongest && extents.z <= initRadius + kLongest * radiusGrowth;
}

void ConeRollShape::SetAlignAnimationTime(const Data&, RollIngredient& food) const {
  const Vector3& place = food.origTransform.position;
  // Food on the negative side of the front is fully aligned.
  if (rollingLocalPlane_.DistanceTo(place) < 0) {
    food.alignAnimationTime = 1;
    return;
  }
  Vector3 way = Flat(place - coneCenterLocalPos_);
  Vector3 nearStart =
      ClosestPoint(startLocalPlane_, place) - startLocalPlane_.normal * kIngredientAlignAnimationTime;
  float ahead = Angle(Flat(rollingLocalAxis_), way),
        whole = Angle(way, Flat(nearStart - coneCenterLocalPos_));
  // The time is the share of the angle already covered: 30 degrees left of 60 gives 0.5. A whole
  // of 0 counts as aligned and avoids the division.
  food.alignAnimationTime = whole > 0 ? Clamp01(1 - ahead / whole) : 1;
}

Vector3 ConeRollShape::GetSuckedInPosition(const Data& data, const RollIngredient& food) const {
  constexpr float kLift = 0.7f;
  Vector3 extents = Extents(food), place = food.origTransform.position, flat = Flat(place);
  float half = std::max({extents.x, extents.y, 2 * extents.z}),
        room = std::max(data.rollBounds.extents.x - half, 0.f);
  bool fits = Fits(extents);
  if (place.Length() <= room && fits) return place;
  float height = fits ? place.y : kLift * Radius(flat);
  Vector3 target = flat.Normalized() * room + kUp * height, away = target - coneCenterLocalPos_;
  // Food too close to the tip is moved out to its half size plus twice the corner distance.
  if (away.Length() - 2 * centerDistanceFromCorners < half)
    target = coneCenterLocalPos_ + away.Normalized() * (half + 2 * centerDistanceFromCorners);
  return Lerp(place, target, RollCurve("ingredientAlignCylinderCurve")(food.alignAnimationTime));
}

IRollShape::Quaternion ConeRollShape::GetRotation(RollIngredient& food) const {
  Vector3 extents = Extents(food);
  const Quaternion& recorded = food.origTransform.rotation;
  float big = std::max(extents.x, extents.y), small = std::min(extents.x, extents.y);
  bool fits = Fits(extents);
  // Nearly round food gains nothing from turning, so it keeps its rotation if it fits.
  if (big < kRotateBeforeRollingProportion * small && fits) return recorded;
  Vector3 along = recorded * (extents.x > extents.y ? Vector3(1, 0, 0) : Vector3(0, 1, 0));
  // Picks the end of the long side that needs the smaller turn. The axis from RollStart is used
  // because it stays the same while rolling, so the food does not flip midway.
  if (Dot(along, startRollingLocalAxis_) < 0) along = -along;
  Vector3 flatAxis = Flat(rollingLocalAxis_);
  Quaternion turned = Quaternion::FromTo(along, flatAxis) * recorded;
  // Food that does not fit is also tipped to follow the slope of the axis.
  if (!fits) turned = Quaternion::FromTo(flatAxis, rollingLocalAxis_) * turned;
  return Slerp(recorded, turned, RollCurve("ingredientAlignConeCurve")(food.alignAnimationTime));
}

Vector3 ConeRollShape::GetScale(const RollIngredient& food) const {
  Vector3 extents = Extents(food);
  // The radius handed over is the cone's at a distance of 1 from the tip.
  return Squeezed(food, {extents.x, extents.y, extents.y}, initRadius + radiusGrowth, true);
}

}  // namespace Rollmira
