#include "engine/core/Type.h"

using engine::Types;

namespace Toolkit {

TYPES {}

}  // namespace Toolkit
