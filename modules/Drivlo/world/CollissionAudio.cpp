/*
 * Turns a contact into a knock whose volume and pitch follow the speed of the impact, with a
 * little chance added. All instances share the time of the last impact, so one object's knock
 * holds back the others.
 */
#include "modules/Drivlo/world/CollissionAudio.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

void CollissionAudio::Fields(FieldVisitor& f) {
  f("m_ImpactMin", impactMin), f("m_ImpactMid", impactMid), f("m_ImpactMax", impactMax);
  f("m_ImpactMinPitch", impactMinPitch), f("m_ImpactMaxPitch", impactMaxPitch),
      f("m_ImpactRandomPitch", impactRandomPitch);
  f("m_ImpactMinVolume", impactMinVolume), f("m_ImpactMaxVolume", impactMaxVolume),
      f("m_ImpactRandomVolume", impactRandomVolume);
}

// Silent while it comes into the world.
void CollissionAudio::OnCreate() { lastImpactTime_ = Time::Now(); }

// The car has knocks of its own.
void CollissionAudio::OnContactBegin(const Contact3D& contact) {
  const SceneObject* other = contact.other ? &contact.other->Owner() : nullptr;
  if ((other && (other->HasTag("WheelCounter") || other->HasTag("Player"))) ||
      Time::Now() - lastImpactTime_ < minImpactInterval_)
    return;
  // Set before the speed is tested, so even a touch too soft to hear starts the 0.05 s pause.
  lastImpactTime_ = Time::Now();
  const float speed = contact.relativeVelocity.Length();
  if (speed <= impactMin) return;
  // With the default limits a speed of 21 gives (21 - 2) / (40 - 2) = 0.5, so volume 0.275 and
  // pitch 0.9 before chance is added.
  const float share = InverseLerp(impactMin, impactMax, speed);
  QVGameSettings::PlayAt(
      QVGameSettings::GetCollissionSound(speed > impactMid), Owner(), Owner().Position(),
      Lerp(impactMinVolume, impactMaxVolume, share) + Random::Range(-impactRandomVolume, impactRandomVolume),
      Lerp(impactMinPitch, impactMaxPitch, share) + Random::Range(-impactRandomPitch, impactRandomPitch));
}

}  // namespace Drivlo
