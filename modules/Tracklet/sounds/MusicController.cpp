/*
 * Switches one audio source between ride and station music, driven by the train's messages and by
 * trainLeaves. Each change is a chain of named tweens: a fade out, a pause, then Start with the
 * next piece, silent at first and fading in. The place in the ride music is kept across a stop.
 * Turning the music off cuts the chain and the source at once.
 */
#include "modules/Tracklet/sounds/MusicController.h"

#include "engine/audio/AudioSource.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/title/StartMenu.h"
#include "toolkit/motion/Tweens.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static constexpr float kPause = 1.6f;  // between two pieces

void MusicController::OnCreate() {
  Messenger<double>::addListener(MessageType::TrainBreakTime, {this, &MusicController::trainWillStop});
  Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation,
                                                {this, &MusicController::trainArriving});
  Messenger<>::addListener(MessageType::OnStoppedStation, {this, &MusicController::startStationMusicSoon});
  shouldPlayMusic_ = Toolkit::IsMusicOn();
}
void MusicController::OnStart() {
  if (shouldPlayMusic_) startTrainMusic();
}

void MusicController::OnEnable() {
  heard_.To(QVSystemSettings::MusicSettingChangeCallback, this, &MusicController::MusicChange);
}
void MusicController::OnDisable() { heard_.End(); }
// The shared audio manager is moved along with the train, when both are there.
void MusicController::OnFrame() {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (m_TrainTransform && manager) manager->Owner().SetPosition(m_TrainTransform->Position());
}

void MusicController::MusicChange() {
  // Also called on every return from a pause, so an unchanged setting must leave the music alone.
  if (shouldPlayMusic_ == Toolkit::IsMusicOn()) return;
  shouldPlayMusic_ = !shouldPlayMusic_;
  // A fade or a delayed start still under way would otherwise change the volume or the clip after
  // the switch.
  Tweens::Of(Owner()).StopAll();
  Ref<AudioSource> source = Get<AudioSource>();
  if (!shouldPlayMusic_) return source->Stop();
  source->SetClip(Utils::Sound("Sounds/music_passenger_station"));
  source->SetLoop(true);
  source->SetVolume(0.6f);
  source->Play();
}

void MusicController::PlayOneShot(const std::string& name) { Utils::Play(name, 0.5f); }

// The volume at the time of the call is kept in from, so a fade that begins in the middle of a
// fade in goes down from there without a jump.
void MusicController::FadeOut(const char* tween, float seconds, Action completed) {
  Tweens::Of(Owner()).Run({tween, seconds, 0, Easing::kSine, EaseSide::kInOut, std::move(completed)},
                          {this, [this, from = Get<AudioSource>()->Volume()](float share) {
                             Get<AudioSource>()->SetVolume(from * (1 - share));
                           }});
}
// A tween that moves nothing and serves as a timer: 1.5 seconds of delay and 0.1 of running make
// up kPause. Having a name and an owner, it is dropped by StopAll like the fades.
void MusicController::After(const char* tween, Action call) {
  Tweens::Of(Owner()).Run({tween, 0.1f, kPause - 0.1f, Easing::kLinear, EaseSide::kIn, std::move(call)});
}

void MusicController::Start(const std::string& clip, const char* tween, float from) {
  Ref<AudioSource> source = Get<AudioSource>();
  source->SetClip(Utils::Sound(clip));
  source->SetLoop(true);
  // Silent before it plays, or the first moment would be heard at the volume the last piece left.
  source->SetVolume(0);
  source->Play();
  source->SetTime(from);
  Tweens::Of(Owner()).Run(
      {tween, 3, 0, Easing::kSine, EaseSide::kInOut},
      {this, [this](float share) { Get<AudioSource>()->SetVolume(musicVolume * share); }});
}

// --- Down the line: a station

void MusicController::trainWillStop(double seconds) {
  if (!shouldPlayMusic_) return;
  Tweens::Of(Owner()).StopAll();
  // Read before the fade, while the ride music is still the clip; startTrainMusic goes on from
  // here.
  rideHeard_ = Get<AudioSource>()->Time();
  // The fade takes 65% of the time left, but at least a second: 10 seconds give 6.5, and 1 second
  // gives 1.
  FadeOut("fadeOut", static_cast<float>(std::max(seconds * 0.65, 1.0)));
}
void MusicController::startStationMusicSoon() {
  if (shouldPlayMusic_) After("stationMusicDelayed", {this, &MusicController::startStationMusic});
}
void MusicController::startStationMusic() {
  // A long fade may still be running, and would pull the volume down against the fade in.
  Tweens::Of(Owner()).Stop("fadeOut");
  Start(stationType_ == TrackEventType::CargoStation ? "Sounds/music_cargo_station"
                                                     : "Sounds/music_passenger_station",
        "stationMusicFadeIn");
}

// --- And on

void MusicController::trainLeaves() {
  if (!shouldPlayMusic_) return;
  Tweens::Of(Owner()).StopAll();
  // The fade and the pause together put the ride music 3.1 seconds after the departure.
  FadeOut("fadeOut", 1.5f, {this, &MusicController::startTrainMusicSoon});
}
void MusicController::startTrainMusicSoon() {
  After("trainMusicDelayed", {this, &MusicController::startTrainMusic});
}
// It goes on where it was when the train stopped.
void MusicController::startTrainMusic() { Start("Sounds/music_train", "trainMusicFadeIn", rideHeard_); }

}  // namespace Tracklet
