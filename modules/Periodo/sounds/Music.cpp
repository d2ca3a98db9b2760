/*
 * Keeps a tune and the tone of the room going, and eases both towards maxVolume times
 * MusicLevel::Now(), which halves while a name is said. The tune's player begins anew with its
 * scene and takes up the time the last one left in lastTime_. The room's player is a single object
 * kept across scenes: its static calls just set what should sound, and OnFrame does the fading.
 */
#include "modules/Periodo/sounds/Music.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/table/GridComponentsHandler.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Periodo {

void MusicLevel::StepBackFor(float seconds) {
  // The later end wins: after 3 seconds asked for at 10, another 1 at 11 still leaves it at 13.
  quietUntil_ = std::max<double>(quietUntil_, Time::Now() + seconds);
}
float MusicLevel::Now() { return Time::Now() < quietUntil_ ? 0.5f : 1; }

void ContinuousMusicPlayer::Fields(FieldVisitor& f) {
  f("celebrationMusic", celebrationMusic), f("maxVolume", maxVolume);
}

void ContinuousMusicPlayer::OnStart() {
  audio_ = Get<AudioSource>();
  if (Ref<GridComponentsHandler> table = GridComponentsHandler::Instance();
      table && table->EvolvedAll() && celebrationMusic)
    audio_->SetClip(celebrationMusic);
  if (!Toolkit::IsMusicOn()) return audio_->Stop();
  audio_->SetVolume(0);
  // Goes back half a second to make up for the fade from silence: 12 becomes 11.5, and 0.3 becomes
  // 0.
  audio_->SetTime(std::max(lastTime_ - 0.5f, 0.0f));
  audio_->Play();
}

void ContinuousMusicPlayer::OnFrame() {
  if (!audio_->IsPlaying()) return;
  // Noted in each frame, so it is up to date whenever the scene ends.
  lastTime_ = audio_->Time();
  // Sinking is quicker than rising: from 0.6 to 0.3 takes 0.15 seconds, the way back 0.6. A
  // fade-out takes 1 per second and ends at 0 with the source still running.
  const float volume = audio_->Volume();
  if (isFadingOut_)
    audio_->SetVolume(std::max(0.0f, volume - Time::DeltaTime()));
  else
    audio_->SetVolume(MoveTowards(volume, maxVolume * MusicLevel::Now(),
                                  (volume < maxVolume * MusicLevel::Now() ? 0.5f : 2) * Time::DeltaTime()));
}

void RoomAmbience::Fields(FieldVisitor& f) {
  f("labAmbience", labAmbience), f("toolAmbience", toolAmbience);
  f("maxVolume", maxVolume), f("fadeSpeed", fadeSpeed);
}

void RoomAmbience::OnCreate() {
  // Here the newcomer wins and the old object goes, so two rooms don't sound at once.
  if (instance_) DestroyNow(&instance_->Owner());
  instance_ = this;
  Owner().SetParent(nullptr);
  Toolkit::Visit::Keep(Owner());
}

bool RoomAmbience::IsThere() {
  if (!instance_) Log::Warning("Room ambience was null. Did you start from lab scene?");
  return static_cast<bool>(instance_);
}
void RoomAmbience::SetPlaying(bool isPlaying) {
  // With music switched off play_ stays false, whatever the caller wants.
  if (IsThere()) instance_->play_ = isPlaying && Toolkit::IsMusicOn();
}
void RoomAmbience::SetVolumeLevel(bool isTool) {
  if (!IsThere()) return;
  // Just swaps the roles; OnFrame then fades one in and the other out.
  instance_->onSource_ = isTool ? instance_->toolAmbience : instance_->labAmbience;
  instance_->offSource_ = isTool ? instance_->labAmbience : instance_->toolAmbience;
}

static void FadeOut(AudioSource& source, float step) {
  if (!source.IsPlaying()) return;
  source.SetVolume(std::max(0.0f, source.Volume() - step));
  // Stopped at 0, so that OnFrame finds it not playing and starts it afresh next time.
  if (source.Volume() <= 0) source.Stop();
}

void RoomAmbience::OnFrame() {
  // Both sources are empty until SetVolumeLevel has been called once.
  if (!onSource_) return;
  const float step = fadeSpeed * Time::DeltaTime();
  if (!play_) {
    FadeOut(*onSource_, step);
  } else {
    if (!onSource_->IsPlaying()) {
      onSource_->SetVolume(0);
      // The lab's tone begins at a random place, the tools' at 2 seconds.
      onSource_->SetTime(onSource_ == labAmbience ? Random::Range(0.0f, onSource_->Clip()->Length()) : 2);
      onSource_->Play();
    }
    onSource_->SetVolume(MoveTowards(onSource_->Volume(), maxVolume * MusicLevel::Now(), step));
  }
  // Runs whether play_ is set or not, so the other source dies away in either case.
  FadeOut(*offSource_, step);
}

}  // namespace Periodo
