/*
 * Registers the layer helper and the touch components, from two namespaces, with the engine's type
 * registry.
 */
#include "engine/core/Type.h"
#include "framework/play/spare/ColliderTouchArea.h"
#include "framework/play/spare/LayerRankedTouchPriority.h"
#include "framework/play/spare/LayerRootHelper.h"

using engine::Types;

TYPES {
  Types::Add<MirelNavigation::LayerRootHelper>();
  Types::Add<MirelTouch::ColliderTouchArea, MirelTouch::MeshTouchArea,
             MirelTouch::LayerRankedTouchPriority>();
}
