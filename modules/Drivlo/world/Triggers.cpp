#include "modules/Drivlo/world/Triggers.h"

#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVCarTriggeredBehaviour::OnTriggerEnter(Collider3D& other) {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (!car || !other.Owner().IsBelow(*car) || Time::Now() - lastEnterTime < pause_) return;
  lastEnterTime = Time::Now();
  doActivate();
}

void QVSpeedBoost::doActivate() {
  Ref<Rigidbody3D> car = QVGameSettings::CarBody();
  if (car->IsKinematic()) return;
  Vector3 velocity = car->Velocity();
  car->SetVelocity(velocity + velocity.Normalized() * boostStrength);
  car->SetAngularVelocity(car->AngularVelocity() * 0.01f);
  QVGameSettings::Play("Sounds/boost", 0.6f);
  StartRoutine(BoostSound());
}
Routine QVSpeedBoost::BoostSound() {
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->startLayerBoost();
  co_await Seconds(2);
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->stopExtraMusicLayer();
}

void QVWingActivator::doActivate() {
  if (Ref<QVFlightControl> wings = QVGameSettings::ActiveCar()->Get<QVFlightControl>())
    wings->activateWings();
}

void QVToneEmitter::doActivate() {
  light_ = 1;
  QVGameSettings::Play("Sounds/tone", 0.7f, pitch);
}
void QVToneEmitter::OnFrame() {
  if (light_ <= 0) return;
  light_ = std::max(light_ - Time::DeltaTime() * 1.5f, 0.0f);
  PropertyBlock look;
  look.SetColor("_Color", Lerp(Color::White(), Color(1.7f, 1.7f, 1.5f), light_));
  Get<MeshRenderer>()->SetPropertyBlock(look);
}

void QVDriveThroughGoal::doActivate() {
  if (Owner().Up().y < 0.7f) return;
  QVGameSettings::Play("Sounds/goal", 0.7f);
  if (Ref<ParticleSystem> confetti = GetBelow<ParticleSystem>()) confetti->Play();
}

void QVDriveNearStartGate::doActivate() {
  if (Owner().Up().y >= 0.7f) StartRoutine(CountDown(), "CountDown");
}
Routine QVDriveNearStartGate::CountDown() {
  for (size_t lamp = 1; lamp <= m_Lamps.size(); ++lamp) {
    bool goes = lamp == m_Lamps.size();
    Light(lamp);
    QVGameSettings::Play("Sounds/tick", 0.9f, goes ? 1.6f : 0.8f);
    if (goes) QVGameSettings::Play("Sounds/goal", 0.6f);
    co_await Seconds(goes ? 2 : delayTime);
  }
  Light(0);
}
void QVDriveNearStartGate::Light(size_t lamps) {
  for (size_t i = 0; i < m_Lamps.size(); ++i) {
    PropertyBlock look;
    look.SetColor("_Color", i < lamps ? Color(1.25f, 1.25f, 1.25f) : Color(0.35f, 0.33f, 0.42f));
    m_Lamps[i]->Get<MeshRenderer>()->SetPropertyBlock(look);
  }
}

void QVRampHelper::OnTriggerExit(Collider3D& other) {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (!car || !other.Owner().IsBelow(*car) || QVGameSettings::CarBody()->IsKinematic()) return;
  QVGameSettings::CarBody()->SetAngularVelocity(QVGameSettings::CarBody()->AngularVelocity() * 0.001f);
}

}  // namespace Drivlo
