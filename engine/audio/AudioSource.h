#pragma once
// Plays one clip from where its object is. Sources of inactive objects are silent.
#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioGroup;
class Voice;
struct VoiceSettings;

// How a sound with a place gets quieter between its nearest and its farthest distance.
enum class AudioRollOff : int32_t { kLogarithmic = 0, kLinear = 1 };

class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;   // plays when it is to play on start
  void OnDisable() override;  // stops

  const Ref<AudioClip>& Clip() const { return m_Clip; }
  void SetClip(Ref<AudioClip> clip);  // another clip stops the source
  bool Loop() const { return m_Loop; }
  void SetLoop(bool loop) { m_Loop = loop; }
  float Volume() const { return m_Volume; }
  void SetVolume(float volume) { m_Volume = volume; }  // may be above 1
  float Pitch() const { return m_Pitch; }              // below 0: backwards
  void SetPitch(float pitch) { m_Pitch = pitch; }
  float Pan() const { return m_Pan; }  // -1 left .. 1 right
  void SetPan(float pan) { m_Pan = pan; }
  void SetMute(bool mute) { m_Mute = mute; }  // goes on unheard
  void SetPlayOnStart(bool play) { m_PlayOnStart = play; }
  int Priority() const { return m_Priority; }  // all are heard; kept for those who compare it
  void SetPriority(int priority) { m_Priority = priority; }
  const Ref<AudioGroup>& Group() const { return m_Group; }
  void SetGroup(Ref<AudioGroup> group);

  float SpatialBlend() const { return m_SpatialBlend; }  // 0: no place, 1: heard from where it is
  void SetSpatialBlend(float blend) { m_SpatialBlend = blend; }
  float MinDistance() const { return m_MinDistance; }  // at its loudest up to here
  void SetMinDistance(float distance) { m_MinDistance = distance; }
  float MaxDistance() const { return m_MaxDistance; }  // linear: silent from here on; logarithmic: no quieter
  void SetMaxDistance(float distance) { m_MaxDistance = distance; }
  void SetRollOff(AudioRollOff rollOff) { m_RollOff = rollOff; }
  float Spread() const { return m_Spread; }  // degrees; 0: from one point, 180: from all around
  void SetSpread(float degrees) { m_Spread = degrees; }

  // From the position that was set, or from where it was paused. One that is playing starts again.
  void Play();
  void PlayDelayed(float seconds);
  void PlayScheduled(double audioTime);                                 // exact to the sample, on AudioClock
  void PlayOneShot(const Ref<AudioClip>& clip, float volumeScale = 1);  // beside what is playing
  void Stop();                                                          // back to the start; one-shots too
  void Pause();
  void Resume();
  // Also while it waits for its time, and while a one-shot is heard. False from the frame after the end on.
  bool IsPlaying() const;

  float Time() const;  // seconds into the clip; 0 after a natural end
  void SetTime(float seconds);
  int TimeSamples() const;
  void SetTimeSamples(int samples);

  // For the mixer, once a frame.
  static void UpdateAll();

 private:
  bool Current() const;  // the clip plays, waits or is paused
  void PlayAt(int64_t sample);
  void Begin(int frame, int64_t start);
  void Drop();
  void Join();
  float LoudnessAt(float distance) const;
  VoiceSettings Settings() const;
  std::shared_ptr<Voice> MakeVoice(const AudioClip& clip, int frame, int64_t start, bool loop) const;
  void Update();

  Ref<AudioClip> m_Clip;
  Ref<AudioGroup> m_Group;
  bool m_Loop = false, m_Mute = false, m_PlayOnStart = true;
  float m_Volume = 1, m_Pitch = 1, m_Pan = 0, m_SpatialBlend = 0, m_MinDistance = 1, m_MaxDistance = 500,
        m_Spread = 0;
  AudioRollOff m_RollOff = AudioRollOff::kLinear;
  int m_Priority = 128;

  struct OneShot {
    std::shared_ptr<Voice> voice;
    float volume;
  };
  std::shared_ptr<Voice> voice_;
  std::vector<OneShot> oneShots_;
  int startFrame_ = 0;    // of the next play
  int64_t start_ = 0;     // the sample of the mix that it waits for
  bool pending_ = false;  // its voice is made at the end of this frame
  bool paused_ = false;
};

}  // namespace engine
