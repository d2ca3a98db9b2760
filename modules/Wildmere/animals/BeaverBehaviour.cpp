#include "modules/Wildmere/animals/BeaverBehaviour.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void BeaverBehaviour::Fields(FieldVisitor& f) {
  TerrestrialBehaviour::Fields(f);
  f("m_TimeBellowWaterInterval", m_TimeBellowWaterInterval),
      f("m_TimeOverWaterInterval", m_TimeOverWaterInterval);
  f("m_DiveAnimationSpeed", m_DiveAnimationSpeed), f("m_SwimUpAnimationSpeed", m_SwimUpAnimationSpeed);
}

void BeaverBehaviour::OnStart() {
  TerrestrialBehaviour::OnStart();
  from_ = to_ = Mover().SurfaceAltitude();
}

void BeaverBehaviour::Dive() {
  timeBellowWater_ = Random::Range(m_TimeBellowWaterInterval.x, m_TimeBellowWaterInterval.y);
  from_ = Mover().SwimingAltitude;
  way_ = 0;
  to_ = Mover().SurfaceAltitude() - Mover().WaterDepth() * Random::Range(0.6f, 0.9f);
  duration_ = m_DiveAnimationSpeed * Mover().WaterDepth();
  const Vector3 at = Mover().Position();
  AudioHub::Play("AnimalSplash", at);
  if (Animal().AnimateFx()) Effects::Fire("Splash", {at.x, NatureController::Instance()->WaterLevel(), at.z});
}

void BeaverBehaviour::SwimUp() {
  timeOverWater_ = Random::Range(m_TimeOverWaterInterval.x, m_TimeOverWaterInterval.y);
  from_ = Mover().SwimingAltitude;
  to_ = Mover().SurfaceAltitude();
  way_ = 0;
  duration_ = m_SwimUpAnimationSpeed * Mover().WaterDepth();
}

// Its nose goes first.
void BeaverBehaviour::Rise() {
  way_ = Clamp01(way_ + Time::DeltaTime() / std::max(0.3f, duration_));
  Mover().SwimingAltitude = Lerp(from_, to_, EaseInOut(Easing::kSine, way_));
  Mover().SwimingAngle = way_ < 1 ? Clamp((from_ - to_) * 25, -45.0f, 45.0f) * std::sin(way_ * kPi) : 0;
}

void BeaverBehaviour::SwimUpdate() {
  Rise();
  if (timeBellowWater_ > 0) {
    if (way_ >= 1 && (timeBellowWater_ -= Time::DeltaTime()) <= 0) SwimUp();
    if (Animal().AnimateFx()) Effects::Mark("Bubbles", Animal().PlaceOf("Mouth"), 2);
    Mover().MaxSpeed = Mover().SwimSpeed();
    return;
  }
  TerrestrialBehaviour::SwimUpdate();
  if (way_ < 1 || (timeOverWater_ -= Time::DeltaTime()) > 0) return;
  if (Mover().WaterDepth() > 2)
    Dive();
  else
    timeOverWater_ = Random::Range(m_TimeOverWaterInterval.x, m_TimeOverWaterInterval.y);
}

}  // namespace Wildmere
