/*
 * Tilts a board around its pivot by the sum of a short shake and the lasting pull of weight.
 * Footsteps and presses only leave state behind, which Tick turns into tilt_. TopAt reads the same
 * tilt_, so the height plants stand at follows the board. Without a pivot the board stays level.
 */
#include "modules/Greenvat/room/LabShelf.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

void LabShelf::Fields(FieldVisitor& f) {
  f("rotationPivot", rotationPivot), f("center", center), f("extents", extents), f("pushes", pushes),
      f("isBottom", isBottom), f("isFull", isFull);
  f("landRotation", landRotation), f("shakeRotation", shakeRotation), f("pressRotation", pressRotation);
  f("onShelfShake", onShelfShake), f("onShelfWeightEnter", onShelfWeightEnter),
      f("onShelfWeightExit", onShelfWeightExit);
}

void LabShelf::OnCreate() {
  // Tick adds the tilt to these angles and not to the current ones, so it can't pile up.
  if (rotationPivot) originalLocalRotation_ = rotationPivot->LocalEulerAngles();
}

float LabShelf::TopAt(float x) const {
  const float top = Middle().y + extents.y;
  return rotationPivot ? top + std::tan(tilt_ * kDegToRad) * (x - rotationPivot->Position().x) : top;
}

// The edges themselves are outside, and neither height nor tilt counts.
bool LabShelf::Covers(const Vector3& place) const {
  const Vector3 away = place - Middle();
  return std::abs(away.x) < extents.x && std::abs(away.z) < extents.z;
}

void LabShelf::Shake(float strength) {
  shakeAnimationTime_ = 0;
  shakeStrength_ = strength;
}

// Only heavy ones who hurry.
void LabShelf::OnPlantFootstep(const CharacterPlant& plant) {
  const bool isAtRest = weightAnimationTime_ >= onShelfWeightEnter.Duration();
  if (!isAtRest || sinceShake_ <= 0.5f || plant.NormalizedWeight() <= 0.7f ||
      plant.Movement().NormalizedSpeed() <= 0.2f)
    return;
  sinceShake_ = 0;
  // Between 0.2 and 1.5: a speed of 0.5 gives 0.85.
  Shake(Clamp01(plant.Movement().speed) * 1.3f + 0.2f);
}

void LabShelf::UpdateWeight(bool hasWeight) {
  if (hasWeight == hasWeight_) return;
  hasWeight_ = hasWeight;
  weightAnimationTime_ = 0;
  // The next curve starts from where the last one had got to, so a change halfway doesn't make the
  // board jump.
  weightStartLerp_ = weightRotationLerp_;
  if (!hasWeight) sinceShake_ = 100;
}

void LabShelf::Tick() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant || !rotationPivot) return;
  const float seconds = Time::DeltaTime();
  sinceShake_ += seconds;
  const CharacterMovement& movement = plant->Movement();
  const bool onShelf = movement.floorInfo.shelf == this && !movement.IsInAirState();
  UpdateWeight(onShelf || isPressed_);

  shakeAnimationTime_ += seconds;
  const float shake =
      shakeAnimationTime_ < onShelfShake.Duration() ? onShelfShake(shakeAnimationTime_) : 0.0f;
  const Curve& curve = hasWeight_ ? onShelfWeightEnter : onShelfWeightExit;
  weightAnimationTime_ += seconds;
  // Unclamped because the curves overshoot: at 1.5 the board dips past its resting angle before it
  // settles.
  weightRotationLerp_ =
      LerpUnclamped(weightStartLerp_, hasWeight_ ? 1.0f : 0.0f, curve(weightAnimationTime_));

  const float away = movement.position.x - rotationPivot->Position().x;
  // Without weight, weightRotation_ keeps its last value, and weightRotationLerp_ alone brings the
  // board back.
  if (hasWeight_) {
    // The share of the board's width between pivot and plant: 1 away on a board 2 wide is 0.5, so
    // a landRotation of 5 wants 2.5 degrees.
    const float far = std::min(std::abs(away) / (2 * extents.x), 1.0f);
    const float wanted = far * ((onShelf ? landRotation : 0) + (isPressed_ ? pressRotation : 0));
    weightRotation_ += (wanted - weightRotation_) * std::min(10 * seconds, 1.0f);
  }
  // Down at its free end.
  const float side = Middle().x > rotationPivot->Position().x ? -1.0f : 1.0f;
  tilt_ = side * (shake * shakeStrength_ * shakeRotation + weightRotation_ * weightRotationLerp_);
  rotationPivot->SetLocalEulerAngles(originalLocalRotation_ + Vector3(0, 0, tilt_));
}

}  // namespace Greenvat
