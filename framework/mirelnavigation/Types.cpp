/*
 * Adds five navigation classes to the engine's type registry under names that begin with
 * "MirelNavigation.".
 */
#include "engine/core/Type.h"
#include "framework/mirelnavigation/CircleWipeTransition.h"
#include "framework/mirelnavigation/LayerRootHelper.h"
#include "framework/mirelnavigation/LoadingIndicator.h"
#include "framework/mirelnavigation/SceneTransition.h"

using engine::Types;

// A further class needs its header included above, since the template argument must name a
// declared type.
TYPES {
  Types::Add<MirelNavigation::CircleWipeTransition>("MirelNavigation.CircleWipeTransition");
  Types::Add<MirelNavigation::EmptyLoadProgressIndicator>("MirelNavigation.EmptyLoadProgressIndicator");
  Types::Add<MirelNavigation::EmptyTransition>("MirelNavigation.EmptyTransition");
  Types::Add<MirelNavigation::FadeTransition>("MirelNavigation.FadeTransition");
  Types::Add<MirelNavigation::LayerRootHelper>("MirelNavigation.LayerRootHelper");
}
