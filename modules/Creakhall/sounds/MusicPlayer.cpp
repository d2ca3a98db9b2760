#include "modules/Creakhall/sounds/MusicPlayer.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LevelManager.h"

using namespace engine;

namespace Creakhall {

void MusicPlayer::Fields(FieldVisitor& f) {
  f("audioMixer", audioMixer), f("mixerGroup", mixerGroup), f("doorTransitioningLoop", doorTransitioningLoop);
}

void MusicPlayer::OnStart() {
  World::KeepForever(Owner());
  ApplyMusicSwitch();
  _transitionLoopAudioSource = Owner().Add<AudioSource>();
  _transitionLoopAudioSource->SetPlayOnStart(false);
  _transitionLoopAudioSource->SetVolume(0);
  _transitionLoopAudioSource->SetLoop(true);
  GameController::CallOnExit(&MusicPlayer::ClearRefs);
}

void MusicPlayer::ClearRefs() {
  if (Instance()) Destroy(&Instance()->Owner());
}

// Tracks go on unheard, so that they are still together when music is wanted again.
void MusicPlayer::ApplyMusicSwitch() { _currentMusicLevelMultiplier = Game::IsMusicEnabled() ? 1 : 0.001f; }

void MusicPlayer::OnPause(bool paused) {
  if (!paused) ApplyMusicSwitch();
}

// --- The song

MusicLoop* MusicPlayer::GetMusicLoopWithAudioClip(const Clip& clip) {
  auto found =
      std::ranges::find_if(_currentMusicLoops, [&](const MusicLoop& loop) { return loop.clip == clip; });
  return found == _currentMusicLoops.end() ? nullptr : &*found;
}

MusicLoop& MusicPlayer::FreeLoop() {
  if (MusicLoop* free = GetMusicLoopWithAudioClip(nullptr)) return *free;
  MusicLoop& loop = _currentMusicLoops.emplace_back();
  loop.source = Owner().Add<AudioSource>();
  loop.source->SetPlayOnStart(false);
  loop.source->SetLoop(true);
  loop.source->SetGroup(mixerGroup);
  return loop;
}

void MusicPlayer::SetMusicTrack(const Clip& clip, bool playImmediately) {
  if (MusicLoop* same = GetMusicLoopWithAudioClip(clip)) {
    if (playImmediately && !same->source->IsPlaying()) same->source->Play();
    return;
  }
  MusicLoop& loop = FreeLoop();
  loop.clip = clip;
  loop.volume = loop.pan = 0;
  loop.source->SetClip(clip);
  loop.source->SetVolume(0);
  SetReverb(0, true);
  _isReadyToPlayTracksInSync = playImmediately;
  if (playImmediately)
    loop.source->Play();
  else
    clip->LoadData();
}

void MusicPlayer::StopCurrentSong(bool unloadAudioData) {
  for (MusicLoop& loop : _currentMusicLoops) {
    if (!loop.clip || !loop.source->IsPlaying()) continue;
    loop.source->Stop();
    loop.source->SetClip(nullptr);
    if (unloadAudioData) loop.clip->UnloadData();
    loop.clip = nullptr;
  }
}

const MusicLoop* MusicPlayer::GetMusicSource() const {
  for (const MusicLoop& loop : _currentMusicLoops)
    if (loop.clip && loop.source->IsPlaying()) return &loop;
  return nullptr;
}

float MusicPlayer::GetMusicTime() const {
  const MusicLoop* playing = GetMusicSource();
  return playing ? playing->source->Time() : 0;
}

void MusicPlayer::SetMasterVolume(float volume, float smoothSpeed) {
  for (MusicLoop& loop : _currentMusicLoops) loop.volume = volume;
  if (!_currentMusicLoops.empty()) _volumeSmoothSpeed = smoothSpeed;
}

void MusicPlayer::SetMasterPan(float pan) {
  for (MusicLoop& loop : _currentMusicLoops) loop.pan = pan;
}

void MusicPlayer::SetClipVolumeImmediately(float volume) {
  for (MusicLoop& loop : _currentMusicLoops)
    if (loop.clip) {
      loop.volume = volume;
      loop.source->SetVolume(volume * _currentMusicLevelMultiplier);
    }
}

void MusicPlayer::SetAudioMarkerData(const Ref<Toolkit::AudioMarkerData>& markerData) {
  _audioMarkerData = markerData;
  if (markerData) markerData->ResetTriggers();
}

// --- The mixer

void MusicPlayer::Parameter::Write(const MusicPlayer& player) const {
  if (player.audioMixer) player.audioMixer->SetFloat(name, LerpUnclamped(low, high, Clamp01(current)));
}

void MusicPlayer::Parameter::Set(const MusicPlayer& player, float value, bool now) {
  target = value;
  if (now) {
    current = value;
    Write(player);
  }
}

void MusicPlayer::Parameter::Step(const MusicPlayer& player, float most) {
  if (current == target) return;
  current = MoveTowards(current, target, most);
  Write(player);
}

// --- Every frame

void MusicPlayer::OnFrame() {
  RunTransitioningLoop();
  StartWhenLoaded();
  for (MusicLoop& loop : _currentMusicLoops)
    if (loop.clip) Step(loop);
  for (Parameter* parameter : {&lowpass_, &highpass_, &reverb_})
    parameter->Step(*this, 10 * Time::DeltaTime());
}

void MusicPlayer::StartWhenLoaded() {
  if (_isReadyToPlayTracksInSync) return;
  for (const MusicLoop& loop : _currentMusicLoops)
    if (loop.clip && loop.clip->State() != AudioClip::LoadState::kLoaded) return;
  _isReadyToPlayTracksInSync = true;
  for (const MusicLoop& loop : _currentMusicLoops)
    if (loop.clip && !loop.source->IsPlaying()) loop.source->Play();
}

void MusicPlayer::Step(MusicLoop& loop) {
  AudioSource& source = *loop.source;
  source.SetVolume(MoveTowards(source.Volume(), loop.volume * _currentMusicLevelMultiplier,
                               _volumeSmoothSpeed * Time::DeltaTime()));
  source.SetPan(MoveTowards(source.Pan(), loop.pan, 10 * Time::DeltaTime()));
  if (_audioMarkerData && source.IsPlaying()) _audioMarkerData->AudioMarkerUpdate(source.TimeSamples());
}

// --- Between two corridors

void MusicPlayer::StartTransitioningLoop(bool doFastFade) {
  _playTransitioningLoop = true;
  _transitionLoopFastFadeOut = doFastFade;
  if (doorTransitioningLoop.empty() || _transitionLoopAudioSource->IsPlaying()) return;
  const Clip& clip = doorTransitioningLoop[_doorTransitioningLoopIndex];
  _doorTransitioningLoopIndex = (_doorTransitioningLoopIndex + 1) % doorTransitioningLoop.size();
  _transitionLoopAudioSource->SetClip(clip);
  _transitionLoopAudioSource->SetPitch(Random::Range(0.95f, 1.02f));
  _transitionLoopAudioSource->Play();
  _transitionLoopAudioSource->SetTime(Random::Range(0.0f, std::max(0.0f, clip->Length() - 0.1f)));
}

void MusicPlayer::RunTransitioningLoop() {
  static constexpr float kTransitionMusicVolume = 0.9f;
  const float seconds = Time::DeltaTime();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (_playTransitioningLoop && levels) {
    _transitioningLoopVolume +=
        (kTransitionMusicVolume * levels->GetTransitionAmount() - _transitioningLoopVolume) *
        Clamp01(4 * seconds);
  } else if (_transitioningLoopVolume > 0) {
    _transitioningLoopVolume -= seconds * (_transitionLoopFastFadeOut ? 1.3f : 0.3f);
    if (_transitioningLoopVolume <= 0) _transitionLoopAudioSource->Stop();
  }
  _transitionLoopAudioSource->SetVolume(std::max(0.0f, _transitioningLoopVolume) *
                                        _currentMusicLevelMultiplier);
}

}  // namespace Creakhall
