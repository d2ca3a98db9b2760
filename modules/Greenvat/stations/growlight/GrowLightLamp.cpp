#include "modules/Greenvat/stations/growlight/GrowLightLamp.h"

#include <array>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 2.6f, kBulb = 2.3f;  // of a finger; below its joint
static constexpr std::array kSwitchSounds{"lightRayLowOn", "lightRayMediumOn", "lightRayHighOn"};
static constexpr std::array kRayLoops{"lightRayLow", "lightRayMedium", "lightRayHigh"};

void GrowLightLamp::Fields(FieldVisitor& f) {
  f("lamp", lamp), f("beam", beam), f("spot", spot), f("upperArm", upperArm), f("lowerArm", lowerArm),
      f("shoulder", shoulder);
  f("armLength", armLength), f("highest", highest), f("introXCurve", introXCurve),
      f("introYCurve", introYCurve);
  f("introDuration", introDuration), f("introDelay", introDelay);
  f("sideCable", sideCable), f("cableMovementScale", cableMovementScale);
}

void GrowLightLamp::Setup() {
  head_ = wanted_ = _startPosition = lamp->Position();
  swing_.RestAt(head_);
  _lookAtTarget = Vector3(head_.x, 0, head_.z);
  _prevMoveAudioPosition = head_ + Vector3(1, 0, 0);
  _originalCablePosition = sideCable->GetRootPosition();
  _originalCableDistance = Distance(_originalCablePosition, head_);
  beam->SetActive(false);
  spot->SetActive(false);
  BendArm();
}

LampInfo GrowLightLamp::GetLampInfo() const { return {lamp->Position(), lamp->Up() * -1, _isOn}; }

// --- The finger

bool GrowLightLamp::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 middle = lamp->Position() + lamp->Up() * (-0.6f * kBulb);
  return !_panState && Toolkit::DistanceToRay(middle, touch.ToRay()) < kReach;
}

void GrowLightLamp::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch,
                 [this](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(head_.z); });
  Sounds().PlayEffect("lightOn", head_);
  Sounds().PlayEffect(kSwitchSounds[static_cast<size_t>(_curIntensityLevel)], head_);
}

void GrowLightLamp::SwitchLightsOn(bool on) {
  if (std::exchange(_isOn, on) == on) return;
  beam->SetActive(on);
  spot->SetActive(on);
}

// --- Each frame

void GrowLightLamp::Tick() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  const float seconds = Time::DeltaTime();
  if (!plant || seconds <= 0) return;
  time_ += seconds;
  _characterHeight = plant->GetBounds().Max().y;
  _panState ? Hold() : Rest();
  Move(seconds);
  BendArm();
  MoveCable();
  ShowLight(seconds);
}

// The farther the lamp is drawn away, the farther its cable slides.
void GrowLightLamp::MoveCable() {
  const float stretch = Distance(sideCable->GetRootPosition(), head_) - _originalCableDistance;
  sideCable->SetRootPosition(_originalCablePosition + Vector3(cableMovementScale * stretch, 0, 0));
}

// Low above the plant it hardly follows.
void GrowLightLamp::Hold() {
  _isPlayingIntro = false;
  if (_panState->IsEnded()) {
    SwitchLightsOn(false);
    Sounds().PlayEffect("lightOff", head_);
    return _panState.Release();
  }
  SwitchLightsOn(true);
  Sounds().PlayLoop(kRayLoops[static_cast<size_t>(_curIntensityLevel)], _rayLoop, head_);
  Vector3 finger = _panState->CurrentTransformedPosition;
  finger.y = std::min(finger.y + kBulb * 0.6f, highest);
  const float far =
      finger.y < _characterHeight ? 0.2f : Clamp01(Clamp01((finger.y - _characterHeight) / 3) + 0.2f);
  wanted_ = Lerp(head_, finger, far);
  wanted_.y = std::max(wanted_.y, _characterHeight + 3);
  UpdateLookAtTarget(finger, Time::DeltaTime());
  const bool isLater = time_ - _lastMoveSoundTime > MIN_TIME_BETWEEN_MOVE_AUDIO,
             isFar = Distance(head_, _prevMoveAudioPosition) > MOVE_AUDIO_THRESHOLD_DISTANCE;
  if (!isLater || !isFar) return;
  Sounds().PlayEffect("lightMove", head_);
  _lastMoveSoundTime = time_;
  _prevMoveAudioPosition = head_;
}

// Left high up at the side, it finds its way back.
void GrowLightLamp::Rest() {
  if (!_isPlayingIntro) {
    wanted_ = head_;
    if (head_.y <= 11 || head_.x >= -3) return;
    _isPlayingIntro = _invertIntroYMovement = true;
    introTime_ = 0;
    _startPosition = head_;
  }
  introTime_ += Time::DeltaTime();
  const float share = Clamp01((introTime_ - introDelay) / introDuration);
  wanted_ = _startPosition +
            Vector3(introXCurve(share), introYCurve(share) * (_invertIntroYMovement ? -1.0f : 1.0f), 0);
  _isPlayingIntro = share < 1;
  _lookAtTarget = {0, 0, head_.z};
}

// It shines the lower the higher it is held.
void GrowLightLamp::UpdateLookAtTarget(const Vector3& finger, float seconds) {
  const float high = Clamp01((finger.y - _characterHeight) / 3);
  _lookAtTarget = Lerp(_lookAtTarget, finger - Vector3(0, 5 * high + kBulb, 0), Clamp01(5 * seconds));
}

void GrowLightLamp::Move(float seconds) {
  const Vector3 down = _lookAtTarget - head_;
  const float degrees = Clamp(std::atan2(down.x, std::max(0.5f, -down.y)) * kRadToDeg, -38.0f, 38.0f);
  head_ = swing_.Tick(wanted_, seconds, {.stiffness = 90, .damping = 11});
  lamp->SetPosition(head_);
  lamp->SetLocalEulerAngles({0, 0, turn_.Tick(degrees, seconds, {.stiffness = 90, .damping = 9})});
}

// Shoulder, elbow and lamp; the elbow is above.
void GrowLightLamp::BendArm() {
  const Vector3 root = shoulder->Position(), way = head_ - root;
  const float half = std::min(way.Length() / 2, armLength - 0.01f),
              high = std::sqrt(armLength * armLength - half * half);
  const Vector3 aside = Vector3(-way.y, way.x, 0).Normalized();
  const Vector3 elbow = root + way * 0.5f + aside * (aside.y < 0 ? -high : high);
  auto span = [](SceneObject& arm, const Vector3& from, const Vector3& to) {
    arm.SetPosition(from);
    arm.SetRotation(Quaternion::FromTo({0, 1, 0}, (to - from).Normalized()));
    arm.SetLocalScale({1, (to - from).Length(), 1});
  };
  span(*upperArm, root, elbow);
  span(*lowerArm, elbow, head_);
}

// --- The light

void GrowLightLamp::FadeInLightWiggleSettings(const LightWiggleSettings& settings, float duration) {
  _current = _isOn ? _target : settings;  // while it is off, nobody sees it blend
  _target = settings;
  _lightSettingsChangeTime = 0;
  _lightSettingsChangeDuration = duration;
}

void GrowLightLamp::ShowLight(float seconds) {
  _lightSettingsChangeTime += seconds;
  const float share = Clamp01(_lightSettingsChangeTime / _lightSettingsChangeDuration);
  const Color color = Lerp(_current.color, _target.color, share);
  waves_ += _target.speed * seconds;
  const Vector4 wiggle(Lerp(_current.frequence, _target.frequence, share), waves_,
                       Lerp(_current.strength, _target.strength, share), 0);
  for (const Ref<SceneObject>& light : {beam, spot})
    for (const Ref<Renderer>& renderer : light->GetAllBelow<Renderer>()) {
      PropertyBlock block = renderer->GetPropertyBlock();
      block.SetColor("_Color", color);
      block.SetVector("_Wiggle", wiggle);
      renderer->SetPropertyBlock(block);
    }
  const LampInfo info = GetLampInfo();
  const float down = -info.position.y / std::min(-0.1f, info.lightDirection.y);
  spot->SetPosition({info.position.x + info.lightDirection.x * down, 0.07f, info.position.z});
}

}  // namespace Greenvat
