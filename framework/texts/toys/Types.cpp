#include "engine/core/Type.h"

using engine::Types;

namespace Vorna {

TYPES {}

}  // namespace Vorna
