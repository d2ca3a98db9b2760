#include "modules/Creakhall/basement/BasementBackground.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/Shapes.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Creakhall {

void BasementBackground::Fields(FieldVisitor& f) {
  f("canvas", canvas), f("ambienceLightReturnSpeed", ambienceLightReturnSpeed);
  f("ambienceAlternatingBeatScale", ambienceAlternatingBeatScale);
}

void BasementBackground::Setup() {
  BasementSongSequencer& songs = *Basement::Instance()->songSequencer;
  songs.OnBeat.Add(this, &BasementBackground::OnBeat);
  songs.OnStartSwitch.Add(this, &BasementBackground::StartSwitchTrack);
  songs.OnEndSwitch.Add(this, &BasementBackground::EndSwitchTrack);
  song_ = songs.GetSong().starPattern01;
  starColor_ = previousColor_ = song_->startColor;
  _targetAmbienceHueOffset = song_->ambienceHueOffset;
}

// --- Beats

void BasementBackground::OnBeat() {
  if (!Basement::Instance()->basementMonster->instrumentsAreActive || _isSwitchingSong) return;
  _firstBeatHasHappened = true;
  jump_ = 1;
  const float pitch = Basement::Instance()->songSequencer->GetMasterPitch();
  if (_currentBeat % 2 == 0)
    _extraAmbienceOnBeatTarget =
        pitch * (std::exchange(_largeAmbienceBeat, !_largeAmbienceBeat) ? ambienceAlternatingBeatScale.x
                                                                        : ambienceAlternatingBeatScale.y);
  if (_currentBeat++ % 4 == 0) NextBar();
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
      Basement::Instance()->songSequencer->GetSong().bpm / 60 * (_isSwitchingSong ? 0.5f : 0.25f);
  _beatProgression = Clamp01(_beatProgression + pitch * seconds * bars);
  stars_ = Pattern().effectCurve(std::fmod(_beatProgression * Pattern().effectSpeed, 1.0f));
  colorLerpT_ = std::min(1.0f, colorLerpT_ + 4 * seconds);
  starColor_ = _isSwitchingSong
                   ? Lerp(_colorOnSwitch, _nextLightEffects->progressionEffectPatterns[0].targetColor, spin)
                   : Lerp(previousColor_, Pattern().targetColor, colorLerpT_);
}

void BasementBackground::FollowLight(float pitch, float spin, float seconds) {
  const float wanted = pitch * 0.6f, rate = _ambienceLightValueTarget < wanted ? 1 : ambienceLightReturnSpeed;
  _ambienceLightValueTarget = MoveTowards(_ambienceLightValueTarget, wanted, rate * seconds);
  _extraAmbienceOnBeatValue +=
      (_extraAmbienceOnBeatTarget - _extraAmbienceOnBeatValue) * Clamp01(8 * seconds);
  _extraAmbienceOnBeatTarget = std::max(0.0f, _extraAmbienceOnBeatTarget - seconds);
  const float hue = _targetAmbienceHueOffset + Pattern().ambienceHueOffsetCurve(
                                                   std::fmod(_beatProgression * Pattern().effectSpeed, 1.0f));
  _ambienceHueOffset = _isSwitchingSong ? Lerp(_ambienceHueOffsetOnSwitch, hue, spin)
                                        : Lerp(_ambienceHueOffset, hue, 2 * seconds);
}

void BasementBackground::LateTick() {
  const float seconds = Time::DeltaTime();
  const Ref<Basement> basement = Basement::Instance();
  const BasementMonster& monster = *basement->basementMonster;
  const float pitch = basement->songSequencer->GetMasterPitch(),
              spin = monster.brain.IsSpinning() ? monster.brain.GetCurrentSpinTime() : 1;
  if (_firstBeatHasHappened) FollowStars(pitch, spin, seconds);
  if (monster.instrumentsAreActive) FollowLight(pitch, spin, seconds);
  _ambienceLightValue +=
      (_ambienceLightValueTarget + _extraAmbienceOnBeatValue - _ambienceLightValue) * Clamp01(4 * seconds);
  jump_ = std::max(0.0f, jump_ - 3 * seconds);
  const float pull =
      (monster.leftEar.GetRepositionOverMaxClamp() + monster.rightEar.GetRepositionOverMaxClamp()) / 2;
  shake_ += (pull - shake_) * Clamp01(4 * seconds);
  Paint();
}

// --- What is seen

Color BasementBackground::Wall(float value) const {
  const float hue = 0.56f + _ambienceHueOffset;
  return Color::Hsv(hue - std::floor(hue), 0.62f, value * (0.55f + 0.7f * _ambienceLightValue));
}

void BasementBackground::PaintWall(Pictures::FlatPainter& painter) const {
  const Color high = Wall(0.2f), low = Wall(0.42f);
  painter.Triangle({{-13, 7}, high}, {{13, 7}, high}, {{13, -3.4f}, low});
  painter.Triangle({{-13, 7}, high}, {{13, -3.4f}, low}, {{-13, -3.4f}, low});
  const Vector2 middle(0, -0.5f);
  const Color glow = starColor_.WithAlpha(0.34f * Clamp01(_ambienceLightValue)), none = glow.WithAlpha(0);
  const std::vector<Vector2> ring = Shapes::RoundBoxArc(middle, {8.5f, 6.5f}, 2, 0, 360);
  for (size_t i = 1; i < ring.size(); ++i)
    painter.Triangle({middle, glow}, {ring[i - 1], none}, {ring[i], none});
}

void BasementBackground::PaintCrystals(Pictures::FlatPainter& painter) const {
  RandomSource random(5);
  const float light = Clamp01(0.25f + _ambienceLightValue);
  for (int i = 0; i < 34; ++i) {
    const Vector2 at(-9.5f + 19 * (static_cast<float>(i) + random.Value()) / 34, random.Range(-2.5f, 4.6f));
    const float size = random.Range(0.16f, 0.36f) * (0.7f + 0.9f * (i % 2 == 0 ? stars_ : 1 - stars_));
    const Color color = Lerp(starColor_, Color::White(), random.Range(0.0f, 0.4f)).WithAlpha(light);
    for (float degrees : {0.0f, 90.0f, 180.0f, 270.0f})
      painter.Leaf(at, degrees + 90 * _beatProgression, size, size * 0.45f, color);
  }
}

// Heavier ones jump less.
void BasementBackground::PaintRocks(Pictures::FlatPainter& painter) const {
  const float hop = shake_ * 1.1f * std::sin(kPi * jump_);
  const Color far = Wall(0.3f), near = Wall(0.2f);
  for (auto [x, length, width] : {std::tuple(-8.3f, 3.4f, 1.9f),
                                  {-6.4f, 2.2f, 1.3f},
                                  {-3.1f, 1.3f, 1.0f},
                                  {3.4f, 1.5f, 1.1f},
                                  {6.6f, 2.6f, 1.5f},
                                  {8.6f, 3.6f, 2.0f}})
    painter.Leaf({x, 5.6f - hop / width}, 270, length, width, far);
  painter.Disc({0, -5.2f}, {14, 2.3f}, Wall(0.5f), 0, 50);
  for (auto [x, y, size] :
       {std::tuple(-9.1f, -3.6f, 1.7f), {-6.9f, -4.2f, 0.9f}, {7.1f, -4.1f, 1.0f}, {9.2f, -3.5f, 1.8f}})
    Shapes::Box(painter, {x, y + hop / size}, {size, size * 0.85f}, 2.6f, near);
}

void BasementBackground::Paint() {
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*canvas);
  Pictures::FlatPainter painter(mesh);
  PaintWall(painter);
  PaintCrystals(painter);
  PaintRocks(painter);
  Pictures::PaintedToy::Show(mesh);
}

// --- The camera

void BasementCamera::Fields(FieldVisitor& f) {
  f("startingSize", startingSize), f("endingSize", endingSize), f("cameraWakeupTime", cameraWakeupTime);
  f("cameraWakeupCurve", cameraWakeupCurve);
}

void BasementCamera::Place() {
  Get<Camera>()->orthographicSize = Lerp(startingSize, endingSize, cameraWakeupCurve(_cameraT));
}

void BasementCamera::Tick() {
  if (!wakes_) return;
  _cameraT = std::min(1.0f, _cameraT + Time::DeltaTime() / cameraWakeupTime);
  wakes_ = _cameraT < 1;
  Place();
}

}  // namespace Creakhall
