/*
 * Lets a swimming beaver alternate between the surface and the deep. Two countdowns hold the
 * state: timeBellowWater_ above zero means diving, timeOverWater_ above zero means swimming on
 * top, and Dive and SwimUp each fill one when the other has run out. SwimUpdate first moves the
 * body towards swimTo_ and tilts it, then lets StayBelow or StayAbove count down and choose the
 * next target. The countdowns run only once the vertical move is done.
 */
#include "modules/Wildmere/animals/BeaverBehaviour.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void BeaverBehaviour::Fields(FieldVisitor& f) {
  TerrestrialBehaviour::Fields(f);
  f("TimeBellowWaterInterval", TimeBellowWaterInterval), f("TimeOverWaterInterval", TimeOverWaterInterval),
      f("DiveAnimation", DiveAnimation);
  f("DiveAnimationSpeed", DiveAnimationSpeed), f("SwimUpAnimationSpeed", SwimUpAnimationSpeed);
}

void BeaverBehaviour::OnStart() {
  TerrestrialBehaviour::OnStart();
  timeOverWater_ = Draw(TimeBellowWaterInterval);
  swimFrom_ = swimTo_ = Mover().SwimingAltitude;
  targetSwimDepth_ = Random::Range(0.7f, 1.0f);
  // Half the clip's length: the dive clip starts that long before the dive itself.
  preDiveDuration_ = 0.5f * LengthOf(DiveAnimation);
}

float BeaverBehaviour::WaterDepth() const {
  return std::abs(WildmereLib::GetDepth(OnMap(Mover().position)) - NatureController::Instance()->WaterLevel);
}

void BeaverBehaviour::Dive() {
  timeBellowWater_ = Draw(TimeBellowWaterInterval);
  swimFrom_ = Mover().swimingAltitude;
  swimTo_ = Mover().depth;
  swimAnimationTime_ = 0;
  targetSwimDepth_ = Random::Range(0.7f, 1.0f);
  // Deeper water takes longer: at 4 units and 0.5 seconds a unit the way down lasts 2 seconds.
  // SwimUp reckons the same way with its own speed.
  currentSwimDuration_ = DiveAnimationSpeed * WaterDepth();
  AudioHub::Play("AnimalSplash", Mover().position);
}
void BeaverBehaviour::SwimUp() {
  timeOverWater_ = Draw(TimeOverWaterInterval);
  swimFrom_ = Mover().swimingAltitude;
  swimTo_ = Mover().SwimingAltitude;
  swimAnimationTime_ = 0;
  currentSwimDuration_ = SwimUpAnimationSpeed * WaterDepth();
}
Routine BeaverBehaviour::WaitAndShoot(float time) {
  co_await Seconds(time);
  const Vector3 at = Mover().position;
  Effects::Fire("WaterDiveSplash", {at.x, NatureController::Instance()->WaterLevel, at.z});
}

// Quickly at first.
bool BeaverBehaviour::SwimVertically() {
  swimAnimationTime_ += Time::DeltaTime();
  // The lower bound of 0.01 keeps a zero duration from dividing by zero, and the cap at 1 holds
  // the target once the time is up.
  const float way =
      Ease::ExpoEaseOut(std::min(swimAnimationTime_ / std::max(0.01f, currentSwimDuration_), 1.0f), 0, 1, 1);
  // However far the eased target jumps, the body follows by at most 10 units a second. This also
  // smooths the changes that StayBelow makes to swimTo_.
  Mover().swimingAltitude =
      MoveTowards(Mover().swimingAltitude, Lerp(swimFrom_, swimTo_, way), 10 * Time::DeltaTime());
  // Arrival is judged by time, not by height, so a target that keeps shifting can't hold up the
  // countdowns.
  return swimAnimationTime_ >= currentSwimDuration_;
}

// Along its way, the more the deeper it is.
void BeaverBehaviour::TiltBody() {
  const Vector3 way = Owner().InverseTransformDirection(Mover().movementVector.Normalized());
  // A way that leads down as much as forward gives a pitch of 45 degrees. At 0.4 below the water
  // level half of it is used, so 22.5; at the surface the body lies flat.
  const float pitch = Clamp(-std::atan2(way.y, way.z) * kRadToDeg, -45.0f, 45.0f),
              below = Clamp01((Mover().waterLevel - Mover().swimingAltitude) / 0.8f);
  swimAngle_ = LerpAngle(swimAngle_, below * pitch, 5 * Time::DeltaTime());
  Mover().swimingSurfaceRotation = swimAngle_;
}

void BeaverBehaviour::SwimUpdate() {
  // The old speed is saved only when the swimming speed isn't set yet. Saving it on each frame
  // would overwrite it with SwimSpeed.
  if (Mover().MaxSpeed != Mover().SwimSpeed) {
    previousSpeed = Mover().MaxSpeed;
    Mover().MaxSpeed = Mover().SwimSpeed;
  }
  const bool isThere = SwimVertically();
  TiltBody();
  if (IsDiving()) StayBelow(isThere);
  if (timeOverWater_ > 0) StayAbove(isThere);
}

// With the ground, a little above it.
void BeaverBehaviour::StayBelow(bool isThere) {
  if (isThere) timeBellowWater_ -= Time::DeltaTime();
  if (timeBellowWater_ <= 0) return SwimUp();
  const Ref<Bones>& bones = Animal().ActiveBones;
  // One frame in twenty has a 30 percent chance, which spaces the bubbles irregularly.
  if (Animal().AnimateFx && Time::FrameCount() % 20 == 10 && Random::Value() < 0.3f && bones &&
      bones->MouthBone)
    Effects::Fire("BubblesEffect", bones->MouthBone->Position());
  // Set anew each frame, so the beaver follows the ground as it rises and falls. With 6 units of
  // water and a share of 0.8 the target is -4.8; the minimum keeps it from going above its normal
  // swimming height.
  swimTo_ = std::min((Mover().depth - Mover().waterLevel) * targetSwimDepth_, Mover().SwimingAltitude);
}

void BeaverBehaviour::StayAbove(bool isThere) {
  const float before = timeOverWater_;
  if (isThere) timeOverWater_ -= Time::DeltaTime();
  if (Mover().waterLevel - Mover().depth > 2) {
    // Comparing the values before and after the step catches the one frame that crosses the mark,
    // so clip and splash start once for a dive. With a mark of 0.5, going from 0.51 to 0.49 sets
    // them off.
    if (before > preDiveDuration_ && timeOverWater_ <= preDiveDuration_) {
      StartRoutine(WaitAndShoot(0.5f));
      PlayAnimation(DiveAnimation, preDiveDuration_, true);
    }
    if (timeOverWater_ <= 0) return Dive();
  } else if (timeOverWater_ <= 0) {
    // Too shallow to dive, so it draws a new time on the surface and tries again later.
    timeOverWater_ = Draw(TimeOverWaterInterval);
    return;
  }
  if (Animal().AnimateFx)
    Effects::Fire("WaterBackTrail", Mover().position - Mover().forward * Animal().Radius);
}

}  // namespace Wildmere
