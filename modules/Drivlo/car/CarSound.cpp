#include "modules/Drivlo/car/CarSound.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Drivlo/car/CarController.h"

using namespace engine;

namespace Drivlo {

void CarSound::Fields(FieldVisitor& f) {
  f("m_EngineAudio", EngineAudio), f("m_SkidAudio", SkidAudio), f("m_Dust", m_Dust);
  f("m_EngineAudioIdlePitch", engineAudioIdlePitch), f("m_EngineAudioMaxPitch", engineAudioMaxPitch);
  f("m_EngineAudioIdleVolume", engineAudioIdleVolume), f("m_EngineAudioMaxVolume", engineAudioMaxVolume);
}

void CarSound::OnFrame() {
  Ref<CarController> car = Get<CarController>();
  float seconds = Time::DeltaTime(), sideways = std::abs(Dot(Get<Rigidbody3D>()->Velocity(), Owner().Right()));
  float works = std::max(std::abs(car->Speed()) / 34, std::abs(car->motorInput) / CarController::kFullMotor * 0.5f);
  engineRPM_ += (Clamp01(works) - engineRPM_) * Clamp01(seconds * 5);
  skidValue += ((car->IsGrounded() ? Clamp01((sideways - 3) / 9) : 0) - skidValue) * Clamp01(seconds * 12);
  EngineAudio->SetPitch(Lerp(engineAudioIdlePitch, engineAudioMaxPitch, engineRPM_));
  EngineAudio->SetVolume(Lerp(engineAudioIdleVolume, engineAudioMaxVolume, engineRPM_));
  SkidAudio->SetVolume(skidValue * 0.25f);
  m_Dust->emission.rateOverTime = skidValue * 40;
}

}  // namespace Drivlo
