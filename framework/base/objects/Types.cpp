/*
 * Registers no types: the block for this namespace is empty.
 */
#include "engine/core/Type.h"

using engine::Types;

namespace MirelUtils {

TYPES {}

}  // namespace MirelUtils
