#include "engine/core/Type.h"
#include "modules/Greenvat/camera/WorkStationCameraController.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/room/CollisionManager.h"
#include "modules/Greenvat/room/GroundDeformer.h"
#include "modules/Greenvat/room/LabShelfShadowManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<UpdatePriorityHub>("Greenvat.UpdatePriorityHub");
  Types::Add<UpdateManager>("Greenvat.UpdateManager");
  Types::Add<TouchSystem>("Greenvat.TouchSystem");
  Types::Add<CollisionManager>("Greenvat.CollisionManager");
  Types::Add<GroundDeformer>("Greenvat.GroundDeformer");
  Types::Add<LabShelf>("Greenvat.LabShelf");
  Types::Add<LabShelfShadowManager>("Greenvat.LabShelfShadowManager");
  Types::Add<WorkStationCameraController>("Greenvat.WorkStationCameraController");
  Types::Add<CameraMask>("Greenvat.CameraMask");
  Types::Add<CharacterPlant>("Greenvat.CharacterPlant");
  Types::Add<EvolutionManager>("Greenvat.EvolutionManager");
  Types::Add<Seed>("Greenvat.Seed");
}

}  // namespace Greenvat
