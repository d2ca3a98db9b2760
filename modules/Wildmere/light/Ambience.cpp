/*
 * Plays a background loop that fits the time of day and the view, and scatters single effects over
 * it. Light changes and view changes both end in UpdateAmbience, which picks one of four loops,
 * and ChangeAmbience starts it on the second of two sources. OnFrame then fades between the two
 * and runs the effect timers. The sources swap roles at each change, so currentSource is the one
 * that gets louder.
 */
#include "modules/Wildmere/light/Ambience.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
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
  playMusic = Toolkit::IsMusicOn();
  started = true;
  for (Ref<AudioSource>* source : {&currentSource, &otherSource}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetLoop(true);
  }
  fadeSpeed = zoomFadeSpeed;
  LightController::Instance()->OnLightChanged.Add(this, &Ambience::OnLightChanged);
  OnLightChanged(LightController::Instance()->GetTimeOfCurrentLightSet());
}

// Dusk and dawn still sound like day.
void Ambience::OnLightChanged(DayTime dayTime) {
  // With the music off, isNight isn't kept up to date; OnPause calls this again when the music
  // comes back.
  if (!playMusic) return;
  isNight = dayTime == DayTime::Night;
  fadeSpeed = timeFadeSpeed;
  UpdateAmbience();
}

void Ambience::ViewChanged(bool toOverview) {
  constexpr int kForest = 3;
  isZoomview = !toOverview;
  fadeSpeed = zoomFadeSpeed;
  // Trees are counted on the way into the zoom view, and it takes at least four. Those planted
  // later matter from the next time on.
  if (isZoomview) playForestSounds = TreeController::Instance()->GetNumberOfTrees() > kForest;
  // The view is noted above even without music, so that the right loop starts once it is switched
  // on.
  if (playMusic) UpdateAmbience();
}

void Ambience::UpdateAmbience() {
  if (isZoomview)
    ChangeAmbience(isNight ? AmbienceType::NIGHT_ZOOMVIEW : AmbienceType::DAY_ZOOMVIEW);
  else
    ChangeAmbience(isNight ? AmbienceType::NIGHT_OVERVIEW : AmbienceType::DAY_OVERVIEW);
}

const Ambience::Clip& Ambience::ClipOf(AmbienceType type) const {
  // Indexed by the number of the type, so the order must follow the enum. The first place is null
  // and must not be asked for.
  const Clip* clips[] = {nullptr, &dayOverview, &nightOverview, &dayZoomview, &nightZoomview};
  return *clips[static_cast<size_t>(type)];
}

// The new loop comes in where the old one is.
void Ambience::ChangeAmbience(AmbienceType changeTo) {
  if (changeTo == currentAmbience) return;
  // If a change is undone halfway through a fade, the source that was fading out is still playing
  // its clip. It becomes the current one and gets louder again from the volume it has.
  std::swap(currentSource, otherSource);
  const Clip& clip = ClipOf(changeTo);
  if (currentSource->Clip() != clip) currentSource->SetClip(clip);
  if (!currentSource->Enabled() || !currentSource->IsPlaying()) {
    currentSource->SetEnabled(true);
    const float length = clip->Length();
    // An old loop at 70 seconds starts a new one of 60 seconds at 10.
    currentSource->SetTime(length > 0 ? std::fmod(otherSource->Time(), length) : 0);
    currentSource->Play();
  }
  currentAmbience = changeTo;
}

void Ambience::CrossFade(float seconds) {
  if (!otherSource->Enabled()) return;
  // The two volumes add up to 1. With a fadeSpeed of 0.5 a full fade takes two seconds.
  const float volume = Clamp01(currentSource->Volume() + seconds * fadeSpeed);
  currentSource->SetVolume(volume);
  otherSource->SetVolume(1 - volume);
  if (volume < 1) return;
  otherSource->Stop();
  // A disabled other source marks the fade as done and ends CrossFade early from then on.
  otherSource->SetEnabled(false);
}

static void PlayEffect(const Ref<Toolkit::SAEffect>& effect) {
  Toolkit::VezaraVeved::Instance()->PlayEffect(effect);
}

void Ambience::PlayForestSound(float longestPause) {
  if (generalEffectTimer > 0) return;
  // The timer starts anew even where there are too few trees to be heard.
  generalEffectTimer = Random::Range(5.0f, longestPause);
  if (playForestSounds) PlayEffect(isNight ? zoomviewForestNightEffects : zoomviewForestDayEffects);
}

void Ambience::OnFrame() {
  const float seconds = Time::DeltaTime();
  CrossFade(seconds);
  const bool playWaterSounds = IsWaterAround();
  generalEffectTimer -= seconds;
  if (currentAmbience == AmbienceType::DAY_OVERVIEW) {
    if (generalEffectTimer > 0) return;
    generalEffectTimer = Random::Range(5.0f, 9.0f);
    return PlayEffect(overviewEffects);
  }
  if (!isZoomview) return;
  if (currentAmbience == AmbienceType::NIGHT_ZOOMVIEW) PlayForestSound(15);
  if (currentAmbience == AmbienceType::DAY_ZOOMVIEW) PlayForestSound(25);
  waterEffectTimer -= seconds;
  // Without water the timer runs on below 0, so the first sound comes as soon as water is near.
  if (waterEffectTimer > 0 || !playWaterSounds) return;
  PlayEffect(zoomviewWaterEffects);
  waterEffectTimer = Random::Range(2.0f, 5.0f);
}

// Half of the places around the camera are wet.
bool Ambience::IsWaterAround() const {
  const NatureController& nature = *NatureController::Instance();
  if (nature.ViewMode != NatureViewMode::ZoomView) return false;
  const Vector2 here = OnMap(CameraController::Instance()->MainCamera().Owner().Position());
  int wet = 0;
  // Up to ten random places in a square of 10 by 10 units, drawn anew at each call; the loop ends
  // early at the fifth wet one.
  for (int i = 0; i < 10 && wet < 5; ++i) {
    const Vector2 offset(Random::Range(-5.0f, 5.0f), Random::Range(-5.0f, 5.0f));
    wet += WildmereLib::GetDepth(here + offset) < nature.WaterLevel;
  }
  return wet >= 5;
}

// Parents may have switched it while the app was away.
void Ambience::OnPause(bool paused) {
  // Before OnStart there are no sources to stop or start.
  if (paused || !started || playMusic == Toolkit::IsMusicOn()) return;
  playMusic = !playMusic;
  if (playMusic) return OnLightChanged(LightController::Instance()->GetTimeOfCurrentLightSet());
  for (const Ref<AudioSource>& source : {currentSource, otherSource}) {
    source->Stop();
    source->SetEnabled(true);
    source->SetClip(nullptr);
  }
  // Otherwise ChangeAmbience would take the old loop for the current one and not start it again.
  currentAmbience = AmbienceType::NONE;
}

}  // namespace Wildmere
