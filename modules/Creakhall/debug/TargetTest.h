#pragma once
// Tries the camera's way: as soon as it wakes, the view goes to the room's next place.
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Game.h"

namespace Creakhall {

class TargetTest : public engine::Component {
 public:
  void OnStart() override { Game::Instance()->currentRoom->cameraController->Next(); }
};

}  // namespace Creakhall
