#include "engine/core/Type.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/player/Rail.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Character>("Creakhall.Character");
  Types::Add<CharacterCamera>("Creakhall.CharacterCamera");
  Types::Add<MovementControllerRail>("Creakhall.MovementControllerRail");
  Types::Add<SplineValuesToCharacter>("Creakhall.SplineValuesToCharacter");
  Types::Add<Rail>("Creakhall.Rail");
  Types::Add<RailCameraPoint>("Creakhall.RailCameraPoint");
  Types::Add<RailConnectionPoint>("Creakhall.RailConnectionPoint");
  Types::Add<RailManager>("Creakhall.RailManager");
}

}  // namespace Creakhall
