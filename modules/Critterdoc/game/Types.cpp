/*
 * Registers the controllers and the small scene components with the engine's type list; a new
 * component of these headers belongs in it too.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/game/Game_Controller.h"
#include "modules/Critterdoc/game/SceneParts.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<Game_Controller, GUI_Controller, ChangeColorOfMat, ClockBehaviour, MakePixelPerfectStandalone,
             RemoveIfNotVisible, SetDHPos2Cam, LoaderAnim, ShapeByPlace, ShadowBelow>();
}

}  // namespace Critterdoc
