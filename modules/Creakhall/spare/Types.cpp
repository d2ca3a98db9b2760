// Complete, but no room has a place for them yet.
#include "modules/Creakhall/spare/BlendShapeDriver.h"
#include "modules/Creakhall/spare/CreateRailPointsFromSplineDirectionVectors.h"
#include "modules/Creakhall/spare/KitchenToyDispenserNotIntrestedInTouch.h"
#include "modules/Creakhall/spare/LookAtTransform.h"
#include "modules/Creakhall/spare/ShadowOffsetCorrection.h"
#include "modules/Creakhall/spare/StationSwitchHandle.h"
#include "modules/Creakhall/spare/TopFloorSpawnFoodCube.h"
#include "modules/Creakhall/spare/TriggerArea.h"
#include "modules/Creakhall/spare/VialRecover.h"

using namespace engine;

namespace Creakhall {

// Helix isn't listed: VialRecover holds it by value and adds it as a subcomponent in Init.
// BlendShapeDriver and TriggerArea are listed but have no fields of their own; they get their
// groups and callbacks from code, through AddBlendShapeDriver and the public callbacks.
TYPES {
  Types::Add<BlendShapeDriver, CreateRailPointsFromSplineDirectionVectors,
             KitchenToyDispenserNotIntrestedInTouch, LookAtTransform, ShadowOffsetCorrection,
             StationSwitchHandle, TopFloorSpawnFoodCube, TriggerArea, VialRecover>();
}

}  // namespace Creakhall
