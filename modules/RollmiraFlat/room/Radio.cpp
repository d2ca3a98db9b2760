/*
 * Runs a radio that changes station on a tap and moves to the beat. Music starts in Setup, and
 * PlayNextRadioStation switches the clip; Tick then fades the volume in, counts down to the next
 * beat and eases needle and wheel to the station. currentStation_ ties it together, as it picks
 * clip, tempo and needle place.
 */
#include "modules/RollmiraFlat/room/Radio.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kVolume = 0.35f;

void RadioGUI::Fields(FieldVisitor& f) {
  f("music", music), f("speaker", speaker), f("channel", channel), f("wheelFront", wheelFront),
      f("musicList", musicList), f("stationMinMax", stationMinMax);
}

void RadioGUI::Setup() {
  // With music off the whole radio goes inactive and no clip is set.
  if (!Toolkit::IsMusicOn()) return Owner().SetActive(false);
  music->SetClip(musicList[0].clip);
  music->Play();
}

bool RadioGUI::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < 1.1f && std::abs(away.y) < 0.75f;
}

Ref<Touchable> RadioGUI::TakeTouch(Vector2 at) {
  if (!IsAt(at)) return nullptr;
  // The press pushes one way and the release, if still on the radio, harder the other way.
  jelly_.Push(-3);
  Game::Play(Sound::Take, 0.7f);
  return this;
}

void RadioGUI::EndTouch(Vector2 at) {
  if (!IsAt(at)) return;
  jelly_.Push(7);
  Game::Play(Sound::Noise);
  PlayNextRadioStation();
}

void RadioGUI::PlayNextRadioStation() {
  currentStation_ = (currentStation_ + 1) % musicList.size();
  // The new station starts silent, and Tick raises it towards kVolume.
  volume_ = 0;
  music->Stop();
  music->SetClip(musicList[currentStation_].clip);
  // An entry without a clip is the silent station: the old music has stopped and nothing starts.
  if (music->Clip()) music->Play();
}

void RadioGUI::OnBeat() {
  // The count goes on at the silent station, but nothing moves.
  if (!music->Clip()) return;
  beat_.Push(2.2f);
  if (Game::Instance()->stationManager->IsAt(StationType::FoodPreparation))
    ParticleEffectsManager::Emit(EffectType::Notes, Owner().Position().XY() + Vector2(0, 0.6f));
}

void RadioGUI::Tick() {
  volume_ = Lerp(volume_, kVolume, Share(2));
  music->SetVolume(volume_);
  untilBeat_ -= Time::DeltaTime();
  if (untilBeat_ < 0) {
    // Added, not set, so the little that a frame overshoots isn't lost and the beat doesn't drift.
    // A tempo of 100 gives 1.2 seconds.
    untilBeat_ += 120 / musicList[currentStation_].tempo;  // every second one
    OnBeat();
  }
  // From 0 for the first station to 1 for the last. With five, the third gives 0.5: the needle
  // halfway and the wheel at -150 degrees.
  float share = static_cast<float>(currentStation_) / static_cast<float>(musicList.size() - 1);
  Vector3 place = channel->LocalPosition();
  channel->SetLocalPosition(
      {Lerp(place.x, Lerp(stationMinMax.x, stationMinMax.y, share), Share(6)), place.y});
  wheelFront->SetLocalEulerAngles(
      {0, 0, LerpAngle(wheelFront->LocalEulerAngles().z, -300 * share, Share(6))});
  // The absolute value lets the speaker swell on both halves of the wobble and never shrink below
  // its size.
  Squash(*speaker, 1 + 0.5f * std::abs(beat_.Step(300, 14)), 0);
  Squash(Owner(), 1, jelly_.Step());
}

}  // namespace RollmiraFlat
