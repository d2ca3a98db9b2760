/*
 * Registers the two debug components, HouseDevUI and TargetTest, with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/debug/HouseDevUI.h"
#include "modules/Creakhall/debug/TargetTest.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<HouseDevUI, TargetTest>(); }

}  // namespace Creakhall
