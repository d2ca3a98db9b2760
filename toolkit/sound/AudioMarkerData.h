#pragma once
// Marks places in a clip, such as the beats of a tune, and tells when play has passed them.
#include <span>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace Toolkit {

struct SampleMarker {
  int sample = 0;
  int type = 1;
  bool triggered = false;  // passed since the clip began
  void Fields(engine::FieldVisitor& f) { f("sample", sample), f("type", type); }
};

class AudioMarkerData : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  // Where the clip is now; every frame. Raises the event once, however many were passed.
  void AudioMarkerUpdate(int timeSamples);
  void SetAudioMarkersToAudioSample(int currentSample);  // after a jump: those before it count as passed
  void ResetTriggers();

  std::vector<SampleMarker> GetMarkersByType(int type) const;
  void AddMarker(int sample, int type) { markers.push_back({sample, type}); }
  void RemoveMarkersOfType(int type);
  void TrimMarkers(int minSample, int maxSample);
  void SortMarkersBySample();

  engine::Ref<engine::AudioClip> audioClip;
  float bpm = 120;
  std::vector<SampleMarker> markers;
  engine::Event<> OnMarkerTrigger;

 private:
  int previousSample_ = 0;
};

}  // namespace Toolkit
