/*
 * Registers the kitchen camera, the backdrop and its twins with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/cameras/Backdrop.h"
#include "modules/Simmerly/cameras/GameCamera.h"

using engine::Types;

namespace Simmerly {

TYPES { Types::Add<GameCamera, Backdrop, BackdropTwin>(); }

}  // namespace Simmerly
