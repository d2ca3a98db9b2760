/*
 * Registers FarAway, BackWall and GameCamera with the engine's type registry.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/cameras/Backdrop.h"
#include "modules/Jiggum/cameras/GameCamera.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<FarAway, BackWall, GameCamera>(); }

}  // namespace Jiggum
