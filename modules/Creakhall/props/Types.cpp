/*
 * Registers the components of the props with the engine's type system, the lurkers and their
 * manager among them.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/props/Interactible.h"
#include "modules/Creakhall/props/Lurker.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<SimplePlayInteractible, SimpleRotateInteractible, FluorecescentLight, SimpleTransformation,
             SimpleTriggerAnimation, SimpleTriggerInteractibleAnim, SimpleLurkerManager, SimpleLurker>();
}

}  // namespace Creakhall
