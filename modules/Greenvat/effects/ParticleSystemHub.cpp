/*
 * Keeps one set of shared particle effects and lets callers use them through static calls that
 * name an effect by member pointer. Play and Emit pass through Ready, which puts an effect under
 * the hub's own object on first use. Without a hub instance the static calls do nothing, so
 * callers need not check for one.
 */
#include "modules/Greenvat/effects/ParticleSystemHub.h"

using namespace engine;

namespace Greenvat {

void ParticleSystemHub::Fields(FieldVisitor& f) {
  f("warmParticleSystem", warmParticleSystem), f("warmTrailParticleSystem", warmTrailParticleSystem);
  f("drippingParticleSystem", drippingParticleSystem),
      f("drippingTurnParticleSystem", drippingTurnParticleSystem),
      f("puddlesParticleSystem", puddlesParticleSystem);
  f("bounceSplashParticleSystem", bounceSplashParticleSystem), f("floorParticleSystem", floorParticleSystem);
  f("footstepsInWaterParticleSystem", footstepsInWaterParticleSystem);
  f("mushroomExplostionParticles", mushroomExplostionParticles);
  f("speedParticleSystem", speedParticleSystem), f("spitParticles", spitParticles),
      f("fartParticles", fartParticles), f("landParticles", landParticles), f("seedPoof", seedPoof),
      f("seedParticles", seedParticles);
  f("chewingParticles", chewingParticles), f("pukeParticles", pukeParticles);
  f("nutritionTriggerParticles", nutritionTriggerParticles);
  f("pottedPlantSegmentRemovalParticles", pottedPlantSegmentRemovalParticles),
      f("flyEatenParticles", flyEatenParticles);
}

// HasBeenInstantiated is asked before transform(), so the parent is set only while the effect has
// no instance yet.
ParticleSystemHub::Effect& ParticleSystemHub::Ready(Effect ParticleSystemHub::*effect) {
  Effect& wanted = this->*effect;
  if (!wanted.HasBeenInstantiated()) wanted.transform().SetParent(&Owner());
  return wanted;
}

void ParticleSystemHub::SetNutritionParticleColors(const std::vector<Color>& colors) {
  // An empty list leaves the previous colours in place. Otherwise both effects are made ready
  // here, even if neither has been played yet.
  if (!Instance() || colors.empty()) return;
  for (auto effect : {&ParticleSystemHub::chewingParticles, &ParticleSystemHub::pukeParticles})
    Instance()->Ready(effect).SetColors(colors);
}

void ParticleSystemHub::Play(Effect ParticleSystemHub::*effect, const Vector3& position, float strength) {
  if (Instance()) Instance()->Ready(effect).Play(position, {}, strength, false);
}
void ParticleSystemHub::Emit(Effect ParticleSystemHub::*effect, const Vector3& position, float strength) {
  if (Instance()) Instance()->Ready(effect).Emit(position, {}, strength);
}

}  // namespace Greenvat
