#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace MirelUI {

class CanvasExtentions {
 public:
  // What a rectangle of the canvas covers of the screen, in pixels from its upper left corner.
  static engine::Rect GetScreenRect(const engine::Canvas& canvas, const engine::RectTransform& rectTransform);
};

}  // namespace MirelUI
