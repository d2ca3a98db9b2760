#pragma once
// The engine sings higher the faster it turns; tyres hiss and raise dust where they slide; the body bumps
// into things.
#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Drivlo {

class CarSound final : public engine::Component, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;

 private:
  engine::Ref<engine::AudioSource> EngineAudio, SkidAudio;
  engine::Ref<engine::ParticleSystem> m_Dust;
  float engineAudioIdlePitch = 0.8f, engineAudioMaxPitch = 2.2f, engineAudioIdleVolume = 0.1f,
        engineAudioMaxVolume = 0.22f;
  float engineRPM_ = 0, skidValue = 0;  // shares of the most
  double lastImpact_ = 0;
};

}  // namespace Drivlo
