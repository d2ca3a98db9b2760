// Complete, but no room has a place for them yet.
#include "modules/Creakhall/spare/BlendShapeDriver.h"
#include "modules/Creakhall/spare/ShadowOffsetCorrection.h"
#include "modules/Creakhall/spare/TriggerArea.h"

using namespace engine;

namespace Creakhall {

TYPES { Types::Add<BlendShapeDriver, ShadowOffsetCorrection, TriggerArea>(); }

}  // namespace Creakhall
