/*
 * Runs a set of loops in step and mixes them by volume. Set-up hands the clips to the music
 * player, and the tick waits until every loop plays before it lines them up, once. After that the
 * puzzle calls only swap the list of wanted instruments, and the tick fades each loop towards it.
 * When the next level is about to load, the tick hands over to the leaving fade, which lets go of
 * all but the corridor's loop.
 */
#include "modules/Creakhall/topfloor/MusicSequencer.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

void TopFloorMusicSequencer::Fields(FieldVisitor& f) {
  f("topFloorInstruments", topFloorInstruments), f("corridorInstrument", corridorInstrument);
  f("initialInstrumentsPlaying", initialInstrumentsPlaying);
  f("maxTrackVolume", maxTrackVolume), f("fadeInTime", fadeInTime), f("fadeOutTime", fadeOutTime);
  f("leavingRoomFadeOut", leavingRoomFadeOut), f("inDebugMode", inDebugMode);
}

void TopFloorMusicSequencer::Setup() {
  currentLevelData_ = LevelManager::GetCurrentLevel();
  currentInstrumentsPlaying_ = initialInstrumentsPlaying;
  if (Ref<MusicPlayer> music = MusicPlayer::Instance())
    for (const TopFloorInstrument& instrument : topFloorInstruments)
      music->SetMusicTrack(instrument.clip, false);
}

void TopFloorMusicSequencer::Unsetup() {
  // The corridor's loop is left alone here, so it can go on playing after this room is gone.
  if (Ref<MusicPlayer> music = MusicPlayer::Instance())
    for (const TopFloorInstrument& instrument : topFloorInstruments)
      if (!IsCorridors(instrument)) HandBack(music->GetMusicLoopWithAudioClip(instrument.clip));
}

void TopFloorMusicSequencer::HandBack(MusicLoop* loop) {
  if (!loop) return;
  loop->source->Stop();
  loop->source->SetClip(nullptr);
  loop->clip = nullptr;
}

Ref<Toolkit::AudioMarkerData> TopFloorMusicSequencer::MarkersOf(TopFloorInstrumentType type) const {
  for (const TopFloorInstrument& instrument : topFloorInstruments)
    if (instrument.trackType == type) return instrument.audioMarkerData;
  return nullptr;
}

void TopFloorMusicSequencer::SetPuzzleTracks(const TopFloorPuzzleMusicTrack& puzzleTrack) {
  if (inDebugMode) return;
  currentPuzzleMusicTrack_ = puzzleTrack;
  // The first step is heard at once, yet the index stays at -1, so the first
  // NextPuzzleTrackSequence picks step 0 again and the second one step 1.
  if (!puzzleTrack.empty()) currentInstrumentsPlaying_ = puzzleTrack[0].trackType;
  currentPuzzleTrackIndex_ = -1;
}

void TopFloorMusicSequencer::NextPuzzleTrackSequence() {
  if (inDebugMode) return;
  ++currentPuzzleTrackIndex_;
  // The index may count past the end; the list is then left as it was.
  if (currentPuzzleTrackIndex_ < static_cast<int>(currentPuzzleMusicTrack_.size()))
    currentInstrumentsPlaying_ =
        currentPuzzleMusicTrack_[static_cast<size_t>(currentPuzzleTrackIndex_)].trackType;
}

void TopFloorMusicSequencer::ResetPuzzleTracks() {
  if (inDebugMode) return;
  // With no steps left the bounds check in NextPuzzleTrackSequence fails, so a late call can't
  // change the list.
  currentPuzzleMusicTrack_.clear();
  currentInstrumentsPlaying_ = initialInstrumentsPlaying;
}

void TopFloorMusicSequencer::Tick() {
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (!music || !levels) return;
  if (!allTracksLoaded_) JoinTheCorridorsTrack(*music);
  const float dark = levels->GetTransitionAmount();
  music->SetHighpassCutoff(0.1f * dark);
  if (levels->IsPreparingToLoadLevel()) return Leave(*music, dark);
  if (levels->IsLoadingScene()) return;
  for (TopFloorInstrument& instrument : topFloorInstruments) {
    const bool plays = std::ranges::find(currentInstrumentsPlaying_, instrument.trackType) !=
                       currentInstrumentsPlaying_.end();
    // The fade times are for a whole unit of volume: with maxTrackVolume 0.4 and fadeInTime 1 the
    // rise takes 0.4 seconds.
    instrument.targetVolume = MoveTowards(instrument.targetVolume, plays ? maxTrackVolume : 0,
                                          Time::DeltaTime() / (plays ? fadeInTime : fadeOutTime));
    MusicLoop* loop = music->GetMusicLoopWithAudioClip(instrument.clip);
    if (!loop) continue;
    loop->volume = instrument.targetVolume;
    if (instrument.audioMarkerData)
      instrument.audioMarkerData->AudioMarkerUpdate(loop->source->TimeSamples());
  }
}

// All begin silently, at the place where that one is.
void TopFloorMusicSequencer::JoinTheCorridorsTrack(MusicPlayer& music) {
  const AudioSource* leader = nullptr;
  for (const TopFloorInstrument& instrument : topFloorInstruments) {
    MusicLoop* loop = music.GetMusicLoopWithAudioClip(instrument.clip);
    // One loop that doesn't play yet puts off the whole step until the next tick, so that none is
    // lined up alone.
    if (!loop || !loop->source->IsPlaying()) return;
    if (IsCorridors(instrument)) leader = &*loop->source;
  }
  allTracksLoaded_ = true;
  if (!leader) return;
  for (TopFloorInstrument& instrument : topFloorInstruments) {
    if (IsCorridors(instrument)) continue;
    MusicLoop* loop = music.GetMusicLoopWithAudioClip(instrument.clip);
    loop->source->SetTime(leader->Time());
    loop->volume = 0;
    if (instrument.audioMarkerData)
      instrument.audioMarkerData->SetAudioMarkersToAudioSample(loop->source->TimeSamples());
  }
}

// Only the corridor's track goes on outside.
void TopFloorMusicSequencer::Leave(MusicPlayer& music, float dark) {
  const float share = leavingRoomFadeOut(dark);
  for (TopFloorInstrument& instrument : topFloorInstruments) {
    MusicLoop* loop = music.GetMusicLoopWithAudioClip(instrument.clip);
    if (!loop) continue;
    if (IsCorridors(instrument)) {
      const float most = currentLevelData_ ? currentLevelData_->musicVolume : 1;
      // Rises to the level's own volume but is never lowered: at 0.9 with a limit of 0.6 it stays
      // at 0.9.
      loop->volume = std::max(loop->volume, std::min(most, loop->volume + Time::DeltaTime() / fadeInTime));
      continue;
    }
    // targetVolume stands still while leaving, so the share scales a fixed value: 0.4 at half
    // share gives 0.2.
    loop->volume = share * instrument.targetVolume;
    if (Approximately(share, 0)) HandBack(loop);
  }
}

}  // namespace Creakhall
