/*
 * Plays clips in a list of slots, each with its own audio source; a slot without a clip is free.
 * SetMusicTrack fills a slot, and callers or CrossFadeTo set the volume it should reach. Every
 * frame OnFrame starts waiting tracks once all are loaded, moves each slot towards its volume and
 * pan, and frees those whose fade-out is over. The mixer's parameters glide in the same way, and
 * the music switch scales the volume of every slot.
 */
#include "toolkit/sound/MusicPlayer.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Toolkit {

void MusicLoop::FadeOut(float seconds) {
  // A fade-out that is under way keeps its pace; a second call doesn't begin it again.
  if (fadeOutT >= 0) return;
  // Step divides by this time, so it must not be 0.
  fadeOutTime = std::max(seconds, 0.001f);
  fadeOutT = 0;
}

void MusicPlayer::Fields(FieldVisitor& f) {
  f("audioMixer", audioMixer), f("mixerGroup", mixerGroup), f("staysForVisit", staysForVisit);
  f("song", song), f("songVolume", songVolume);
}

void MusicPlayer::OnStart() {
  if (staysForVisit) Visit::Keep(Owner());
  ApplyMusicSwitch();
  if (Ref<DebugGUI> panel = DebugGUI::Instance())
    panel->Slider("Music", 0, 1, {this, &MusicPlayer::DebugSetMusicVolume}, SwitchVolume());
  if (!song) return;
  // Has to come before CrossFadeTo, which takes the new song's volume from here.
  masterVolume_ = songVolume;
  CrossFadeTo(song, 0.1f);
}

void MusicPlayer::ApplyMusicSwitch() { currentMusicLevelMultiplier_ = IsMusicOn() ? 1 : 0.001f; }

void MusicPlayer::OnPause(bool paused) {
  if (!paused) ApplyMusicSwitch();
}

// --- The song

MusicLoop* MusicPlayer::GetMusicLoopWithAudioClip(const Clip& clip) {
  auto found =
      std::ranges::find_if(currentMusicLoops_, [&](const MusicLoop& loop) { return loop.clip == clip; });
  return found == currentMusicLoops_.end() ? nullptr : &*found;
}

MusicLoop& MusicPlayer::FreeLoop() {
  // Free leaves the source in its slot, so it is used again before another is added.
  if (MusicLoop* free = GetMusicLoopWithAudioClip(nullptr)) return *free;
  // A list, so that references and pointers to other slots stay valid when one is added. Slots are
  // emptied but never removed; a reference kept for long may therefore come to stand for another
  // clip.
  MusicLoop& loop = currentMusicLoops_.emplace_back();
  loop.source = Owner().Add<AudioSource>();
  loop.source->SetPlayOnStart(false);
  loop.source->SetLoop(true);
  loop.source->SetGroup(mixerGroup);
  return loop;
}

MusicLoop& MusicPlayer::SetMusicTrack(const Clip& clip, bool playImmediately) {
  if (MusicLoop* same = GetMusicLoopWithAudioClip(clip)) {
    if (playImmediately && !same->source->IsPlaying()) same->source->Play();
    return *same;
  }
  MusicLoop& loop = FreeLoop();
  // Sets all but the source back to its defaults, so no volume, pan, start time or fade of the
  // clip before is left over.
  loop = {.clip = clip, .source = loop.source};
  loop.source->SetClip(clip);
  loop.source->SetVolume(0);
  SetReverb(0, true);
  // False makes StartWhenLoaded look again every frame until all clips are there.
  isReadyToPlayTracksInSync_ = playImmediately;
  if (playImmediately)
    loop.source->Play();
  else
    clip->LoadData();
  return loop;
}

// Fades out every other clip and brings this one up to the master volume. A null clip matches no
// filled slot, so everything fades out and nothing follows.
void MusicPlayer::CrossFadeTo(const Clip& clip, float seconds, bool keepsPosition) {
  const MusicLoop* before = GetMusicSource();
  int position = before && keepsPosition ? before->source->TimeSamples() : 0;
  for (MusicLoop& loop : currentMusicLoops_)
    if (loop.clip && !(loop.clip == clip)) loop.FadeOut(seconds);
  if (!clip) return;
  // Must be asked before SetMusicTrack, which puts the clip into a slot. A song that was still
  // there keeps its own position.
  bool isNew = !GetMusicLoopWithAudioClip(clip);
  MusicLoop& loop = SetMusicTrack(clip, true);
  // The song may be fading out from an earlier call; this calls it back, and it rises from where
  // it is.
  loop.fadeOutT = -1;
  loop.volume = masterVolume_;
  // In volume per second: 2 seconds give 0.5, so a rise from 0 to 1 takes the whole time, and one
  // to 0.5 only half of it.
  volumeSmoothSpeed_ = 1 / std::max(seconds, 0.001f);
  // Wraps the position into a shorter clip: 100000 in a clip of 48000 samples becomes 4000.
  if (isNew && position > 0 && clip->Samples() > 0) loop.source->SetTimeSamples(position % clip->Samples());
}

void MusicPlayer::Free(MusicLoop& loop, bool unloadAudioData) {
  loop.source->Stop();
  loop.source->SetClip(nullptr);
  if (unloadAudioData) loop.clip->UnloadData();
  // Last of the clip's steps, since unloading still needs it. From here on the slot counts as
  // free.
  loop.clip = nullptr;
  loop.fadeOutT = -1;
}

void MusicPlayer::FadeOutAndStopCurrentSong(float seconds) {
  for (MusicLoop& loop : currentMusicLoops_)
    if (loop.clip && loop.source->IsPlaying()) loop.FadeOut(seconds);
}
void MusicPlayer::StopCurrentSong(bool unloadAudioData) {
  for (MusicLoop& loop : currentMusicLoops_)
    if (loop.clip && loop.source->IsPlaying()) Free(loop, unloadAudioData);
}

const MusicLoop* MusicPlayer::GetMusicSource() const {
  // The first in list order, which during a cross-fade can be the song that is fading out.
  for (const MusicLoop& loop : currentMusicLoops_)
    if (loop.clip && loop.source->IsPlaying()) return &loop;
  return nullptr;
}

float MusicPlayer::GetMusicTime() const {
  const MusicLoop* playing = GetMusicSource();
  return playing ? playing->source->Time() : 0;
}

void MusicPlayer::SetMasterVolume(float volume, float smoothSpeed) {
  masterVolume_ = volume;
  // Overwrites the volumes that layers were given one by one.
  for (MusicLoop& loop : currentMusicLoops_) loop.volume = volume;
  if (!currentMusicLoops_.empty()) volumeSmoothSpeed_ = smoothSpeed;
}

void MusicPlayer::SetMasterPan(float pan) {
  for (MusicLoop& loop : currentMusicLoops_) loop.pan = pan;
}

void MusicPlayer::SetClipVolumeImmediately(float volume) {
  for (MusicLoop& loop : currentMusicLoops_)
    if (loop.clip) {
      // Both are set, or Step would glide back to the old volume.
      loop.volume = loop.heard = volume;
      loop.source->SetVolume(volume * currentMusicLevelMultiplier_);
    }
}

void MusicPlayer::SetAudioMarkerData(const Ref<AudioMarkerData>& markerData) {
  audioMarkerData_ = markerData;
  if (markerData) markerData->ResetTriggers();
}

// --- The mixer

void MusicPlayer::Parameter::Write(const MusicPlayer& player) const {
  // The share is clamped because the interpolation isn't. For the reverb, 0 gives -10000, 0.5
  // gives -4000 and 1 gives 2000.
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
  // The mixer is written to only while a value is moving.
  if (current == target) return;
  current = MoveTowards(current, target, most);
  Write(player);
}

// --- Every frame

void MusicPlayer::OnFrame() {
  StartWhenLoaded();
  for (MusicLoop& loop : currentMusicLoops_)
    if (loop.clip) Step(loop);
  // At 10 per second the way from 0 to 1 takes a tenth of a second.
  for (Parameter* parameter : {&lowpass_, &highpass_, &reverb_})
    parameter->Step(*this, 10 * Time::DeltaTime());
}

bool MusicPlayer::IsAllTracksLoaded() const {
  return std::ranges::all_of(currentMusicLoops_, [](const MusicLoop& loop) {
    // Free slots don't count, but a single clip that isn't loaded holds back all that wait.
    return !loop.clip || loop.clip->State() == AudioClip::LoadState::kLoaded;
  });
}

void MusicPlayer::StartWhenLoaded() {
  if (isReadyToPlayTracksInSync_ || !IsAllTracksLoaded()) return;
  isReadyToPlayTracksInSync_ = true;
  // All waiting tracks are started in one pass, which keeps the layers together.
  for (const MusicLoop& loop : currentMusicLoops_) {
    if (!loop.clip || loop.source->IsPlaying()) continue;
    loop.source->Play();
    if (loop.clipTime > 0) loop.source->SetTime(loop.clipTime);
  }
}

// A fade-out falls off fast at first, as ears like it.
void MusicPlayer::Step(MusicLoop& loop) {
  if (loop.fadeOutT >= 0) loop.fadeOutT += Time::DeltaTime() / loop.fadeOutTime;
  if (loop.fadeOutT > 1) return Free(loop, true);
  // Without a fade-out fadeOutT is -1, which gives 1 here. Halfway through a fade 0.5 is left, and
  // squared that is a quarter of the volume.
  float left = 1 - std::max(loop.fadeOutT, 0.f);
  AudioSource& source = *loop.source;
  loop.heard = MoveTowards(loop.heard, loop.volume, volumeSmoothSpeed_ * Time::DeltaTime());
  source.SetVolume(loop.heard * left * left * currentMusicLevelMultiplier_);
  source.SetPan(MoveTowards(source.Pan(), loop.pan, 10 * Time::DeltaTime()));
  // A song that is fading out is left aside: its position, mixed with the new one's, would look
  // like jumps back and clear the flags again and again.
  if (audioMarkerData_ && source.IsPlaying() && loop.fadeOutT < 0)
    audioMarkerData_->AudioMarkerUpdate(source.TimeSamples());
}

}  // namespace Toolkit
