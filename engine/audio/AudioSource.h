#pragma once
// Plays one clip from where its object is. Sources of inactive objects are silent.
#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioGroup;
struct Voice;

class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;   // plays when it is to play on start
  void OnDisable() override;

  const Ref<AudioClip>& Clip() const { return m_Clip; }
  void SetClip(Ref<AudioClip> clip);
  bool Loop() const { return m_Loop; }
  void SetLoop(bool loop);
  float Volume() const { return m_Volume; }
  void SetVolume(float volume);
  float Pitch() const { return m_Pitch; }          // below 0: backwards
  void SetPitch(float pitch);
  float Pan() const { return m_Pan; }              // -1 left .. 1 right
  void SetPan(float pan);
  float SpatialBlend() const { return m_SpatialBlend; }  // 0: no place, 1: heard from where it is
  void SetSpatialBlend(float blend);
  float MinDistance() const { return m_MinDistance; }
  void SetMinDistance(float distance);
  float MaxDistance() const { return m_MaxDistance; }    // silent from here on (linear roll-off)
  void SetMaxDistance(float distance);
  bool Mute() const { return m_Mute; }
  void SetMute(bool mute);
  bool PlayOnStart() const { return m_PlayOnStart; }
  void SetPlayOnStart(bool play) { m_PlayOnStart = play; }
  int Priority() const { return m_Priority; }
  void SetPriority(int priority) { m_Priority = priority; }
  const Ref<AudioGroup>& Group() const { return m_Group; }
  void SetGroup(Ref<AudioGroup> group);

  void Play();                                     // from the current position, or from the start when it had ended
  void PlayDelayed(float seconds);
  void PlayScheduled(double audioTime);            // exact to the sample, on AudioClock
  void PlayOneShot(const Ref<AudioClip>& clip, float volumeScale = 1);  // beside what is playing
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const;                          // false from the frame after a sound that doesn't loop has ended

  float Time() const;                              // seconds into the clip; 0 after a natural end
  void SetTime(float seconds);
  int TimeSamples() const;
  void SetTimeSamples(int samples);

 private:
  Ref<AudioClip> m_Clip;
  Ref<AudioGroup> m_Group;
  bool m_Loop = false, m_Mute = false, m_PlayOnStart = true;
  float m_Volume = 1, m_Pitch = 1, m_Pan = 0, m_SpatialBlend = 0, m_MinDistance = 1, m_MaxDistance = 500;
  int m_Priority = 128;
  std::shared_ptr<Voice> voice_;
};

// Where sounds with a place are heard from; the enabled one counts.
class AudioListener : public Component {
 public:
  static float Volume();                           // of everything, 0..1
  static void SetVolume(float volume);
  static bool Paused();
  static void SetPaused(bool paused);
};

}  // namespace engine
