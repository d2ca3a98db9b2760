#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<GUIManager>("Rollmira.GUIManager");
  Types::Add<PhotoCaptureController>("Rollmira.PhotoCaptureController");
}

}  // namespace Rollmira
