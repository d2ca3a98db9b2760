#include "engine/core/Type.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/editor/PhysicsDisabling.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVEditor>("Drivlo.QVEditor");
  Types::Add<QVHoming>("Drivlo.QVHoming");
  Types::Add<QVDraggable>("Drivlo.QVDraggable");
  Types::Add<QVItemConfigHolder>("Drivlo.QVItemConfigHolder");
  Types::Add<QVPhysicsDisabling>("Drivlo.QVPhysicsDisabling");
  Types::Add<QVTemporaryRigidbodyParent>("Drivlo.QVTemporaryRigidbodyParent");
  Types::Add<TrashcanShake>("Drivlo.TrashcanShake");
}

}  // namespace Drivlo
