#include "engine/core/Type.h"
#include "modules/Greenvat/plants/PlantHub.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<NurtureEffectsConfiguration>("Greenvat.NurtureEffectsConfiguration");
  Types::Add<ChartPoseHub>("Greenvat.ChartPoseHub");
  Types::Add<PlantHub>("Greenvat.PlantHub");
  Types::Add<VoiceToMouthAnimationBlueprint>("Greenvat.VoiceToMouthAnimationBlueprint");
  Types::Add<CharacterAnimationCurvesBlueprint>("Greenvat.CharacterAnimationCurvesBlueprint");
  Types::Add<BreedConstraintsBlueprint>("Greenvat.BreedConstraintsBlueprint");
  Types::Add<BreedConstraintsLimiterBlueprint>("Greenvat.BreedConstraintsLimiterBlueprint");
}

}  // namespace Greenvat
