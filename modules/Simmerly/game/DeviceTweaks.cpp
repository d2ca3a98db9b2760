/*
 * Makes two adjustments at start that depend on the device: a passed filter sets the global
 * antialiasing to 4 until the component is destroyed, and the food limits can cap the neighbouring
 * particle system.
 */
#include "modules/Simmerly/game/DeviceTweaks.h"

#include "engine/core/Log.h"
#include "engine/device/Quality.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/food/FoodLimits.h"

using namespace engine;

namespace Simmerly {

void QualitySet::OnStart() {
  bool passed = AntialiasingFilter && AntialiasingFilter->Passed();
  Log::Info(passed ? "AntialisingFilter passed" : "AntialisingFilter NOT passed");
  if (passed) before_ = std::exchange(Quality::Current().antiAliasing, 4);
}
void QualitySet::OnDestroy() {
  // Still -1 when the filter didn't pass, so a setting that wasn't changed isn't written back.
  if (before_ >= 0) Quality::Current().antiAliasing = before_;
}

void LimitParticles::OnStart() {
  Ref<ParticleSystem> particles = Get<ParticleSystem>();
  if (VeziraZizizur::Current().LimitParticles && particles) particles->main.maxParticles = MaxParticles;
}

}  // namespace Simmerly
