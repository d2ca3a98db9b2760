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

TYPES {
  Types::Add<VornaletBundle::MenuModuleWidgetFadeable>("VornaletBundle.MenuModuleWidgetFadeable");
  Types::Add<VornaletBundle::CancelButton>("VornaletBundle.CancelButton");
  Types::Add<VornaletBundle::DownloadSpinner>("VornaletBundle.DownloadSpinner");
  Types::Add<VornaletBundle::DownloadRadialProgressBar>("VornaletBundle.DownloadRadialProgressBar");
  Types::Add<VornaletBundle::MenuModuleButton>("VornaletBundle.MenuModuleButton");
  Types::Add<VornaletBundle::MenuModuleWidget>("VornaletBundle.MenuModuleWidget");
  Types::Add<VornaletBundle::MenuModuleWidgetController>("VornaletBundle.MenuModuleWidgetController");
  Types::Add<VornaletBundle::MenuModuleWidgetIcon>("VornaletBundle.MenuModuleWidgetIcon");
  Types::Add<VornaletBundle::MenuModuleWidgetTransition>("VornaletBundle.MenuModuleWidgetTransition");
}
