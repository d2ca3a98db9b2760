/*
 * Declares the ambience component, which is driven from two sides: changes of light and view pick
 * the loop, while OnFrame does the fading and the timed effects. Both sides meet in
 * currentAmbience_ and the pair of sources.
 */
#pragma once
// What the land sounds like, by day and by night, from above and from the ground.
#include <array>

#include "modules/Wildmere/light/LightController.h"
#include "toolkit/sound/SABase.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Wildmere {

// ClipOf uses these values as indices, so a new one needs its clip at the same place there.
enum class AmbienceType { NONE, DAY_OVERVIEW, NIGHT_OVERVIEW, DAY_ZOOMVIEW, NIGHT_ZOOMVIEW };

class Ambience final : public Toolkit::SingleBehaviour<Ambience> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void ViewChanged(bool toOverview);
  void OnLightChanged(DayTime dayTime);

 private:
  using Clip = engine::Ref<engine::AudioClip>;
  using Effect = engine::Ref<Toolkit::SAEffect>;
  const Clip& ClipOf(AmbienceType type) const;
  void UpdateAmbience();
  void ChangeAmbience(AmbienceType changeTo);
  void CrossFade(float seconds);
  void PlayForestSound(float longestPause);
  bool IsWaterAround() const;
  engine::Ref<engine::AudioSource> currentSource_, otherSource_;
  Clip dayOverview, nightOverview, dayZoomview, nightZoomview;
  Effect overviewEffects, zoomviewForestDayEffects, zoomviewForestNightEffects, zoomviewWaterEffects;
  // Volume per second; fadeSpeed_ holds whichever of the other two belongs to the latest change.
  float zoomFadeSpeed = 1, timeFadeSpeed = 1, fadeSpeed_ = 1;
  AmbienceType currentAmbience_ = AmbienceType::NONE;
  bool isNight_ = false, isZoomview_ = false, playForestSounds_ = false, playMusic_ = false, started_ = false;
  // Seconds until the next effect. The overview and the forest share the general timer.
  float generalEffectTimer_ = 0, waterEffectTimer_ = 0;
};

}  // namespace Wildmere
