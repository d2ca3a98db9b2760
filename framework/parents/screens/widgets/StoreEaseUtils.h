#pragma once
// Even moves of things on a canvas, from where they are, for routines to wait for.
#include "engine/core/Routine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace MirelStore {

class StoreEaseUtils {
 public:
  using Rectangle = engine::Ref<engine::RectTransform>;
  static engine::Routine LinearAlphaTransitionRoutine(engine::Ref<engine::CanvasGroup> group, float endAlpha,
                                                      float duration);
  static engine::Routine LinearAnchorTransitionRoutine(Rectangle rectangle, engine::Vector2 endPosition,
                                                       float duration);
  // The upper right offset.
  static engine::Routine LinearTopTransitionRoutine(Rectangle rectangle, engine::Vector2 endTop,
                                                    float duration);
  static engine::Routine LinearRotationRoutine(Rectangle rectangle, engine::Vector3 degrees, float duration);
};

}  // namespace MirelStore
