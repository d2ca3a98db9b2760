/*
 * Sends a plane from a start to a target position and makes food hop and tilt by its distance from
 * that plane. StartWave sets the course, WaveTick moves the plane and poses the graphics, leaving
 * the bodies alone. A waveTime_ below 0 means that no wave is running.
 */
#include "modules/Rollmira/rolling/JumpWave.h"

#include "modules/Rollmira/rolling/RollingData.h"

using namespace engine;

namespace Rollmira {

using RollingUtils::RollCurve;

void RollToolIngredientsJumpWave::StartWave(const Vector3& startPosition, const Vector3& targetPosition) {
  startPos_ = startPosition;
  targetPos_ = targetPosition;
  // The second plane stays at the start and tells how strong the wave is at a given distance.
  wavePlane_ = waveStartPlane_ = Plane((targetPosition - startPosition).Normalized(), startPosition);
  waveTime_ = 0;
}

void RollToolIngredientsJumpWave::WaveTick(float deltaTime, const std::vector<Ref<Food>>& foods) {
  if (waveTime_ < 0) return;
  const Curve& progress = RollCurve("waveProgressAnimation");
  const Curve &height = RollCurve("waveHeightCurve"), &turn = RollCurve("waveRotationCurve"),
              &strength = RollCurve("waveStrenghtCurve");
  waveTime_ += deltaTime;
  wavePlane_ = Plane(wavePlane_.normal, startPos_ + (targetPos_ - startPos_) * progress(waveTime_));
  Vector3 axis = Cross({0, 0, 1}, wavePlane_.normal).Normalized();
  for (const Ref<Food>& food : foods) {
    // Their graphics are already being moved by something else.
    if (food->IsLerpingGraphics()) continue;
    Vector3 place = food->Owner().Position();
    float strong = strength(waveStartPlane_.DistanceTo(place)), ahead = wavePlane_.DistanceTo(place);
    SceneObject& graphics = food->Graphics();
    Vector3 home = graphics.LocalPosition();
    graphics.SetLocalPosition({home.x, home.y, strong * height(ahead)});
    if (food->dragger) continue;  // that turns it, too
    // The graphics turn in the food's own space, so the world axis is brought there first.
    Vector3 ownAxis = food->Owner().InverseTransformDirection(axis);
    graphics.SetLocalRotation(Quaternion::AngleAxis(strong * turn(ahead), ownAxis));
  }
  if (waveTime_ >= progress.Duration()) waveTime_ = -1;
}

}  // namespace Rollmira
