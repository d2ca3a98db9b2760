/*
 * Adds the plant hub, several blueprints and a few configuration types to the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/plants/PlantHub.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<NurtureEffectsConfiguration, ChartPoseHub, PlantHub, VoiceToMouthAnimationBlueprint,
             BreedConstraintsBlueprint, BreedConstraintsLimiterBlueprint>();
}

}  // namespace Greenvat
