#pragma once
// Counts the beats of the playing music; a beat button pulses with them.
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace Jiggum {

class MusicBeats : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void SetAudioSource(engine::Ref<engine::AudioSource> source) { m_AudioSource = std::move(source); }
  void Reset(float delay);    // silence for so many seconds, and then the song from its beginning
  engine::Event<int> OnBeat;  // its number in its loop
  // The music has come to this sample of a clip of so many. At most one beat is announced each time.
  void Advance(int sample, int samples);

 private:
  engine::Ref<engine::AudioSource> m_AudioSource;
  int m_LoopsInSong = 4, m_BeatsInLoop = 8;
  engine::Routine Restart(float delay);
  int currentBeat_ = 0, time_ = 0;  // the next beat, and where the loop is
};

class BeatButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnBeat(int currentBeat);
  engine::Ref<MusicBeats> m_MusicBeats;
  engine::Curve m_BeatScaleCurve{"0:0 0.25:0.08 1:0"};
  float m_BeatLength = 0.5f;  // seconds
  float timer_ = 100;
  engine::Vector3 size_;
};

}  // namespace Jiggum
