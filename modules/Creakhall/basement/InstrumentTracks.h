#pragma once
// The values that the monster's parts write and the basement's music reads: a track each. A part only says
// how its track is to sound; the track is told so once a frame.
#include <array>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "toolkit/sound/AudioMarkerData.h"

namespace Creakhall {

enum class InstrumentValueType {
  None,
  Volume,
  MasterPitch,
  FlangeDepth,
  MuffleBass,
  MasterHighpass,
  MasterLowpass
};

class InstrumentTrackObject : public engine::Asset {
 public:
  using Source = engine::Ref<engine::AudioSource>;
  enum class InstrumentType { Instrument, Effect, None };  // with a clip of its own, or only with values
  void Fields(engine::FieldVisitor& f) override;

  void Set(InstrumentValueType type, float value);
  float Get(InstrumentValueType type) const { return values_[static_cast<size_t>(type)].value; }
  void SetClipPitch(float pitch) { clipPitch_ = {pitch, true}; }

  void Prepare(engine::SceneObject& sources);  // for a visit: silent, and all values as they were made
  void Apply(bool musicIsOn);                  // what has changed
  void SetMarkers(engine::Ref<Toolkit::AudioMarkerData> markers);
  void PlayMarkers();
  void Play(float playHead);

  Source audioSource;      // none for those without a clip
  engine::Event<> OnBeat;  // whatever the song

 private:
  struct Value {
    float value = 1;
    bool isDirty = false;
  };
  void RaiseBeat() { OnBeat(); }
  InstrumentType instrumentType = InstrumentType::Instrument;
  engine::Ref<engine::AudioGroup> mixerGroup;
  engine::Ref<Toolkit::AudioMarkerData> audioMarkerData_;
  engine::Listening heard_;
  std::array<Value, 7> values_;
  Value clipPitch_;
};

}  // namespace Creakhall
