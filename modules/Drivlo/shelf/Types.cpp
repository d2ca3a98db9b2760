#include "engine/core/Type.h"
#include "modules/Drivlo/shelf/Shelf.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<QVShelfSetup>("Drivlo.QVShelfSetup");
  Types::Add<QVShelfItem>("Drivlo.QVShelfItem");
  Types::Add<QVAlignable>("Drivlo.QVAlignable");
}

}  // namespace Drivlo
