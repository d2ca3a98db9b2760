/*
 * Keeps a list of sample positions, each with a flag that says whether play has passed it. The
 * update compares them with the clip's position, sets the flags and raises one event for all that
 * were newly passed. A position lower than the last one means that the clip has begun again, which
 * clears the flags.
 */
#include "toolkit/sound/AudioMarkerData.h"

#include <algorithm>

namespace Toolkit {

void AudioMarkerData::Fields(engine::FieldVisitor& f) {
  f("audioClip", audioClip), f("bpm", bpm), f("markers", markers);
}

void AudioMarkerData::AudioMarkerUpdate(int timeSamples) {
  if (OnMarkerTrigger.Empty()) return;
  if (timeSamples < previousSample_) ResetTriggers();
  previousSample_ = timeSamples;
  bool passed = false;
  // A marker exactly at the position waits for a later update. With markers at 100 and 200, going
  // from 50 to 250 sets both flags but raises the event once.
  for (SampleMarker& marker : markers)
    if (marker.sample < timeSamples && !std::exchange(marker.triggered, true)) passed = true;
  if (passed) OnMarkerTrigger();
}

void AudioMarkerData::SetAudioMarkersToAudioSample(int currentSample) {
  for (SampleMarker& marker : markers) marker.triggered = marker.sample < currentSample;
}

void AudioMarkerData::ResetTriggers() {
  for (SampleMarker& marker : markers) marker.triggered = false;
}

std::vector<SampleMarker> AudioMarkerData::GetMarkersByType(int type) const {
  std::vector<SampleMarker> found;
  // The copies start out untriggered, and changing them leaves the asset as it is.
  for (const SampleMarker& marker : markers)
    if (marker.type == type) found.push_back({marker.sample, marker.type});
  return found;
}

void AudioMarkerData::RemoveMarkersOfType(int type) {
  std::erase_if(markers, [&](const SampleMarker& m) { return m.type == type; });
}

void AudioMarkerData::TrimMarkers(int minSample, int maxSample) {
  // Both bounds are kept.
  std::erase_if(markers, [&](const SampleMarker& m) { return m.sample < minSample || m.sample > maxSample; });
}

void AudioMarkerData::SortMarkersBySample() {
  std::stable_sort(markers.begin(), markers.end(),
                   [](const SampleMarker& a, const SampleMarker& b) { return a.sample < b.sample; });
}

}  // namespace Toolkit
