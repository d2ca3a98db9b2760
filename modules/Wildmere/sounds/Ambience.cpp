/*
 * Crossfades looping background sound between two audio sources and adds single effects at random
 * intervals. OnLightChanged and ViewChanged record the light and the view, UpdateAmbience turns
 * both into an AmbienceType, and ChangeAmbience swaps the sources, so that currentSource_ is the
 * one coming in. OnFrame then moves the volumes and counts down the effect timers. The sources
 * exist from OnStart on, so it has to run before the ambience can change.
 */
#include "modules/Wildmere/sounds/Ambience.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/plants/TreeController.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Wildmere {

void Ambience::Fields(FieldVisitor& f) {
  f("zoomFadeSpeed", zoomFadeSpeed), f("timeFadeSpeed", timeFadeSpeed);
  f("dayOverview", dayOverview), f("nightOverview", nightOverview), f("dayZoomview", dayZoomview),
      f("nightZoomview", nightZoomview);
  f("overviewEffects", overviewEffects), f("zoomviewForestDayEffects", zoomviewForestDayEffects),
      f("zoomviewForestNightEffects", zoomviewForestNightEffects),
      f("zoomviewWaterEffects", zoomviewWaterEffects);
}

void Ambience::OnStart() {
  playMusic_ = Toolkit::IsMusicOn();
  started_ = true;
  for (Ref<AudioSource>* source : {&currentSource_, &otherSource_}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetLoop(true);
  }
  fadeSpeed_ = zoomFadeSpeed;
  LightController::Instance()->OnLightChanged.Add(this, &Ambience::OnLightChanged);
  // Called by hand so that the first loop starts now instead of at the next change of light.
  OnLightChanged(LightController::Instance()->GetTimeOfCurrentLightSet());
}

// Dusk and dawn still sound like day.
void Ambience::OnLightChanged(DayTime dayTime) {
  // With the music off even isNight_ stays as it was; OnPause makes up for that when the music
  // comes back.
  if (!playMusic_) return;
  isNight_ = dayTime == DayTime::Night;
  fadeSpeed_ = timeFadeSpeed;
  UpdateAmbience();
}

void Ambience::ViewChanged(bool toOverview) {
  constexpr int kForest = 3;
  isZoomview_ = !toOverview;
  fadeSpeed_ = zoomFadeSpeed;
  // Decided on the way into the zoom view and kept until the next time: 4 trees make a forest, 3
  // do not.
  if (isZoomview_) playForestSounds_ = TreeController::Instance()->GetNumberOfTrees() > kForest;
  if (playMusic_) UpdateAmbience();
}

void Ambience::UpdateAmbience() {
  if (isZoomview_)
    ChangeAmbience(isNight_ ? AmbienceType::NIGHT_ZOOMVIEW : AmbienceType::DAY_ZOOMVIEW);
  else
    ChangeAmbience(isNight_ ? AmbienceType::NIGHT_OVERVIEW : AmbienceType::DAY_OVERVIEW);
}

const Ambience::Clip& Ambience::ClipOf(AmbienceType type) const {
  // In the order of AmbienceType. NONE has no clip, so it must not be passed in here.
  const Clip* clips[] = {nullptr, &dayOverview, &nightOverview, &dayZoomview, &nightZoomview};
  return *clips[static_cast<size_t>(type)];
}

// The new loop comes in where the old one is.
void Ambience::ChangeAmbience(AmbienceType changeTo) {
  // Without this the swap would fade out the very loop that is wanted.
  if (changeTo == currentAmbience_) return;
  std::swap(currentSource_, otherSource_);
  const Clip& clip = ClipOf(changeTo);
  if (currentSource_->Clip() != clip) currentSource_->SetClip(clip);
  // A source that still plays from an unfinished fade is left running and does not start over.
  if (!currentSource_->Enabled() || !currentSource_->IsPlaying()) {
    currentSource_->SetEnabled(true);
    const float length = clip->Length();
    // If the old loop is at 70 s and the new one is 30 s long, it starts at 10 s. The test for
    // length keeps fmod from dividing by zero.
    currentSource_->SetTime(length > 0 ? std::fmod(otherSource_->Time(), length) : 0);
    currentSource_->Play();
  }
  currentAmbience_ = changeTo;
}

void Ambience::CrossFade(float seconds) {
  // An enabled otherSource_ means that a fade is under way.
  if (!otherSource_->Enabled()) return;
  // The two volumes add up to 1: at speed 1, a frame of 0.02 s takes 0.4 to 0.42 and the other
  // source to 0.58.
  const float volume = Clamp01(currentSource_->Volume() + seconds * fadeSpeed_);
  currentSource_->SetVolume(volume);
  otherSource_->SetVolume(1 - volume);
  if (volume < 1) return;
  otherSource_->Stop();
  otherSource_->SetEnabled(false);
}

static void PlayEffect(const Ref<Toolkit::SAEffect>& effect) {
  Toolkit::VezaraVeved::Instance()->PlayEffect(effect);
}

void Ambience::PlayForestSound(float longestPause) {
  if (generalEffectTimer_ > 0) return;
  // Drawn even when there are too few trees to be heard, so the timer keeps its rhythm.
  generalEffectTimer_ = Random::Range(5.0f, longestPause);
  if (playForestSounds_) PlayEffect(isNight_ ? zoomviewForestNightEffects : zoomviewForestDayEffects);
}

void Ambience::OnFrame() {
  const float seconds = Time::DeltaTime();
  CrossFade(seconds);
  const bool playWaterSounds = IsWaterAround();
  generalEffectTimer_ -= seconds;
  if (currentAmbience_ == AmbienceType::DAY_OVERVIEW) {
    if (generalEffectTimer_ > 0) return;
    generalEffectTimer_ = Random::Range(5.0f, 9.0f);
    return PlayEffect(overviewEffects);
  }
  // The overview at night ends here: it has a loop but no effects.
  if (!isZoomview_) return;
  if (currentAmbience_ == AmbienceType::NIGHT_ZOOMVIEW) PlayForestSound(15);
  if (currentAmbience_ == AmbienceType::DAY_ZOOMVIEW) PlayForestSound(25);
  waterEffectTimer_ -= seconds;
  // On dry land the timer stays run out, so the first frame with water around is heard at once.
  if (waterEffectTimer_ > 0 || !playWaterSounds) return;
  PlayEffect(zoomviewWaterEffects);
  waterEffectTimer_ = Random::Range(2.0f, 5.0f);
}

// Half of the places around the camera are wet.
bool Ambience::IsWaterAround() const {
  const NatureController& nature = *NatureController::Instance();
  if (nature.ViewMode != NatureViewMode::ZoomView) return false;
  const Vector2 here = OnMap(CameraController::Instance()->MainCamera().Owner().Position());
  int wet = 0;
  // Up to ten random spots in a square of 10 by 10, stopping at the fifth wet one. At a shore the
  // answer may differ from frame to frame.
  for (int i = 0; i < 10 && wet < 5; ++i) {
    const Vector2 offset(Random::Range(-5.0f, 5.0f), Random::Range(-5.0f, 5.0f));
    wet += WildmereLib::GetDepth(here + offset) < nature.WaterLevel;
  }
  return wet >= 5;
}

// Parents may have switched it while the app was away.
void Ambience::OnPause(bool paused) {
  // Before OnStart there are no sources to stop, and it reads the setting itself.
  if (paused || !started_ || playMusic_ == Toolkit::IsMusicOn()) return;
  playMusic_ = !playMusic_;
  if (playMusic_) return OnLightChanged(LightController::Instance()->GetTimeOfCurrentLightSet());
  for (const Ref<AudioSource>& source : {currentSource_, otherSource_}) {
    source->Stop();
    source->SetEnabled(true);
    source->SetClip(nullptr);
  }
  // NONE equals no wanted ambience, so the next ChangeAmbience starts a loop even if light and
  // view are the same as before.
  currentAmbience_ = AmbienceType::NONE;
}

}  // namespace Wildmere
