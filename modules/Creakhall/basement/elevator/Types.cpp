#include "engine/core/Type.h"
#include "modules/Creakhall/basement/elevator/BasementElevator.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorEyes.h"
#include "modules/Creakhall/basement/elevator/Elevator.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<BasementElevator>("Creakhall.BasementElevator");
  Types::Add<BasementElevatorAudioController>("Creakhall.BasementElevatorAudioController");
  Types::Add<BasementElevatorAudioHub>("Creakhall.BasementElevatorAudioHub");
  Types::Add<BasementCameraController>("Creakhall.BasementCameraController");
  Types::Add<BasementElevatorEyes>("Creakhall.BasementElevatorEyes");
  Types::Add<BasementElevatorEyesSpawner>("Creakhall.BasementElevatorEyesSpawner");
  Types::Add<BasementElevatorVisuals>("Creakhall.BasementElevatorVisuals");
  Types::Add<BasementMonsterElevator>("Creakhall.BasementMonsterElevator");
  Types::Add<EyeConfigScriptableObject>("Creakhall.EyeConfigScriptableObject");
  Types::Add<Elevator>("Creakhall.Elevator");
  Types::Add<ElevatorControllBox>("Creakhall.ElevatorControllBox");
  Types::Add<ElevatorHinter>("Creakhall.ElevatorHinter");
  Types::Add<ElevatorShaft>("Creakhall.ElevatorShaft");
}

}  // namespace Creakhall
