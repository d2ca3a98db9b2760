// How everything flies home, and what becomes of the car meanwhile.
#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/cameras/MainCamera.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/creatures/LivingObject.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/world/SkidMarks.h"

using namespace engine;

namespace Drivlo {

void QVEditor::StartRestore() {
  // Ignored during a flight or while the editor is busy. The busy flag set here also hides the
  // buttons, until DoHomingAnimations clears it at its end.
  if (homingUnderway || buttonInputSystemBusy) return;
  buttonInputSystemBusy = true;
  StartHomingAnimations();
  ClampCar();
  if (Ref<QVFlightControl> wings = QVGameSettings::CarFlight()) wings->StopFlight(false, false);
}

void QVEditor::StartHomingAnimations() {
  homingUnderway = true;
  StartRoutine(DoHomingAnimations());
  if (Ref<SkidMarks> marks = World::FindFirst<SkidMarks>()) marks->FadeOut();
}

// Slow at both ends: 0.25 gives 0.0625, 0.5 gives 0.5 and 0.75 gives 0.9375. The halves meet at
// 0.5, and 1 gives exactly 1.
static float EaseInOut(float t) { return t < 0.5f ? 4 * t * t * t : 1 - 4 * (1 - t) * (1 - t) * (1 - t); }

Routine QVEditor::FlyAllHome() {
  // The share is tested after the objects have moved, so the loop ends only once each has had
  // Fly(1) and stands exactly at home.
  for (float elapsed = 0, share = 0; share < 1; elapsed += Time::DeltaTime()) {
    share = EaseInOut(Clamp01(elapsed / homingTime));
    for (const Ref<QVHoming>& object : homingObjects_)
      if (object) object->Fly(share);
    co_await NextFrame();
  }
}

// On the way into the editor the car is gone; otherwise it waits, and is lifted out of what has come home
// into it.
Routine QVEditor::DoHomingAnimations() {
  // Read once, so that the whole run keeps to one case across all its waits.
  const bool entering = switchingToEditMode;
  Ref<QVCarExternalInputTouch> car = QVGameSettings::CarInputTouch();
  Ref<Rigidbody3D> body = QVGameSettings::CarBody();
  if (!entering) {
    // Counting begins before anything moves, so that whatever flies into the waiting car is
    // noticed.
    car->StartNoticingCollisions();
    body->SetIsKinematic(true);
  }
  QVHoming::IsAnimating = true;
  for (const Ref<QVLivingObject>& creature : livingObjects_)
    if (creature) creature->doDeactivate(entering);
  for (const Ref<QVHoming>& object : homingObjects_)
    if (object) object->Begin();
  EditorModeChanged(true);
  co_await FlyAllHome();
  const int hit = entering ? 0 : car->collisionCount;
  if (hit > 0) {
    mainCam_->ignoreCarY();
    co_await LiftCar();
  }
  // Only now, because LiftCar watches the same count to know when the car is free.
  if (!entering) car->StopNoticingCollisions();
  // Parts come after the whole, which keeps what their bodies are like: they are ready first.
  for (size_t i = homingObjects_.size(); i-- > 0;)
    if (homingObjects_[i]) homingObjects_[i]->AnimationFinished();
  if (!entering)
    for (const Ref<QVLivingObject>& creature : livingObjects_)
      if (creature) creature->doActivate(false);
  QVHoming::IsAnimating = homingUnderway = false;
  // LiftCar has released the body already if it ran; this is for the car that nothing hit.
  if (!entering) body->SetIsKinematic(false);
  if (hit > 0) {
    // Gives the released car a second before the camera takes up its height again. The editor
    // stays busy meanwhile.
    co_await Seconds(1);
    mainCam_->followCarY();
  }
  buttonInputSystemBusy = false;
  mainCam_->CalculatePositionBounds();
  // QVPhysicsDisabling listens to this and, outside editing, starts watching its object until that
  // lies still.
  if (!entering) RestoreObjectsCallback(false);
  switchingToEditMode = false;
}

Routine QVEditor::LiftCar() {
  constexpr float kHighest = 50, kSpeed = 100;
  Play(liftCarSound);
  SceneObject& car = *QVGameSettings::ActiveCar();
  // At 100 units a second a car on the ground is up at the limit of 50 after half a second, so the
  // loop ends even if it never comes free.
  while (QVGameSettings::CarInputTouch()->collisionCount > 0 && car.Position().y < kHighest) {
    car.SetPosition(car.Position() + Vector3(0, Time::DeltaTime() * kSpeed, 0));
    co_await NextFrame();
  }
  QVGameSettings::CarBody()->SetIsKinematic(false);
}

}  // namespace Drivlo
