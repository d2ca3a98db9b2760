/*
 * Makes boxes float and turns their motion into waves. Resolve runs in the physics step: for each
 * active body it finds out whether it is in the water, stirs up waves, and then applies lift and
 * the upright turn. Tick runs per frame and lets the wave strength and the pivot settle. The tank
 * reads those two values to draw its surface, so bodies and picture meet only there.
 */
#include "modules/Greenvat/stations/watertank/WaterSimulator.h"

#include <algorithm>
#include <array>

#include "engine/core/Time.h"
#include "modules/Greenvat/stations/watertank/WaterTank.h"

using namespace engine;

namespace Greenvat {

// --- One body

WaterAffectedObject::WaterAffectedObject(Ref<Rigidbody3D> body)
    : rigidbody(std::move(body)), collider(rigidbody->Owner().Get<BoxCollider3D>()) {}

// Pushes at four points of the box and not at its middle, so the deeper corners get more lift and
// a tilted body is levelled.
void WaterAffectedObject::Lift(float surface, float floatHeight, float bounceDamp) {
  const Vector3 half = collider->Size() * 0.5f;
  const float y = (floatingPointPercentage - 0.5f) * half.y;
  const std::array corners{Vector3(half.x, y, half.z), Vector3(-half.x, y, -half.z),
                           Vector3(half.x, y, -half.z), Vector3(-half.x, y, half.z)};
  std::array<Vector3, 4> points;
  for (size_t i = 0; i < 4; ++i)
    points[i] = rigidbody->Owner().TransformPoint(collider->Center() + corners[i]);
  const float mass = rigidbody->Mass();
  const float strength =
      mass > 0 ? Distance(points[0], points[2]) * Distance(points[1], points[3]) / mass : 1;
  hasAppliedWaterForce = false;
  const float rises = rigidbody->Velocity().y;
  for (const Vector3& point : points) {
    // With floatHeight 1, a point on the surface has share 1, one that is 0.5 above it has 0.5,
    // and one that is 2 below has 3. Lift therefore starts a little above the water and grows with
    // depth.
    const float share = 1 - (point.y - surface) / floatHeight;
    if (share <= 0) continue;
    // The second term slows a rising body and holds up a sinking one, which calms the bobbing. It
    // counts once for each point that is lifted.
    rigidbody->AddForceAtPosition({0, strength * share - rises * bounceDamp, 0}, point);
    hasAppliedWaterForce = true;
  }
}

void WaterAffectedObject::TurnUpright(float seconds) {
  // This is for bodies that ask for it, are in the water and have their top pointing below the
  // horizontal.
  if (!clampRotation || !bellowWater || rigidbody->Owner().Up().y >= 0) return;
  if (!isCorrectingUpsideDownness_) {
    correctingRotationStart_ = rigidbody->Rotation();
    correctingUpsideDownnessTime = 0;
  }
  isCorrectingUpsideDownness_ = true;
  correctingUpsideDownnessTime += seconds;
  const Vector3 ahead = rigidbody->Owner().Forward();
  // Flattening the forward direction keeps the heading, so the body rolls over without turning to
  // another side.
  const Quaternion upright = Quaternion::LookRotation(Vector3(ahead.x, 0, ahead.z).Normalized());
  // The blend starts from the stored rotation and not from the current one, so its pace follows
  // the clock: half the way after 0.25 seconds, all of it after 0.5.
  rigidbody->MoveRotation(
      Slerp(correctingRotationStart_, upright, SmoothStep(0, 1, 2 * correctingUpsideDownnessTime)));
  if (2 * correctingUpsideDownnessTime > 1) isCorrectingUpsideDownness_ = false;
}

// --- All of them

void WaterSimulator::Fields(FieldVisitor& f) {
  f("objects", objects), f("bounceDamp", bounceDamp), f("floatHeight", floatHeight);
}

void WaterSimulator::Setup() {
  // Each body is held by pointer, so a reference from GetObject isn't tied to where the list keeps
  // its elements. GetObject needs at least one entry.
  for (const Ref<Rigidbody3D>& body : objects)
    objects_.push_back(std::make_unique<WaterAffectedObject>(body));
}

void WaterSimulator::WaterRotationPivot::Tick(float seconds) {
  // The cap at 1 lets a long frame stop the pivot but not throw it back. The next line is a spring
  // that pulls it to 0.
  velocity -= velocity * std::min(damp * seconds, 1.0f);
  velocity -= toTarget * position * seconds;
  position += velocity * seconds;
}

void WaterSimulator::Tick() {
  const float seconds = Time::DeltaTime();
  pivot_.Tick(seconds);
  // The shown strength chases its target quickly, while the target itself fades slowly: from 1 it
  // takes nearly 7 seconds to reach 0.
  waveIntensity_ = MoveTowards(waveIntensity_, waveIntensityTarget_, 2.2f * seconds);
  waveIntensityTarget_ = MoveTowards(waveIntensityTarget_, 0, 0.15f * seconds);
}

void WaterSimulator::AddWaveIntensity(float intensity) {
  waveIntensityTarget_ = std::min(1.0f, waveIntensityTarget_ + intensity);
}

void WaterSimulator::MoveWaveRotationPivotTo(const Vector3& position) {
  pivot_.position += (position.x - pivot_.position) * Clamp01(5 * Time::DeltaTime());
}

void WaterSimulator::Resolve(const WaterTank& tank) {
  const float surface = tank.waterLevelPosition.y;
  for (const auto& object : objects_) {
    if (!object->rigidbody->Owner().IsActive()) continue;
    const bool isIn = surface > object->Bottom();
    // bellowWater still holds the last step's answer here, and Excite compares the two to notice
    // entering and leaving. Setting it earlier would lose every splash.
    if (isIn || object->bellowWater) Excite(*object, isIn, tank);
    object->bellowWater = isIn;
    object->Lift(surface, floatHeight, bounceDamp);
    object->TurnUpright(Time::FixedDeltaTime());
  }
}

// What moves in the water, or comes in or out, makes waves.
void WaterSimulator::Excite(WaterAffectedObject& object, bool isIn, const WaterTank& tank) {
  const float fast = object.rigidbody->Velocity().Length() / 5;
  const bool isSame = isIn == object.bellowWater;
  // Staying in the water adds a rate over time, crossing the surface a single amount. At speed 5,
  // coming in adds 1, leaving adds 0.05, and moving about adds 0.4 per second.
  AddWaveIntensity(fast * (isSame ? 0.4f * Time::FixedDeltaTime() : isIn ? 1.0f : 0.05f));
  const Vector3 place = object.rigidbody->Position();
  if (fast > 0.5f) MoveWaveRotationPivotTo(place);
  if (isSame || tank.waterLevel <= tank.startingWaterLevel) return;
  // Full strength needs a speed of 25, since fast is already a fifth of the speed.
  tank.Splash({place.x, tank.waterLevelPosition.y, place.z}, std::min(fast / 5, 1.0f));
}

void WaterSimulator::ApplyForceToObjectsInWater(const Ray& ray, float force) {
  for (const auto& object : objects_) {
    const Vector3 place = object->rigidbody->Position();
    // The push fades to the sides: full straight below the stream, half at 1.75 and none from 3.5
    // on.
    const float aside = std::abs(place.x - ray.origin.x) / 3.5f, push = force * (1 - std::min(aside, 1.0f));
    if (push <= 0 || !object->rigidbody->Owner().IsActive()) continue;
    const Vector3 away(place.x - ray.origin.x, place.y - ray.origin.y, 0);
    // Near the stream a body is driven along it, further out it is pushed away from it.
    const Vector3 way = Lerp(ray.direction, away.Normalized(), std::min(aside, 1.0f)).Normalized();
    object->rigidbody->AddForceAtPosition(way * push, {ray.origin.x, ray.origin.y, place.z});
  }
}

}  // namespace Greenvat
