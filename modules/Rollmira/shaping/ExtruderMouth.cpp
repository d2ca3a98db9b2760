/*
 * Poses the nozzle from the girth and twist settings, through springs. Each station update turns
 * it, then scales it, then moves it, with the scale also taking in the reactions to a new shape
 * and to load. The poses refer to the rest values that Setup reads, so Setup must run first and
 * offsets don't pile up from frame to frame. A new shape runs as a chain: OnShapeChanged starts
 * the retraction, whose end swaps the mesh and starts the appearance. Turn and Widen pass their
 * movement on to the body.
 */
#include "modules/Rollmira/shaping/ExtruderMouth.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShaperTool.h"

using namespace engine;

namespace Rollmira::MachineParts {

void Mouth::Fields(FieldVisitor& f) {
  f("nozzleMinScale", nozzleMinScale), f("nozzleMaxScale", nozzleMaxScale), f("nozzleScale", nozzleScale);
  f("nozzleScaleY", nozzleScaleY), f("nozzleOffset", nozzleOffset), f("nozzleTwist", nozzleTwist);
  f("rotationGroup", rotationGroup), f("translationGroup", translationGroup), f("scaleGroup", scaleGroup);
  f("nozzleTransform", nozzleTransform), f("screwTransform", screwTransform), f("shapeNozzle", shapeNozzle);
  f("extrusionPivot", extrusionPivot);
}

void Mouth::Setup() {
  startRotation_ = rotationGroup->LocalRotation();
  startScale_ = scaleGroup->LocalScale();
  nozzleStartPosition_ = nozzleTransform->LocalPosition();
  screwStartScale_ = screwTransform->LocalScale();
  startPosition_ = translationGroup->LocalPosition();
  shapeNozzleStartScale_ = shapeNozzle->Owner().LocalScale();
  holeAppeared_ = shapeNozzleStartScale_.x;
  // The springs hold factors of the start scale, so 1 is the size at rest.
  scale_.RestAt(1);
  depth_.RestAt(1);
}

void Mouth::OnShapeChanged() {
  // With no hole to shrink yet, the first shape appears at once. A further change during a
  // retraction needs no restart, because the mesh is made at its end from whatever is selected by
  // then.
  if (!shapeNozzle->SharedMesh()) return ShowShape();
  appear_.Stop();
  if (!retract_.Runs()) retract_.Start();
}

void Mouth::ShowShape() {
  constexpr Color32 kHole{0x3A, 0x21, 0x60};
  shapeNozzle->SetSharedMesh(Shaper().GetSelectedShape().MakeFlat(kHole));
}

// A step of 0.1 between two values already counts as full speed; 0.05 gives 0.5.
static float SpeedOf(float before, float after) { return Clamp((after - before) / 0.1f, -1.f, 1.f); }

void Mouth::Turn() {
  float before = twist_.value;
  twist_.Tick(Setting(false), Game::clampedSmoothDeltaTime, nozzleTwist);
  // Twist 0 stands at -90 degrees from the start rotation, 0.5 at 0 and 1 at 90.
  rotationGroup->SetLocalRotation(startRotation_ * Quaternion::AngleAxis(twist_.value * 180 - 90, {0, 0, 1}));
  if (std::abs(twist_.value - before) > 1e-4f) Extruder().body.ReactToTwist(SpeedOf(before, twist_.value));
}

// The old hole shrinks away, the new one grows.
Vector3 Mouth::ReactToShape() {
  float out = Curve("nozzleReactToShapeChangeRetractTimeCurve").Duration(),
        in = Curve("nozzleReactToShapeChangeAppearTimeCurve").Duration(), hole = 0;
  Vector3 more;
  if (retract_.Runs()) {
    bool ends = retract_.Tick(Game::deltaTime, out);
    float time = Curve("nozzleReactToShapeChangeRetractTimeCurve").x(retract_.time);
    Vector3 scale = Curve("nozzleReactToShapeChangeRetractScaleCurve").Evaluate(time);
    // The curve's x widens both sides and its y sets the depth. What the last appearance left is
    // added and fades over the retraction, so breaking off an appearance doesn't make the nozzle
    // jump.
    shapeChangeScale_ =
        Vector3(scale.x, scale.x, scale.y) + shapeAppearScale_ * (1 - Clamp01(retract_.time / out));
    more = shapeChangeScale_;
    holeRetracted_ = Curve("nozzleShapeReactToShapeChangeRetractScaleCurve").x(time);
    // Multiplied by the size the hole had reached, so a hole that was still growing shrinks from
    // there.
    hole = holeRetracted_ * holeAppeared_;
    if (ends) {
      retract_.Stop();
      appear_.Start();
      ShowShape();
    }
  } else if (appear_.Runs()) {
    bool ends = appear_.Tick(Game::deltaTime, in);
    float time = Curve("nozzleReactToShapeChangeAppearTimeCurve").x(appear_.time);
    Vector3 scale = Curve("nozzleReactToShapeChangeAppearScaleCurve").Evaluate(time);
    more = shapeAppearScale_ = Scale(shapeChangeScale_, {scale.x, scale.x, scale.y});
    float rest = shapeNozzleStartScale_.x;
    // The curve leads from the rest size at 0 to the retracted size at 1: with 1 and 0.2, a value
    // of 0.5 gives 0.6.
    hole = holeAppeared_ =
        rest + (holeRetracted_ - rest) * Curve("nozzleShapeReactToShapeChangeAppearScaleCurve").x(time);
    if (ends) appear_.Stop();
  } else {
    return more;
  }
  shapeNozzle->Owner().SetLocalScale({hole, hole, shapeNozzleStartScale_.z});
  return more;
}

Vector3 Mouth::ReactToLoad() {
  bool isShaping = Shaper().IsShaping();
  if (!load_.Runs() && !release_.Runs() && isShaping) load_.Start();
  if (load_.Runs()) {
    // The result is ignored, since load has no length of its own: it lasts until shaping stops.
    // The release then scales the last bulge, and a new load waits until that is over.
    load_.Tick(Game::deltaTime, 0);
    Vector3 scale = Curve("nozzleReactToFullShapeLoadScaleCurve")
                        .Evaluate(Curve("nozzleReactToFullShapeLoadTimeCurve").x(load_.time));
    loadScale_ = {scale.x, scale.x, scale.y};
    if (!isShaping) {
      load_.Stop();
      release_.Start();
    }
    return loadScale_;
  }
  if (!release_.Runs()) return {};
  const Toolkit::Vector3AnimationCurve& times = Curve("nozzleReactToFullShapeReleaseTimeCurve");
  bool ends = release_.Tick(Game::deltaTime, times.Duration());
  Vector3 scale = Curve("nozzleReactToFullShapeReleaseScaleCurve").Evaluate(times.x(release_.time));
  if (ends) release_.Stop();
  return Scale(loadScale_, {scale.x, scale.x, scale.y});
}

void Mouth::Widen() {
  constexpr float kLeast = 0.75f;
  float girth = Clamp01(Setting(true)), seconds = Game::clampedSmoothDeltaTime,
        before = scaleGroup->LocalScale().x;
  scaleTarget_ = Lerp(scaleTarget_, Lerp(nozzleMinScale, nozzleMaxScale, girth), Game::deltaTime * 10);
  scale_.Tick(scaleTarget_, seconds, nozzleScale);
  scale_.KeepWithin(nozzleMinScale, nozzleMaxScale, 0.5f);
  depth_.Tick(scaleTarget_, seconds, nozzleScaleY);
  depth_.KeepWithin(0.1f, 4);
  // The reactions are added after the springs, so they don't disturb the springs' own motion.
  Vector3 wide = Scale(startScale_, {scale_.value, scale_.value, depth_.value}) + ReactToShape();
  wide += ReactToLoad();
  // The least width is applied last, so a strong retraction can't make the nozzle narrower than
  // 0.75. The depth has no such limit here.
  scaleGroup->SetLocalScale({std::max(wide.x, kLeast), std::max(wide.y, kLeast), wide.z});
  float screw = (0.9f + 0.15f * girth) * screwStartScale_.x;
  screwTransform->SetLocalScale({screw, screw, screwStartScale_.z});
  if (std::abs(before - scaleTarget_ * startScale_.x) > 1e-3f)
    Extruder().body.ReactToScale(SpeedOf(scaleGroup->LocalScale().x, before));
}

void Mouth::Push() {
  constexpr float kFarthest = 0.16f;
  float girth = Clamp01(Setting(true)), twist = Setting(false), out = 0.01f - 0.02f * girth;
  nozzleTransform->SetLocalPosition(Lerp(nozzleTransform->LocalPosition(),
                                         nozzleStartPosition_ + Vector3(0, 0, out), Game::deltaTime * 10));
  // With girth 0 the target goes from -0.13 at twist 0 to 0.01 at twist 1. With girth 1 it would
  // start at -0.15 and is held at -0.14.
  offset_.Tick(std::max(out - 0.14f + 0.14f * Clamp01(twist), -0.14f), Game::clampedSmoothDeltaTime,
               nozzleOffset);
  offset_.KeepWithin(startPosition_.z - kFarthest, startPosition_.z + kFarthest);
  translationGroup->SetLocalPosition(startPosition_ + Vector3(0, 0, offset_.value));
}

void Mouth::OnStationUpdate() {
  // Meant to run once a frame: the calls advance the springs and reactions, so a second round
  // would speed them up.
  Turn();
  Widen();
  Push();
}

}  // namespace Rollmira::MachineParts
