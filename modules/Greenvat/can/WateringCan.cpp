/*
 * Runs the watering can and the cistern that drips into it. A touch takes the can off its shelf;
 * each Tick then carries it, tips it over a pot and pours, until Release starts the timed flight
 * home. While it is carried, a separate scene object leads the room camera. The water level is
 * stored as the moment when the can will be full, so it also rises while the game is closed. The
 * cistern adds water only while the can is idle, and a smashed ceiling gives a quick burst of
 * drops.
 */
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
  // Kept in the parent's space, so the way home stays right if the shelf moves.
  originalPosition_ = Owner().LocalPosition();
  cameraFollowTransform_ =
      SceneObject::Create("watering can camera follow", &SceneController::Instance()->Root());
  UpdateWaterLevel();
  if (shelf) shelf->OnPress();
}

// --- Its water

void WateringCan::UpdateWaterLevel() {
  // Seconds until the can is full. With 900 left the level is 1 - 900 / 3600 = 0.75; a moment in
  // the past gives a full can.
  const float left = static_cast<float>(Game().Data().GetWateringCanTimeReference() - Timestamp::Now());
  normalizedWaterLevel_ = Clamp01(1 - left / kHourSeconds);
  ShowWater();
}

// The reverse of UpdateWaterLevel: a level of 0.75 is stored as 900 seconds from now.
void WateringCan::SaveWaterLevel() const {
  Game().Data().SetWateringCanTimeReference(
      Timestamp::Now() + static_cast<int64_t>((1 - Clamp01(normalizedWaterLevel_)) * kHourSeconds));
}

void WateringCan::AddDrop(float share) {
  static constexpr float kStirs = 0.2f;
  if (const Ref<LiquidCondiment> liquid = waterLevelPivot->Get<LiquidCondiment>())
    liquid->SetMagnitude(kStirs);
  normalizedWaterLevel_ = Clamp01(normalizedWaterLevel_ + share);
  ShowWater();
  // A regular drop adds what four seconds are worth, so the stored moment hardly shifts; a burst
  // brings it closer.
  SaveWaterLevel();
}
void WateringCan::ShowWater() const {
  // Pour may leave the level just below 0, hence the clamp; the small minimum keeps the scale from
  // becoming zero.
  waterLevelPivot->SetLocalScale({1, std::max(0.01f, Clamp01(normalizedWaterLevel_)), 1});
}

// --- The finger

bool WateringCan::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !panState_ && Toolkit::DistanceToRay(Owner().TransformPoint({0, 1.4f, 0}), touch.ToRay()) < kReach;
}

void WateringCan::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(DRAGGING_Z_POSITION); });
  draggingTime_ = wateringDragOffsetLerp_ = 0;
  draggingTargetOffset_ = {};
  draggingHorizontalRemapping_ = 1;
  Owner().SetParent(&SceneController::Instance()->Root());
  if (shelf) shelf->OnRelease();
  // Placed in the middle of the present view before the camera is told to follow it, so that the
  // view doesn't jump.
  cameraFollowTransform_->SetPosition(
      SceneController::Instance()->GetCamera().ViewportToWorld({0.5f, 0.5f, 40}));
  LeadCamera();
  Sounds().PlayEffect("labGrabWateringCan", Owner().Position());
}

// Who is led by another finger goes first.
void WateringCan::LeadCamera() const {
  const LabController& lab = *LabController::Instance();
  // Carry calls this each frame, so the can gets the view as soon as the plant is let go, and
  // nothing is restarted once it leads.
  if (lab.PlantHasTouch() || lab.Eye().GetFixedCameraFollow() == cameraFollowTransform_) return;
  lab.Eye().SetFixedCameraFollow(cameraFollowTransform_);
  lab.Eye().ForceFollow();
}

void WateringCan::Release() {
  LabCameraController& eye = LabController::Instance()->Eye();
  // The view is handed back only if it still follows the can, and after a pause of two seconds.
  if (eye.GetFixedCameraFollow() == cameraFollowTransform_) {
    eye.SetFixedCameraFollow(&SceneController::Instance()->currentPlant->Owner());
    eye.ForceFollow(2);
  }
  panState_.Release();
  SceneController::Instance()->currentPlant->Reactor().StopReaction(0.2f);
  if (isWatering_) EndWatering();
  returningLerp_ = 0;
  hasPlayedReturnSound_ = false;
  releasePosition_ = Owner().Position();
  releaseTip_ = tip_;
  const Vector3 way = home_->TransformPoint(originalPosition_) - releasePosition_;
  // Distance over speed, within limits: 12 units take 1.2 seconds, while 3 units take 0.6 instead
  // of 0.3.
  returningTime_ = Clamp(way.XY().Length() / RETURNING_SPEED, 0.6f, 2.0f);
}

// --- Each frame

void WateringCan::Tick() {
  const float seconds = Time::DeltaTime();
  // Carry divides by the frame time, so a frame without time has to be skipped.
  if (seconds <= 0) return;
  if (panState_ && (panState_->IsEnded() || IsLeftBehind())) Release();
  // At rest returningLerp_ is 1.1, which keeps the flight from running again.
  if (panState_)
    Carry(seconds);
  else if (returningLerp_ <= 1)
    FlyHome(seconds);
  const FloorInfo floor =
      CollisionManager::Instance()->GetFloorInfoBelowPosition(Owner().Position() + Vector3(0, 0.2f, 0));
  shadow_.Tick(Owner(), {3.8f, 0.8f, 3}, floor.point.y);
}

// Two fingers that look at the room don't drag it along.
bool WateringCan::IsLeftBehind() const {
  static constexpr float kFar = 5;
  const Vector3 place = Owner().Position(), finger = panState_->Touch->ScreenPositionAtDepthOnPlane(place.z);
  // A single finger may get far ahead of the can, which lags behind it; distance counts only with
  // a second touch.
  return Toolkit::RoradeVoriz::Instance()->GetLastActiveTouch().size() > 1 && Distance(finger, place) > kFar;
}

// Where the spout is seen to be among the pots, which stand farther back.
Vector3 WateringCan::GetPositionAtPotZ() const {
  // Extends the line from the eye through the spout to the plane of the first pot, so pots must
  // not be empty. With the eye at x 0, z -45, the spout at x 8, z -5 and the pots at z 0, the
  // result is x 9.
  const Vector3 eye = SceneController::Instance()->GetCamera().Owner().Position();
  return Toolkit::WhereRayMeets({eye, (Muzzle() - eye).Normalized()},
                                Plane({0, 0, 1}, pots.front()->Owner().Position()));
}

// The pot below its spout; the one that it waters keeps it a little longer.
PottedPlant* WateringCan::FindPot(float spout, float& distance) const {
  PottedPlant* nearest = nullptr;
  // Also the limit: pots 1 or more away are not found, and without a pot the caller gets 1 back.
  distance = 1;
  for (const Ref<PottedPlant>& pot : pots) {
    float away = std::abs(pot->Owner().Position().x - spout);
    // A pot being watered at 1.2 away counts as 0.84 and is kept, though it couldn't be newly
    // chosen from there.
    if (isWatering_ && pot == curWateringPlant_) away *= 0.7f;
    if (!pot->HasPlant() || away >= distance) continue;
    distance = away;
    nearest = pot.Get();
  }
  return nearest;
}

void WateringCan::Carry(float seconds) {
  draggingTime_ += seconds;
  Owner().SetLocalScale(pickupScaleCurve(draggingTime_));
  float distance = 1;
  const Vector3 spout = GetPositionAtPotZ();
  PottedPlant* pot = FindPot(spout.x, distance);
  // 0 asks for the full tip and 1 for none. Up to 0.3 from the pot it is 0, at 0.65 it is 0.5.
  upright_ = pot ? Clamp01((distance - 0.3f) / 0.7f) : 1;
  // Below the watering height the can straightens over one unit: at 4.5 it is halfway to upright,
  // at 4 fully. The next line does the same above the upper limit.
  upright_ = Lerp(upright_, 1, Clamp01(MIN_WATERING_HEIGHT - spout.y));
  upright_ = Lerp(upright_, 1, Clamp01(spout.y - MAX_WATERING_HEIGHT));
  Tip(pot, seconds);

  const Vector3 finger = panState_->CurrentTransformedPosition, place = Owner().Position();
  // In the first third of a second the lowest allowed height climbs from -1 to 1.5, so a can
  // grabbed low isn't thrown upwards.
  const float soft = Clamp01(3 * draggingTime_);
  // Over a pot it hardly follows the finger, so that it stays there while the view moves.
  draggingHorizontalRemapping_ +=
      ((isWatering_ ? 0.1f : 1) - draggingHorizontalRemapping_) * Clamp01((isWatering_ ? 50 : 1) * seconds);
  const Vector3 target(Lerp(place.x, finger.x, draggingHorizontalRemapping_),
                       Clamp(finger.y - 1.8f, (MIN_DRAGGING_POSITION + 1) * soft - 1, MAX_DRAGGING_POSITION),
                       DRAGGING_Z_POSITION);
  const Vector3 next = Lerp(place, target, Clamp01(14 * seconds));
  draggingVelocity_ = Lerp(draggingVelocity_, (next - place).XY() / seconds * 0.2f, Clamp01(3 * seconds));
  Owner().SetPosition(next);
  LeadCamera();
  SetCameraFollow(seconds);
  SceneController::Instance()->currentPlant->Reactor().LookAt(Muzzle(), 1, 0.4f, 5);
  // Comes after Tip, which may have just started or ended the watering; curWateringPlant_ is set
  // whenever isWatering_ is true.
  if (isWatering_) Pour(seconds);
}

// The view comes along when the finger is near an edge, and stays at a pot that can be watered.
void WateringCan::SetCameraFollow(float seconds) {
  const Vector3 finger =
      SceneController::Instance()->GetCamera().WorldToViewport(panState_->CurrentTransformedPosition);
  const float a = 2 * finger.x - 1, b = 2 * finger.y - 1, far = std::max(std::abs(a), std::abs(b));
  // No pull until the finger is 40% of the way from the middle to an edge, then rising to 6 at the
  // edge. Over a pot upright_ lowers it.
  float speed = 6 * Clamp01((far - 0.4f) / 0.6f) * upright_, aside = 0, push = 1;
  wateringDragOffsetLerp_ +=
      ((isWatering_ ? 1.0f : 0.0f) - wateringDragOffsetLerp_) * Clamp01((isWatering_ ? 4 : 10) * seconds);
  const Vector3 place = Owner().Position(), view = cameraFollowTransform_->Position();
  if (isWatering_) {
    const float eye = SceneController::Instance()->GetCamera().Owner().Position().x;
    // The 2.5 * a taken off here is added again below, which leaves just the eye's x minus the
    // finger's.
    aside = eye - panState_->CurrentTransformedPosition.x - 2.5f * a;  // the finger stays at the can
    speed = 0;
  } else if (std::abs(a) > 0.9f && a * draggingVelocity_.x >= 0) {
    // Only in the outer tenth, and not while the can moves back inwards. At a = 0.95 edge is 0.5,
    // which gives an aside of 6 and a push of 1.5.
    const float edge = Clamp01((std::abs(a) - 0.9f) / 0.1f);
    aside = 12 * edge * Sign(a);
    push = 1 + edge;
  }
  draggingTargetOffset_ =
      Lerp(draggingTargetOffset_, Vector3(aside + 2.5f * a, 0.5f * b, 0), Clamp01(7 * seconds));
  const Vector3 way = place + Vector3(0, -4, 0) + draggingTargetOffset_ - view;
  // Fades in over the first two seconds of a drag. The step below is also capped at 10 units a
  // second, times push.
  const float share =
      Clamp01(push * seconds * (speed + wateringDragOffsetLerp_) * Clamp01(0.5f * draggingTime_));
  cameraFollowTransform_->SetPosition(view + MoveTowards(Vector3(), way * share, push * seconds * 10));
}

// The fuller it is, the less it has to tip. Otherwise it swings from the finger.
void WateringCan::Tip(const PottedPlant* pot, float seconds) {
  // Over the middle of a pot an empty can tips 62 degrees and a full one 62 * 0.65 = 40.3.
  const float wanted = kMostTip * (1 - 0.35f * normalizedWaterLevel_) * (1 - upright_);
  tip_ = Lerp(tip_, wanted, Clamp01((isWatering_ ? 8.0f : 3.0f) * seconds));
  swing_ =
      Lerp(swing_, isWatering_ ? 0 : Clamp(-draggingVelocity_.x * 4, -30.0f, 30.0f), Clamp01(6 * seconds));
  Owner().SetLocalEulerAngles({0, 0, tip_ + swing_});
  wateringTime_ += seconds;
  // Starts above 22 degrees but stops below 14, and not within the first 0.3 seconds, so the
  // stream doesn't flicker around one angle. Losing the pot stops it at once.
  if (!isWatering_ && tip_ > 22 && pot && normalizedWaterLevel_ > 0.05f)
    StartWatering(const_cast<PottedPlant&>(*pot));
  else if (isWatering_ && (!pot || (tip_ < 14 && wateringTime_ > 0.3f)))
    EndWatering();
}

void WateringCan::StartWatering(PottedPlant& target) {
  wateringTime_ = 0;
  isWatering_ = true;
  curWateringPlant_ = &target;
  particles->Play();
  Vector3 view = cameraFollowTransform_->Position();
  view.x = SceneController::Instance()->GetCamera().Owner().Position().x;
  cameraFollowTransform_->SetPosition(view);  // it stops here
}

void WateringCan::EndWatering() {
  isWatering_ = false;
  wateringTime_ = 0;
  particles->Stop();
  // Pour changes the level without storing it, so it is stored here, before the game data is
  // saved.
  SaveWaterLevel();
  Game().SaveData();
}

void WateringCan::Pour(float seconds) {
  Sounds().PlayLoop("labWateringCanWaters", loopSource_, Muzzle());
  // The stream starts at the pots' depth, where the spout appears to be, and so falls onto the
  // pot.
  particles->Owner().SetPosition(GetPositionAtPotZ());
  // A full can lasts ten seconds.
  normalizedWaterLevel_ -= seconds / MAX_WATER_LEVEL;
  ShowWater();
  if (wateringTime_ > 0.4f) curWateringPlant_->Water(seconds / wateringGrowThreshold);  // it has come down
  if (normalizedWaterLevel_ < 0) EndWatering();
}

void WateringCan::FlyHome(float seconds) {
  returningLerp_ += seconds / returningTime_;
  // Sideways the can is home after half the flight; the second half only lowers it.
  const float t = Clamp01(returningLerp_), soft = SmoothStep(0, 1, Clamp01(2 * t));
  const Vector3 home = home_->TransformPoint(originalPosition_);
  // The arc peaks relative to a point 3 above the higher end. The height curve ends at 0, so the
  // can lands exactly at home.y.
  const float top = std::max(home.y, releasePosition_.y) + 3, base = t < 0.5f ? releasePosition_.y : home.y;
  Owner().SetPosition(
      {Lerp(releasePosition_.x, home.x, soft),
       LerpUnclamped(t < 0.5f ? Lerp(releasePosition_.y, home.y, soft) : base, top, returnHeightCurve(t)),
       Lerp(releasePosition_.z, home.z, soft)});
  tip_ = Lerp(releaseTip_, 0, t);
  swing_ = 0;
  Owner().SetLocalEulerAngles({0, 0, tip_});
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, 1, t));
  // The time is tested first, so the flag is set, and the sound played, once in the last third of
  // the flight.
  if (t > 0.7f && !std::exchange(hasPlayedReturnSound_, true)) {
    Sounds().PlayEffect("labGrabWateringCan", Owner().Position(), 0.8f, 0.8f);
    if (shelf) shelf->Shake(1);
  }
  if (returningLerp_ < 1) return;
  returningLerp_ = 1.1f;
  // The parent comes first, since originalPosition_ is measured in its space.
  Owner().SetParent(home_.Get());
  Owner().SetLocalPosition(originalPosition_);
  if (shelf) shelf->OnPress();
}

// --- The cistern

void Cistern::Setup() {
  // Samples the curve once for each drop and scales the samples to a sum of 0.3. With the default
  // curve they add up to 10, so the shares run from 0.018 to 0.042.
  float all = 0;
  for (size_t i = 0; i < franticDropsFillDistribution_.size(); ++i)
    all += franticDropsFillDistribution_[i] =
        franticDripFillDistributionCurve(static_cast<float>(i) / (FRANTIC_DROPS_ON_CEIL_SMASH - 1));
  for (float& share : franticDropsFillDistribution_) share *= WATER_LEVEL_RAISE_ON_CEIL_SMASH / all;
}

void Cistern::CeilingSmashed() {
  if (!can->Idle()) return;
  Toolkit::RoradeVoriz::Instance()->Deactivate();
  franticDripAmount_ = franticDripCollisionCount_ = FRANTIC_DROPS_ON_CEIL_SMASH;
  timeToNextDrop_ = 0.8f;
  LabCameraController& eye = LabController::Instance()->Eye();
  // Must come before the queueing: if a temporary follow is running, this pause empties the queue.
  eye.StallCamera(0.6f, 0.6f);
  // Runs whether the follow completes or is cut short; otherwise the Deactivate above would stay
  // in force.
  eye.QueueTemporaryCameraFollow({.transform = &Owner(), .duration = 1.5f, .onComplete = [](bool) {
                                    Toolkit::RoradeVoriz::Instance()->Reactivate();
                                  }});
}

// Each has a fall of its own.
void Cistern::LetFall() {
  auto free = std::ranges::find_if(drops_, [](const Drop& other) { return other.fall < 0; });
  // Drops that have landed are used again; a new one is made only when all are falling. The
  // iterator is taken from insert, which may move the storage.
  if (free == drops_.end())
    free = drops_.insert(free, {Instantiate(&*drop, &SceneController::Instance()->Root())});
  free->fall = free->speed = 0;
  free->object->SetActive(true);
}

void Cistern::Tick() {
  const float seconds = Time::DeltaTime();
  timeToNextDrop_ -= seconds;
  if (timeToNextDrop_ < 0) {
    isFrantic_ = franticDripAmount_ > 0;
    if (!isFrantic_) pitch_ = 1;
    if (isFrantic_) --franticDripAmount_;
    // Read after the count went down, so the tenth quick drop is already followed by the normal
    // four seconds.
    timeToNextDrop_ = franticDripAmount_ > 0 ? 0.1f : SECONDS_BETWEEN_DROPS;
    LetFall();
  }
  const Vector3 from = Owner().Position();
  // With the can away, drops vanish at a fixed height instead of at its opening.
  const float ground = can->Idle() ? can->Opening().y : CAN_AWAY_HIT_POSITION;
  for (Drop& falling : drops_) {
    if (falling.fall < 0) continue;
    falling.speed += 30 * seconds;
    falling.fall += falling.speed * seconds;
    falling.object->SetPosition(from - Vector3(0, falling.fall, 0));
    if (from.y - falling.fall >= ground) continue;
    falling.fall = -1;
    falling.object->SetActive(false);
    Land();
  }
}

// One every four seconds fills the can in an hour.
void Cistern::Land() {
  if (!can->Idle()) return;
  // Counts down from 10, so the first drop of a burst takes index 9, the largest share by default.
  // Below 0 they are regular drops. Those that miss the can aren't counted.
  --franticDripCollisionCount_;
  can->AddDrop(franticDripCollisionCount_ < 0
                   ? SECONDS_BETWEEN_DROPS / kHourSeconds
                   : franticDropsFillDistribution_[static_cast<size_t>(franticDripCollisionCount_)]);
  if (isFrantic_) pitch_ += 0.02f;
  // The sound is played only while the can's opening is within the view.
  const Vector3 seen = SceneController::Instance()->GetCamera().WorldToViewport(can->Opening());
  if (seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1)
    Sounds().PlayEffect("labWaterDrop", can->Opening(), 0.5f, 1.6f * pitch_);
}

}  // namespace Greenvat
