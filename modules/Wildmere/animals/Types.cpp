/*
 * Registers the animals' components with the engine's type list in one block, from controllers,
 * sounds and movement to the behaviours of ground animals and flyers; it holds no other logic.
 */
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
  Types::Add<AnimalController, AnimalAudioHub, AnimalGameObject, AnimalFade, TransformScaleRandomizer, Bones,
             AnimationSoundFx, Movement, TerrestrialBehaviour, WolfBehaviour, BeaverBehaviour,
             FlyerBehaviour>();
}

}  // namespace Wildmere
