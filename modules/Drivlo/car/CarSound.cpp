#include "modules/Drivlo/car/CarSound.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void CarSound::Fields(FieldVisitor& f) {
  f("m_EngineAudio", EngineAudio), f("m_SkidAudio", SkidAudio), f("m_Dust", m_Dust);
  f("m_EngineAudioIdlePitch", engineAudioIdlePitch), f("m_EngineAudioMaxPitch", engineAudioMaxPitch);
  f("m_EngineAudioIdleVolume", engineAudioIdleVolume), f("m_EngineAudioMaxVolume", engineAudioMaxVolume);
}

void CarSound::OnFrame() {
  Ref<CarController> car = Get<CarController>();
  float seconds = Time::DeltaTime(),
        sideways = std::abs(Dot(Get<Rigidbody3D>()->Velocity(), Owner().Right()));
  float works =
      std::max(std::abs(car->Speed()) / 34, std::abs(car->motorInput) / CarController::kFullMotor * 0.5f);
  engineRPM_ += (Clamp01(works) - engineRPM_) * Clamp01(seconds * 5);
  skidValue += ((car->IsGrounded() ? Clamp01((sideways - 3) / 9) : 0) - skidValue) * Clamp01(seconds * 12);
  EngineAudio->SetPitch(Lerp(engineAudioIdlePitch, engineAudioMaxPitch, engineRPM_));
  EngineAudio->SetVolume(Lerp(engineAudioIdleVolume, engineAudioMaxVolume, engineRPM_));
  SkidAudio->SetVolume(Get<CarTracks>()->HasColoredTyres() ? 0 : skidValue * 0.25f);
  m_Dust->emission.rateOverTime = skidValue * 40;
}

// Only what meets it head on: its wheels touch the ground all the time.
void CarSound::OnContactBegin(const Contact3D& contact) {
  constexpr float kMin = 6, kMid = 16, kMax = 40;
  float impact = 0;
  for (int i = 0; i < contact.count; ++i)
    impact = std::max(impact, std::abs(Dot(contact.points[i].normal, contact.relativeVelocity)));
  if (impact < kMin || Time::Now() - lastImpact_ < 0.15) return;
  lastImpact_ = Time::Now();
  float share = Clamp01((impact - kMin) / (kMax - kMin));
  QVGameSettings::Play(impact > kMid ? "Sounds/knock_hard" : "Sounds/knock_soft", Lerp(0.35f, 0.8f, share),
                       Random::Range(0.55f, 0.7f));
}

}  // namespace Drivlo
