#include "engine/core/Type.h"
#include "modules/Greenvat/cameras/WorkStationCameraController.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/room/CollisionManager.h"
#include "modules/Greenvat/room/GroundDeformer.h"
#include "modules/Greenvat/room/LabShelfShadowManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<UpdatePriorityHub, UpdateManager, TouchSystem, CollisionManager, GroundDeformer, LabShelf,
             LabShelfShadowManager, WorkStationCameraController, CameraMask, CharacterPlant, EvolutionManager,
             Seed>();
}

}  // namespace Greenvat
