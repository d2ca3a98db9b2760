#include "modules/Creakhall/basement/BasementBackground.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/Brain.h"

using namespace engine;

namespace Creakhall {

void BasementBackground::Fields(FieldVisitor& f) {
  f("leftEarInstrument", leftEarInstrument), f("rightEarInstrument", rightEarInstrument);
  f("spinSwitch", spinSwitch), f("beatAnimation", beatAnimation);
  f("trackSwitchAnimation", trackSwitchAnimation), f("shakeClip", shakeClip);
  f("switchTrackClip", switchTrackClip), f("beatTransforms", beatTransforms);
  f("basementBackground", basementBackground), f("effectMaterial", effectMaterial);
  f("effectMaterial02", effectMaterial02), f("view", view);
  f("ambienceLightReturnSpeed", ambienceLightReturnSpeed);
  f("ambienceAlternateBeatScale", ambienceAlternateBeatScale);
  f("ambienceAlternatingBeatScale", ambienceAlternatingBeatScale), f("starSizeCurve", starSizeCurve);
}

void BasementBackground::Init() {
  for (BeatAnimationTransform& piece : beatTransforms) {
    piece.initLocalPosition = piece.transform->LocalPosition();
    for (const Object& hole : piece.caveHoleSprites) hole->SetParent(&*piece.transform);
  }
}

void BasementBackground::Setup() {
  BasementSongSequencer& songs = *Basement::Instance()->songSequencer;
  songs.BeatTrack()->OnBeat.Add(this, &BasementBackground::OnBeat);
  songs.OnStartSwitch.Add(this, &BasementBackground::StartSwitchTrack);
  songs.OnEndSwitch.Add(this, &BasementBackground::EndSwitchTrack);
  song_ = songs.GetSong().starPattern01;
  starColor_ = previousColor_ = song_->startColor;
  _targetAmbienceHueOffset = song_->ambienceHueOffset;
}

// --- Beats

void BasementBackground::OnBeat() {
  if (!_instrumentsAreActive || _isSwitchingSong) return;
  if (!std::exchange(_firstBeatHasHappened, true)) _currentBeat = 0;
  const float pitch = Basement::Instance()->songSequencer->GetMasterPitch();
  const Vector2 scale = ambienceAlternatingBeatScale;
  if (_currentBeat % 2 == 0)
    _extraAmbienceOnBeatTarget =
        !ambienceAlternateBeatScale
            ? scale.y
            : pitch * (std::exchange(_largeAmbienceBeat, !_largeAmbienceBeat) ? scale.x : scale.y);
  if (_currentBeat++ % 4 == 0) NextBar();
  beatAnimation->Rewind(shakeClip);
  beatAnimation->CrossFade(shakeClip, 0.1f);
}

void BasementBackground::NextBar() {
  _beatProgression = 0;
  if (currentCycle_ > Pattern().cyclesUntilNext) {
    previousColor_ = Pattern().targetColor;
    colorLerpT_ = 0;
    pattern_ = (pattern_ + 1) % song_->progressionEffectPatterns.size();
    currentCycle_ = 0;
  }
  ++currentCycle_;
}

void BasementBackground::StartSwitchTrack(const TrackSwitcherBundle& next) {
  _nextLightEffects = next.starPattern01;
  _colorOnSwitch = starColor_;
  _ambienceHueOffsetOnSwitch = _ambienceHueOffset;
  _targetAmbienceHueOffset = _nextLightEffects->ambienceHueOffset;
  _isSwitchingSong = true;
  trackSwitchAnimation->CrossFade(switchTrackClip, 0.1f);
}

void BasementBackground::EndSwitchTrack() {
  song_ = _nextLightEffects;
  pattern_ = 0;
  currentCycle_ = _currentBeat = 0;
  previousColor_ = Pattern().targetColor;
  _largeAmbienceBeat = true;
  _isSwitchingSong = false;
}

// --- Every frame

void BasementBackground::FollowStars(float pitch, float spin, float seconds) {
  const float bars =
      Basement::Instance()->songSequencer->GetBeatsPerMinute() / 60 * (_isSwitchingSong ? 0.5f : 0.25f);
  _beatProgression = Clamp01(_beatProgression + pitch * seconds * bars);
  colorLerpT_ = std::min(1.0f, colorLerpT_ + 4 * seconds);
  starColor_ = _isSwitchingSong
                   ? Lerp(_colorOnSwitch, _nextLightEffects->progressionEffectPatterns[0].targetColor, spin)
                   : Lerp(previousColor_, Pattern().targetColor, colorLerpT_);
  const float pulse = Pattern().effectCurve(Phase());
  for (const Ref<Material>& stars : {effectMaterial, effectMaterial02})
    stars->SetFloat("_BeatProgression", -pulse);
  effectMaterial->SetColor("_Color", starColor_);
  effectMaterial02->SetColor("_Color",
                             Lerp(song_->startColor, starColor_, song_->effectMaterial02AlphaMultiplier));
  effectMaterial->SetFloat("_Size", spinSwitch->IsSpinning() ? starSizeCurve(spin) : 0.1f);
}

void BasementBackground::FollowLight(float pitch, float spin, float seconds) {
  const float wanted = pitch * 0.6f, rate = _ambienceLightValueTarget < wanted ? 1 : ambienceLightReturnSpeed;
  _ambienceLightValueTarget = MoveTowards(_ambienceLightValueTarget, wanted, rate * seconds);
  MoveOn(_extraAmbienceOnBeatValue, _extraAmbienceOnBeatTarget, 8, seconds);
  _extraAmbienceOnBeatTarget = std::max(0.0f, _extraAmbienceOnBeatTarget - seconds);
  const float hue = _targetAmbienceHueOffset + Pattern().ambienceHueOffsetCurve(Phase());
  if (_isSwitchingSong)
    _ambienceHueOffset = Lerp(_ambienceHueOffsetOnSwitch, hue, spin);
  else
    MoveOn(_ambienceHueOffset, hue, 2, seconds);
}

void BasementBackground::ShowLight() const {
  basementBackground->SetFloat("_Value", _ambienceLightValue);
  basementBackground->SetFloat("_HueOffset", _ambienceHueOffset);
  Toolkit::RoomLight light = view->light;
  for (Toolkit::RoomLight::Lamp& lamp : light.lamps)
    lamp.color = Lerp(lamp.color, starColor_ * 0.6f, 0.5f * Clamp01(_ambienceLightValue)) *
                 (0.4f + 0.9f * _ambienceLightValue);
  light.Apply();
}

void BasementBackground::Tick() {
  const float seconds = Time::DeltaTime();
  const Ref<Basement> basement = Basement::Instance();
  const float pitch = basement->songSequencer->GetMasterPitch(),
              spin = spinSwitch->IsSpinning() ? Clamp01(spinSwitch->GetCurrentSpinTime()) : 1;
  if (basement->basementMonster->monsterInteraction.instrumentsAreActive) {
    if (!std::exchange(_instrumentsAreActive, true)) trackSwitchAnimation->CrossFade(switchTrackClip, 0.1f);
    FollowLight(pitch, spin, seconds);
  }
  if (_firstBeatHasHappened) FollowStars(pitch, spin, seconds);
  MoveOn(_ambienceLightValue, _ambienceLightValueTarget + _extraAmbienceOnBeatValue, 4, seconds);
  ShowLight();
  basement->basementMonster->monsterRendering.SetMonsterShadowMaterial(_ambienceHueOffset,
                                                                       _ambienceLightValue);
}

// The rocks jump on every beat, as high as the ears are pulled.
void BasementBackground::LateTick() {
  if (_isSwitchingSong) return;
  const float pull =
      (leftEarInstrument->GetRepositionOverMaxClamp() + rightEarInstrument->GetRepositionOverMaxClamp()) / 2;
  MoveOn(_smoothBeatShakeWeight, pull, 4, Time::DeltaTime());
  for (const BeatAnimationTransform& piece : beatTransforms)
    piece.transform->SetLocalPosition(
        Lerp(piece.initLocalPosition, piece.transform->LocalPosition(), Clamp01(_smoothBeatShakeWeight)));
}

// --- The camera

void BasementCamera::Fields(FieldVisitor& f) {
  f("startingPosition", startingPosition), f("endingPosition", endingPosition);
  f("cameraWakeupTime", cameraWakeupTime), f("cameraWakeupCurve", cameraWakeupCurve);
}

void BasementCamera::Place() const {
  Owner().SetPosition(Lerp(startingPosition, endingPosition, Clamp01(cameraWakeupCurve(_cameraT))));
}

void BasementCamera::Tick() {
  if (!wakes_) return;
  _cameraT = std::min(1.0f, _cameraT + Time::DeltaTime() / cameraWakeupTime);
  wakes_ = _cameraT < 1;
  Place();
}

}  // namespace Creakhall
