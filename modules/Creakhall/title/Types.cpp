#include "engine/core/Type.h"
#include "modules/Creakhall/title/TitleScene.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TitleScene>("Creakhall.TitleScene");
  Types::Add<Logo>("Creakhall.Logo");
  Types::Add<TitleCamera>("Creakhall.TitleCamera");
  Types::Add<TitleEyes>("Creakhall.TitleEyes");
  Types::Add<TitleSceneHangingLight>("Creakhall.TitleSceneHangingLight");
  Types::Add<FrontDoor>("Creakhall.FrontDoor");
  Types::Add<FrontDoorSingle>("Creakhall.FrontDoorSingle");
}

}  // namespace Creakhall
