/*
 * Adds the widget's components, from the icons and their transition up to the controller and its
 * fading helper, to the engine's type registry. The interface IWidgetIconDrawing is not listed,
 * being no component itself.
 */
#include "app/menu/widget/CancelButton.h"
#include "app/menu/widget/DownloadProgress.h"
#include "app/menu/widget/MenuModuleButton.h"
#include "app/menu/widget/MenuModuleWidget.h"
#include "app/menu/widget/MenuModuleWidgetController.h"
#include "app/menu/widget/MenuModuleWidgetFadeable.h"
#include "app/menu/widget/MenuModuleWidgetIcon.h"
#include "app/menu/widget/MenuModuleWidgetTransition.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<MenuModuleWidgetFadeable, CancelButton, DownloadSpinner, DownloadRadialProgressBar,
             MenuModuleButton, MenuModuleWidget, MenuModuleWidgetController, MenuModuleWidgetIcon,
             MenuModuleWidgetTransition>();
}

}  // namespace VornaletBundle
