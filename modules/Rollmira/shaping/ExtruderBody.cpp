/*
 * Adds up the movements of the machine's body from several reactions that can run at the same
 * time. OnStationUpdate() clears the sums, lets each reaction add its share through Add(), and
 * applies the result to the resting pose. Shape changes and shaping both run in two stages, where
 * the second scales down the last pose of the first. Collisions and shape changes only start
 * timers, and the movement itself comes with the next update.
 */
#include "modules/Rollmira/shaping/ExtruderBody.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/ShaperTool.h"

using namespace engine;

namespace Rollmira::MachineParts {

void Body::Setup() {
  home_ = bodyGroup->LocalPosition();
  homeRotation_ = bodyGroup->LocalRotation();
}

void Body::Add(const Vector3& offset, const Vector3& degrees) {
  // Offsets add up in any order, but rotations don't, so the order of the calls in
  // OnStationUpdate() is part of the look.
  offset_ += offset;
  rotation_ = rotation_ * Quaternion::Euler(degrees);
}

void Body::Answer(Wobble& wobble) {
  const Toolkit::Vector3AnimationCurve& times = Curve(wobble.timeCurve);
  Reaction& reaction = wobble.reaction;
  float duration = times.Duration();
  if (wobble.isDetected != wobble.isReacting) {
    wobble.isReacting = wobble.isDetected;
    if (!wobble.isReacting)
      reaction.time = std::fmod(reaction.time, duration);  // the round is finished
    else if (!reaction.Runs())
      reaction.Start();
  }
  if (reaction.Runs()) {
    bool ends = reaction.Tick(Game::deltaTime, duration);
    // The speed eases towards its target, by about a fifth of the gap in a frame of 0.02 s, so a
    // sudden change of the setting doesn't jerk the body.
    wobble.speed = Lerp(wobble.speed, wobble.target, Time::DeltaTime() * 10);
    float time = times.x(std::fmod(reaction.time, duration));
    // The end of a round only counts once the wobble is no longer detected. Until then the rounds
    // repeat.
    if (ends && !wobble.isDetected)
      reaction.Stop();
    else
      Add(Curve(wobble.offsetCurve).Evaluate(time, wobble.speed),
          Curve(wobble.rotationCurve).Evaluate(time, wobble.speed));
  }
  // Cleared after use, so it has to be set again before each update for the wobble to go on.
  wobble.isDetected = false;
}

// --- Another shape

void Body::OnShapeChanged() {
  appear_.Stop();
  // A further change during the retreat doesn't restart it, while one during the return breaks
  // that off and retreats again.
  if (!retract_.Runs()) retract_.Start();
}

void Body::AnswerShape() {
  if (retract_.Runs()) {
    const Toolkit::Vector3AnimationCurve& times = Curve("nozzleReactToShapeChangeRetractTimeCurve");
    bool ends = retract_.Tick(Game::deltaTime, times.Duration());
    // What an interrupted return left behind fades out over the retreat, so the body doesn't jump:
    // a quarter of the way in, 0.75 of it still counts.
    float time = times.x(retract_.time), rest = 1 - Clamp01(retract_.time / times.Duration());
    changeOffset_ = Curve("bodyOffsetDueToShapeChangeRetractCurve").Evaluate(time) + appearOffset_ * rest;
    changeRotation_ =
        Curve("bodyRotationDueToShapeChangeRetractCurve").Evaluate(time) + appearRotation_ * rest;
    Add(changeOffset_, changeRotation_);
    if (!ends) return;
    retract_.Stop();
    appear_.Start();
  } else if (appear_.Runs()) {
    const Toolkit::Vector3AnimationCurve& times = Curve("nozzleReactToShapeChangeAppearTimeCurve");
    bool ends = appear_.Tick(Game::deltaTime, times.Duration());
    float time = times.x(appear_.time);
    // The last pose of the retreat is scaled axis by axis, so the return starts from wherever the
    // retreat ended.
    appearOffset_ = Scale(changeOffset_, Curve("bodyOffsetDueToShapeChangeAppearCurve").Evaluate(time));
    appearRotation_ = Scale(changeRotation_, Curve("bodyRotationDueToShapeChangeAppearCurve").Evaluate(time));
    Add(appearOffset_, appearRotation_);
    if (ends) appear_.Stop();
  }
}

// --- Food falls on it

void Body::OnCollision(const Contact2D& contact) {
  // One impact at a time: food that lands while the body still shakes changes nothing.
  if (impact_.Runs()) return;
  impact_.Start();
  // Without a contact point the impact still plays, with the factor of the one before.
  if (contact.count == 0) return;
  float aside = contact.points[0].point.x - bodyGroup->Position().x;
  impactFactor_ =
      Sign(aside) *
      Curve("bodyFeedbackDueToFoodImpactBasedOnSpeedCurve").x(contact.relativeVelocity.SqrLength()) *
      Curve("bodyRotDueToFoodImpactFactorCurve").x(std::abs(aside));
}

void Body::AnswerImpact() {
  if (!impact_.Runs()) return;
  const Toolkit::Vector3AnimationCurve& times = Curve("bodyDueToFoodImpactTimeCurve");
  bool ends = impact_.Tick(Game::deltaTime, times.Duration());
  float time = times.x(impact_.time);
  Vector3 degrees = Curve("bodyRotationDueToFoodImpactCurve").Evaluate(time);
  Add(Curve("bodyOffsetDueToFoodImpactCurve").Evaluate(time),
      {degrees.x, degrees.y, degrees.z * impactFactor_});
  if (ends) impact_.Stop();
}

// --- It works

void Body::AnswerLoad() {
  bool isShaping = Shaper().IsShaping();
  // If shaping starts again during the release, the load waits until that is over.
  if (!load_.Runs() && !release_.Runs() && isShaping) {
    load_.Start();
    // Fixed for the whole run, so a later change of girth has no effect on it. Girth 0 gives 0.5,
    // 0.5 gives 0.85, and 1 or more gives 1.2.
    loadStrength_ = 0.5f + 0.7f * Clamp01(Setting(true));
  }
  if (load_.Runs()) {
    // The load has no length of its own and lasts as long as shaping does, so the result isn't
    // used.
    load_.Tick(Game::deltaTime, 0);
    float time = Curve("nozzleReactToFullShapeLoadTimeCurve").x(load_.time);
    loadOffset_ = Curve("bodyOffsetDueToFullShapeLoadCurve").Evaluate(time, loadStrength_);
    loadRotation_ = Curve("bodyRotationDueToFullShapeLoadCurve").Evaluate(time, loadStrength_);
    Add(loadOffset_, loadRotation_);
    if (isShaping) return;
    load_.Stop();
    release_.Start();
  } else if (release_.Runs()) {
    const Toolkit::Vector3AnimationCurve& times = Curve("nozzleReactToFullShapeReleaseTimeCurve");
    bool ends = release_.Tick(Game::deltaTime, times.Duration());
    float time = times.x(release_.time);
    Add(Scale(loadOffset_, Curve("bodyOffsetDueToFullShapeReleaseCurve").Evaluate(time, loadStrength_)),
        Scale(loadRotation_, Curve("bodyRotationDueToFullShapeReleaseCurve").Evaluate(time, loadStrength_)));
    if (ends) release_.Stop();
  }
}

void Body::OnStationUpdate() {
  // Cleared in each frame and applied to the stored home pose below, so the movements can't pile
  // up and the body comes back to its place.
  offset_ = {};
  rotation_ = {};
  Answer(scale_);
  Answer(twist_);
  AnswerShape();
  AnswerImpact();
  AnswerLoad();
  bodyGroup->SetLocalPosition(home_ + offset_);
  bodyGroup->SetLocalRotation(homeRotation_ * rotation_);
}

}  // namespace Rollmira::MachineParts
