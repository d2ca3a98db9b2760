/*
 * Enters the content info and the loading controller into the type registry.
 */
#include "modules/Rollmira/Toy.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<ContentInfo, LoaderController>(); }

}  // namespace Rollmira
