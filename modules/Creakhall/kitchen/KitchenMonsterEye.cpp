/*
 * Slides a pupil from its resting place toward a target, and back when there is none. The offset
 * is kept in the eye's own directions between calls, so the pupil glides.
 */
#include "modules/Creakhall/kitchen/KitchenMonsterEye.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

KitchenMonsterEye::KitchenMonsterEye(Ref<SceneObject> pivot, Ref<SceneObject> itsPupil, float offset,
                                     float itsSpeed, bool keepsDepth)
    : eyePivot(std::move(pivot)),
      pupil_(std::move(itsPupil)),
      maxOffset(offset),
      speed_(itsSpeed),
      keepsDepth_(keepsDepth),
      origPupilLocalPos_(pupil_->LocalPosition()) {}

void KitchenMonsterEye::Update(const Vector3& lookAtPosition, bool haveTarget) {
  // Close enough to rest, nothing needs to be moved any more.
  if (!haveTarget && currentLocalOffset_.Length() <= 0.01f) return;
  Vector3 goal;
  if (haveTarget) {
    Vector3 way = lookAtPosition - eyePivot->Position();
    // Only the direction on the screen counts, not how near the target is.
    way.z = 0;
    goal = eyePivot->InverseTransformDirection(way.Normalized());
  }
  currentLocalOffset_ = Lerp(currentLocalOffset_, goal, Clamp01(Time::DeltaTime() * speed_));
  Vector3 offset = currentLocalOffset_ * maxOffset;
  // In a turned eye, a way across the screen can point into its depth.
  if (keepsDepth_) offset.z = 0;
  pupil_->SetLocalPosition(origPupilLocalPos_ + offset);
}

}  // namespace Creakhall
