#include "engine/core/Type.h"
#include "framework/play/touch/ColliderTouchArea.h"
#include "framework/play/touch/FitTouchAreaToRectTransform.h"
#include "framework/play/touch/LayerRankedTouchPriority.h"
#include "framework/play/touch/TouchArea.h"

using engine::Types;

namespace MirelTouch {

TYPES {
  Types::Add<ColliderTouchArea, MeshTouchArea, FitTouchAreaToRectTransform, LayerRankedTouchPriority,
             TouchArea, TouchAreaObserver>();
}

}  // namespace MirelTouch
