#include "modules/Creakhall/kitchen/KitchenDrawer.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/house/STTouchPriority.h"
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
  _closeRotation = animationPivot->LocalRotation();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &KitchenDrawer::OnTouch},
                                                     STTouchPriority::CORRIDOR_OBJECT);
}

bool KitchenDrawer::IsInterestedInTouchRay(const Ray& ray) const {
  RaycastHit3D hit;
  return touchCollider->Raycast(ray, 100, hit);
}

Vector3 KitchenDrawer::TouchToPosition(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  return ray.direction.z == 0 ? ray.origin : ray.At((Owner().Position().z - ray.origin.z) / ray.direction.z);
}

void KitchenDrawer::OnTouch(const Toolkit::TouchList& touches) {
  if (_touch) {
    if (_touch->State == STTouchState::Hold) return OnTouchUpdate(*_touch);
    OnTouchEnd(*_touch);
    _touch = nullptr;
    return;
  }
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press || !IsInterestedInTouchRay(touch->ToRay()))
      continue;
    touch->Used = true;
    _touch = touch;
    return OnTouchStart(*touch);
  }
}

void KitchenDrawer::Turn(float degrees) {
  animationPivot->SetLocalRotation(_closeRotation * Quaternion::AngleAxis(degrees, {0, 0, 1}));
}

void KitchenDrawer::OnTouchUpdate(STTouch& touch) {
  if (touch.Age() <= STTouch::timeForTap) return;
  Turn(touchDistanceToAngleCurve(TouchToPosition(touch).x - _touchStartPosition.x));
}

void KitchenDrawer::OnTouchEnd(STTouch& touch) {
  if (touch.Tapped() || touch.HorizontallySlided()) Toggle();
}

void KitchenDrawer::Toggle() {
  _rotationAnimationTime = 0;
  _animationCurve = _isOpen ? &closeCurve : &openCurve;
  _isOpen = !_isOpen;
  AudioManager::PlayEffect(soundEffect, Owner().Position());
}

void KitchenDrawer::Tick() {
  if (_rotationAnimationTime < 0) return;
  _rotationAnimationTime += Time::DeltaTime();
  Turn((*_animationCurve)(_rotationAnimationTime));
  if (_rotationAnimationTime > _animationCurve->Duration()) _rotationAnimationTime = -1;
}

// --- The lights

void KitchenFloorIndicator::Fields(FieldVisitor& f) {
  f("targetController", targetController), f("mainCamera", mainCamera);
  f("selectedFloorMaterial", selectedFloorMaterial), f("unselectedFloorMaterial", unselectedFloorMaterial);
  f("upAndDownCurve", upAndDownCurve);
}

void KitchenFloorIndicator::Setup() {
  for (const Ref<SceneObject>& child : Owner().Children()) {
    _buttons.push_back(child->GetBelow<Renderer>());
    _buttons.back()->SetSharedMaterial(unselectedFloorMaterial);
  }
  if (mainCamera) _originalCameraPosition = mainCamera->Owner().LocalPosition();
}

void KitchenFloorIndicator::Tick() {
  if (!targetController->IsActiveAndEnabled()) return;
  const int current = targetController->GetCameraCurrentID();
  const bool rests = current == targetController->GetCameraTargetID();
  const float now = static_cast<float>(std::fmod(Time::Now(), 600.0));
  _cameraShakeOffset =
      rests ? Lerp(_cameraShakeOffset, 0, Clamp01(Time::DeltaTime() * 10)) : upAndDownCurve(now);
  if (mainCamera)
    mainCamera->Owner().SetLocalPosition(_originalCameraPosition + Vector3(0, _cameraShakeOffset, 0));
  const bool isLit = rests || std::fmod(now, 0.2f) >= 0.1f;
  for (size_t i = 0; i < _buttons.size(); ++i)
    _buttons[i]->SetSharedMaterial(static_cast<int>(i) == current && isLit ? selectedFloorMaterial
                                                                           : unselectedFloorMaterial);
}

}  // namespace Creakhall
