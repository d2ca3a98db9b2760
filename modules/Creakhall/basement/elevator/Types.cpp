/*
 * Registers the elevator's behaviours and their companions with the engine's type registry in one
 * call.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/basement/elevator/BasementElevator.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorEyes.h"
#include "modules/Creakhall/basement/elevator/Elevator.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"

using engine::Types;

namespace Creakhall {

// ElevatorImpact, ElevatorShaking and ElevatorShaftEvents are not listed; Elevator and
// ElevatorShaft hold them as members and hook them up in Init.
TYPES {
  Types::Add<BasementElevator, BasementElevatorAudioController, BasementElevatorAudioHub,
             BasementCameraController, BasementElevatorEyes, BasementElevatorEyesSpawner,
             BasementElevatorVisuals, BasementMonsterElevator, EyeConfigScriptableObject, Elevator,
             ElevatorControllBox, ElevatorHinter, ElevatorShaft>();
}

}  // namespace Creakhall
