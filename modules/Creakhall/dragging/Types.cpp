/*
 * Adds both touch controllers to the engine's type registry, under explicit names with a module
 * prefix.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/dragging/TouchController.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TouchController2D>("Creakhall.TouchController2D");
  Types::Add<TouchController3D>("Creakhall.TouchController3D");
}

}  // namespace Creakhall
