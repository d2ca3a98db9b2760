#pragma once
// Sounds that play by themselves.
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"

namespace Drivlo {

// Two clips in turn, without a gap.
class PlayScheduled final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  float bpm = 96;
  int numBeatsPerSegment = 16;
  std::vector<engine::Ref<engine::AudioClip>> clips;
  float volume_ = 1;
  engine::Ref<engine::AudioSource> audioSources_[2];
  double nextEventTime_ = 0;
  int flip_ = 0;
  bool running_ = false;
};

// When anything comes into its trigger.
class QVSimpleSoundPlayer final : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void OnStart() override;
  void OnTriggerEnter(engine::Collider3D& other) override;

 private:
  engine::Ref<engine::AudioSource> source_;
};

}  // namespace Drivlo
