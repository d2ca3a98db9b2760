/*
 * Emits particles from the system that belongs to an effect, at a place in the world.
 */
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"

#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

void ParticleEffectsManager::Emit(EffectType type, Vector2 at, int count, const Color& color) {
  Ref<Game> game = Game::Instance();
  if (!game || type == EffectType::None) return;
  EmitParams params;
  params.position = Vector3(at);
  params.startColor = color;
  params.applyShapeToPosition = true;
  // None has no system, so the list starts one later: SlicingToolFoodBits, value 1, is entry 0.
  game->particleEffectsManager->particleFx[static_cast<size_t>(type) - 1]->Emit(params, count);
}

}  // namespace RollmiraFlat
