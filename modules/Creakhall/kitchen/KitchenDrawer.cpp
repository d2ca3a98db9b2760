/*
 * Swings a drawer by touch, and lights the button that belongs to the camera's place. The drawer
 * claims a press that hits its collider and follows that one touch until it ends. A longer hold
 * turns the pivot directly; a tap or a swipe picks a curve, which Tick then plays. The indicator
 * asks its controller anew in each Tick and keeps little state beyond the camera's resting place
 * and the current bob.
 */
#include "modules/Creakhall/kitchen/KitchenDrawer.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- Drawers

void KitchenDrawer::Fields(FieldVisitor& f) {
  f("touchCollider", touchCollider), f("animationPivot", animationPivot), f("openCurve", openCurve);
  f("closeCurve", closeCurve), f("touchDistanceToAngleCurve", touchDistanceToAngleCurve);
  f("soundEffect", soundEffect);
}

void KitchenDrawer::Setup() {
  // The pivot has to stand closed by now, since Turn counts its angles from this rotation and not
  // from the last one.
  closeRotation_ = animationPivot->LocalRotation();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &KitchenDrawer::OnTouch},
                                                     STTouchPriority::CORRIDOR_OBJECT);
}

bool KitchenDrawer::IsInterestedInTouchRay(const Ray& ray) const {
  RaycastHit3D hit;
  return touchCollider->Raycast(ray, 100, hit);
}

Vector3 KitchenDrawer::TouchToPosition(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  // Meets the ray with the plane at the drawer's own z: from z -10 with a direction z of 1, a
  // drawer at 0 is 10 along. A ray parallel to that plane would divide by zero, so its origin has
  // to do.
  return ray.direction.z == 0 ? ray.origin : ray.At((Owner().Position().z - ray.origin.z) / ray.direction.z);
}

void KitchenDrawer::OnTouch(const Toolkit::TouchList& touches) {
  // While one touch is followed no other press is looked at, not even in the call that ends it.
  if (touch_) {
    if (touch_->State == STTouchState::Hold) return OnTouchUpdate(*touch_);
    OnTouchEnd(*touch_);
    touch_ = nullptr;
    return;
  }
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press || !IsInterestedInTouchRay(touch->ToRay()))
      continue;
    touch->Used = true;
    touch_ = touch;
    return OnTouchStart(*touch);
  }
}

void KitchenDrawer::Turn(float degrees) {
  animationPivot->SetLocalRotation(closeRotation_ * Quaternion::AngleAxis(degrees, {0, 0, 1}));
}

void KitchenDrawer::OnTouchUpdate(STTouch& touch) {
  // A touch that may still become a tap turns nothing, so the drawer doesn't jerk before Toggle.
  if (touch.Age() <= STTouch::timeForTap) return;
  Turn(touchDistanceToAngleCurve(TouchToPosition(touch).x - touchStartPosition_.x));
}

void KitchenDrawer::OnTouchEnd(STTouch& touch) {
  if (touch.Tapped() || touch.HorizontallySlided()) Toggle();
}

void KitchenDrawer::Toggle() {
  rotationAnimationTime_ = 0;
  // Has to be chosen before isOpen_ flips.
  animationCurve_ = isOpen_ ? &closeCurve : &openCurve;
  isOpen_ = !isOpen_;
  AudioManager::PlayEffect(soundEffect, Owner().Position());
}

void KitchenDrawer::Tick() {
  if (rotationAnimationTime_ < 0) return;
  rotationAnimationTime_ += Time::DeltaTime();
  Turn((*animationCurve_)(rotationAnimationTime_));
  // Checked after the turn, so the frame that passes the end still moves the pivot; -1 means that
  // no swing runs.
  if (rotationAnimationTime_ > animationCurve_->Duration()) rotationAnimationTime_ = -1;
}

// --- The lights

void KitchenFloorIndicator::Fields(FieldVisitor& f) {
  f("targetController", targetController), f("mainCamera", mainCamera);
  f("selectedFloorMaterial", selectedFloorMaterial), f("unselectedFloorMaterial", unselectedFloorMaterial);
  f("upAndDownCurve", upAndDownCurve);
}

void KitchenFloorIndicator::Setup() {
  for (const Ref<SceneObject>& child : Owner().Children()) {
    // A child's place in the order is the camera ID that lights it in Tick.
    buttons_.push_back(child->GetBelow<Renderer>());
    buttons_.back()->SetSharedMaterial(unselectedFloorMaterial);
  }
  if (mainCamera) originalCameraPosition_ = mainCamera->Owner().LocalPosition();
}

void KitchenFloorIndicator::Tick() {
  if (!targetController->IsActiveAndEnabled()) return;
  const int current = targetController->GetCameraCurrentID();
  const bool rests = current == targetController->GetCameraTargetID();
  // Wrapped before it becomes a float, which gets coarse as time grows. 600 holds whole rounds of
  // both the 0.2 blink and the default 0.6 curve, so the wrap doesn't show.
  const float now = static_cast<float>(std::fmod(Time::Now(), 600.0));
  cameraShakeOffset_ =
      rests ? Lerp(cameraShakeOffset_, 0, Clamp01(Time::DeltaTime() * 10)) : upAndDownCurve(now);
  if (mainCamera)
    mainCamera->Owner().SetLocalPosition(originalCameraPosition_ + Vector3(0, cameraShakeOffset_, 0));
  // On the way it is dark for the first half of each 0.2 seconds: 0.25 leaves 0.05, dark; 0.35
  // leaves 0.15, lit.
  const bool isLit = rests || std::fmod(now, 0.2f) >= 0.1f;
  for (size_t i = 0; i < buttons_.size(); ++i)
    buttons_[i]->SetSharedMaterial(static_cast<int>(i) == current && isLit ? selectedFloorMaterial
                                                                           : unselectedFloorMaterial);
}

}  // namespace Creakhall
