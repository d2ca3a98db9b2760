/*
 * Registers the editor's component classes with the engine's type list in one call, so a new
 * component class here belongs in it too.
 */
#include "engine/core/Type.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/editor/PhysicsDisabling.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVEditor, QVHoming, QVDraggable, QVPhysicsDisabling, QVTemporaryRigidbodyParent,
             TrashcanShake>();
}

}  // namespace Drivlo
