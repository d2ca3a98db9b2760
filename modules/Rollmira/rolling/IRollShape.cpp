/*
 * Bends sheets and places food for whichever roll shape is in use. The shape sets the front with
 * SetFront and its own centre, then calls RollMeshes and RollIngredients, which ask its hooks how
 * to wind whatever lies behind the front. UppdatePressurePoints has to run before them, since both
 * read the fingers' points on the roll. Each pass starts from the flat mesh or the food's recorded
 * pose, so moving the front back unrolls everything.
 */
#include "modules/Rollmira/rolling/IRollShape.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"

using namespace engine;

namespace Rollmira {

using namespace RollingUtils;

// Makes things wider or thinner about a place, along the sides of a frame.
struct Squeeze {
  Vector3 center;
  Quaternion frame;
  Vector3 scale{1, 1, 1};
  // Into the frame, scaled there, and back: the centre itself never moves.
  Vector3 operator()(const Vector3& place) const {
    return center + frame * Scale(scale, frame.Inverse() * (place - center));
  }
};

// Goes from no change at 0 to the full scale at 1: 1.1 with a share of 0.5 gives 1.05.
static Vector3 OnePlus(const Vector3& scale, float share) {
  return Vector3(1, 1, 1) + (scale - Vector3(1, 1, 1)) * share;
}

void IRollShape::SetFront(const Vector3& rollingLocalPos, const Vector3& direction, const Vector3& axis) {
  rollingLocalPos_ = rollingLocalPos;
  rollingLocalDirection_ = direction;
  rollingLocalAxis_ = axis;
  // The normal points ahead, so a negative distance means that the front has passed.
  rollingLocalPlane_ = Plane(direction.Normalized(), rollingLocalPos);
}

void IRollShape::Clear() {
  SetFront({}, {}, {});
  rollingLocalPlane_ = {};
}

// --- Fingers

void IRollShape::UppdatePressurePoints(Data& data) const {
  const Curve& loop = RollCurve("pressureLoop");
  size_t count = std::min(data.pressurePoints.size(), kPressurePointNumberLimit);
  for (size_t i = 0; i < count; ++i) {
    RollingPressurePoint& point = data.pressurePoints[i];
    Vector3 world = data.rollingRoot->TransformPoint(point.localPressurePoint);
    // A finger beside the sheets is first brought to the nearest place within the roller's bounds,
    // then onto the front.
    Vector3 onSheet = data.rollingRoot->InverseTransformPoint(ClosestPoint(data.rollBounds, world));
    point.closestPointOnRollPlane = ClosestPoint(rollingLocalPlane_, onSheet);
    point.projectedPos = point.closestPointOnRollPlane + kUp * Radius(point.closestPointOnRollPlane);
    // A finger 0.3 away from the front pulls with 0.6, and from 0.5 on with the full 1.
    point.pullMod = std::min(2 * Distance(point.localPressurePoint, point.closestPointOnRollPlane), 1.f);
    // A stronger pull also makes the loop run faster, from 0.8 to 2 times the clock.
    point.timeMod = loop(static_cast<float>(Time::Now()) * (0.8f + 1.2f * point.pullMod));
  }
}

// --- Sheets

// The last of the first fingers squeezes the roll, and all of them dent it.
void IRollShape::RollMeshes(Data& data) const {
  const Curve& falloff = RollCurve("pressureScaleFalloff");
  Quaternion frame = Quaternion::LookRotation(rollingLocalDirection_, kUp);
  size_t fingers = std::min(data.pressurePoints.size(), kPressurePointNumberLimit);
  Squeeze pressed;
  if (fingers > 0) {
    const RollingPressurePoint& point = data.pressurePoints[fingers - 1];
    // The pull adds to the squeeze: with 1.1 along the roll and a full pull it is 1.1 * 1.1 =
    // 1.21, of which the finger's pressure then takes its share.
    Vector3 scale = Scale(SqueezeScale(), OnePlus(SqueezeScale(), point.pullMod * point.timeMod));
    pressed = {SqueezesAtSurface() ? point.closestPointOnRollPlane : point.projectedPos, frame,
               OnePlus(scale, point.pressure)};
  }
  float click = Clamp01(RollCurve("rollClickFinnishedScaleCurve")(data.clickFinnishTime));
  // This turns only the sides along which the click squeezes, not the roll itself.
  float turn = RollCurve("rollClickFinnishedRotationCurve")(data.clickFinnishTime);
  Squeeze clicked{centerLocalPos_, Quaternion::AngleAxis(turn, kUp) * frame, OnePlus(SqueezeScale(), click)};

  // The deepest dent counts, not the sum, so two fingers close together do not dig twice as deep.
  auto dentAt = [&](const Vector3& axisPoint) {
    float dent = 0;
    for (size_t i = 0; i < fingers; ++i) {
      float near = 1 - Distance(axisPoint, data.pressurePoints[i].projectedPos) / kPressurePointDistance;
      near = kPressurePointDistance * SmoothStep(0, 1, near);  // without a crease
      dent = std::max(dent, data.pressurePoints[i].pressure * near * kPressurePointHeight);
    }
    return dent;
  };
  for (const RolledLayer& layer : data.layers) {
    if (!layer.renderer || layer.renderer->Destroyed()) continue;  // it made room while this unrolls
    // Winding is reckoned in the roller's space while the vertices are in the layer's own, hence
    // the way there and back.
    Matrix4 toRoot = data.rollingRoot->WorldToLocal() * layer.renderer->Owner().LocalToWorld();
    Matrix4 back = toRoot.Inverse();
    for (size_t i = 0; i < layer.flat->positions.size(); ++i) {
      Vector3 place = toRoot.Point(layer.flat->positions[i]);
      // Vertices ahead of the front keep this flat state; it also restores those that the front
      // has gone back over.
      layer.mesh->positions[i] = layer.flat->positions[i];
      layer.mesh->normals[i] = layer.flat->normals[i];
      if (!HasPassed(place)) continue;
      Wound wound = Wind(place, true);
      Vector3 out = (wound.place - wound.axisPoint).Normalized();
      // At the front itself the sheet still lies flat.
      constexpr float kFadesIn = 0.15f;
      float behind = std::abs(rollingLocalPlane_.DistanceTo(place));
      // Halfway through the fade, 0.075 behind the front, a dent has half its depth.
      float dent = wound.share * dentAt(wound.axisPoint) * Clamp01(behind / kFadesIn);
      Vector3 there = wound.place - out * dent;
      // The squeeze depends on the distance behind the front on the flat sheet, before winding.
      if (fingers > 0) there = Lerp(there, pressed(there), falloff(behind));
      layer.mesh->positions[i] = back.Point(clicked(there));
      layer.mesh->normals[i] = wound.turn * layer.flat->normals[i];
    }
    layer.mesh->Changed();
  }
}

// --- Food

Vector3 IRollShape::Extents(const RollIngredient& food) {
  // Food without an instance counts as having no size.
  if (!food.food || !food.food->foodInstance) return {};
  return Scale(food.food->foodInstance->displayMesh->GetBounds().extents, food.origTransform.localScale);
}

Vector3 IRollShape::Squeezed(const RollIngredient& food, const Vector3& extents, float radius,
                             bool mayBeRound) {
  constexpr float kFits = 0.6f;  // its corners stay below the sheet
  // Longest first: sides[0] decides whether it is round, sides[1] how far long food must shrink
  // across.
  std::array<float, 3> sides{extents.x, extents.y, extents.z};
  std::sort(sides.begin(), sides.end(), std::greater<>());
  auto fitting = [&](float side, float share) {
    // At a full share, a side of 0.3 in a radius of 0.15 is scaled by 0.6 * 0.5 = 0.3 and becomes
    // 0.09, which is 0.6 of the radius. The clamp means that smaller sides shrink to 0.6 as well,
    // and nothing is enlarged.
    return 1 + (kFits * Clamp01(radius / std::max(side, 0.001f)) - 1) * Clamp01(share);
  };
  bool isRound = sides[0] < kRotateBeforeRollingProportion * sides[1];
  float align = food.alignAnimationTime;
  if (isRound && mayBeRound)
    return food.origTransform.localScale *
           fitting(sides[0], RollCurve("ingredientAlignCylinderCurve")(align));
  Vector3 share = (*Curves().rollTool)["ingredientAlignScaleCurve"].Evaluate(align);
  float along = 1 + (kRotateBeforeRollingProportion - 1) * Clamp01(share.x);
  float across = fitting(sides[1], share.y);
  Vector3 size = extents.x >= extents.y ? Vector3(along, across, across) : Vector3(across, along, across);
  return Scale(size, food.origTransform.localScale);
}

// Fingers push it along the roll, and squash it.
void IRollShape::PushByFingers(const Data& data, const Vector3& scale, float behind, Vector3& place,
                               Vector3& result) const {
  const Curve& move = RollCurve("ingredientPressureMoveCurve");
  // The push starts to deepen one reach behind the front: the curve gets 0 there and 1 at two
  // reaches.
  float reach = kPressurePointDistance,
        deep = RollCurve("ingredientPressureLerpInCurve")((behind - reach) / reach);
  Vector3 push;
  for (const RollingPressurePoint& point : data.pressurePoints) {
    Vector3 way = Project(place - point.closestPointOnRollPlane, rollingLocalAxis_);
    float most = point.pressure * move(way.Length() / reach) * deep * reach;
    // Away from the finger, and by no more than the food's own distance from it.
    push += way.Normalized() * std::min(way.Length(), most);
    result = Scale(result, OnePlus(scale, Clamp01(point.pullMod * point.timeMod)));
  }
  // Added only after the loop, so that each finger measures from the same place.
  place += push;
}

void IRollShape::RollIngredients(Data& data) const {
  for (RollIngredient& one : data.ingredients) {
    if (!one.food || one.food->Destroyed()) continue;
    // Comes first, because place, scale and rotation all follow from this time.
    SetAlignAnimationTime(data, one);
    Vector3 place = GetSuckedInPosition(data, one), scale = GetScale(one), size = scale;
    Quaternion rotation = GetRotation(one);
    // Behind the roll's back the sheet covers it.
    constexpr float kCovered = 1.9f;
    // Taken before winding, as the wound place no longer tells how far the front has gone past.
    float behind = -rollingLocalPlane_.DistanceTo(place);
    // With a radius of 0.143 food disappears about 0.27 behind the front, and shows again when the
    // roll is undone.
    one.food->SetRendererEnabled(behind < kCovered * Radius(place));
    if (HasPassed(place)) {
      Wound wound = Wind(place, false);
      place = wound.place;
      PushByFingers(data, scale, behind, place, size);
      rotation = wound.turn * rotation;
    }
    SceneObject& food = one.food->Owner();
    food.SetLocalPosition(place);
    food.SetLocalRotation(rotation);
    food.SetLocalScale(size);
  }
}

}  // namespace Rollmira
