/*
 * Registers the touch areas, their observer and their helper components with the engine's type
 * list.
 */
#include "engine/core/Type.h"
#include "framework/mireltouch/ColliderTouchArea.h"
#include "framework/mireltouch/FitTouchAreaToRectTransform.h"
#include "framework/mireltouch/LayerRankedTouchPriority.h"
#include "framework/mireltouch/TouchArea.h"

using engine::Types;

// The text is the qualified class name with a dot for the colons; each class needs its header
// included above.
TYPES {
  Types::Add<MirelTouch::ColliderTouchArea>("MirelTouch.ColliderTouchArea");
  Types::Add<MirelTouch::MeshTouchArea>("MirelTouch.MeshTouchArea");
  Types::Add<MirelTouch::FitTouchAreaToRectTransform>("MirelTouch.FitTouchAreaToRectTransform");
  Types::Add<MirelTouch::LayerRankedTouchPriority>("MirelTouch.LayerRankedTouchPriority");
  Types::Add<MirelTouch::TouchArea>("MirelTouch.TouchArea");
  Types::Add<MirelTouch::TouchAreaObserver>("MirelTouch.TouchAreaObserver");
}
