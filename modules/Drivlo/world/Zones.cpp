/*
 * Runs a lift and a conveyor belt, gives the car wings and changes its grip. For the lift,
 * doActivate and doDeactivate set a flag, OnStep turns it into a height and moves the platform,
 * and OnLateFrame reads the height back while homing moves it. The skid area remembers the grip at
 * the start and swaps it on the way in and out. The belt needs no activation and acts on whatever
 * stays in its trigger.
 */
#include "modules/Drivlo/world/Zones.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

// --- Lift

void QVElevate::Fields(FieldVisitor& f) {
  f("m_ElevatorRigidbody", elevatorRigidbody), f("m_Piston", m_Piston),
      f("m_ElevationHeight", elevationHeight);
}
void QVElevate::doActivate(bool) {
  isActive_ = true;
  falls_ = 0;
  QVGameSettings::Play("Sounds/lift", 0.5f, 0.6f);
}

// With all its wheels.
bool QVElevate::CarStandsOnIt() const {
  Vector3 from = QVGameSettings::ActiveCar()->Position() - Owner().Position();
  // Measured along the lift's own axes, so it also holds for a turned lift. Height plays no part.
  return std::abs(Dot(from, Owner().Forward())) < 2.4f && std::abs(Dot(from, Owner().Right())) < 2;
}

// Up at an even speed; down like a stone.
void QVElevate::OnStep() {
  constexpr float kClimb = 3, kGravity = 9.81f;
  float seconds = Time::DeltaTime(), before = height_;
  if (QVEditor::isEditing) isActive_ = false;
  if (QVHoming::IsAnimating) return;
  // The speed of the fall, which is back at 0 while the lift is active, so a drop starts from
  // rest. In a first step of 0.02 seconds it becomes 0.196, and the platform sinks by 0.004.
  falls_ = isActive_ ? 0 : falls_ + kGravity * seconds;
  // An active lift without the car fully on it keeps its height. With the car, the default 15 take
  // 5 seconds at 3 a second.
  if (!isActive_)
    height_ = std::max(height_ - falls_ * seconds, 0.0f);
  else if (CarStandsOnIt())
    height_ = std::min(height_ + kClimb * seconds, elevationHeight);
  // Also keeps the drop sound from repeating: a platform at rest on the ground ends here, so the
  // sound comes only in the step that reaches 0.
  if (height_ == before) return;
  if (height_ == 0) QVGameSettings::Play("Sounds/drop", 0.6f, 0.7f);
  // The body is given a place in the world, so the owner's position is added; the other branch
  // sets one relative to the parent.
  if (Ref<Rigidbody3D> body = elevatorRigidbody->Get<Rigidbody3D>())
    body->MovePosition(Owner().Position() + Vector3(0, height_, 0));
  else  // while the world is built
    elevatorRigidbody->SetLocalPosition({0, height_, 0});
  // Never quite 0, as a scale of 0 has no inverse.
  m_Piston->SetLocalScale({1, std::max(height_, 0.01f), 1});
}

// On its way home the platform moves by itself.
void QVElevate::OnLateFrame() {
  if (!QVHoming::IsAnimating) return;
  // Lets OnStep carry on from where the animation left the platform.
  height_ = std::max(elevatorRigidbody->Position().y - Owner().Position().y, 0.0f);
  m_Piston->SetLocalScale({1, std::max(height_, 0.01f), 1});
}

// --- Ground that does something

void QVWingActivator::doActivate(bool) {
  if (Ref<QVFlightControl> wings = QVGameSettings::CarFlight()) wings->activateWings();
}

static Ref<CarController> Car() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  return car ? car->Get<CarController>() : Ref<CarController>();
}
void QVSkidArea::OnStart() {
  // Read once, so leaving the area brings back this value even if the grip was changed elsewhere
  // in the meantime. Without a car at the start it stays at 1.
  if (Ref<CarController> car = Car()) skidOriginalGrip_ = car->gripLeft;
}
void QVSkidArea::doActivate(bool) { Car()->gripLeft = skidGrip; }
void QVSkidArea::doDeactivate(bool) { Car()->gripLeft = skidOriginalGrip_; }

// The car's own wheels hold on to it; everything else is dragged.
void QVConveyorBelt::OnTriggerStay(Collider3D& other) {
  Rigidbody3D* body = other.AttachedBody();
  if (!body || body->IsKinematic()) return;
  Vector3 way = Owner().Right();
  // Returns at once, so the car doesn't get the push below as well.
  if (Ref<CarController> car = body->Get<CarController>()) return car->StandOnMoving(way * speed);
  // Only the speed along the belt counts. At a speed of 14, a crate doing 10 lacks 4 and gains at
  // most 0.8 in a step of 0.02 seconds; one that is faster isn't slowed down.
  float missing = speed - Dot(body->Velocity(), way);
  if (missing > 0)
    body->AddForce(way * std::min(missing, 40 * Time::DeltaTime()), ForceMode3D::kVelocityChange);
}

// Arrows run along it, and are small at its ends.
void QVConveyorBelt::OnFrame() {
  moved_ = Repeat(moved_ + speed * 0.4f * Time::DeltaTime(), length);
  for (size_t i = 0; i < m_Arrows.size(); ++i) {
    // Spreads the arrows evenly and wraps them round: four on a length of 12 are 3 apart.
    float at = Repeat(moved_ + length * static_cast<float>(i) / static_cast<float>(m_Arrows.size()), length);
    m_Arrows[i]->SetLocalPosition({at - length / 2, m_Arrows[i]->LocalPosition().y, 0});
    // Full size from 1.2 off either end, half at 0.6. This hides the jump from the far end back to
    // the start.
    m_Arrows[i]->SetLocalScale(std::max(0.01f, Clamp01(std::min(at, length - at) / 1.2f)));
  }
}

}  // namespace Drivlo
