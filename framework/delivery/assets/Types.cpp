/*
 * Registers the three maps and the resource reference with the engine's types; the plain struct
 * SceneReference isn't among them.
 */
#include "engine/core/Type.h"
#include "framework/delivery/assets/ResourceMap.h"
#include "framework/delivery/assets/ResourceReference.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/delivery/assets/SubmoduleMap.h"

using engine::Types;

namespace MirelCore {

TYPES { Types::Add<ResourceMap, ResourceReference, SceneMap, SubmoduleMap>(); }

}  // namespace MirelCore
