#include "engine/core/Type.h"
#include "framework/play/navigation/CircleWipeTransition.h"
#include "framework/play/navigation/LayerRootHelper.h"
#include "framework/play/navigation/LoadingIndicator.h"
#include "framework/play/navigation/SceneTransition.h"

using engine::Types;

TYPES {
  Types::Add<MirelNavigation::CircleWipeTransition>("MirelNavigation.CircleWipeTransition");
  Types::Add<MirelNavigation::EmptyLoadProgressIndicator>("MirelNavigation.EmptyLoadProgressIndicator");
  Types::Add<MirelNavigation::EmptyTransition>("MirelNavigation.EmptyTransition");
  Types::Add<MirelNavigation::FadeTransition>("MirelNavigation.FadeTransition");
  Types::Add<MirelNavigation::LayerRootHelper>("MirelNavigation.LayerRootHelper");
}
