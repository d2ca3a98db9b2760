/*
 * Turns the wheel's stored turns into water at the nozzles and lumps that run through the hose.
 * Setup builds a working record for each scene nozzle, and Tick then keeps a fixed order: shake,
 * spread the water, move the lumps, push the nozzles by where the lumps now are, and drop fingers
 * that have lifted. Spread reads the fingers that ReceiveTouch has stored, and the shares of open
 * nozzles go to the patches of the same index through the station's manager.
 */
#include "modules/Greenvat/stations/cloning/CloningMachineWateringHose.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/stations/cloning/CloningMachineController.h"

using namespace engine;

namespace Greenvat {

// kTone is the ratio of one semitone. kNozzleEnd is how far the mouth lies below the nozzle's
// position.
static constexpr float kTone = 1.05946f, kNozzleEnd = 1;

void CloningMachineWateringHose::Fields(FieldVisitor& f) {
  f("wheel", wheel), f("wateringPoints", wateringPoints), f("vibrationPivot", vibrationPivot),
      f("hoseRenderer", hoseRenderer), f("path", path), f("wateringParticles", wateringParticles);
  f("wateringSeedlingsSrength", wateringSeedlingsSrength), f("spinsForMaxStrength", spinsForMaxStrength),
      f("bulgeSpawnPeriod", bulgeSpawnPeriod), f("bulgePoints", bulgePoints);
  f("normalizedWheelSpinsToWaterLevelCurve", normalizedWheelSpinsToWaterLevelCurve),
      f("strengthToVolumeModifier", strengthToVolumeModifier),
      f("wheelAngularSpeedToBulgeSpeed", wheelAngularSpeedToBulgeSpeed),
      f("wheelAngularSpeedToSpawnFactor", wheelAngularSpeedToSpawnFactor),
      f("wheelAngularSpeedToBulgeSize", wheelAngularSpeedToBulgeSize);
}

void CloningMachineWateringHose::Setup() {
  for (const Ref<SceneObject>& nozzle : wateringPoints) {
    auto point = std::make_unique<InteractiveWateringPoint>();
    point->trans = nozzle;
    // The place at rest. PushNozzles measures from it and adds to it, so pushes can't pile up into
    // a drift.
    point->pos = nozzle->Position();
    point->pushDirection_ = Quaternion::Euler(0, 0, Random::Range(-25.0f, 25.0f)) * Vector3(0, 1, 0);
    point->pushedRotation_ = Quaternion::Euler(0, 0, Random::Range(-9.0f, 9.0f));
    point->particleSystem = wateringParticles.CreateInstance();
    point->particleSystem.transform().SetParent(&Owner());
    // The size before the push_back is this nozzle's index, so each sounds two semitones above the
    // one before: 1, about 1.12, about 1.26.
    point->tonePitch = std::pow(kTone, 2 * static_cast<float>(wateringPoints_.size()));
    wateringPoints_.push_back(std::move(point));
  }
  // A fixed pool that MoveLumps reuses. bulgePoints mustn't be negative, as the cast would make it
  // huge.
  hoseWaterPoints_.resize(static_cast<size_t>(bulgePoints));
  originalPos_ = vibrationPivot->LocalPosition();
}

// --- Fingers

bool CloningMachineWateringHose::InteractiveWateringPoint::Covers(const Vector3& finger) const {
  // The circle sits halfway between the nozzle's position and its mouth, and depth is ignored. A
  // finger 1.3 below the position is 0.8 from the centre and covers it; one 0.5 above is 1.0 away
  // and doesn't.
  return Distance(finger.XY(), pos.XY() - Vector2(0, kNozzleEnd / 2)) < water_radius;
}

bool CloningMachineWateringHose::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return std::ranges::any_of(wateringPoints_, [&](const auto& point) {
    return !point->touch && point->Covers(touch.ScreenPositionAtDepthOnPlane(point->pos.z));
  });
}

void CloningMachineWateringHose::ReceiveTouch(Toolkit::STTouch& touch) {
  for (const auto& point : wateringPoints_) {
    const float depth = point->pos.z;
    // The same test as in ShouldReceiveTouch. A nozzle that is already held is passed over, so a
    // second finger may still get a neighbour whose circle overlaps.
    if (point->touch || !point->Covers(touch.ScreenPositionAtDepthOnPlane(depth))) continue;
    // One finger takes one nozzle. The depth is copied into the lambda because the local is gone
    // once this returns.
    return point->touch.Take(
        touch, [depth](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(depth); });
  }
}

// --- Each frame

void CloningMachineWateringHose::Tick() {
  const float seconds = Time::DeltaTime();
  // For the first half second nothing moves or waters, and lifted fingers aren't released either.
  if ((sinceStart_ += seconds) < 0.5f) return;
  const float fast = wheel->GetNormalizedAngularSpeed();
  // No shaking up to a tenth of full speed. It starts from the place at rest each time, so the
  // pivot can't wander off.
  const Vector3 shaken = originalPos_ + Vector3(Random::Range(-0.015f, 0.015f) * Clamp01(fast - 0.1f), 0, 0);
  vibrationPivot->SetLocalPosition(Lerp(vibrationPivot->LocalPosition(), shaken, Clamp01(15 * seconds)));
  // The sign of wheelSpins is dropped here and handed to Spread as the direction. With the default
  // of 200 for full strength, 100 turns give 0.5 before the curve.
  const float turns = std::abs(wheel->wheelSpins) / spinsForMaxStrength,
              reach = normalizedWheelSpinsToWaterLevelCurve(turns);
  if (turns > 0.01f) Spread(reach, wheel->wheelSpins < 0);
  MoveLumps(reach, seconds);
  PushNozzles();
  // Released last, so a finger that ends in this frame still shuts its nozzle in Spread above.
  for (const auto& point : wateringPoints_)
    if (point->touch && point->touch->IsEnded()) point->touch.Release();
}

// What a shut nozzle doesn't let through goes on to the next. Wound up backwards, the other end is first.
void CloningMachineWateringHose::Spread(float reach, bool isBackwards) {
  const size_t count = wateringPoints_.size();
  const Curve& levels = normalizedWheelSpinsToWaterLevelCurve;
  float carry = 0;
  for (size_t k = 0; k < count; ++k) {
    // Each nozzle owns an equal stretch of turns. Its bounds go through the same curve that made
    // reach, so the two can be compared.
    const float from = levels(static_cast<float>(k) / static_cast<float>(count)),
                to = levels(static_cast<float>(k + 1) / static_cast<float>(count));
    // With four nozzles, a linear curve and a reach of 0.6 the shares are 1, 1, 0.4 and 0. If the
    // second is shut, the third gets 1.4, so a strength may exceed 1. The floor of 0.001 avoids
    // dividing by zero where the curve is flat.
    carry += Clamp01((reach - from) / std::max(0.001f, to - from));
    const size_t nozzle = isBackwards ? count - 1 - k : k;
    // Skips the reset below, which is what hands the share on. Whatever is left after the last
    // nozzle is lost.
    if (wateringPoints_[nozzle]->IsTapped()) continue;
    if (carry > 0.05f) WaterFrom(nozzle, carry);
    carry = 0;
  }
}

void CloningMachineWateringHose::WaterFrom(size_t nozzle, float strength) {
  InteractiveWateringPoint& point = *wateringPoints_[nozzle];
  // Nozzle and patch share one index, so both lists must be in the same order in the scene.
  CloningMachineController::Station().Patches().WaterSeedling(nozzle, strength * wateringSeedlingsSrength);
  point.particleSystem.Emit(point.pos + Vector3(0, -kNozzleEnd, -0.2f), {}, strength);
  Sounds().PlayLoop("cloningWaterSpray", point.loopingSource, point.pos, strengthToVolumeModifier(strength),
                    point.tonePitch);
}

void CloningMachineWateringHose::MoveLumps(float reach, float seconds) {
  const float fast = wheel->GetNormalizedAngularSpeed(), end = 0.2f + 0.8f * std::min(reach, 1.0f);
  // Runs by the wheel's speed, not by the clock: with the default curve a standing wheel sends no
  // lumps, and one at full speed sends one each 0.25 seconds if a slot is free.
  spawnTime_ += seconds * wheelAngularSpeedToSpawnFactor(fast);
  std::vector<Vector4> bulges;
  for (HoseWaterPoint& lump : hoseWaterPoints_) {
    // Setting spawnTime_ to 0 keeps it to one new lump a frame. With no free slot the time stays
    // over the period, and the next slot to fall free is used at once.
    if (spawnTime_ > bulgeSpawnPeriod && lump.time < 0) {
      spawnTime_ = lump.time = 0;
      // Speed, direction and size are fixed at the start, so a later change of the wheel doesn't
      // disturb lumps on their way.
      lump.speed = wheelAngularSpeedToBulgeSpeed(fast);
      lump.flipDirection = wheel->wheelSpins < 0;
      lump.bulgeSize = wheelAngularSpeedToBulgeSize(fast);
    }
    if (lump.time < 0) continue;
    // Lumps die away shortly before the end of the water: at a reach of 0.5, end is 0.6, and the
    // size shrinks from 0.45 on and is 0 at 0.52.
    const float size = lump.bulgeSize * (1 - Clamp01((lump.time - end + 0.15f) / 0.07f));
    lump.position = path->GetPoint(0.999f * (lump.flipDirection ? 1 - lump.time : lump.time));
    bulges.emplace_back(lump.position, size);
    lump.time += lump.speed * seconds;
    // Below 0 marks the slot as free again.
    if (lump.time >= 1 || size <= 0) lump.time = -1;
  }
  hoseRenderer->SetBulges(bulges);
}

// Lumps nudge the nozzles that they pass.
void CloningMachineWateringHose::PushNozzles() {
  for (const auto& point : wateringPoints_) {
    float push = 0;
    for (const HoseWaterPoint& lump : hoseWaterPoints_)
      if (lump.time >= 0.3f && lump.time < 0.7f)
        push += (1 - std::min(Distance(point->pos, lump.position), 1.0f)) * lump.bulgeSize * 0.2f;
    // Only lumps in the middle stretch of the path count, from whichever end they came. One of
    // size 1 at a distance of 0.5 pushes by 0.1; with none near, the nozzle goes back to its
    // place.
    point->trans->SetPosition(point->pos + point->pushDirection_ * push);
    // The tilt is already full at a push of 0.05.
    point->trans->SetLocalRotation(Slerp(Quaternion(), point->pushedRotation_, Clamp01(20 * push)));
  }
}

}  // namespace Greenvat
