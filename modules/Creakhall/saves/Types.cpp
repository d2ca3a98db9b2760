/*
 * Registers the trophy component with the engine's type system.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/saves/Achievements.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<AchievementObject>(); }

}  // namespace Creakhall
