#include "modules/Creakhall/basement/BasementSongSequencer.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

// --- Songs

void BeatProgressionEffect::Fields(FieldVisitor& f) {
  f("effectCurve", effectCurve), f("ambienceHueOffsetCurve", ambienceHueOffsetCurve);
  f("targetColor", targetColor), f("effectSpeed", effectSpeed), f("cyclesUntilNext", cyclesUntilNext);
}

void SongProgressionEffectObject::Fields(FieldVisitor& f) {
  f("ambienceHueOffset", ambienceHueOffset), f("startColor", startColor);
  f("progressionEffectPatterns", progressionEffectPatterns);
}

void TrackSwitcherBundle::PreloadAll() const {
  for (const Ref<AudioClip>& clip : clips) clip->LoadData();
}

void TrackSwitcherBundle::UnloadAll() const {
  for (const Ref<AudioClip>& clip : clips) clip->UnloadData();
}

bool TrackSwitcherBundle::IsLoaded() const {
  return std::ranges::all_of(
      clips, [](const Ref<AudioClip>& clip) { return clip->State() == AudioClip::LoadState::kLoaded; });
}

// --- The sequencer

void BasementSongSequencer::Fields(FieldVisitor& f) {
  f("trackBundles", trackBundles), f("audioMixer", audioMixer), f("mixerGroup", mixerGroup);
  f("introLowpassCurve", introLowpassCurve), f("transitionClip", transitionClip);
  f("currentTrackBundle", currentTrackBundle);
}

BasementSongSequencer::Source BasementSongSequencer::AddSource(const Clip& clip, bool loop) {
  Source source = Owner().Add<AudioSource>();
  source->SetPlayOnStart(false);
  source->SetClip(clip);
  source->SetLoop(loop);
  source->SetVolume(0);
  source->SetGroup(mixerGroup);
  return source;
}

void BasementSongSequencer::Setup() {
  for (const Clip& clip : GetSong().clips) sources_.push_back(AddSource(clip, true));
  _transitionSource = AddSource(transitionClip, true);
  SetAudioVolume(BasementTrack::Beat, 1);
  GetSong().PreloadAll();
}

// Without music the loops run on unheard: all that dances follows them.
void BasementSongSequencer::SetAudioVolume(BasementTrack track, float volume) {
  sources_[static_cast<size_t>(track)]->SetVolume(Game::IsMusicEnabled() ? volume : 0);
}

void BasementSongSequencer::PutOn(const TrackSwitcherBundle& song) {
  for (size_t i = 0; i < sources_.size(); ++i) sources_[i]->SetClip(song.clips[i]);
}

void BasementSongSequencer::Play(float playHead) {
  for (const Source& source : sources_) {
    source->Play();
    source->SetTime(std::fmod(playHead, source->Clip()->Length()));
  }
  beat_ = sources_[0]->Time() * GetSong().bpm / 60;
}

void BasementSongSequencer::LateTick() {
  const float seconds = Time::DeltaTime();
  Ref<Basement> basement = Basement::Instance();
  InteractionInstrumentSpin& spin = basement->basementMonster->brain;
  if (_isReadyToStart) FollowBeat();
  SetMixer(seconds);
  if (!_isReadyToStart)
    TryStart();
  else if (spin.IsSpinning())
    Whirl(spin);
  else if (_isTransitioning)
    EndWhirl(spin);
  else if (_transitionVolume > 0)
    _transitionVolume = std::max(0.0f, _transitionVolume - seconds);
  _transitionSource->SetVolume(0.7f * _transitionVolume);
  if (_transitionVolume == 0 && _transitionSource->IsPlaying()) _transitionSource->Stop();
}

void BasementSongSequencer::FollowBeat() {
  const float before = std::exchange(beat_, sources_[0]->Time() * GetSong().bpm / 60);
  if (std::floor(before) != std::floor(beat_)) OnBeat();
}

// As long as the monster sleeps, its song sounds as if through a wall.
void BasementSongSequencer::SetMixer(float seconds) {
  if (Basement::Instance()->basementMonster->instrumentsAreActive)
    _introLowpassT = Clamp01(_introLowpassT + seconds);
  if (_haltTrack) _exitT = Clamp01(_exitT + seconds);
  audioMixer->SetFloat("MasterVolume", -0.1f - 80 * _exitT * _exitT);
  audioMixer->SetFloat("MasterPitch", std::max(0.05f, _masterPitch - _exitT));
  audioMixer->SetFloat("MasterLowpass", Lerp(introLowpassCurve(_introLowpassT), 540, 3 * _exitT));
  audioMixer->SetFloat("FlangeDepth", _flangeDepth);
  audioMixer->SetFloat("MuffleBass", 22000 * std::pow(0.02f, _muffle));
}

// It goes on where the music of the house is.
void BasementSongSequencer::TryStart() {
  if (!GetSong().IsLoaded()) return;
  float playHead = 0;
  if (Ref<MusicPlayer> music = MusicPlayer::Instance(); music && music->IsPlaying()) {
    playHead = music->GetMusicTime();
    music->StopCurrentSong(false);
  }
  Play(playHead);
  _isReadyToStart = true;
}

// --- From song to song

void BasementSongSequencer::Whirl(const InteractionInstrumentSpin& spin) {
  _transitionVolume = spin.GetCurrentSpinTime();
  if (std::exchange(_isTransitioning, true)) return;
  nextTrackBundle_ =
      Wrapped(currentTrackBundle + spin.GetSpinDirection(), static_cast<int>(trackBundles.size()));
  const TrackSwitcherBundle& next = *trackBundles[static_cast<size_t>(nextTrackBundle_)];
  next.PreloadAll();
  _transitionSource->Play();
  OnStartSwitch(next);
}

void BasementSongSequencer::EndWhirl(InteractionInstrumentSpin& spin) {
  const TrackSwitcherBundle &before = GetSong(), &next = *trackBundles[static_cast<size_t>(nextTrackBundle_)];
  if (!next.IsLoaded() || LevelManager::Instance()->IsTransitioning()) return;
  _isTransitioning = false;
  PutOn(next);
  if (&next != &before) before.UnloadAll();
  currentTrackBundle = nextTrackBundle_;
  Play(0);
  spin.canSpin = true;
  Log::Info("[Basement] Song " + std::to_string(currentTrackBundle));
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::trackSwitch);
  OnEndSwitch();
}

}  // namespace Creakhall
