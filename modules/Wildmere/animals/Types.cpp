#include "engine/core/Type.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/AnimalFade.h"
#include "modules/Wildmere/animals/AnimationSoundFx.h"
#include "modules/Wildmere/animals/BeaverBehaviour.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/animals/FlyerBehaviour.h"
#include "modules/Wildmere/animals/TransformScaleRandomizer.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<AnimalController>("Wildmere.AnimalController");
  Types::Add<AnimalAudioHub>("Wildmere.AnimalAudioHub");
  Types::Add<AnimalGameObject>("Wildmere.AnimalGameObject");
  Types::Add<AnimalFade>("Wildmere.AnimalFade");
  Types::Add<TransformScaleRandomizer>("Wildmere.TransformScaleRandomizer");
  Types::Add<Bones>("Wildmere.Bones");
  Types::Add<AnimationSoundFx>("Wildmere.AnimationSoundFx");
  Types::Add<Movement>("Wildmere.Movement");
  Types::Add<TerrestrialBehaviour>("Wildmere.TerrestrialBehaviour");
  Types::Add<WolfBehaviour>("Wildmere.WolfBehaviour");
  Types::Add<BeaverBehaviour>("Wildmere.BeaverBehaviour");
  Types::Add<FlyerBehaviour>("Wildmere.FlyerBehaviour");
}

}  // namespace Wildmere
