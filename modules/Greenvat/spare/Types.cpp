/*
 * Registers the animator hub, the content types and the components that depend on the variant with
 * the engine.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/spare/AnimatorControllerHub.h"
#include "modules/Greenvat/spare/AppContentSelector.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<AnimatorControllerHub, AppContent, GlobalAppContent, AppContentSelector,
             AppContentSelectorGODisabler, AppContentSelectorMeshChanger>();
}

}  // namespace Greenvat
