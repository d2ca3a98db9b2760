/*
 * Strings music loops together on the audio clock. OnFrame notices that the current loop is about
 * to end, PlayNext asks getAvailableLoop for a clip and schedules it on the next source for the
 * very moment the last one stops. A separate source, asExtra, carries the layer on top, and its
 * two fades talk through shared flags. A low-pass filter is swept down for the editor and up again
 * afterwards. While musicIsActive is false, no loop, layer or sweep is started.
 */
#include "modules/Drivlo/sounds/MusicPlayer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/Toy.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

void MusicPlayer8bars::Fields(FieldVisitor& f) {
  f("m_MainTheme", mainTheme), f("m_IntroLoop", introLoop), f("m_RandomLoops", randomLoops),
      f("m_AsExtra", asExtra);
  f("m_FlightMusic", flightMusic), f("m_BoostMusic", boostMusic), f("m_RepairMusic", repairMusic),
      f("m_Continuations", continuations);
  f("m_MusicVolume", musicVolume), f("m_ExtraLayerVolume", extraLayerVolume);
}

Ref<MusicPlayer8bars> MusicPlayer8bars::Make() {
  Ref<SceneObject> prefab = Toolkit::Visit::Load<SceneObject>("music/MusicEngine8Bars.template");
  if (!prefab) return {};
  Ref<SceneObject> made = Instantiate(&*prefab);
  made->SetName("MusicEngine8Bars");
  return made->Get<MusicPlayer8bars>();
}

void MusicPlayer8bars::OnStart() {
  Owner().SetParent(nullptr);
  Toolkit::Visit::Keep(Owner());
  availableLoops_.clear();
  // Collected before the check below, which may have to stop them.
  sources_ = Owner().GetAll<AudioSource>();
  MusicSettingCheck();
}
void MusicPlayer8bars::OnEnable() {
  heard_.To(QVSystemSettings::MusicSettingChangeCallback, this, &MusicPlayer8bars::MusicSettingCheck);
}
void MusicPlayer8bars::OnDisable() {
  heard_.End();
  for (const Ref<AudioSource>& source : sources_) source->Stop();
}

void MusicPlayer8bars::MusicSettingCheck() {
  const bool on = Toolkit::IsMusicOn();
  // exchange stores the new setting and returns the old one, so the rest runs only on a change.
  if (on == std::exchange(*musicIsActive, on)) return;
  // While the music was off this time fell into the past; the first loop now starts a second from
  // now.
  nextEventTime_ = AudioClock::Now() + 1;
  if (on) return;
  for (const Ref<AudioSource>& source : sources_) source->Stop();
  asExtra->Stop();
  fadingIn_ = fadingOut_ = extraLayerIsUsed_ = false;
}

// --- Which comes next

MusicPlayer8bars::Clip MusicPlayer8bars::getAvailableLoop() {
  if (availableLoops_.empty()) {
    availableLoops_ = randomLoops;
    // Leaves out the loop drawn last, so it can't come twice in a row across a refill. A single
    // loop stays, or the list would be empty.
    if (availableLoops_.size() > 1) std::erase(availableLoops_, lastSelectedLoop_);
  }
  // Counts in the intro as well. It starts at 10, above the interval, so the first pick in a world
  // is not a random loop.
  ++mainThemeCounter_;
  return playing_ = introModeIsActive ? introLoop : NextInWorld();
}

// The theme sets the counter to 0, the next four picks count 1 to 4 and give loops, and at 5 the
// theme is due again. Every fourth time it is due the intro loop plays instead; the counter is not
// reset then, so the theme follows right after.
MusicPlayer8bars::Clip MusicPlayer8bars::NextInWorld() {
  if (mainThemeCounter_ < mainThemeInterval_ && !availableLoops_.empty()) {
    // A continuation counts as one of the four but is not taken out of availableLoops_.
    for (const Continuation& one : continuations)
      if (one.after == playing_) return one.next;
    auto drawn = availableLoops_.begin() + Random::Range(0, static_cast<int>(availableLoops_.size()));
    lastSelectedLoop_ = *drawn;
    availableLoops_.erase(drawn);
    return lastSelectedLoop_;
  }
  if (++introCounter_ < introInterval_) return mainThemeCounter_ = 0, mainTheme;
  introCounter_ = 0;
  return introLoop;
}

void MusicPlayer8bars::PlayNext() {
  Clip clip = getAvailableLoop();
  // Brings the next source to the front and sends the one still sounding to the back, so its clip
  // can play to its end. This takes at least two sources.
  std::rotate(sources_.begin(), sources_.begin() + 1, sources_.end());
  sources_[0]->SetClip(clip);
  sources_[0]->SetVolume(musicVolume);
  sources_[0]->PlayScheduled(nextEventTime_);
  loopStart_ = nextEventTime_;
  // Adds the clip's length to the planned start, not to the present time, so late frames don't add
  // up to a gap.
  nextEventTime_ += clip->Length();
}

void MusicPlayer8bars::OnFrame() {
  // A quarter of a second of lead lets the clip be scheduled before it is due.
  if (musicIsActive && AudioClock::Now() + 0.25 > nextEventTime_) PlayNext();
}

// --- Over the loops

void MusicPlayer8bars::StartLayer(const Clip& clip) {
  if (!musicIsActive) return;
  asExtra->SetClip(clip);
  // The loop may be scheduled but not yet begun, which would make this negative.
  const float into = static_cast<float>(std::max(AudioClock::Now() - loopStart_, 0.0));
  // Wraps to the layer's own length: 20 seconds into the loop, a layer of 16 seconds starts at 4.
  asExtra->SetTime(Repeat(into, std::max(clip->Length(), 0.1f)));
  asExtra->Play();
  // Otherwise both fades would pull at the same volume.
  StopRoutine("FadeLayerOut");
  StartRoutine(FadeLayerIn(), "FadeLayerIn");
}
void MusicPlayer8bars::stopExtraMusicLayer() {
  if (!musicIsActive) return;
  StopRoutine("FadeLayerIn");
  StartRoutine(FadeLayerOut(), "FadeLayerOut");
}

Routine MusicPlayer8bars::FadeLayerIn() {
  if (extraLayerIsUsed_) co_await NextFrame();
  extraLayerIsUsed_ = fadingIn_ = true;
  fadingOut_ = false;
  // The fade multiplies, so it could never rise from 0. From 0.05 to 0.2 it takes 29 frames.
  asExtra->SetVolume(std::max(asExtra->Volume(), 0.05f));
  for (; asExtra->Volume() < extraLayerVolume && fadingIn_; co_await NextFrame())
    asExtra->SetVolume(asExtra->Volume() * 1.05f);
  asExtra->SetVolume(extraLayerVolume);
  fadingIn_ = false;
}
Routine MusicPlayer8bars::FadeLayerOut() {
  fadingIn_ = false;
  fadingOut_ = true;
  for (; asExtra->Volume() > 0.03f && fadingOut_; co_await NextFrame())
    asExtra->SetVolume(asExtra->Volume() * 0.97f);
  // Stops the source only if no fade in has taken over meanwhile.
  if (!fadingIn_) {
    asExtra->Stop();
    asExtra->SetVolume(0);
  }
  fadingOut_ = extraLayerIsUsed_ = false;
}

// --- Muffled

void MusicPlayer8bars::initEditMode() {
  if (!musicIsActive) return;
  Ref<AudioLowPass> filter = Get<AudioLowPass>();
  // A filter that is still on keeps its cutoff, as a sweep may be under way.
  if (!filter->Enabled()) filter->SetCutoff(lowPassStartFrequency_);
  filter->SetEnabled(true);
  StartRoutine(Sweep(true), "Sweep");
}
void MusicPlayer8bars::ExitEditMode() {
  if (!musicIsActive) return;
  StartRoutine(Sweep(false), "Sweep");
}

// Turned round half-way, it goes on with what it has done so far.
Routine MusicPlayer8bars::Sweep(bool down) {
  Ref<AudioLowPass> filter = Get<AudioLowPass>();
  const float from = down ? lowPassStartFrequency_ : cutOffFrequency_,
              to = down ? cutOffFrequency_ : lowPassStartFrequency_;
  // The exact comparison ends the loop because a full amount sets the cutoff to the target itself.
  // With a fade time of 0.5 that takes about 30 frames.
  for (; filter->Cutoff() != to; co_await NextFrame()) {
    filterAmount_ += 1 / 60.0f / editorFilterFadeTime_;
    filter->SetCutoff(filterAmount_ >= 1 ? to : Lerp(from, to, filterAmount_));
  }
  filterAmount_ = 0;
  // After sweeping down it stays on, since it does the muffling.
  if (!down) filter->SetEnabled(false);
}

}  // namespace Drivlo
