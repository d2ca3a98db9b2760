#include "modules/Greenvat/can/WateringCan.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHourSeconds = 3600, kReach = 2.4f, kMostTip = 62;

void WateringCan::Fields(FieldVisitor& f) {
  f("shelf", shelf), f("muzzleTransform", muzzleTransform), f("waterLevelPivot", waterLevelPivot),
      f("particles", particles), f("pots", pots);
  f("pickupScaleCurve", pickupScaleCurve), f("returnHeightCurve", returnHeightCurve),
      f("wateringGrowThreshold", wateringGrowThreshold);
}

void WateringCan::Setup() {
  home_ = Owner().Parent();
  _originalPosition = Owner().LocalPosition();
  _cameraFollowTransform =
      SceneObject::Create("watering can camera follow", &SceneController::Instance()->Root());
  UpdateWaterLevel();
  if (shelf) shelf->OnPress();
}

// --- Its water

void WateringCan::UpdateWaterLevel() {
  const float left = static_cast<float>(Game().Data().GetWateringCanTimeReference() - Timestamp::Now());
  _normalizedWaterLevel = Clamp01(1 - left / kHourSeconds);
  ShowWater();
}

void WateringCan::SaveWaterLevel() const {
  Game().Data().SetWateringCanTimeReference(
      Timestamp::Now() + static_cast<int64_t>((1 - Clamp01(_normalizedWaterLevel)) * kHourSeconds));
}

void WateringCan::AddDrop(float share) {
  static constexpr float kStirs = 0.2f;
  if (const Ref<LiquidCondiment> liquid = waterLevelPivot->Get<LiquidCondiment>())
    liquid->SetMagnitude(kStirs);
  _normalizedWaterLevel = Clamp01(_normalizedWaterLevel + share);
  ShowWater();
  SaveWaterLevel();
}
void WateringCan::ShowWater() const {
  waterLevelPivot->SetLocalScale({1, std::max(0.01f, Clamp01(_normalizedWaterLevel)), 1});
}

// --- The finger

bool WateringCan::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !_panState && Toolkit::DistanceToRay(Owner().TransformPoint({0, 1.4f, 0}), touch.ToRay()) < kReach;
}

void WateringCan::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(DRAGGING_Z_POSITION); });
  _draggingTime = _wateringDragOffsetLerp = 0;
  _draggingTargetOffset = {};
  _draggingHorizontalRemapping = 1;
  Owner().SetParent(&SceneController::Instance()->Root());
  if (shelf) shelf->OnRelease();
  _cameraFollowTransform->SetPosition(
      SceneController::Instance()->GetCamera().ViewportToWorld({0.5f, 0.5f, 40}));
  LeadCamera();
  Sounds().PlayEffect("labGrabWateringCan", Owner().Position());
}

// Who is led by another finger goes first.
void WateringCan::LeadCamera() const {
  const LabController& lab = *LabController::Instance();
  if (lab.PlantHasTouch() || lab.Eye().GetFixedCameraFollow() == _cameraFollowTransform) return;
  lab.Eye().SetFixedCameraFollow(_cameraFollowTransform);
  lab.Eye().ForceFollow();
}

void WateringCan::Release() {
  LabCameraController& eye = LabController::Instance()->Eye();
  if (eye.GetFixedCameraFollow() == _cameraFollowTransform) {
    eye.SetFixedCameraFollow(&SceneController::Instance()->currentPlant->Owner());
    eye.ForceFollow(2);
  }
  _panState.Release();
  SceneController::Instance()->currentPlant->Reactor().StopReaction(0.2f);
  if (_isWatering) EndWatering();
  _returningLerp = 0;
  _hasPlayedReturnSound = false;
  _releasePosition = Owner().Position();
  _releaseTip = tip_;
  const Vector3 way = home_->TransformPoint(_originalPosition) - _releasePosition;
  _returningTime = Clamp(way.XY().Length() / RETURNING_SPEED, 0.6f, 2.0f);
}

// --- Each frame

void WateringCan::Tick() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  if (_panState && (_panState->IsEnded() || IsLeftBehind())) Release();
  if (_panState)
    Carry(seconds);
  else if (_returningLerp <= 1)
    FlyHome(seconds);
  const FloorInfo floor =
      CollisionManager::Instance()->GetFloorInfoBelowPosition(Owner().Position() + Vector3(0, 0.2f, 0));
  _shadow.Tick(Owner(), {3.8f, 0.8f, 3}, floor.point.y + 0.05f);
}

// Two fingers that look at the room don't drag it along.
bool WateringCan::IsLeftBehind() const {
  static constexpr float kFar = 5;
  const Vector3 place = Owner().Position(), finger = _panState->Touch->ScreenPositionAtDepthOnPlane(place.z);
  return Toolkit::RoradeVoriz::Instance()->GetLastActiveTouch().size() > 1 && Distance(finger, place) > kFar;
}

// Where the spout is seen to be among the pots, which stand farther back.
Vector3 WateringCan::GetPositionAtPotZ() const {
  const Vector3 eye = SceneController::Instance()->GetCamera().Owner().Position();
  return Toolkit::WhereRayMeets({eye, (Muzzle() - eye).Normalized()},
                                Plane({0, 0, 1}, pots.front()->Owner().Position()));
}

// The pot below its spout; the one that it waters keeps it a little longer.
PottedPlant* WateringCan::FindPot(float spout, float& distance) const {
  PottedPlant* nearest = nullptr;
  distance = 1;
  for (const Ref<PottedPlant>& pot : pots) {
    float away = std::abs(pot->Owner().Position().x - spout);
    if (_isWatering && pot == _curWateringPlant) away *= 0.7f;
    if (!pot->HasPlant() || away >= distance) continue;
    distance = away;
    nearest = pot.Get();
  }
  return nearest;
}

void WateringCan::Carry(float seconds) {
  _draggingTime += seconds;
  Owner().SetLocalScale(pickupScaleCurve(_draggingTime));
  float distance = 1;
  const Vector3 spout = GetPositionAtPotZ();
  PottedPlant* pot = FindPot(spout.x, distance);
  upright_ = pot ? Clamp01((distance - 0.3f) / 0.7f) : 1;
  upright_ = Lerp(upright_, 1, Clamp01(MIN_WATERING_HEIGHT - spout.y));
  upright_ = Lerp(upright_, 1, Clamp01(spout.y - MAX_WATERING_HEIGHT));
  Tip(pot, seconds);

  const Vector3 finger = _panState->CurrentTransformedPosition, place = Owner().Position();
  const float soft = Clamp01(3 * _draggingTime);
  // Over a pot it hardly follows the finger, so that it stays there while the view moves.
  _draggingHorizontalRemapping +=
      ((_isWatering ? 0.1f : 1) - _draggingHorizontalRemapping) * Clamp01((_isWatering ? 50 : 1) * seconds);
  const Vector3 target(Lerp(place.x, finger.x, _draggingHorizontalRemapping),
                       Clamp(finger.y - 1.8f, (MIN_DRAGGING_POSITION + 1) * soft - 1, MAX_DRAGGING_POSITION),
                       DRAGGING_Z_POSITION);
  const Vector3 next = Lerp(place, target, Clamp01(14 * seconds));
  _draggingVelocity = Lerp(_draggingVelocity, (next - place).XY() / seconds * 0.2f, Clamp01(3 * seconds));
  Owner().SetPosition(next);
  LeadCamera();
  SetCameraFollow(seconds);
  SceneController::Instance()->currentPlant->Reactor().LookAt(Muzzle(), 1, 0.4f, 5);
  if (_isWatering) Pour(seconds);
}

// The view comes along when the finger is near an edge, and stays at a pot that can be watered.
void WateringCan::SetCameraFollow(float seconds) {
  const Vector3 finger =
      SceneController::Instance()->GetCamera().WorldToViewport(_panState->CurrentTransformedPosition);
  const float a = 2 * finger.x - 1, b = 2 * finger.y - 1, far = std::max(std::abs(a), std::abs(b));
  float speed = 6 * Clamp01((far - 0.4f) / 0.6f) * upright_, aside = 0, push = 1;
  _wateringDragOffsetLerp +=
      ((_isWatering ? 1.0f : 0.0f) - _wateringDragOffsetLerp) * Clamp01((_isWatering ? 4 : 10) * seconds);
  const Vector3 place = Owner().Position(), view = _cameraFollowTransform->Position();
  if (_isWatering) {
    const float eye = SceneController::Instance()->GetCamera().Owner().Position().x;
    aside = eye - _panState->CurrentTransformedPosition.x - 2.5f * a;  // the finger stays at the can
    speed = 0;
  } else if (std::abs(a) > 0.9f && a * _draggingVelocity.x >= 0) {
    const float edge = Clamp01((std::abs(a) - 0.9f) / 0.1f);
    aside = 12 * edge * Sign(a);
    push = 1 + edge;
  }
  _draggingTargetOffset =
      Lerp(_draggingTargetOffset, Vector3(aside + 2.5f * a, 0.5f * b, 0), Clamp01(7 * seconds));
  const Vector3 way = place + Vector3(0, -4, 0) + _draggingTargetOffset - view;
  const float share =
      Clamp01(push * seconds * (speed + _wateringDragOffsetLerp) * Clamp01(0.5f * _draggingTime));
  _cameraFollowTransform->SetPosition(view + MoveTowards(Vector3(), way * share, push * seconds * 10));
}

// The fuller it is, the less it has to tip. Otherwise it swings from the finger.
void WateringCan::Tip(const PottedPlant* pot, float seconds) {
  const float wanted = kMostTip * (1 - 0.35f * _normalizedWaterLevel) * (1 - upright_);
  tip_ = Lerp(tip_, wanted, Clamp01((_isWatering ? 8.0f : 3.0f) * seconds));
  swing_ =
      Lerp(swing_, _isWatering ? 0 : Clamp(-_draggingVelocity.x * 4, -30.0f, 30.0f), Clamp01(6 * seconds));
  Owner().SetLocalEulerAngles({0, 0, tip_ + swing_});
  _wateringTime += seconds;
  if (!_isWatering && tip_ > 22 && pot && _normalizedWaterLevel > 0.05f)
    StartWatering(const_cast<PottedPlant&>(*pot));
  else if (_isWatering && (!pot || (tip_ < 14 && _wateringTime > 0.3f)))
    EndWatering();
}

void WateringCan::StartWatering(PottedPlant& target) {
  _wateringTime = 0;
  _isWatering = true;
  _curWateringPlant = &target;
  particles->Play();
  Vector3 view = _cameraFollowTransform->Position();
  view.x = SceneController::Instance()->GetCamera().Owner().Position().x;
  _cameraFollowTransform->SetPosition(view);  // it stops here
}

void WateringCan::EndWatering() {
  _isWatering = false;
  _wateringTime = 0;
  particles->Stop();
  SaveWaterLevel();
}

void WateringCan::Pour(float seconds) {
  Sounds().PlayLoop("labWateringCanWaters", _loopSource, Muzzle());
  particles->Owner().SetPosition(GetPositionAtPotZ());
  _normalizedWaterLevel -= seconds / MAX_WATER_LEVEL;
  ShowWater();
  if (_wateringTime > 0.4f) _curWateringPlant->Water(seconds / wateringGrowThreshold);  // it has come down
  if (_normalizedWaterLevel < 0) EndWatering();
}

void WateringCan::FlyHome(float seconds) {
  _returningLerp += seconds / _returningTime;
  const float t = Clamp01(_returningLerp), soft = SmoothStep(0, 1, Clamp01(2 * t));
  const Vector3 home = home_->TransformPoint(_originalPosition);
  const float top = std::max(home.y, _releasePosition.y) + 3, base = t < 0.5f ? _releasePosition.y : home.y;
  Owner().SetPosition(
      {Lerp(_releasePosition.x, home.x, soft),
       LerpUnclamped(t < 0.5f ? Lerp(_releasePosition.y, home.y, soft) : base, top, returnHeightCurve(t)),
       Lerp(_releasePosition.z, home.z, soft)});
  tip_ = Lerp(_releaseTip, 0, t);
  swing_ = 0;
  Owner().SetLocalEulerAngles({0, 0, tip_});
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, 1, t));
  if (t > 0.7f && !std::exchange(_hasPlayedReturnSound, true)) {
    Sounds().PlayEffect("labGrabWateringCan", Owner().Position(), 0.8f, 0.8f);
    if (shelf) shelf->Shake(1);
  }
  if (_returningLerp < 1) return;
  _returningLerp = 1.1f;
  Owner().SetParent(home_.Get());
  Owner().SetLocalPosition(_originalPosition);
  if (shelf) shelf->OnPress();
}

// --- The cistern

void Cistern::Setup() {
  float all = 0;
  for (size_t i = 0; i < _franticDropsFillDistribution.size(); ++i)
    all += _franticDropsFillDistribution[i] =
        franticDripFillDistributionCurve(static_cast<float>(i) / (FRANTIC_DROPS_ON_CEIL_SMASH - 1));
  for (float& share : _franticDropsFillDistribution) share *= WATER_LEVEL_RAISE_ON_CEIL_SMASH / all;
}

void Cistern::CeilingSmashed() {
  if (!can->Idle()) return;
  Toolkit::RoradeVoriz::Instance()->Deactivate();
  _franticDripAmount = _franticDripCollisionCount = FRANTIC_DROPS_ON_CEIL_SMASH;
  _timeToNextDrop = 0.8f;
  LabCameraController& eye = LabController::Instance()->Eye();
  eye.StallCamera(0.6f, 0.6f);
  eye.QueueTemporaryCameraFollow({.transform = &Owner(), .duration = 1.5f, .onComplete = [](bool) {
                                    Toolkit::RoradeVoriz::Instance()->Reactivate();
                                  }});
}

void Cistern::Tick() {
  const float seconds = Time::DeltaTime();
  _timeToNextDrop -= seconds;
  if (_timeToNextDrop < 0) {
    isFrantic_ = _franticDripAmount > 0;
    if (!isFrantic_) _pitch = 1;
    if (isFrantic_) --_franticDripAmount;
    _timeToNextDrop = _franticDripAmount > 0 ? 0.1f : SECONDS_BETWEEN_DROPS;
    fall_ = speed_ = 0;
  }
  drop->SetActive(fall_ >= 0);
  if (fall_ < 0) return;
  speed_ += 30 * seconds;
  fall_ += speed_ * seconds;
  const Vector3 from = Owner().Position();
  drop->SetPosition(from - Vector3(0, fall_, 0));
  if (from.y - fall_ < (can->Idle() ? can->Opening().y : CAN_AWAY_HIT_POSITION)) Land();
}

// One every four seconds fills the can in an hour.
void Cistern::Land() {
  fall_ = -1;
  if (!can->Idle()) return;
  --_franticDripCollisionCount;
  can->AddDrop(_franticDripCollisionCount < 0
                   ? SECONDS_BETWEEN_DROPS / kHourSeconds
                   : _franticDropsFillDistribution[static_cast<size_t>(_franticDripCollisionCount)]);
  if (isFrantic_) _pitch += 0.02f;
  const Vector3 seen = SceneController::Instance()->GetCamera().WorldToViewport(can->Opening());
  if (seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1)
    Sounds().PlayEffect("labWaterDrop", can->Opening(), 0.5f, 1.6f * _pitch);
}

}  // namespace Greenvat
