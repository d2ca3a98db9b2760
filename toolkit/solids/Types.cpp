#include "engine/core/Type.h"
#include "toolkit/solids/SolidRenderer.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<Solid>("Toolkit.Solid");
  Types::Add<ColorSet>("Toolkit.ColorSet");
  Types::Add<Painted>("Toolkit.Painted");
  Types::Add<SolidRenderer>("Toolkit.SolidRenderer");
}

}  // namespace Toolkit
