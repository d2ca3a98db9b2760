/*
 * Enters six classes of the menu's view in the engine's type list; a class left out isn't
 * registered by this block.
 */
#include "app/menu/view/AsyncLoader.h"
#include "app/menu/view/MenuHighlightHelpers.h"
#include "app/menu/view/MenuView.h"
#include "app/menu/view/MenuViewHighlight.h"
#include "app/menu/view/MenuViewIcon.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<AsyncLoader, MenuHighlightAnimatorHelper, MenuHighlightDelayedActivator, MenuView,
             MenuViewHighlight, MenuViewIcon>();
}

}  // namespace VornaletBundle
