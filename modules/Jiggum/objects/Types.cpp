/*
 * Registers the object classes, from the hub and the common view to bombs, doors and radios, with
 * the engine's Types in one TYPES block; a further class is registered by joining the template
 * list.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/objects/AnimatedObjects.h"
#include "modules/Jiggum/objects/DoorObject.h"
#include "modules/Jiggum/objects/ExplosiveObjects.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/objects/Radios.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<JObjectHub, JObjectView, BedObject, ClockObject, CoffeePotObject, ToiletObject,
             SteeringWheelObject, FlagObject, FridgeObject, StoveObject, TreasureChestObject, LampObject,
             TVObject, SpinningObject, PropellerObject, SignPostObject, ToggleFlipObject, BombObject,
             FireworkObject, DoorObject, RadioObject>();
}

}  // namespace Jiggum
