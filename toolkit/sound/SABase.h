#pragma once
// What a sound is and how it is played: one or more clips, and the settings of each play.
#include <vector>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"

namespace Toolkit {

inline constexpr float kOwnPitch = -1;  // a play at the pitch that the sound says

class SABase : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  engine::Ref<engine::AudioClip> GetRandomClip();  // none comes again before all have been played
  engine::Ref<engine::AudioClip> GetClipByIndex(int index) const;  // the only one, whatever the index
  float GetPitch() const;
  float GetVolume() const { return RandomVolume ? Random(VolumeRange) : BaseVolume; }

  // Gets the source ready to play it.
  void Configure(engine::AudioSource& source, const engine::Ref<engine::AudioClip>& clip, bool loop,
                 float volume, float pitch) const;

  std::vector<engine::Ref<engine::AudioClip>> Clips;
  int Priority = 128;
  float PitchOffset = 0;
  bool RandomPitch = false;
  engine::Vector2 PitchRange{1, 1};
  float BaseVolume = 1;
  bool RandomVolume = false;
  engine::Vector2 VolumeRange;
  float Pan = 0;
  bool Is3dSound = false;  // heard from where it is, as much as SpatialBlend says
  engine::AudioRollOff VolumeRooloffMode = engine::AudioRollOff::kLogarithmic;
  engine::Vector2 Distance{
      1, 500};  // at its loudest up to the first; plays at a place beyond the second aren't heard
  float SpatialBlend = 1;
  float Spread = 0;
  engine::Ref<engine::AudioGroup> mixerGroup;

 private:
  static float Random(engine::Vector2 range);
  std::vector<engine::Ref<engine::AudioClip>> UnusedClips;
};

class SAEffect : public SABase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Play();
  void Play(const engine::Vector3& position);

  float Delay = 0;            // seconds
  bool DontOverride = false;  // keeps its source until it is over, if there is another one
};

class SALoop : public SABase {
 public:
  void Fields(engine::FieldVisitor& f) override;

  float LoopFallOff = 0.2f;  // seconds that it fades once nobody asks for it any more
  float LoopFallIn = 0.2f;
  bool ContinueFromLastPosition = false;
};

}  // namespace Toolkit
