/*
 * Registers the title screen's types with the engine in one place.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/title/TitleScene.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TitleScene, Logo, TitleCamera, TitleEyes, TitleSceneHangingLight, FrontDoor, FrontDoorSingle>();
}

}  // namespace Creakhall
