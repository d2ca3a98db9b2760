/*
 * Moves a lamp by finger or along its intro path, and shows its light. Each tick, Hold or Rest
 * only chooses where the lamp should be and what it should face; Move then brings the head there
 * on springs. The arm, the cable and the light are worked out from the new head position, so they
 * must come after Move. The light is switched by Hold alone, which also lets go of a touch that
 * has ended.
 */
#include "modules/Greenvat/stations/growlight/GrowLightLamp.h"

#include <array>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/game/SceneController.h"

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
  head_ = wanted_ = startPosition_ = lamp->Position();
  swing_.RestAt(head_);
  lookAtTarget_ = Vector3(head_.x, 0, head_.z);
  // One unit off is still below the threshold, so the first small move makes no sound.
  prevMoveAudioPosition_ = head_ + Vector3(1, 0, 0);
  originalCablePosition_ = sideCable->GetRootPosition();
  originalCableDistance_ = Distance(originalCablePosition_, head_);
  beam->SetActive(false);
  spot->SetActive(false);
  BendArm();
}

LampInfo GrowLightLamp::GetLampInfo() const { return {lamp->Position(), lamp->Up() * -1, isOn_}; }

// --- The finger

bool GrowLightLamp::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  // The middle lies 1.38 below the joint. Hold raises the finger by the same amount, so the lamp
  // doesn't jump when it is gripped there.
  const Vector3 middle = lamp->Position() + lamp->Up() * (-0.6f * kBulb);
  return !panState_ && Toolkit::DistanceToRay(middle, touch.ToRay()) < kReach;
}

void GrowLightLamp::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch,
                 [this](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(head_.z); });
  Sounds().PlayEffect("lightOn", head_);
  Sounds().PlayEffect(kSwitchSounds[static_cast<size_t>(curIntensityLevel_)], head_);
}

void GrowLightLamp::SwitchLightsOn(bool on) {
  // Hold asks for light on every frame, so only a real change gets through.
  if (std::exchange(isOn_, on) == on) return;
  beam->SetActive(on);
  spot->SetActive(on);
}

// --- Each frame

void GrowLightLamp::Tick() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  const float seconds = Time::DeltaTime();
  // Without a plant there is no height to keep clear of, and the whole lamp stands still.
  if (!plant || seconds <= 0) return;
  time_ += seconds;
  characterHeight_ = plant->GetBounds().Max().y;
  panState_ ? Hold() : Rest();
  Move(seconds);
  BendArm();
  MoveCable();
  ShowLight(seconds);
}

// The farther the lamp is drawn away, the farther its cable slides.
void GrowLightLamp::MoveCable() {
  const float stretch = Distance(sideCable->GetRootPosition(), head_) - originalCableDistance_;
  // Counted from the original place, so the slide doesn't add up over the frames. A stretch of 5
  // at a scale of 0.1 moves the root by 0.5.
  sideCable->SetRootPosition(originalCablePosition_ + Vector3(cableMovementScale * stretch, 0, 0));
}

// Low above the plant it hardly follows.
void GrowLightLamp::Hold() {
  isPlayingIntro_ = false;
  if (panState_->IsEnded()) {
    SwitchLightsOn(false);
    Sounds().PlayEffect("lightOff", head_);
    return panState_.Release();
  }
  SwitchLightsOn(true);
  Sounds().PlayLoop(kRayLoops[static_cast<size_t>(curIntensityLevel_)], rayLoop_, head_);
  Vector3 finger = panState_->CurrentTransformedPosition;
  finger.y = std::min(finger.y + kBulb * 0.6f, highest);
  // The share of the way to the finger: 0.2 up to the plant's top, 0.7 at 1.5 above it, and the
  // full way from 2.4 on.
  const float far =
      finger.y < characterHeight_ ? 0.2f : Clamp01(Clamp01((finger.y - characterHeight_) / 3) + 0.2f);
  wanted_ = Lerp(head_, finger, far);
  // The joint stays at least 3 above the plant. This comes after the cap, so over a very tall
  // plant it wins against highest.
  wanted_.y = std::max(wanted_.y, characterHeight_ + 3);
  UpdateLookAtTarget(finger, Time::DeltaTime());
  const bool isLater = time_ - lastMoveSoundTime_ > MIN_TIME_BETWEEN_MOVE_AUDIO,
             isFar = Distance(head_, prevMoveAudioPosition_) > MOVE_AUDIO_THRESHOLD_DISTANCE;
  if (!isLater || !isFar) return;
  Sounds().PlayEffect("lightMove", head_);
  lastMoveSoundTime_ = time_;
  prevMoveAudioPosition_ = head_;
}

// Left high up at the side, it finds its way back.
void GrowLightLamp::Rest() {
  if (!isPlayingIntro_) {
    // The spring's goal is the head itself, so the lamp runs out its swing and stays where it was
    // left.
    wanted_ = head_;
    if (head_.y <= 11 || head_.x >= -3) return;
    isPlayingIntro_ = invertIntroYMovement_ = true;
    introTime_ = 0;
    startPosition_ = head_;
  }
  introTime_ += Time::DeltaTime();
  // Below zero during the delay, hence the clamp. With 0.3 and 1.6 seconds, half the way is
  // reached at 1.1 and the end at 1.9.
  const float share = Clamp01((introTime_ - introDelay) / introDuration);
  wanted_ = startPosition_ +
            Vector3(introXCurve(share), introYCurve(share) * (invertIntroYMovement_ ? -1.0f : 1.0f), 0);
  isPlayingIntro_ = share < 1;
  lookAtTarget_ = {0, 0, head_.z};
}

// It shines the lower the higher it is held.
void GrowLightLamp::UpdateLookAtTarget(const Vector3& finger, float seconds) {
  const float high = Clamp01((finger.y - characterHeight_) / 3);
  // The aim is 2.3 below the finger near the plant and 7.3 below it from 3 above. The outer clamp
  // stops frames longer than 0.2 seconds from overshooting.
  lookAtTarget_ = Lerp(lookAtTarget_, finger - Vector3(0, 5 * high + kBulb, 0), Clamp01(5 * seconds));
}

void GrowLightLamp::Move(float seconds) {
  const Vector3 down = lookAtTarget_ - head_;
  // A target 3 aside and 6 below gives about 27 degrees. The 0.5 keeps the lamp from turning over
  // when its target is level with it or higher.
  const float degrees = Clamp(std::atan2(down.x, std::max(0.5f, -down.y)) * kRadToDeg, -38.0f, 38.0f);
  head_ = swing_.Tick(wanted_, seconds, {.stiffness = 90, .damping = 11});
  lamp->SetPosition(head_);
  lamp->SetLocalEulerAngles({0, 0, turn_.Tick(degrees, seconds, {.stiffness = 90, .damping = 9})});
}

// Shoulder, elbow and lamp; the elbow is above.
void GrowLightLamp::BendArm() {
  const Vector3 root = shoulder->Position(), way = head_ - root;
  // Both halves are equally long, so the elbow stands over the middle: for a way of 8 and arms of
  // 6.6 it is about 5.2 off the line. The limit keeps the root above zero when the lamp is out of
  // reach; span then stretches the arms.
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
  current_ = isOn_ ? target_ : settings;  // while it is off, nobody sees it blend
  target_ = settings;
  lightSettingsChangeTime_ = 0;
  lightSettingsChangeDuration_ = duration;
}

void GrowLightLamp::ShowLight(float seconds) {
  // Added before dividing, so a duration of zero ends the blend at once instead of giving 0 / 0.
  lightSettingsChangeTime_ += seconds;
  const float share = Clamp01(lightSettingsChangeTime_ / lightSettingsChangeDuration_);
  const Color color = Lerp(current_.color, target_.color, share);
  // Summed up rather than taken from time_ times speed, so a new speed doesn't make the waves
  // jump.
  waves_ += target_.speed * seconds;
  const Vector4 wiggle(Lerp(current_.frequence, target_.frequence, share), waves_,
                       Lerp(current_.strength, target_.strength, share), 0);
  for (const Ref<SceneObject>& light : {beam, spot})
    for (const Ref<Renderer>& renderer : light->GetAllBelow<Renderer>()) {
      PropertyBlock block = renderer->GetPropertyBlock();
      block.SetColor("_Color", color);
      block.SetVector("_Wiggle", wiggle);
      renderer->SetPropertyBlock(block);
    }
  const LampInfo info = GetLampInfo();
  // The way along the light to the floor at y = 0. From a height of 10 with direction (0.6, -0.8)
  // it is 12.5, which puts the spot 7.5 aside.
  const float down = -info.position.y / std::min(-0.1f, info.lightDirection.y);
  spot->SetPosition({info.position.x + info.lightDirection.x * down, 0.07f, info.position.z});
}

}  // namespace Greenvat
