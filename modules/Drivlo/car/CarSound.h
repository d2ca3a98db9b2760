#pragma once
// The engine climbs through its gears, the wheels, the wind and the ground are heard over it, and the body
// bumps, scrapes and scratches. All of it follows what the wheels and the body report.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Drivlo {

class CarVisuals;

// A loop whose pitch and volume follow a value from its least to its most.
struct SoundLayer {
  engine::Ref<engine::AudioSource> Audio;
  float silent = -1;  // 0 and more: below it the loop stops, and it swells from there to its least
  float min = 0, max = 1, minPitch = 1, maxPitch = 1, minVolume = 0, maxVolume = 1;
  void Fields(engine::FieldVisitor& f);
  void Follow(float value, float silentPitch = 0) const;
};

class CarSound final : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnFrame() override;
  void PlayOneTime(const Clip& clip, const engine::Vector3& position, float volume, float pitch = 1);

  int currentGear = 0;  // -1: it backs up
  float engineRPM = 0, transmissionRPM = 0, skidValue = 0, offroadValue = 0;

 private:
  float ChooseGear();  // says how fast the engine shall turn
  void TurnEngine(float seconds);
  void FollowWheels(float seconds);
  void FollowBody();
  void Bump();
  void Impact();
  void Scratch();

  SoundLayer Engine{{}, -1, 600, 6000, 0.6f, 3.5f, 0.4f, 0.55f};
  SoundLayer EngineExtra{{}, -1, 4000, 5600, 0.8f, 1.5f, 0.1f, 1};
  SoundLayer Transmission{{}, -1, 4000, 12000, 0.5f, 1.6f, 0.1f, 0.8f};
  SoundLayer Velocity{{}, -1, 3, 30, 0.5f, 1, 0, 0.4f};
  SoundLayer Skid{{}, -1, 0.2f, 1, 1, 0.9f, 0, 1};
  SoundLayer Offroad{{}, 0.02f, 1, 10, 0.3f, 1.5f, 0.3f, 0.8f};
  SoundLayer BodyDrag{{}, 0.01f, 2, 20, 0.9f, 1, 0.9f, 1},
      BodyDragOffroad{{}, 0.01f, 2, 20, 0.9f, 1, 0.9f, 1};
  float engineIdleRPM = 600, engineGearDownRPM = 3000, engineGearUpRPM = 5000, engineMaxRPM = 6000;
  int gearCount = 5;
  float transmissionRatio = 13.6f, engineGearUpSpeed = 5, engineGearDownSpeed = 20;
  float carVolume = 1, wheelSpinFactor = 10;

  Clip WheelBumpAudio, BodyScratchAudio;
  std::vector<Clip> BodyImpactClipsSoft, BodyImpactClipsHard;
  float bumpMinForce = 8000, bumpMaxForce = 18000, bumpMinVolume = 0.2f, bumpMaxVolume = 0.6f;
  float impactMin = 6, impactMid = 40, impactMax = 60;
  float scratchMin = 2, scratchRandom = 0.02f, scratchInterval = 0.2f;

  engine::Ref<CarVisuals> m_CarVisuals;
  int m_lastGear = 0;
  float m_engineDamp = 5;
  double m_lastScratchTime = 0;
};

}  // namespace Drivlo
