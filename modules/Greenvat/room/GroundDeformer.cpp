/*
 * Raises a bulge where the finger is and lets it sink again. SetTarget notes the place and
 * restarts the pause timer; OnFrame moves and scales the bulge from that. A fresh touch first
 * deflates the old bulge, then jumps to the new place and inflates there.
 */
#include "modules/Greenvat/room/GroundDeformer.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kPause = 0.1f, kStays = 0.4f;

void GroundDeformer::Fields(FieldVisitor& f) {
  f("bulge", bulge), f("distanceToStrengthCurve", distanceToStrengthCurve),
      f("bulgeAppearCurve", bulgeAppearCurve);
}

float GroundDeformer::DistanceToPlant(const Vector3& place) const {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return 0;
  const Vector3 way = plant->Movement().position - place;
  return Vector2(way.x, way.z).Length();
}

void GroundDeformer::SetTarget(const Vector3& target) {
  // Calls more than 0.1 s apart count as a new touch; sinceTarget_ starts at 100, so the first
  // call does too.
  if (sinceTarget_ > kPause) {
    deflating_ = true;
    moves_ = 1;
  }
  const float seconds = Time::DeltaTime();
  moves_ = Lerp(moves_, std::min(Distance(Owner().Position(), target), 1.0f), Clamp01(5 * seconds));
  Sounds().PlayLoop("labDirtTouch", dirt_, target, moves_ * strength_);
  targetPos_ = {target.x, Owner().Position().y, target.z};
  sinceTarget_ = 0;
}

void GroundDeformer::OnFrame() {
  const float seconds = Time::DeltaTime();
  sinceTarget_ += seconds;
  if (deflating_) {
    strength_ *= 1 - Clamp01(25 * seconds);
    if (strength_ <= 0.01f) {
      deflating_ = false;
      Owner().SetPosition(targetPos_);
      goingToInflationTime_ = 0;
      goingToInflatedValue_ = distanceToStrengthCurve(DistanceToPlant(targetPos_));
    }
  } else {
    Owner().SetPosition(Lerp(Owner().Position(), targetPos_, Clamp01(20 * seconds)));
    const float near = distanceToStrengthCurve(DistanceToPlant(Owner().Position()));
    goingToInflationTime_ += seconds;
    // While the appear curve runs, the strength follows the value fixed at the jump. After that it
    // chases the one for the plant's distance, until 0.4 s without a target let it fade.
    if (goingToInflationTime_ <= bulgeAppearCurve.Duration())
      strength_ = goingToInflatedValue_ * bulgeAppearCurve(goingToInflationTime_);
    else
      strength_ = sinceTarget_ > kStays ? strength_ * (1 - Clamp01(5 * seconds))
                                        : Lerp(strength_, near, Clamp01(20 * seconds));
  }
  bulge->SetActive(strength_ > 0.02f);
  // A strength of 0.5 gives a scale of 0.8 by 0.5 by 0.8.
  bulge->SetLocalScale({0.6f + 0.4f * strength_, std::max(0.01f, strength_), 0.6f + 0.4f * strength_});
}

}  // namespace Greenvat
