/*
 * Hands the gui classes of this module to the engine's Types in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/gui/ButtonView.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/gui/PhotoPreview.h"
#include "modules/Wildmere/gui/Rotate.h"
#include "modules/Wildmere/gui/ToolBars.h"

using engine::Types;

namespace Wildmere {

// The classes are template arguments, so a name that no header above declares stops the build. A
// gui class left out of the list is not added by this block.
TYPES {
  Types::Add<GuiAlignment, GuiElement, GuiController, Button, ButtonView, BackButton, CameraButton,
             HomeButton, PlayButton, TreeButton, TreeToolButton, ZoomToolButton, FoodButton, AnimalIcon,
             BottomBar, OverViewToolBar, OverViewToolBarView, TreeBar, TreeBarView, FoodBar, FoodBarView,
             ZoomInToolBar, ZoomInToolBarView, MagnifyingGlass, Rotate, PhotoPreview, CameraToolIndicator,
             LogoController, LogoBirdSoundController>();
}

}  // namespace Wildmere
