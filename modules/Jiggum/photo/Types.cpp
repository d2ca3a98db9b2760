#include "engine/core/Type.h"
#include "modules/Jiggum/photo/PhotoBooth.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<PhotoBooth>("Jiggum.PhotoBooth"); }

}  // namespace Jiggum
