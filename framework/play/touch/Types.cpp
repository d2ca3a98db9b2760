#include "engine/core/Type.h"
#include "framework/play/touch/ColliderTouchArea.h"
#include "framework/play/touch/FitTouchAreaToRectTransform.h"
#include "framework/play/touch/LayerRankedTouchPriority.h"
#include "framework/play/touch/TouchArea.h"

using engine::Types;

TYPES {
  Types::Add<MirelTouch::ColliderTouchArea>("MirelTouch.ColliderTouchArea");
  Types::Add<MirelTouch::MeshTouchArea>("MirelTouch.MeshTouchArea");
  Types::Add<MirelTouch::FitTouchAreaToRectTransform>("MirelTouch.FitTouchAreaToRectTransform");
  Types::Add<MirelTouch::LayerRankedTouchPriority>("MirelTouch.LayerRankedTouchPriority");
  Types::Add<MirelTouch::TouchArea>("MirelTouch.TouchArea");
  Types::Add<MirelTouch::TouchAreaObserver>("MirelTouch.TouchAreaObserver");
}
