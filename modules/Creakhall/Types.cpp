/*
 * Registers the module's scene classes; GameController, which has just a static method, isn't
 * among them.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/Toy.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<ContentInfo, MainSceneController, QuorvelLockFilterManager, IntroController>(); }

}  // namespace Creakhall
