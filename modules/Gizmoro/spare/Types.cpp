/*
 * Makes the components of this folder known to the engine's types, in one list.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/spare/Fades.h"
#include "modules/Gizmoro/spare/Fitting.h"
#include "modules/Gizmoro/spare/HUDRounds.h"
#include "modules/Gizmoro/spare/MainSceneMenu.h"
#include "modules/Gizmoro/spare/SingleBlock.h"
#include "modules/Gizmoro/spare/TextureGrid.h"
#include "modules/Gizmoro/spare/WaterPlaneSelection.h"

using engine::Types;

namespace Gizmoro {

// FPSHelper is left out because it is no component; SetTargetFPS, which calls it, is one.
// SingleBlockShatter adds nothing to SingleBlock, but is a type of its own.
TYPES {
  Types::Add<SingleBlock, SingleBlockShatter, TextureGrid, FadeInCanvas, FadeWidget, FadeInWidgets,
             AndroidWidgetRelativePosition, ButtonNotchFixer, BalkNotchPositioner, AutoScaleMainMenu,
             AutoScalePanelIgnoreSD, VisibilityHandler, VisibilitySyncer, AutoDestroyAfterDelay, SetTargetFPS,
             MainSceneMenu, HUDJoystick, HUDColorWheel, ColorWheelMesh, WaterPlaneSelection>();
}

}  // namespace Gizmoro
