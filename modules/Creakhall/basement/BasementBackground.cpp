/*
 * Turns the song into light, star colour and jumping rocks. Setup hooks onto the sequencer: beats
 * set the light's extra swell and count bars, and bars step through the song's patterns. Tick
 * moves the light and star values on and writes them to materials, lamps and the monster's shadow,
 * while LateTick scales the rocks' jump. During a song switch beats are ignored, and the old song
 * stays in place until EndSwitchTrack.
 */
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
    // The resting place that LateTick blends from, so it must be taken before a clip moves the
    // piece.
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
  targetAmbienceHueOffset_ = song_->ambienceHueOffset;
}

// --- Beats

void BasementBackground::OnBeat() {
  if (!instrumentsAreActive_ || isSwitchingSong_) return;
  if (!std::exchange(firstBeatHasHappened_, true)) currentBeat_ = 0;
  const float pitch = Basement::Instance()->songSequencer->GetMasterPitch();
  const Vector2 scale = ambienceAlternatingBeatScale;
  // Even beats alone swell the light. With the default scales and pitch 1, beats 0, 2 and 4 set
  // 0.7, 0.8 and 0.7; with alternation off it is scale.y whatever the pitch.
  if (currentBeat_ % 2 == 0)
    extraAmbienceOnBeatTarget_ =
        !ambienceAlternateBeatScale
            ? scale.y
            : pitch * (std::exchange(largeAmbienceBeat_, !largeAmbienceBeat_) ? scale.x : scale.y);
  if (currentBeat_++ % 4 == 0) NextBar();
  beatAnimation->Rewind(shakeClip);
  beatAnimation->CrossFade(shakeClip, 0.1f);
}

void BasementBackground::NextBar() {
  beatProgression_ = 0;
  // Checked before the count goes up: with cyclesUntilNext 2 a pattern lasts three bars and the
  // fourth call moves on, wrapping round after the last. A song needs at least one pattern.
  if (currentCycle_ > Pattern().cyclesUntilNext) {
    // Taken before pattern_ changes, so the blend starts from the old pattern's colour.
    previousColor_ = Pattern().targetColor;
    colorLerpT_ = 0;
    pattern_ = (pattern_ + 1) % song_->progressionEffectPatterns.size();
    currentCycle_ = 0;
  }
  ++currentCycle_;
}

void BasementBackground::StartSwitchTrack(const TrackSwitcherBundle& next) {
  nextLightEffects_ = next.starPattern01;
  // What shows now is kept as the start of the blends; song_ and pattern_ stay the old song's
  // until EndSwitchTrack.
  colorOnSwitch_ = starColor_;
  ambienceHueOffsetOnSwitch_ = ambienceHueOffset_;
  targetAmbienceHueOffset_ = nextLightEffects_->ambienceHueOffset;
  isSwitchingSong_ = true;
  trackSwitchAnimation->CrossFade(switchTrackClip, 0.1f);
}

void BasementBackground::EndSwitchTrack() {
  song_ = nextLightEffects_;
  pattern_ = 0;
  currentCycle_ = currentBeat_ = 0;
  // Equal to the new target, so the star blend yields the new song's first colour whatever
  // colorLerpT_ holds.
  previousColor_ = Pattern().targetColor;
  largeAmbienceBeat_ = true;
  isSwitchingSong_ = false;
}

// --- Every frame

void BasementBackground::FollowStars(float pitch, float spin, float seconds) {
  // At 120 beats a minute and pitch 1 this is 0.5 bars a second, so beatProgression_ fills in two
  // seconds, or four beats, then waits at 1 for NextBar. A switch runs it twice as fast.
  const float bars =
      Basement::Instance()->songSequencer->GetBeatsPerMinute() / 60 * (isSwitchingSong_ ? 0.5f : 0.25f);
  beatProgression_ = Clamp01(beatProgression_ + pitch * seconds * bars);
  colorLerpT_ = std::min(1.0f, colorLerpT_ + 4 * seconds);
  starColor_ = isSwitchingSong_
                   ? Lerp(colorOnSwitch_, nextLightEffects_->progressionEffectPatterns[0].targetColor, spin)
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
  // Rises by 1 a second but falls at the return speed: at pitch 1 the way from 0 to 0.6 takes 0.6
  // seconds, and at the default 0.5 the way back to 0 takes 1.2.
  const float wanted = pitch * 0.6f, rate = ambienceLightValueTarget_ < wanted ? 1 : ambienceLightReturnSpeed;
  ambienceLightValueTarget_ = MoveTowards(ambienceLightValueTarget_, wanted, rate * seconds);
  MoveOn(extraAmbienceOnBeatValue_, extraAmbienceOnBeatTarget_, 8, seconds);
  extraAmbienceOnBeatTarget_ = std::max(0.0f, extraAmbienceOnBeatTarget_ - seconds);
  const float hue = targetAmbienceHueOffset_ + Pattern().ambienceHueOffsetCurve(Phase());
  if (isSwitchingSong_)
    ambienceHueOffset_ = Lerp(ambienceHueOffsetOnSwitch_, hue, spin);
  else
    MoveOn(ambienceHueOffset_, hue, 2, seconds);
}

void BasementBackground::ShowLight() const {
  basementBackground->SetFloat("_Value", ambienceLightValue_);
  basementBackground->SetFloat("_HueOffset", ambienceHueOffset_);
  Toolkit::RoomLight light = view->light;
  // At light value 0 a lamp keeps its own colour at 0.4 strength; at 1 it goes halfway to the
  // dimmed star colour, then is multiplied by 1.3.
  for (Toolkit::RoomLight::Lamp& lamp : light.lamps)
    lamp.color = Lerp(lamp.color, starColor_ * 0.6f, 0.5f * Clamp01(ambienceLightValue_)) *
                 (0.4f + 0.9f * ambienceLightValue_);
  light.Apply();
}

void BasementBackground::Tick() {
  const float seconds = Time::DeltaTime();
  const Ref<Basement> basement = Basement::Instance();
  const float pitch = basement->songSequencer->GetMasterPitch(),
              spin = spinSwitch->IsSpinning() ? Clamp01(spinSwitch->GetCurrentSpinTime()) : 1;
  if (basement->basementMonster->monsterInteraction.instrumentsAreActive) {
    // The exchange starts the clip just once, on the first frame that finds the monster awake.
    if (!std::exchange(instrumentsAreActive_, true)) trackSwitchAnimation->CrossFade(switchTrackClip, 0.1f);
    FollowLight(pitch, spin, seconds);
  }
  if (firstBeatHasHappened_) FollowStars(pitch, spin, seconds);
  MoveOn(ambienceLightValue_, ambienceLightValueTarget_ + extraAmbienceOnBeatValue_, 4, seconds);
  ShowLight();
  basement->basementMonster->monsterRendering.SetMonsterShadowMaterial(ambienceHueOffset_,
                                                                       ambienceLightValue_);
}

// The rocks jump on every beat, as high as the ears are pulled.
void BasementBackground::LateTick() {
  if (isSwitchingSong_) return;
  const float pull =
      (leftEarInstrument->GetRepositionOverMaxClamp() + rightEarInstrument->GetRepositionOverMaxClamp()) / 2;
  MoveOn(smoothBeatShakeWeight_, pull, 4, Time::DeltaTime());
  // Blends from rest to where the piece stands now: one ear at full pull and the other slack aim
  // at 0.5, half the jump. The clip must write the position anew each frame, or the piece would
  // creep towards rest.
  for (const BeatAnimationTransform& piece : beatTransforms)
    piece.transform->SetLocalPosition(
        Lerp(piece.initLocalPosition, piece.transform->LocalPosition(), Clamp01(smoothBeatShakeWeight_)));
}

// --- The camera

void BasementCamera::Fields(FieldVisitor& f) {
  f("startingPosition", startingPosition), f("endingPosition", endingPosition);
  f("cameraWakeupTime", cameraWakeupTime), f("cameraWakeupCurve", cameraWakeupCurve);
}

void BasementCamera::Place() const {
  // Clamped so that a curve that overshoots can't carry the camera past either end.
  Owner().SetPosition(Lerp(startingPosition, endingPosition, Clamp01(cameraWakeupCurve(cameraT_))));
}

void BasementCamera::Tick() {
  if (!wakes_) return;
  cameraT_ = std::min(1.0f, cameraT_ + Time::DeltaTime() / cameraWakeupTime);
  // Cleared before Place, which still runs this once to set the camera at the end of the curve.
  wakes_ = cameraT_ < 1;
  Place();
}

}  // namespace Creakhall
