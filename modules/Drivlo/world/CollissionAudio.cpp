#include "modules/Drivlo/world/CollissionAudio.h"

#include "engine/core/Math.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

// Silent while it comes into the world.
void CollissionAudio::OnCreate() { lastImpactTime = Time::Now(); }

void CollissionAudio::OnContactBegin(const Contact3D& contact) {
  constexpr float kMin = 2, kMid = 9, kMax = 40;
  float speed = contact.relativeVelocity.Length();
  if (Time::Now() - lastImpactTime < 0.05) return;
  lastImpactTime = Time::Now();
  if (speed <= kMin) return;
  float share = Clamp01((speed - kMin) / (kMax - kMin));
  float volume = Lerp(0.15f, 0.6f, share) + Random::Range(-0.05f, 0.1f),
        pitch = Lerp(0.7f, 1.2f, share) + Random::Range(-0.1f, 0.1f);
  QVGameSettings::Play(speed > kMid ? "Sounds/knock_hard" : "Sounds/knock_soft", volume, pitch);
}

}  // namespace Drivlo
