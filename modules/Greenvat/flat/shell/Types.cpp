/*
 * Registers the title scene's controller in the engine's type list under a fixed name.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/flat/shell/TitleController.h"

using engine::Types;

namespace Greenvat::Flat {

TYPES { Types::Add<TitleController>("Greenvat.TitleController"); }

}  // namespace Greenvat::Flat
