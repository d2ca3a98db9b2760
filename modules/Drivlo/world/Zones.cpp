#include "modules/Drivlo/world/Zones.h"

#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "toolkit/utils/HSBColor.h"

using namespace engine;

namespace Drivlo {

// --- In and out

bool QVTriggerTrigger::IsCounted(const Collider3D& other) const {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  return car && other.Owner().IsBelow(*car) && Counts(other);
}
void QVTriggerTrigger::OnTriggerEnter(Collider3D& other) {
  if (!IsCounted(other)) return;
  if (++numColliders == 1) doActivate();
  DidEnter(numColliders);
}
void QVTriggerTrigger::OnTriggerExit(Collider3D& other) {
  if (!IsCounted(other) || numColliders == 0) return;
  if (--numColliders == 0) doDeactivate();
}

// --- Paint

void QVCarPainter::Fields(FieldVisitor& f) {
  f("m_Color", color), f("m_DoColorCycling", doColorCycling), f("m_ColorCyclingTime", colorCyclingTime);
  f("m_SprayParticles", sprayParticles), f("m_Rollers", m_Rollers);
}
void QVCarPainter::OnStart() { ShowColor(); }

void QVCarPainter::doActivate() {
  isActive = true;
  sprayParticles->Play();
  QVGameSettings::Play("Sounds/spray", 0.6f);
}
void QVCarPainter::doDeactivate() {
  isActive = false;
  sprayParticles->Stop();
}

void QVCarPainter::ShowColor() {
  sprayParticles->main.startColor = color;
  for (const Ref<SceneObject>& roller : m_Rollers) roller->Get<Renderer>()->OwnMaterial().SetMainColor(color);
}

void QVCarPainter::OnFrame() {
  if (!isActive) return;
  if (doColorCycling) {
    Toolkit::HSBColor next = Toolkit::HSBColor::FromColor(color);
    next.h = Repeat(next.h + Time::DeltaTime() / colorCyclingTime, 1);
    color = next.ToColor();
  }
  ShowColor();
  for (const Ref<SceneObject>& roller : m_Rollers) roller->Rotate({0, 500 * Time::DeltaTime(), 0});
  Vector3 place = Owner().Position();
  RaycastHit3D below =
      Physics3D::Raycast({{place.x, 7, place.z}, {0, -1, 0}}, 10, {kDefaultQueryLayers, false});
  if (below && below.collider->Owner().IsBelow(*QVGameSettings::ActiveCar()))
    QVGameSettings::CarTracks()->PaintBody(color);
}

bool QVColorPool::Counts(const Collider3D& collider) const {
  const std::vector<Ref<SceneObject>>& wheels = QVGameSettings::ActiveCar()->Get<CarController>()->Wheels;
  return std::find(wheels.begin(), wheels.end(), &collider.Owner()) != wheels.end();
}
void QVColorPool::DidEnter(int count) {
  if (count == 1) QVGameSettings::CarTracks()->Splash(color);
  if (count == 2) QVGameSettings::CarTracks()->setSkidmarkColor(color);
}
void QVColorPool::doDeactivate() { QVGameSettings::CarTracks()->carExitsPool(); }

// --- Lift

void QVElevate::Fields(FieldVisitor& f) {
  f("m_ElevatorRigidbody", elevatorRigidbody), f("m_Piston", m_Piston),
      f("m_ElevationHeight", elevationHeight);
}
void QVElevate::doActivate() {
  isActive = true;
  falls_ = 0;
  QVGameSettings::Play("Sounds/lift", 0.5f, 0.6f);
}

// With all its wheels.
bool QVElevate::CarStandsOnIt() const {
  Vector3 from = QVGameSettings::ActiveCar()->Position() - Owner().Position();
  return std::abs(Dot(from, Owner().Forward())) < 2.4f && std::abs(Dot(from, Owner().Right())) < 2;
}

// Up at an even speed; down like a stone.
void QVElevate::OnStep() {
  constexpr float kClimb = 3, kGravity = 9.81f;
  float seconds = Time::DeltaTime(), before = height_;
  if (QVEditor::isEditing) isActive = false;
  falls_ = isActive ? 0 : falls_ + kGravity * seconds;
  if (!isActive)
    height_ = std::max(height_ - falls_ * seconds, 0.0f);
  else if (CarStandsOnIt())
    height_ = std::min(height_ + kClimb * seconds, elevationHeight);
  if (height_ == before) return;
  if (height_ == 0) QVGameSettings::Play("Sounds/drop", 0.6f, 0.7f);
  elevatorRigidbody->Get<Rigidbody3D>()->MovePosition(Owner().Position() + Vector3(0, height_, 0));
  m_Piston->SetLocalScale({1, std::max(height_, 0.01f), 1});
}

// --- Ground that does something

void QVSkidArea::doActivate() {
  QVGameSettings::ActiveCar()->Get<CarController>()->gripLeft = skidGrip;
  QVGameSettings::Play("Sounds/ice", 0.5f);
}
void QVSkidArea::doDeactivate() { QVGameSettings::ActiveCar()->Get<CarController>()->gripLeft = 1; }

// The car's own wheels hold on to it; everything else is dragged.
void QVConveyorBelt::OnTriggerStay(Collider3D& other) {
  Rigidbody3D* body = other.AttachedBody();
  if (!body || body->IsKinematic()) return;
  Vector3 way = Owner().Right();
  if (Ref<CarController> car = body->Get<CarController>()) return car->StandOnMoving(way * speed);
  float missing = speed - Dot(body->Velocity(), way);
  if (missing > 0)
    body->AddForce(way * std::min(missing, 40 * Time::DeltaTime()), ForceMode3D::kVelocityChange);
}

// Arrows run along it, and are small at its ends.
void QVConveyorBelt::OnFrame() {
  moved_ = Repeat(moved_ + speed * 0.4f * Time::DeltaTime(), length);
  for (size_t i = 0; i < m_Arrows.size(); ++i) {
    float at = Repeat(moved_ + length * static_cast<float>(i) / static_cast<float>(m_Arrows.size()), length);
    m_Arrows[i]->SetLocalPosition({at - length / 2, m_Arrows[i]->LocalPosition().y, 0});
    m_Arrows[i]->SetLocalScale(std::max(0.01f, Clamp01(std::min(at, length - at) / 1.2f)));
  }
}

void QVCloudLift::Go(float height) {
  StopAllRoutines();
  StartRoutine(Move(height));
}
Routine QVCloudLift::Move(float height) {
  constexpr float kSeconds = 0.3f;
  Vector3 from = Owner().Position(), to = basePosition + Vector3(0, height, 0);
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::DeltaTime();
    Owner().SetPosition(Lerp(from, to, elapsed / kSeconds));
  }
}

}  // namespace Drivlo
