/*
 * Registers the camera component by its type alone, without a name string.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/cameras/CharacterSelect_Camera.h"

using engine::Types;

namespace Critterdoc {

TYPES { Types::Add<CharacterSelect_Camera>(); }

}  // namespace Critterdoc
