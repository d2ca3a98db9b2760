/*
 * Adds the six classes of the touch code to the engine's types in one call.
 */
#include "engine/core/Type.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/touch/STColliderButton.h"
#include "toolkit/touch/Touchable.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<RoradeVoriz, GreenvatRouter, SimmerlyRouter, WildmereRouter, Touchable, STColliderButton>();
}

}  // namespace Toolkit
