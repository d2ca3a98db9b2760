/*
 * Registers the jelly hub and the eye with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/jellies/JellyEye.h"
#include "modules/Jiggum/jellies/JellyHub.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JellyHub, JellyEye>(); }

}  // namespace Jiggum
