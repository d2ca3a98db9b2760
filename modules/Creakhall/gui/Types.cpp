/*
 * Registers the overlay and scene button components with the engine's types.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/gui/SceneGUI.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<OverlayGUI, SceneGUI>(); }

}  // namespace Creakhall
