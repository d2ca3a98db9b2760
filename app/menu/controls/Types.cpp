#include "app/menu/controls/Positionable.h"
#include "app/menu/controls/ScrollerItem.h"
#include "app/menu/controls/WrappedScroller.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::Positionable>("VornaletBundle.Positionable");
  Types::Add<VornaletBundle::Scaleable>("VornaletBundle.Scaleable");
  Types::Add<VornaletBundle::ScaleableBouncer>("VornaletBundle.ScaleableBouncer");
  Types::Add<VornaletBundle::ScrollerItem>("VornaletBundle.ScrollerItem");
  Types::Add<VornaletBundle::WrappedScroller>("VornaletBundle.WrappedScroller");
}
