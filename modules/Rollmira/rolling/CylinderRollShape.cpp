/*
 * Rolls sheets and food up behind a straight front that follows the finger. RollStart sets the
 * front and the plane where rolling begins, and has to come before the updates. Touch, completing
 * and rollback updates each choose a new place for the front and hand it to Roll, which lets the
 * base wind meshes and food through the hooks below. All of them share the front in the base and
 * startLocalPlane_, from which progress is measured.
 */
#include "modules/Rollmira/rolling/CylinderRollShape.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Rollmira {

using namespace RollingUtils;

// How wide the sheets are that way: 1 straight on, more from a corner to the other.
float CylinderRollShape::RollLength() const {
  // The angle to the nearest of the four sides is at most 45 degrees for a level direction. A
  // square with sides of 1 is then cos + sin wide: 1 at 0 degrees, about 1.37 at 30 and 1.41 at
  // 45.
  float angle = 180;
  for (Vector3 side : {Vector3(0, 0, 1), Vector3(0, 0, -1), Vector3(1, 0, 0), Vector3(-1, 0, 0)})
    angle = std::min(angle, Angle(rollingLocalDirection_, side));
  return std::cos(angle * kDegToRad) + std::sin(angle * kDegToRad);
}

float CylinderRollShape::GetCompletionRate(const Data& data) const {
  return GetCompletionRate(data, rollingLocalPos_);
}

float CylinderRollShape::GetCompletionRate(const Data&, const Vector3& localPos) const {
  // Behind the start plane the distance is negative and the rate stays 0. With a direction at 45
  // degrees, a place 0.7 past the plane gives 0.7 / 1.41, about a half.
  return Clamp01(startLocalPlane_.DistanceTo(localPos) / RollLength());
}

Vector3 CylinderRollShape::GetEndPos(const Data&, const Vector3&) const {
  // Goes from the front back to the start plane, then the full length forwards, so the end keeps
  // the front's sideways place. Both arguments are ignored.
  return ClosestPoint(startLocalPlane_, rollingLocalPos_) + rollingLocalDirection_ * RollLength();
}

IRollShape::Vector3 CylinderRollShape::GetStartPos(const Vector3& localPos) const {
  // Moves only places past the start plane; those behind it stay where they are.
  return localPos - startLocalPlane_.normal * std::max(startLocalPlane_.DistanceTo(localPos), 0.f);
}

void CylinderRollShape::RollStart(Data& data, const Vector3& localRollPos) {
  // Wind follows this pointer without a check, so it must be set before the first Roll.
  radiusModifier_ = &RollCurve("cylinderRollRadiusModifier");
  // The roll heads from the touched place to the origin of the roller's local space.
  Vector3 direction = (-localRollPos).Normalized();
  SetFront(localRollPos, direction, Cross(kUp, direction));
  rollingLocalTargetDirection_ = direction;
  startRollLocalPos_ = localRollPos;
  // Through the corner nearest to the touch, so that the front starts at the edge of the sheets
  // and not where the finger happens to lie.
  startLocalPlane_ = Plane(direction, data.rollerCorners[NearestCorner(localRollPos, data.rollerCorners)]);
  origStartLocalPlane_ = startLocalPlane_;
}

void CylinderRollShape::RollTouchUpdate(Data& data, const Vector3& localRollPos) {
  constexpr float kWidestTurn = 60;
  Vector3 inwards = -startRollLocalPos_.Normalized();
  Vector3 way = (localRollPos - startRollLocalPos_).Normalized();
  // A finger that has not moved gives no direction, and one that goes more than 60 degrees off the
  // way inwards is not followed: the last good target stays.
  if (way.Length() > 0 && Angle(way, inwards) <= kWidestTurn) rollingLocalTargetDirection_ = way;
  // Measured from the plane as it was at the start. The other one turns with the direction, which
  // would then depend on itself.
  float share = Clamp01(RollCurve("rollDistanceToDirection")(origStartLocalPlane_.DistanceTo(localRollPos)));
  rollingLocalDirection_ = Lerp(inwards, rollingLocalTargetDirection_, share);
  UppdatePressurePoints(data);
  startLocalPlane_.normal = rollingLocalDirection_;
  Roll(data, localRollPos);
}

void CylinderRollShape::Roll(Data& data, const Vector3& localRollPos) {
  SetFront(localRollPos, rollingLocalDirection_, Cross(kUp, rollingLocalDirection_));
  // The centre lies on the front's plane, level with the sheet's middle and not with the finger,
  // one radius up. RollMeshes and Wind both read it, so it has to be set before them.
  centerLocalPos_ = ClosestPoint(rollingLocalPlane_, {}) + kUp * Radius({});
  RollMeshes(data);
  RollIngredients(data);
  // The sheet slides back below the roll.
  Vector3 back = Project(startRollLocalPos_ - GetEndPos(data, {}), rollingLocalDirection_) *
                 RollCurve("rollingMovementCylinderCurve")(GetCompletionRate(data));
  // Counted from the recorded position each time, so the slide does not add up from one update to
  // the next.
  data.rollingRoot->SetPosition(data.origPosRot.position + data.rollingRoot->TransformVector(back));
}

bool CylinderRollShape::RollCompletingUpdate(Data& data, float deltaTime) {
  constexpr float kAutoRollSpeed = 1;
  UppdatePressurePoints(data);
  // Carries on from the front's last place without a finger, at a speed of about 1 a second.
  Roll(data, rollingLocalPos_ + rollingLocalDirection_ * (kAutoRollSpeed * deltaTime));
  // The rate is clamped to 1, so a front that has gone past the end counts as complete too.
  return GetCompletionRate(data) >= 1;
}

bool CylinderRollShape::RollRollbackUpdate(Data& data, float deltaTime) {
  constexpr float kAutoRollbackSpeed = 2;
  UppdatePressurePoints(data);
  Roll(data, rollingLocalPos_ - rollingLocalDirection_ * (kAutoRollbackSpeed * deltaTime));
  // The front lies on the start plane or behind it again, so overshooting in a long frame also
  // ends the rollback.
  return startLocalPlane_.DistanceTo(rollingLocalPos_) <= 0;
}

// The other members keep their values, but RollStart sets them anew.
void CylinderRollShape::ClearRolling() {
  Clear();
  startRollLocalPos_ = {};
  startLocalPlane_ = {};
}

// --- What the front has passed

CylinderRollShape::Wound CylinderRollShape::Wind(const Vector3& place, bool isSheet) const {
  // One turn for each circumference behind the front: with 0.9, a place 0.45 behind has made half
  // a turn.
  float radius = Radius(place), height = std::abs(place.y);
  float turns = std::abs(rollingLocalPlane_.DistanceTo(place)) / rollingCircumference;
  // The sheet's beginning lies in the middle of the roll.
  float inner =
      isSheet ? (*radiusModifier_)(std::min(0.5f * std::abs(startLocalPlane_.DistanceTo(place)), 1.f)) : 1;
  Wound wound;
  wound.turn = Quaternion::AngleAxis(turns * 360, rollingLocalAxis_);
  // First to the axis above the front, then out from it by the turned radius. Food at height 0
  // after half a turn hangs upwards and so lies on top of the roll, two radii above the sheet.
  wound.place = ClosestPoint(rollingLocalPlane_, place) + kUp * (radius - height) +
                wound.turn * -kUp * (radius * inner - height);
  wound.axisPoint = centerLocalPos_ + Project(wound.place - centerLocalPos_, rollingLocalAxis_);
  // RollMeshes multiplies the dents by this, so windings near the axis give way less.
  wound.share = (radius * inner - height) / radius;
  return wound;
}

void CylinderRollShape::SetAlignAnimationTime(const Data&, RollIngredient& food) const {
  const Vector3& place = food.origTransform.position;
  // From 0 with the front at the start plane to 1 when it reaches the food: with a start of 0.8
  // and 0.2 still ahead it is 0.75.
  float start = std::abs(startLocalPlane_.DistanceTo(place)), ahead = rollingLocalPlane_.DistanceTo(place);
  float target = ahead > 0 ? 1 - Clamp01(ahead / std::max(start, 0.0001f)) : 1;
  // The front needs some way to show the alignment. Food too near to the start plane has not got
  // it and is aligned by time instead, below.
  if (start > kIngredientAlignAnimationTime) {
    food.alignAnimationTime = target;
    return;
  }
  // The same constant serves as a duration here: a full run takes that many seconds, forwards once
  // the front is on its way and backwards when it is back.
  float step = Time::DeltaTime() / kIngredientAlignAnimationTime;
  food.alignAnimationTime = Clamp01(food.alignAnimationTime + (target > 0 ? step : -step));
}

Vector3 CylinderRollShape::GetSuckedInPosition(const Data& data, const RollIngredient& food) const {
  Vector3 extents = Extents(food), place = food.origTransform.position, middle = kUp * Radius(place);
  float half = std::max({extents.x, extents.y, 2 * extents.z});
  // Food bigger than the limit leaves no room at all and goes to the very middle.
  float room = std::max(kIngredientBoundsLimit * data.rollBounds.extents.x - half, 0.f);
  if (place.Length() <= room) return place;
  Vector3 target = middle + (place - middle).Normalized() * room;
  return Lerp(place, target, RollCurve("ingredientAlignCylinderCurve")(food.alignAnimationTime));
}

IRollShape::Quaternion CylinderRollShape::GetRotation(RollIngredient& food) const {
  Vector3 extents = Extents(food);
  const Quaternion& recorded = food.origTransform.rotation;
  float big = std::max(extents.x, extents.y), small = std::min(extents.x, extents.y);
  // Nearly round food that fits into the roll needs no turning.
  if (big < kRotateBeforeRollingProportion * small && big < Radius({})) return recorded;
  Vector3 along = recorded * (extents.x > extents.y ? Vector3(1, 0, 0) : Vector3(0, 1, 0));
  // The nearer of both ways along the axis is chosen once and kept in the food, 0 meaning not yet
  // chosen. Choosing anew each time could flip the food end over end when the axis turns.
  if (food.rollAlignDirection == 0) food.rollAlignDirection = Dot(along, rollingLocalAxis_) >= 0 ? 1.f : -1.f;
  Quaternion turned = Quaternion::FromTo(along, rollingLocalAxis_ * food.rollAlignDirection) * recorded;
  return Slerp(recorded, turned, RollCurve("ingredientAlignCylinderCurve")(food.alignAnimationTime));
}

Vector3 CylinderRollShape::GetScale(const RollIngredient& food) const {
  Vector3 extents = Extents(food);
  float radius = Radius({});
  // Food may be shrunk evenly, as something round, only if its longest extent is below the radius.
  return Squeezed(food, extents, radius, radius > std::max({extents.x, extents.y, extents.z}));
}

}  // namespace Rollmira
