#include "modules/Creakhall/basement/BasementSongSequencer.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/Brain.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/Tracking.h"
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
  f("effectMaterial02AlphaMultiplier", effectMaterial02AlphaMultiplier);
  f("progressionEffectPatterns", progressionEffectPatterns);
}

void TrackSwitcherObject::Fields(FieldVisitor& f) {
  f("trackObject", trackObject), f("switchClip", switchClip), f("audioMarkerData", audioMarkerData);
}

void TrackSwitcherObject::Switch() const {
  trackObject->audioSource->SetClip(switchClip);
  trackObject->SetMarkers(audioMarkerData);
}

void TrackSwitcherBundle::PreloadAll() const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects) one.switchClip->LoadData();
}

void TrackSwitcherBundle::UnloadAllBut(const TrackSwitcherBundle& next) const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects)
    if (std::ranges::find(next.trackSwitcherObjects, one.switchClip, &TrackSwitcherObject::switchClip) ==
        next.trackSwitcherObjects.end())
      one.switchClip->UnloadData();
}

void TrackSwitcherBundle::SwitchAll() const {
  for (const TrackSwitcherObject& one : trackSwitcherObjects) one.Switch();
}

bool TrackSwitcherBundle::IsLoaded() const {
  return std::ranges::all_of(trackSwitcherObjects, [](const TrackSwitcherObject& one) {
    return one.switchClip->State() == AudioClip::LoadState::kLoaded;
  });
}

// --- The sequencer

void BasementSongSequencer::Fields(FieldVisitor& f) {
  f("tracks", tracks), f("beatTrack", beatTrack), f("pitchTrack", pitchTrack);
  f("transitionTrackObject", transitionTrackObject), f("trackBundles", trackBundles);
  f("currentTrackBundle", currentTrackBundle), f("audioMixer", audioMixer);
  f("startMixerVolume", startMixerVolume), f("introLowpassCurve", introLowpassCurve);
  f("spinSwitch", spinSwitch), f("transitionSoundEffect", transitionSoundEffect);
  f("transitionVolumeFadeOutTime", transitionVolumeFadeOutTime);
  f("setAudioTimeAsPreviousBundle", setAudioTimeAsPreviousBundle);
}

void BasementSongSequencer::Setup() {
  for (const Track& track : tracks) track->Prepare(Owner());
  beatTrack->Set(InstrumentValueType::Volume, 1);
  GetSong().PreloadAll();
  PutOn(GetSong());
  audioMixer->SetFloat("MasterVolume", startMixerVolume);
}

void BasementSongSequencer::Unsetup() {
  for (const Track& track : tracks) {
    track->SetMarkers(nullptr);
    track->audioSource = nullptr;
  }
}

void BasementSongSequencer::PutOn(const TrackSwitcherBundle& song) {
  song.SwitchAll();
  for (const TrackSwitcherObject& one : song.trackSwitcherObjects)
    if (one.trackObject == beatTrack && one.audioMarkerData) bpm_ = one.audioMarkerData->bpm;
}

void BasementSongSequencer::PlayTracks(float playHead) {
  for (const Track& track : tracks) track->Play(playHead);
}

float BasementSongSequencer::GetBeat() const {
  return beatTrack->audioSource ? beatTrack->audioSource->Time() * bpm_ / 60 : 0;
}

int BasementSongSequencer::ClampedTrackBundleIndex(int index) const {
  const int last = static_cast<int>(trackBundles.size()) - 1;
  return index > last ? 0 : index < 0 ? last : index;
}

void BasementSongSequencer::LateTick() {
  const float seconds = Time::DeltaTime();
  if (_isReadyToStart)
    for (const Track& track : tracks) {
      track->PlayMarkers();
      track->Apply(Game::IsMusicEnabled());
    }
  _haltTrack ? RunDown(seconds) : FollowIntro(seconds);
  _isReadyToStart ? FollowSwitch(seconds) : TryStart();
}

// As long as the monster sleeps, its song sounds as if through a wall.
void BasementSongSequencer::FollowIntro(float seconds) {
  if (_introLowpassT == 1) return;
  if (Basement::Instance()->basementMonster->monsterInteraction.instrumentsAreActive)
    _introLowpassT = std::min(_introLowpassT + seconds, 1.0f);
  audioMixer->SetFloat("MasterLowpass", introLowpassCurve(_introLowpassT));
}

void BasementSongSequencer::HaltTrack() {
  _haltTrack = true;
  _masterPitchOnExitCall = GetMasterPitch();
  audioMixer->GetFloat("MasterLowpass", _masterLowpassOnExitCall);
  audioMixer->GetFloat("MasterVolume", _masterVolumeOnExitCall);
}

void BasementSongSequencer::RunDown(float seconds) {
  _masterPitchOnExitCall = std::max(0.05f, _masterPitchOnExitCall - seconds);
  _masterLowpassOnExitCall = std::max(540.0f, _masterLowpassOnExitCall - 66000 * seconds);
  _masterVolumeOnExitCall = std::max(-80.0f, _masterVolumeOnExitCall - 80 * seconds);
  audioMixer->SetFloat("MasterPitch", _masterPitchOnExitCall);
  audioMixer->SetFloat("MasterLowpass", _masterLowpassOnExitCall);
  audioMixer->SetFloat("MasterVolume", _masterVolumeOnExitCall);
}

// It goes on where the music of the house is.
void BasementSongSequencer::TryStart() {
  if (!GetSong().IsLoaded()) return;
  float playHead = 0;
  if (Ref<MusicPlayer> music = MusicPlayer::Instance(); music && music->IsPlaying()) {
    playHead = music->GetMusicTime();
    music->StopCurrentSong(false);
  }
  PlayTracks(playHead);
  _isReadyToStart = true;
}

// --- From song to song

void BasementSongSequencer::FollowSwitch(float seconds) {
  if (spinSwitch->IsSpinning()) {
    _transitionVolume = spinSwitch->GetCurrentSpinTime();
    if (!std::exchange(_isTransitioning, true)) StartSwitch();
  } else if (_isTransitioning || _transitionVolume > 0) {
    if (!_isReadyToPlayNext) TryEndSwitch();
    if (!_isReadyToPlayNext) return;
    _transitionVolume = std::max(0.0f, _transitionVolume - seconds / transitionVolumeFadeOutTime);
  }
  transitionTrackObject->Set(InstrumentValueType::Volume, Clamp01(_transitionVolume));
}

void BasementSongSequencer::StartSwitch() {
  _switchDirection = spinSwitch->GetSpinDirection();
  _isReadyToPlayNext = false;
  const int next = ClampedTrackBundleIndex(currentTrackBundle + _switchDirection);
  const TrackSwitcherBundle& song = *trackBundles[static_cast<size_t>(next)];
  song.PreloadAll();
  AudioManager::PlayEffect(transitionSoundEffect);
  BasementMonster& monster = *Basement::Instance()->basementMonster;
  monster.monsterAnimation.SpinBrainReaction(next);
  monster.monsterInteraction.BrainReset();
  OnStartSwitch(song);
}

void BasementSongSequencer::TryEndSwitch() {
  const int next = ClampedTrackBundleIndex(currentTrackBundle + _switchDirection);
  const TrackSwitcherBundle &before = GetSong(), &song = *trackBundles[static_cast<size_t>(next)];
  if (!song.IsLoaded() || LevelManager::Instance()->IsTransitioning()) return;
  const float playHead = setAudioTimeAsPreviousBundle ? beatTrack->audioSource->Time() : 0;
  PutOn(song);
  before.UnloadAllBut(song);
  currentTrackBundle = next;
  PlayTracks(playHead);
  _isTransitioning = false;
  _isReadyToPlayNext = true;
  spinSwitch->canSpin = true;
  Log::Info("[Basement] Song " + std::to_string(currentTrackBundle));
  Tracking::OnBasementTrackChange(next);
  Tracking::CatchTouches("Brain Switch");
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::trackSwitch);
  OnEndSwitch();
}

}  // namespace Creakhall
