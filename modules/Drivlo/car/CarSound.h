#pragma once
// The engine sings higher the faster it turns; tyres hiss and raise dust where they slide.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Drivlo {

class CarSound final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  engine::Ref<engine::AudioSource> EngineAudio, SkidAudio;
  engine::Ref<engine::ParticleSystem> m_Dust;
  float engineAudioIdlePitch = 0.8f, engineAudioMaxPitch = 2.2f, engineAudioIdleVolume = 0.1f, engineAudioMaxVolume = 0.22f;
  float engineRPM_ = 0, skidValue = 0;  // shares of the most
};

}  // namespace Drivlo
