/*
 * Registers this module's load indicator and its transitions, empty ones included, with the
 * engine's type registry in one call.
 */
#include "engine/core/Type.h"
#include "framework/play/navigation/CircleWipeTransition.h"
#include "framework/play/navigation/LoadingIndicator.h"
#include "framework/play/navigation/SceneTransition.h"

using engine::Types;

namespace MirelNavigation {

TYPES { Types::Add<CircleWipeTransition, EmptyLoadProgressIndicator, EmptyTransition, FadeTransition>(); }

}  // namespace MirelNavigation
