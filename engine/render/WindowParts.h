#pragma once
// Shows parts of the picture that the window gets next, and leaves it as it is. After a swap of buffers anything
// may be in it, so that all of it has to be made anew.

namespace engine {

class WindowParts {
 public:
  static bool CanShow();                             // in the current context
  static bool HasWindowSize(int width, int height);  // at this moment
  // Pixels from the window's bottom left.
  static void Show(int left, int bottom, int width, int height);
};

}  // namespace engine
