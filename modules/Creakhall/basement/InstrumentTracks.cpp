/*
 * Collects the values written to a track and hands them on to its audio source and mixer. Prepare
 * comes first: it resets the values and adds a silent, looping source if the track has a clip of
 * its own. Set and SetClipPitch then only note what is wanted, until Apply passes it on. Play and
 * PlayMarkers keep the markers in step with the source, and these raise OnBeat.
 */
#include "modules/Creakhall/basement/InstrumentTracks.h"

#include <cmath>

using namespace engine;

namespace Creakhall {

void InstrumentTrackObject::Fields(FieldVisitor& f) {
  f("instrumentType", instrumentType), f("mixerGroup", mixerGroup);
}

void InstrumentTrackObject::Set(InstrumentValueType type, float value) {
  if (type == InstrumentValueType::None) return;
  Value& mine = values_[static_cast<size_t>(type)];
  // Keeps an earlier mark: 1 to 0.5 and back to 1 before the next Apply still sends the 1.
  mine.isDirty |= mine.value != value;
  mine.value = value;
}

void InstrumentTrackObject::Prepare(SceneObject& sources) {
  values_.fill({});
  for (InstrumentValueType atRest : {InstrumentValueType::FlangeDepth, InstrumentValueType::MasterHighpass})
    values_[static_cast<size_t>(atRest)].value = 0;
  clipPitch_ = {};
  audioSource = nullptr;
  if (instrumentType != InstrumentType::Instrument) return;
  audioSource = sources.Add<AudioSource>();
  audioSource->SetPlayOnStart(false);
  audioSource->SetLoop(true);
  audioSource->SetVolume(0);
  audioSource->SetGroup(mixerGroup);
  values_[static_cast<size_t>(InstrumentValueType::Volume)] = {0, true};
}

// Without music the loops run on unheard: all that dances follows them.
void InstrumentTrackObject::Apply(bool musicIsOn) {
  static constexpr struct {
    InstrumentValueType type;
    const char* parameter;
    float scale;
  } kParameters[] = {{InstrumentValueType::MasterPitch, "MasterPitch", 1},
                     {InstrumentValueType::MasterHighpass, "MasterHighpass", 22000},
                     {InstrumentValueType::MasterLowpass, "MasterLowpassAdvanced", 22000},
                     {InstrumentValueType::FlangeDepth, "FlangeDepth", 1},
                     {InstrumentValueType::MuffleBass, "MuffleBass", 22000}};
  if (audioSource) audioSource->SetVolume(musicIsOn ? Get(InstrumentValueType::Volume) : 0);
  if (!mixerGroup) return;
  for (const auto& one : kParameters) {
    Value& mine = values_[static_cast<size_t>(one.type)];
    // Clears the mark as it reads it, so a value is sent once per change; a MasterLowpass of 0.5
    // goes out as 11000.
    if (std::exchange(mine.isDirty, false))
      mixerGroup->Mixer()->SetFloat(one.parameter, mine.value * one.scale);
  }
  if (audioSource && std::exchange(clipPitch_.isDirty, false)) audioSource->SetPitch(clipPitch_.value);
}

void InstrumentTrackObject::SetMarkers(Ref<Toolkit::AudioMarkerData> markers) {
  // Ends the old listening first, or the replaced markers would go on raising this track's beat.
  heard_.End();
  audioMarkerData_ = std::move(markers);
  if (audioMarkerData_) heard_.To(audioMarkerData_->OnMarkerTrigger, this, &InstrumentTrackObject::RaiseBeat);
}

void InstrumentTrackObject::PlayMarkers() {
  if (audioMarkerData_ && audioSource->IsPlaying())
    audioMarkerData_->AudioMarkerUpdate(audioSource->TimeSamples());
}

void InstrumentTrackObject::Play(float playHead) {
  if (!audioSource || !audioSource->Clip()) return;
  audioSource->Play();
  // A play head beyond the clip wraps round: 70 seconds in a clip of 32 start at 6.
  audioSource->SetTime(std::fmod(playHead, audioSource->Clip()->Length()));
  if (audioMarkerData_) audioMarkerData_->SetAudioMarkersToAudioSample(audioSource->TimeSamples());
}

}  // namespace Creakhall
