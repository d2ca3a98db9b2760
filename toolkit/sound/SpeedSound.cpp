/*
 * Makes a looping sound louder and higher the stronger a movement is. Follow and Rub only set
 * targets and start the source if needed; OnFrame glides towards them. The targets hold until the
 * next call, so Rest is needed when the movement ends.
 */
#include "toolkit/sound/SpeedSound.h"

#include <algorithm>

#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

void SpeedSound::Fields(FieldVisitor& f) {
  f("source", source), f("volumeFactor", volumeFactor), f("pitchFactor", pitchFactor);
  f("quietBelow", quietBelow), f("minPitch", minPitch), f("maxPitch", maxPitch),
      f("changeSpeed", changeSpeed);
}

AudioSource* SpeedSound::Source() {
  if (!source) source = Get<AudioSource>();
  return source.Get();
}

void SpeedSound::Follow(float strength) {
  targVolume = std::min(strength * volumeFactor, 1.f);
  if (targVolume < quietBelow) targVolume = 0;
  targPitch = Clamp(strength * pitchFactor, minPitch, maxPitch);
  AudioSource* sound = Source();
  if (!sound || sound->IsPlaying()) return;
  sound->SetLoop(true);
  // Begins silent and at the lowest pitch, so that it swells instead of cutting in.
  sound->SetVolume(0);
  sound->SetPitch(minPitch);
  sound->Play();
}

void SpeedSound::Rub(const Vector3& place) {
  // The first touch counts as no movement. The length is squared and taken per call: a step of 0.2
  // gives 0.04, one of 0.4 gives 0.16.
  Follow((place - lastPlace_.value_or(place)).SqrLength());
  lastPlace_ = place;
}

void SpeedSound::Rest() {
  targVolume = 0;
  targPitch = minPitch;
  // Otherwise the next rub would count the way from the old place as one big step.
  lastPlace_.reset();
}

void SpeedSound::Stop() {
  Rest();
  if (AudioSource* sound = Source()) sound->Stop();
}

void SpeedSound::OnFrame() {
  AudioSource* sound = Source();
  if (!sound || !sound->IsPlaying()) return;
  float most = changeSpeed * Time::DeltaTime();
  sound->SetVolume(MoveTowards(sound->Volume(), targVolume, most));
  sound->SetPitch(MoveTowards(sound->Pitch(), targPitch, most));
}

}  // namespace Toolkit
