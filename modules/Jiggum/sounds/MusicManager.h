#pragma once
// The music of the world: another one in the sky and below the ground, and on each side. Somebody on a dance
// jelly brings their own; radios may hush it.
#include "engine/audio/AudioSource.h"
#include "modules/Jiggum/game/Master.h"

namespace Jiggum {

// What is heard on one side of the world, by how high the view is. One that is missing leaves the music as it
// is.
struct RealmMusic {
  engine::Ref<engine::AudioClip> SpaceMusic, SkyMusic, NormalMusic, UndergroundMusic, DanceMusic;
  float SpaceMusicLowerBound = 60, SkyMusicLowerBound = 14, NormalMusicLowerBound = -4;
  void Fields(engine::FieldVisitor& f);
  const engine::Ref<engine::AudioClip>& At(float height) const;
};

class MusicManager : public SingleMasterBehaviour<MusicManager> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnPause(bool paused) override;

  void LoadForRealm(bool inside);     // the old music has to be silent by then
  void StartFadeOut(float duration);  // after it the music begins again, unless a cover hides the world
  void ShouldPlayDanceMusic() { shouldPlayDanceMusic_ = true; }  // while somebody dances, in every frame

  static constexpr float TimeBetweenBeats = 60 / 117.0f;         // of the dance
  bool IsOnBeat() const { return isOnBeat_ || !musicEnabled_; }  // one has begun in this frame
  float TimeSinceLastBeat() const;
  float CurrentSourceVolume() const { return source_->Volume(); }
  void SetCurrentSourceVolume(float volume);  // from now on, at most its own volume
  float Volume() const { return m_Volume; }

 private:
  bool IsFading() const { return fadeStartTime_ >= 0; }
  void Select();
  void PlayClip(const engine::Ref<engine::AudioClip>& clip, bool keepPosition);
  void Crossfade();
  void FadeOut();
  void UpdateBeat();
  void StopAll();

  RealmMusic m_Outside, m_Inside;
  engine::Ref<engine::AudioSource> source_, fadeFrom_;
  float m_Volume = 0.5f, m_CrossfadeTime = 1, volume_ = 0;
  bool inside_ = false, musicEnabled_ = false, shouldPlayDanceMusic_ = false, isOnBeat_ = false;
  double fadeStartTime_ = -1, lastBeatTime_ = 0;
  float fadeOutDuration_ = -1, fadeOutSourceStartVolume_ = 0, fadeOutFadeFromStartVolume_ = 0;
  int numberOfBeats_ = 0;
};

}  // namespace Jiggum
