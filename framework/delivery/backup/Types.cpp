/*
 * Registers nothing: the type block of this namespace is empty.
 */
#include "engine/core/Type.h"

using engine::Types;

namespace MirelStorage {

TYPES {}

}  // namespace MirelStorage
