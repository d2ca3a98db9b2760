#include "modules/Greenvat/room/LabShelf.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

void LabShelf::Fields(FieldVisitor& f) {
  f("rotationPivot", rotationPivot), f("center", center), f("extents", extents), f("pushes", pushes),
      f("isBottom", isBottom);
  f("landRotation", landRotation), f("shakeRotation", shakeRotation), f("pressRotation", pressRotation);
  f("onShelfShake", onShelfShake), f("onShelfWeightEnter", onShelfWeightEnter),
      f("onShelfWeightExit", onShelfWeightExit);
}

void LabShelf::OnCreate() {
  if (rotationPivot) _originalLocalRotation = rotationPivot->LocalEulerAngles();
}

float LabShelf::TopAt(float x) const {
  const float top = Middle().y + extents.y;
  return rotationPivot ? top + std::tan(tilt_ * kDegToRad) * (x - rotationPivot->Position().x) : top;
}

bool LabShelf::Covers(const Vector3& place) const {
  const Vector3 away = place - Middle();
  return std::abs(away.x) < extents.x && std::abs(away.z) < extents.z;
}

void LabShelf::Shake(float strength) {
  _shakeAnimationTime = 0;
  _shakeStrength = strength;
}

// Only heavy ones who hurry.
void LabShelf::OnPlantFootstep(const CharacterPlant& plant) {
  const bool isAtRest = _weightAnimationTime >= onShelfWeightEnter.Duration();
  if (!isAtRest || _sinceShake <= 0.5f || plant.NormalizedWeight() <= 0.7f ||
      plant.Movement().NormalizedSpeed() <= 0.2f)
    return;
  _sinceShake = 0;
  Shake(Clamp01(plant.Movement().speed) * 1.3f + 0.2f);
}

void LabShelf::UpdateWeight(bool hasWeight) {
  if (hasWeight == _hasWeight) return;
  _hasWeight = hasWeight;
  _weightAnimationTime = 0;
  _weightStartLerp = _weightRotationLerp;
  if (!hasWeight) _sinceShake = 100;
}

void LabShelf::Tick() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant || !rotationPivot) return;
  const float seconds = Time::DeltaTime();
  _sinceShake += seconds;
  const CharacterMovement& movement = plant->Movement();
  const bool onShelf = movement.floorInfo.shelf == this && !movement.IsInAirState();
  UpdateWeight(onShelf || _isPressed);

  _shakeAnimationTime += seconds;
  const float shake =
      _shakeAnimationTime < onShelfShake.Duration() ? onShelfShake(_shakeAnimationTime) : 0.0f;
  const Curve& curve = _hasWeight ? onShelfWeightEnter : onShelfWeightExit;
  _weightAnimationTime += seconds;
  _weightRotationLerp =
      LerpUnclamped(_weightStartLerp, _hasWeight ? 1.0f : 0.0f, curve(_weightAnimationTime));

  const float away = movement.position.x - rotationPivot->Position().x;
  if (_hasWeight) {
    const float far = std::min(std::abs(away) / (2 * extents.x), 1.0f);
    const float wanted = far * ((onShelf ? landRotation : 0) + (_isPressed ? pressRotation : 0));
    _weightRotation += (wanted - _weightRotation) * std::min(10 * seconds, 1.0f);
  }
  // Down at its free end.
  const float side = Middle().x > rotationPivot->Position().x ? -1.0f : 1.0f;
  tilt_ = side * (shake * _shakeStrength * shakeRotation + _weightRotation * _weightRotationLerp);
  rotationPivot->SetLocalEulerAngles(_originalLocalRotation + Vector3(0, 0, tilt_));
}

}  // namespace Greenvat
