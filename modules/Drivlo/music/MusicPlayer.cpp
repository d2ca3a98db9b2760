/*
 * Plays loops back to back by scheduling each one on the audio clock shortly before the last one
 * ends. OnFrame asks PlayNext for the next loop when it is due, then updates the low pass and the
 * volume of the extra layer. nextEventTime is where the coming loop starts and loopStart_ where
 * the latest one was set to start, which StartLayer uses to join in step.
 */
#include "modules/Drivlo/music/MusicPlayer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Editor.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Drivlo {

static constexpr float kOpen = 22000, kMuffled = 1000;  // Hz

void MusicPlayer8bars::Fields(FieldVisitor& f) {
  f("m_MainTheme", mainTheme), f("m_IntroLoop", introLoop), f("m_RandomLoops", randomLoops),
      f("m_AsExtra", asExtra);
  f("m_FlightMusic", flightMusic), f("m_BoostMusic", boostMusic), f("m_Continuations", continuations);
  f("m_MusicVolume", musicVolume), f("m_ExtraLayerVolume", extraLayerVolume);
}

void MusicPlayer8bars::CleanStaticObjects() {
  if (Instance) Destroy(&Instance->Owner());
  Instance = nullptr;
}

void MusicPlayer8bars::OnCreate() {
  Instance = this;
  World::KeepForever(Owner());
  sources_ = Owner().GetAll<AudioSource>();
  MusicSettingCheck();
}
void MusicPlayer8bars::OnPause(bool paused) {
  if (!paused) MusicSettingCheck();
}

void MusicPlayer8bars::MusicSettingCheck() {
  bool on = Toolkit::IsMusicOn();
  // Only a change counts. Switching on moves nextEventTime just ahead of now, as the old one may
  // be long past.
  if (on == std::exchange(musicIsActive, on)) return;
  nextEventTime = AudioClock::Now() + 0.3;
  if (on) return;
  for (const Ref<AudioSource>& source : sources_) source->Stop();
  asExtra->Stop();
}

// --- Which comes next

MusicPlayer8bars::Clip MusicPlayer8bars::getAvailableLoop() {
  if (availableLoops.empty()) {
    availableLoops = randomLoops;
    // Leaving out the last loop avoids hearing it twice across a refill; a single loop has to
    // stay, or nothing would be left to draw.
    if (availableLoops.size() > 1) std::erase(availableLoops, lastSelectedLoop);
  }
  ++mainThemeCounter;
  return playing_ = introModeIsActive ? introLoop : NextInWorld();
}

// The counter starts at 10, so a world opens with the theme; it then counts 1 to 4 for other loops
// and at 5 the theme is due again. Every fourth time the intro takes its place, and as the counter
// isn't reset then, the theme follows directly.
MusicPlayer8bars::Clip MusicPlayer8bars::NextInWorld() {
  if (mainThemeCounter < mainThemeInterval && !availableLoops.empty()) {
    // playing_ still holds the loop before this one, because it is assigned after the return.
    for (const Continuation& one : continuations)
      if (one.after == playing_) return one.next;
    auto drawn = availableLoops.begin() + Random::Range(0, static_cast<int>(availableLoops.size()));
    lastSelectedLoop = *drawn;
    availableLoops.erase(drawn);
    return lastSelectedLoop;
  }
  if (++introCounter < introInterval) return mainThemeCounter = 0, mainTheme;
  introCounter = 0;
  return introLoop;
}

void MusicPlayer8bars::PlayNext() {
  Clip clip = getAvailableLoop();
  // The source that is still sounding moves back, so setting the new clip doesn't touch it.
  std::rotate(sources_.begin(), sources_.begin() + 1, sources_.end());
  sources_[0]->SetClip(clip);
  sources_[0]->SetVolume(musicVolume);
  sources_[0]->PlayScheduled(nextEventTime);
  loopStart_ = nextEventTime;
  nextEventTime += clip->Length();
}

void MusicPlayer8bars::OnFrame() {
  if (!musicIsActive) return;
  if (AudioClock::Now() + 0.25 > nextEventTime) PlayNext();
  Muffle();
  FadeLayer();
}

// --- Over and under the loops

void MusicPlayer8bars::Muffle() {
  muffled_ = MoveTowards(muffled_, QVEditor::isEditing ? 1 : 0, Time::DeltaTime() / 0.5f);
  Ref<AudioLowPass> filter = Get<AudioLowPass>();
  filter->SetEnabled(muffled_ > 0);
  // The cutoff moves by ratio, not by difference: halfway it is about 4690 Hz.
  filter->SetCutoff(kOpen * std::pow(kMuffled / kOpen, muffled_));
}

// In step with the loop.
void MusicPlayer8bars::StartLayer(const Clip& clip) {
  if (!musicIsActive) return;
  layerIsOn_ = true;
  if (asExtra->IsPlaying() && asExtra->Clip() == clip) return;
  asExtra->SetClip(clip);
  asExtra->SetVolume(0);
  // The loop may be scheduled up to a quarter second ahead, so the difference can be negative.
  asExtra->SetTime(static_cast<float>(std::max(AudioClock::Now() - loopStart_, 0.0)));
  asExtra->Play();
}
void MusicPlayer8bars::FadeLayer() {
  asExtra->SetVolume(
      MoveTowards(asExtra->Volume(), layerIsOn_ ? extraLayerVolume : 0, Time::DeltaTime() * 0.4f));
  if (!layerIsOn_ && asExtra->Volume() <= 0 && asExtra->IsPlaying()) asExtra->Stop();
}

}  // namespace Drivlo
