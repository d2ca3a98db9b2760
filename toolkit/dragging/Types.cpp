#include "engine/core/Type.h"
#include "toolkit/dragging/ObjectDragger.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<TouchController2D>("Toolkit.TouchController2D");
  Types::Add<TouchController3D>("Toolkit.TouchController3D");
}

}  // namespace Toolkit
