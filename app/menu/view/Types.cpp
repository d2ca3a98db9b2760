#include "app/menu/view/AsyncLoader.h"
#include "app/menu/view/MenuHighlightHelpers.h"
#include "app/menu/view/MenuView.h"
#include "app/menu/view/MenuViewHighlight.h"
#include "app/menu/view/MenuViewIcon.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::AsyncLoader>("VornaletBundle.AsyncLoader");
  Types::Add<VornaletBundle::MenuHighlightAnimatorHelper>("VornaletBundle.MenuHighlightAnimatorHelper");
  Types::Add<VornaletBundle::MenuHighlightDelayedActivator>("VornaletBundle.MenuHighlightDelayedActivator");
  Types::Add<VornaletBundle::MenuView>("VornaletBundle.MenuView");
  Types::Add<VornaletBundle::MenuViewHighlight>("VornaletBundle.MenuViewHighlight");
  Types::Add<VornaletBundle::MenuViewIcon>("VornaletBundle.MenuViewIcon");
}
