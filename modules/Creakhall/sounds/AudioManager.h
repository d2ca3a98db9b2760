#pragma once
// How the house sounds: effects and loops are heard from where they are on the screen. While a room loads no
// effect begins, and loops fade with the picture.
#include <limits>

#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class AudioManager {
 public:
  using Effect = engine::Ref<Toolkit::SAEffect>;
  using Loop = engine::Ref<Toolkit::SALoop>;
  using Source = engine::Ref<Toolkit::SASource>;
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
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
  static bool IsLoadingScene();

  static inline float levelLoadingVolume = 1;  // of all loops

 private:
  static float PanOf(const STTouch* touch) {
    return touch ? Toolkit::VezaraVeved::GetPan(touch->Position.x) : 0;
  }
  static float PanOf(const Vector3& position);
};

}  // namespace Creakhall
