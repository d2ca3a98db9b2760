#include "engine/core/Type.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JObjectHub>("Jiggum.JObjectHub"); }

}  // namespace Jiggum
