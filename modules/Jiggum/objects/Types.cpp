#include "engine/core/Type.h"
#include "modules/Jiggum/objects/AnimatedObjects.h"
#include "modules/Jiggum/objects/DoorObject.h"
#include "modules/Jiggum/objects/ExplosiveObjects.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/objects/Radios.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<JObjectHub>("Jiggum.JObjectHub");
  Types::Add<JObjectView>("Jiggum.JObjectView");
  Types::Add<BedObject>("Jiggum.BedObject");
  Types::Add<ClockObject>("Jiggum.ClockObject");
  Types::Add<CoffeePotObject>("Jiggum.CoffeePotObject");
  Types::Add<ToiletObject>("Jiggum.ToiletObject");
  Types::Add<SteeringWheelObject>("Jiggum.SteeringWheelObject");
  Types::Add<FlagObject>("Jiggum.FlagObject");
  Types::Add<FridgeObject>("Jiggum.FridgeObject");
  Types::Add<StoveObject>("Jiggum.StoveObject");
  Types::Add<TreasureChestObject>("Jiggum.TreasureChestObject");
  Types::Add<LampObject>("Jiggum.LampObject");
  Types::Add<TVObject>("Jiggum.TVObject");
  Types::Add<SpinningObject>("Jiggum.SpinningObject");
  Types::Add<PropellerObject>("Jiggum.PropellerObject");
  Types::Add<SignPostObject>("Jiggum.SignPostObject");
  Types::Add<ToggleFlipObject>("Jiggum.ToggleFlipObject");
  Types::Add<BombObject>("Jiggum.BombObject");
  Types::Add<FireworkObject>("Jiggum.FireworkObject");
  Types::Add<DoorObject>("Jiggum.DoorObject");
  Types::Add<RadioObject>("Jiggum.RadioObject");
}

}  // namespace Jiggum
