#pragma once
// Effects and loops that are heard from where they are on the screen: at a finger, or at a place in the
// world. Toys that pan everything play through this, the others through VezaraVeved itself.
//
//   AudioManager::PlayEffect(splash, touch);
//   hum_ = AudioManager::PlayLoop(humming, hum_, Owner().Position());   // every frame, as long as it lasts
#include <limits>

#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/visit/Visit.h"

namespace Toolkit {

class AudioManager {
 public:
  using Effect = engine::Ref<SAEffect>;
  using Loop = engine::Ref<SALoop>;
  using Source = engine::Ref<SASource>;
  using Vector3 = engine::Vector3;
  static constexpr float kOwnVolume = -1, kOwnPitch = std::numeric_limits<float>::lowest();

  // A volume of 0 or less: the effect's own, which then counts twice. What has no sound gives no source.
  static Source PlayEffect(const Effect& effect, float pan = 0, float volume = kOwnVolume,
                           float pitch = Toolkit::kOwnPitch);
  static Source PlayEffect(const Effect& effect, const STTouch* touch, float volume = kOwnVolume,
                           float pitch = Toolkit::kOwnPitch) {
    return PlayEffect(effect, PanOf(touch), volume, pitch);
  }
  static Source PlayEffect(const Effect& effect, const Vector3& position, float volume = kOwnVolume,
                           float pitch = Toolkit::kOwnPitch) {
    return PlayEffect(effect, PanOf(position), volume, pitch);
  }
  // Every frame, with the source that the call before gave.
  static Source PlayLoop(const Loop& loop, const Source& source, float pan = 0, float volumeMultiplier = 1,
                         float pitch = kOwnPitch);
  static Source PlayLoop(const Loop& loop, const Source& source, const STTouch* touch,
                         float volumeMultiplier = 1, float pitch = kOwnPitch) {
    return PlayLoop(loop, source, PanOf(touch), volumeMultiplier, pitch);
  }
  static Source PlayLoop(const Loop& loop, const Source& source, const Vector3& position,
                         float volumeMultiplier = 1, float pitch = kOwnPitch) {
    return PlayLoop(loop, source, PanOf(position), volumeMultiplier, pitch);
  }

  // How loud somebody hears a place who looks through this camera: silent a screen's width beside the
  // picture.
  static float GetVolume(const Vector3& position, const engine::Camera& camera);

  // While this says yes no effect begins; loops fade with the picture.
  static inline PerVisit<engine::Delegate<bool()>> isLoadingScene;
  static inline PerVisit<float> levelLoadingVolume{1};  // of all loops

 private:
  static float PanOf(const STTouch* touch) { return touch ? VezaraVeved::GetPan(touch->Position.x) : 0; }
  static float PanOf(const Vector3& position);
};

}  // namespace Toolkit
