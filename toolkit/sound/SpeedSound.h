#pragma once
// A loop that is as loud and as high as something is fast: brushes, wheels, fingers on a belly. Whoever moves
// says so in each frame; it fades when he rests.
//
//   brush_->Rub(fingerInWorld);     // while it rubs
//   brush_->Rest();                 // when it doesn't
#include <optional>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"

namespace Toolkit {

class SpeedSound : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  // Begins to play. The strength is what the volume and the pitch are made of.
  void Follow(float strength);
  // As strong as the square of the way since the last call. The first after a rest is silent.
  void Rub(const engine::Vector3& place);
  void Rest();  // silent at its lowest pitch
  void Stop();  // at once

  engine::Ref<engine::AudioSource> source;  // none: the one on this object
  float volumeFactor = 10, pitchFactor = 15;
  float quietBelow = 0.1f;  // volumes below this count as 0
  float minPitch = 0.75f, maxPitch = 1.25f;
  float changeSpeed = 5;  // a second, of both

 private:
  engine::AudioSource* Source();
  std::optional<engine::Vector3> lastPlace_;
  float targVolume = 0, targPitch = 0.75f;
};

}  // namespace Toolkit
