/*
 * Plays one station of a list at a time and shows it on the dial. UpdateAudioState and a tap both
 * end in PlayAudioClip, which swaps the song and its beat markers and sets new aims for the needle
 * and knobs. Tick then moves these parts, follows the finger and pulses the speaker. The list's
 * index and silent flag are shared state, so GetNext or GetCurrent must run before the needle and
 * knobs are aimed.
 */
#include "modules/Rollmira/room/Radio.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"
#include "toolkit/sound/MusicPlayer.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::MusicPlayer;

namespace Rollmira {

static const Toolkit::CurveTable& RadioCurves() { return *Curves().radio; }
static const RadioSounds& Sounds() { return TheGame().restaurantAudioHub->radio; }

// --- Songs

void MusicItem::MarkBeats() const {
  // Marks that exist are kept, which also stops a second play of the same song from doubling them.
  if (!clip || !markerData || !markerData->markers.empty()) return;
  // The distance between beats in samples: at 60 bpm and a rate of 44100 it is 44100, so a clip of
  // 100000 samples gets marks at 0, 44100 and 88200. Each mark is multiplied out from zero, so
  // rounding doesn't add up over a long song.
  float samples = 60 / markerData->bpm * static_cast<float>(clip->Rate());
  for (int beat = 0; static_cast<float>(beat) * samples < static_cast<float>(clip->Samples()); ++beat)
    markerData->AddMarker(static_cast<int>(static_cast<float>(beat) * samples), 1);
}

const MusicItem* MusicList::GetNext() {
  // An empty list must leave before the modulo, and before GetCurrent, which calls back here while
  // the index is negative.
  if (music.empty()) return nullptr;
  currentListIndex_ = (currentListIndex_ + 1) % GetListCount();
  return GetCurrent();
}

const MusicItem* MusicList::GetCurrent() {
  if (currentListIndex_ < 0) return GetNext();
  const MusicItem& item = music[static_cast<size_t>(currentListIndex_)];
  currentIndexIsSilent_ = !item.clip;
  if (item.clip && item.clip->State() == AudioClip::LoadState::kUnloaded) item.clip->LoadData();
  return &item;
}

void MusicList::PreloadNext() const {
  if (music.empty()) return;
  const MusicItem& next = music[static_cast<size_t>(currentListIndex_ + 1) % music.size()];
  if (next.clip) next.clip->LoadData();
}

// --- The radio

void RadioGUI::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("animationRef", animationRef), f("idleAnimationStartingTime", idleAnimationStartingTime);
  f("radioGroup", radioGroup), f("speakerTransform", speakerTransform),
      f("channelTransform", channelTransform);
  f("wheelSideTransform", wheelSideTransform), f("wheelFrontTransform", wheelFrontTransform);
  f("noteParticles", noteParticles), f("musicList", musicList), f("stationMinMax", stationMinMax);
  f("volumeMinMax", volumeMinMax), f("speakerOnBeatScale", speakerOnBeatScale);
}

void RadioGUI::Setup() {
  ToolGUI::Setup();
  initChannelLocalPos_ = channelTransform->LocalPosition();
  initSpeakerScale_ = speakerTransform->LocalScale();
  // Aim starts from `now`, so the first song makes the needle glide in from the low end. This has
  // to come before UpdateAudioState, which may start that song.
  needle_.now = stationMinMax.x;
  animationRef->Play("RadioIdle");
  animationRef->State("RadioIdle")->SetNormalizedTime(idleAnimationStartingTime);
  TheGame().stationManager->onStationSelect.Add([this] { OnStationSelect(); });
  UpdateAudioState();
}

void RadioGUI::UpdateAudioState() {
  Ref<MusicPlayer> player = MusicPlayer::Instance();
  bool isOn = Toolkit::IsMusicOn();
  radioGroup->SetActive(isOn);
  if (!player) return;
  if (!isOn) return player->StopCurrentSong(true);
  // A song that still plays goes on after a pause instead of jumping to another random place.
  if (player->IsPlaying()) return;
  player->SetMasterVolume(Game::RestaurantMusicVolume, 10);
  PlayAudioClip(musicList.GetCurrent());
}

// Parents may have changed their mind meanwhile.
void RadioGUI::OnPause(bool paused) {
  if (!paused) CallAfter(0.01f, [this] { UpdateAudioState(); });
}

void RadioGUI::PlayNextRadioStation() {
  Ref<MusicPlayer> player = MusicPlayer::Instance();
  if (!player || !player->IsAllTracksLoaded()) return;
  const MusicItem* next = musicList.GetNext();
  AudioManager::PlayEffect(Sounds().radioNoises);
  PlayAudioClip(next);
  musicList.PreloadNext();
}

// It comes in the middle of a song, as radios do.
void RadioGUI::PlayAudioClip(const MusicItem* musicItem) {
  constexpr float kFadeOut = 0.2f, kLeft = 10;
  Ref<MusicPlayer> player = MusicPlayer::Instance();
  if (!player || !musicItem) return;
  if (musicItem->clip) {
    player->FadeOutAndStopCurrentSong(kFadeOut);
    Toolkit::MusicLoop& loop = player->SetMusicTrack(musicItem->clip, false);
    loop.volume = Game::RestaurantMusicVolume;
    // At least ten seconds stay to be heard: a clip of 95 seconds starts somewhere from 0 to 85,
    // one of 8 seconds at 0.
    loop.clipTime = Random::Range(0.f, std::max(musicItem->clip->Length() - kLeft, 0.f));
  } else {
    // Asked before the stop, so going from silence to silence makes no switching sound.
    if (player->IsPlaying()) AudioManager::PlayEffect(Sounds().radioOnOff);
    player->StopCurrentSong(true);
  }
  // The old markers are let go before `markers_` is replaced; the call further down then listens
  // to the new ones.
  ListenToBeat(false);
  musicItem->MarkBeats();
  markers_ = musicItem->markerData;
  player->SetAudioMarkerData(markers_);
  ListenToBeat(TheGame().stationManager->IsAt(StationType::FoodPreparation));
  timeChangedSong_ = Game::time;
  SetFromToFrequencyPositions();
}

void RadioGUI::SetFromToFrequencyPositions() {
  int last = std::max(musicList.GetListCount() - 1, 1);
  // With five stations the second one has a share of 1 / 4: by the default range the needle aims
  // at -0.1, and the knob at -90 degrees. A single station would divide by zero, hence the least
  // value of 1 above.
  float share = Clamp01(static_cast<float>(musicList.GetCurrentIndex()) / static_cast<float>(last));
  needle_.Aim(Lerp(stationMinMax.x, stationMinMax.y, share));
  frequencyKnob_.Aim(-360 * share);
  volumeKnob_.Aim(musicList.IsCurrentIndexSilent() ? volumeMinMax.x : volumeMinMax.y);
  changingStationT_ = 0;
}

void RadioGUI::ChangeRadioStationTick() {
  const Curve& tuning = RadioCurves()["frequencyDisplayCurve"].x;
  if (changingStationT_ >= tuning.Duration()) return;
  // Stopping exactly at the duration lets the parts take the curve's last value before the check
  // above ends the movement.
  changingStationT_ = std::min(changingStationT_ + Time::DeltaTime(), tuning.Duration());
  for (FromTo* part : {&needle_, &frequencyKnob_, &volumeKnob_}) part->At(tuning(changingStationT_));
  channelTransform->SetLocalPosition(initChannelLocalPos_ + Vector3(needle_.now, 0, 0));
  if (wheelSideTransform) wheelSideTransform->SetLocalEulerAngles({frequencyKnob_.now, 0, 0});
  wheelFrontTransform->SetLocalEulerAngles({0, 0, volumeKnob_.now});
}

// --- The beat: only while the child is there

void RadioGUI::ListenToBeat(bool listen) {
  // Ending first keeps a repeated call from hearing each beat twice.
  heard_.End();
  if (listen && markers_) heard_.To(markers_->OnMarkerTrigger, this, &RadioGUI::OnMusicBeat);
}

void RadioGUI::OnStationSelect() {
  ListenToBeat(TheGame().stationManager->IsAt(StationType::FoodPreparation));
  if (touch_) PlayInteractionAnimation("RadioTouchOut", true);
  touch_ = nullptr;
  touchOnCollider_ = false;
}

void RadioGUI::OnMusicBeat() {
  constexpr float kRest = 0.5f;
  // Notes keep more than half a second from the last one and from a change of song: with beats 0.3
  // seconds apart, every second beat gives one. The speaker pulses on all of them.
  if (Game::time - std::max(timeLastEmitted_, timeChangedSong_) > kRest) {
    noteParticles->Emit(1);
    timeLastEmitted_ = Game::time;
  }
  onBeatT_ = 0;
}

void RadioGUI::OnBeatTick() {
  static constexpr const char* kBeats[] = {"onBeatCurveA", "onBeatCurveB"};
  const Curve& beat = RadioCurves()[kBeats[onBeatCurve_]].x;
  if (onBeatT_ >= beat.Duration()) return;
  onBeatT_ += Time::DeltaTime();
  Vector3 beaten = Scale(initSpeakerScale_, speakerOnBeatScale);
  speakerTransform->SetLocalScale(initSpeakerScale_ + (beaten - initSpeakerScale_) * beat(onBeatT_));
  // The curves take turns only when one has run out; a beat that comes earlier restarts the same
  // one.
  if (onBeatT_ >= beat.Duration()) onBeatCurve_ = (onBeatCurve_ + 1) % std::size(kBeats);
}

// --- A finger

void RadioGUI::PlayInteractionAnimation(const char* clip, bool queueIdle) {
  animationRef->Rewind(clip);
  animationRef->CrossFade(clip, 0.15f);
  if (queueIdle) animationRef->CrossFadeQueued("RadioIdle", 0.2f);
}

void RadioGUI::PressOnToolGUI(STTouch* touch) {
  if (!Toolkit::IsMusicOn()) return;
  ToolGUI::PressOnToolGUI(touch);
  if (!touch_) touch_ = touch;
}

void RadioGUI::TouchTick() {
  if (!touch_) return;
  bool isOver = IsInterestedInTouchRay(touch_->ToRay());
  if (touch_->Ended()) {
    if (isOver) {
      PlayInteractionAnimation("RadioJump", true);
      AudioManager::PlayEffect(Sounds().radioJump, Owner().Position());
      PlayNextRadioStation();
    }
    touch_ = nullptr;
    // Clears the flag below, so the next press plays its touch-in again.
    isOver = false;
  } else if (isOver != touchOnCollider_) {
    PlayInteractionAnimation(isOver ? "RadioTouchIn" : "RadioTouchOut", !isOver);
    AudioManager::PlayEffect(isOver ? Sounds().radioTouchIn : Sounds().radioTouchOut, touch_.Get());
  }
  touchOnCollider_ = isOver;
}

void RadioGUI::Tick() {
  ToolGUI::Tick();
  if (!Toolkit::IsMusicOn()) return;
  ChangeRadioStationTick();
  TouchTick();
  OnBeatTick();
}

}  // namespace Rollmira
