#pragma once
// Where the on-screen keyboard is.
#include "engine/core/Math.h"

namespace MirelStore {

class KeyboardUtil {
 public:
  // In units of a canvas with this scale, from the bottom left: its upper edge, the screen's width and its
  // height. The height is 0 while there is none.
  static engine::Rect GetVirtualKeyboardRect(float canvasScaleFactor);
};

}  // namespace MirelStore
