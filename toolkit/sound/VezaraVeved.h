#pragma once
// VezaraVeved is a toy's sound player. Effects take turns on a few sources; a loop goes on as long as
// somebody asks for it in every frame, with the source that he got before:
//   m_Hum = VezaraVeved::Instance()->PlayLoop(humming, m_Hum);
#include <vector>

#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/SASource.h"

namespace Toolkit {

class VezaraVeved : public SingleBehaviour<VezaraVeved, SinglePolicy::kHolderClears> {
 public:
  using Source = engine::Ref<SASource>;
  using Effect = engine::Ref<SAEffect>;
  using Loop = engine::Ref<SALoop>;
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

  // The source that plays it; none without a sound. A delay of 0 is the effect's own.
  Source PlayEffect(const Effect& effect, float volume = 1, float pitch = kOwnPitch, float delay = 0);
  Source PlayEffectSetPan(const Effect& effect, float volume, float pan, float pitch = kOwnPitch,
                          float delay = 0);
  // Heard from where `place` is on the screen, also while it moves.
  Source PlayEffectSetTrackingTransform(const Effect& effect, const Place& place, float volume = 1,
                                        float pitch = kOwnPitch, float delay = 0);
  // Not when it is too far away from the listener.
  void PlayEffect(const Effect& effect, const Vector3& position);
  // All of its clips, one after the other.
  Source PlaySequence(const Effect& effect, float volume = 1, float pitch = kOwnPitch);

  // None when no source is free.
  Source PlayLoop(const Loop& loop, const Source& currentSource);
  Source PlayLoop(const Loop& loop, const Source& currentSource, const Vector3& position);
  Source PlayLoop(const Loop& loop, const Source& currentSource, float volumeMultiplier, float pitch);
  Source PlayLoop(const Loop& loop, const Source& currentSource, const Vector3& position,
                  float volumeMultiplier, float pitch);
  Source PlayLoop(const Loop& loop, const Source& currentSource, const Place& place, float volumeMultiplier,
                  float pitch);

  // Of effects and sequences; loops end by themselves.
  void StopEffectByPlayId(int PlayID);
  void FadeOutEffectByPlayId(int PlayID, float duration);
  void SetVolumeByPlayId(int PlayID, float volume);
  bool IsEffectPlaying(int PlayID) const { return TimeForEffect(PlayID) >= 0; }
  float TimeForEffect(int PlayID) const;  // seconds into the clip; -1 when it isn't playing
  void StopAllEffects();
  void StopSource(const Source& source);

  void SetListener(const Place& place) { listener = place; }
  int FreeLoopSources() const { return static_cast<int>(loopSrcPool.size()); }

  // From -0.4 at the left edge of the screen to 0.4 at the right one.
  static float GetPan(float screenX);
  static float GetPan(const Vector3& position, const engine::Camera& camera);
  // 1 on the screen, and less beside it: 0 from a screen's width on.
  static float GetVolume(const Vector3& position, const engine::Camera& camera);

  int EffectSrcCount = 10, LoopSrcCount = 5;
  engine::Ref<engine::AudioGroup> mixerGroup;  // of sounds that name none
  engine::Ref<engine::Camera> mainCamera;      // none: the scene's

 protected:
  bool loopsFollowVolume_ = false;  // a loop with a given volume is exactly that loud, without fading

 private:
  friend class SASource;
  Source MakeSource(const char* name);
  SASource* GetSrc();
  int getPlayID();
  bool TooFar(const SABase& sound, const Vector3& position) const;
  void Begin(SASource& source, const SAEffect& effect);
  void Configure(SASource& source, const SABase& sound, const engine::Ref<engine::AudioClip>& clip, bool loop,
                 float volume, float pitch) const;
  void PlayAt(const Effect& effect, const Vector3& position);
  engine::Routine PlayAfter(Effect effect, Vector3 position);
  engine::Routine Sequence(Source source, Effect effect, float volume, float pitch);
  Source KeepLoop(const Loop& loop, const Source& currentSource);
  void ReturnLoopSource(SASource& source);
  template <class F>
  void EachEffect(int PlayID, const F& f) const;

  std::vector<Source> effectSrcPool, loopSrcPool;  // all; those that are free
  size_t effectSrcPoolI = 0;
  int playIDCount = 0;
  Place listener;
};

// Where loops are exactly as loud as their caller says.
class SimmerlySoundPlayer : public VezaraVeved {
 public:
  SimmerlySoundPlayer() {
    LoopSrcCount = 10;
    loopsFollowVolume_ = true;
  }
};

}  // namespace Toolkit
