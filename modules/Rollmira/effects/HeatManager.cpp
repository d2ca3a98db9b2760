/*
 * Cools warm food and lets it give off steam and oil bubbles. Tick goes through loose and plated
 * food while there is a station; TickFood lowers a piece's Warm effect, then asks the heat curves
 * how often steam and bubbles are due at that warmth, and Emit lets out one particle at a random
 * spot. Flags of the station switch cooling, steam and bubbles separately.
 */
#include "modules/Rollmira/effects/HeatManager.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& HeatCurve(const char* name) { return (*Curves().heat)[name]; }

// From its upper half.
void HeatManager::Emit(const SceneFood& food, bool isSteam) const {
  const Station& station = *TheGame().stationManager->station;
  Bounds box = food.RendererBounds();
  Vector3 away(Random::Range(-box.extents.x, box.extents.x), Random::Range(0.f, box.extents.y),
               Random::Range(-box.extents.z, box.extents.z));
  // Seen from above, the half towards the viewer is the one at negative z, while y may be anywhere
  // in the box.
  if (station.IsFlipped())
    away = {away.x, Random::Range(-box.extents.y, box.extents.y), -Random::Range(0.f, box.extents.z)};
  ParticleEffectsManager::Emit(isSteam ? EffectType::FoodHeat : EffectType::FoodHeatOilBubbles,
                               box.center + away, 1);
}

void HeatManager::TickFood(SceneFood& food) const {
  const Station& station = *TheGame().stationManager->station;
  FoodInstance& instance = *food.foodInstance;
  float warm = instance.GetFoodAffectance(FoodEffect::Warm), now = static_cast<float>(Time::Now());
  if (station.enableeHeatDissipation && warm > 0 && station.type != StationType::HotPlate) {
    instance.AddFoodEffect(FoodEffect::Warm,
                           -Time::DeltaTime() * HeatCurve("heatToDissipationSpeedCurve").x(warm), 0);
    // Read again, so that steam and bubbles follow the warmth after cooling.
    warm = instance.GetFoodAffectance(FoodEffect::Warm);
  }
  float steam = station.enableHeatSteam ? HeatCurve("heatToSteamFrequencyCurve").x(warm) : 0;
  // The curve gives puffs per second: 4 means at least 0.25 seconds between them. Zero is ruled
  // out before the division. The time is kept in the food's instance, so each piece has its own
  // rhythm.
  if (steam > 0 && now - instance.lastSteamTime >= 1 / steam) {
    instance.lastSteamTime = now;
    Emit(food, true);
  }
  float bubbles = station.enableHeatBubles ? HeatCurve("heatToOilBubbleFrequencyCurve").x(warm) : 0;
  if (bubbles <= 0 || now - instance.lastOilBubbleTime < 1 / bubbles) return;
  instance.lastOilBubbleTime = now;
  // All food shares these systems, so the speed for this warmth has to be set right before the
  // bubble is emitted.
  TheGame()
      .particleEffectsManager->GetParticleFx(EffectType::FoodHeatOilBubbles)
      .SetStartSpeed(HeatCurve("heatToOilBublesSpeedCurve").x(warm));
  Emit(food, false);
}

void HeatManager::DebugMakeEverythingMaxHeat() {
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) DebugMakeFoodMaxHeat(*food);
  for (const Ref<PlatingFood>& food : TheGame().foodManager->platingFoods) DebugMakeFoodMaxHeat(*food);
}

void HeatManager::DebugMakeFoodMaxHeat(const SceneFood& food) {
  food.foodInstance->AddFoodEffect(FoodEffect::Warm, 1000);
}

void HeatManager::Tick() {
  if (!TheGame().stationManager->station) return;
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods)
    if (food && food->foodInstance) TickFood(*food);
  for (const Ref<PlatingFood>& food : TheGame().foodManager->platingFoods)
    if (food && food->foodInstance) TickFood(*food);
}

}  // namespace Rollmira
