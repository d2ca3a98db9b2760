/*
 * Registers the five component types listed here with the engine's type system in a single call.
 */
#include "app/menu/controls/Positionable.h"
#include "app/menu/controls/ScrollerItem.h"
#include "app/menu/controls/WrappedScroller.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES { Types::Add<Positionable, Scaleable, ScaleableBouncer, ScrollerItem, WrappedScroller>(); }

}  // namespace VornaletBundle
