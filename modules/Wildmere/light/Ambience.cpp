#include "modules/Wildmere/light/Ambience.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/plants/TreeController.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Wildmere {

void Ambience::Fields(FieldVisitor& f) {
  f("m_DayOverview", m_DayOverview), f("m_NightOverview", m_NightOverview), f("m_DayZoomview", m_DayZoomview),
      f("m_NightZoomview", m_NightZoomview);
  f("m_Volume", m_Volume), f("m_Music", m_Music);
}

void Ambience::OnStart() {
  for (Ref<AudioSource>* source : {&current_, &other_}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetLoop(true);
    (*source)->SetVolume(0);
  }
  LightController::Instance()->OnLightChanged.Add(this, &Ambience::OnLightChanged);
  NatureController::Instance()->OnViewModeChanged.Add(this, &Ambience::OnViewModeChanged);
  isNight_ = LightController::Instance()->GetDayTime() == DayTime::Night;
  ReadSetting();
}

// Parents may have changed it while the app was away.
void Ambience::OnPause(bool paused) {
  if (!paused && current_) ReadSetting();
}
void Ambience::ReadSetting() {
  const bool plays = Toolkit::IsMusicOn();
  if (plays == playsMusic_) return;
  playsMusic_ = plays;
  if (plays) {
    m_Music->Play();
    return ChangeAmbience();
  }
  for (const Ref<AudioSource>& source : {m_Music, current_, other_}) source->Stop();
  current_->SetClip(nullptr);
}

void Ambience::OnLightChanged(DayTime next) {
  isNight_ = next == DayTime::Night;
  ChangeAmbience();
}
void Ambience::OnViewModeChanged() { ChangeAmbience(); }

// The new loop comes in where the old one was.
void Ambience::ChangeAmbience() {
  const bool isZoomed = NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView;
  const Ref<AudioClip>& clip = isZoomed   ? (isNight_ ? m_NightZoomview : m_DayZoomview)
                               : isNight_ ? m_NightOverview
                                          : m_DayOverview;
  if (!playsMusic_ || !clip || current_->Clip() == clip) return;
  std::swap(current_, other_);
  current_->SetClip(clip);
  current_->SetTime(clip->Length() > 0 ? std::fmod(other_->Time(), clip->Length()) : 0);
  current_->Play();
}

void Ambience::OnFrame() {
  const float step = Time::DeltaTime() * m_Volume;
  current_->SetVolume(MoveTowards(current_->Volume(), m_Volume, step));
  other_->SetVolume(MoveTowards(other_->Volume(), 0, step));
  if (other_->Volume() <= 0 && other_->IsPlaying()) other_->Stop();
  ScatterSounds();
}

void Ambience::ScatterSounds() {
  const bool isZoomed = NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView;
  if ((effectTimer_ -= Time::DeltaTime()) <= 0) {
    effectTimer_ = isZoomed ? Random::Range(5.0f, isNight_ ? 15.0f : 25.0f) : Random::Range(5.0f, 9.0f);
    if (!isZoomed && !isNight_) AudioHub::Play("OverviewEffects");
    if (isZoomed && TreeController::Instance()->GetNumberOfTrees() > 3)
      AudioHub::Play(isNight_ ? "ForestNightEffects" : "ForestDayEffects");
  }
  waterTimer_ -= Time::DeltaTime();
  if (!isZoomed || waterTimer_ > 0) return;
  waterTimer_ = Random::Range(2.0f, 5.0f);
  if (IsNearWater()) AudioHub::Play("WaterEffects");
}

bool Ambience::IsNearWater() const {
  const Vector2 here = OnMap(CameraController::Instance()->MainCamera().Owner().Position());
  int wet = 0;
  for (int i = 0; i < 10; ++i)
    wet += WildmereLib::GetDepth(here + Vector2(Random::Range(-5.0f, 5.0f), Random::Range(-5.0f, 5.0f))) <
           WildmereLib::Map().waterLevel;
  return wet >= 5;
}

}  // namespace Wildmere
