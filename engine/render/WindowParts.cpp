/*
 * Copies parts of the GLX back buffer to the window without a swap. Show checks nothing itself:
 * CanShow must have said yes in the current context, and HasWindowSize tells whether the size that
 * the caller counts with still holds.
 */
#include "engine/render/WindowParts.h"

#include <GL/glx.h>

#include <string_view>

namespace engine {

bool WindowParts::CanShow() {
  ::Display* display = glXGetCurrentDisplay();  // none where the context isn't one of GLX
  const char* extensions = display ? glXQueryExtensionsString(display, DefaultScreen(display)) : nullptr;
  return extensions &&
         std::string_view(extensions).find("GLX_MESA_copy_sub_buffer") != std::string_view::npos;
}

bool WindowParts::HasWindowSize(int width, int height) {
  Window root = 0;
  int x = 0, y = 0;
  unsigned nowWidth = 0, nowHeight = 0, border = 0, depth = 0;
  // Asks the X server itself, so the answer doesn't wait for an event about a new size. A failed
  // call gives 0, and so false.
  return XGetGeometry(glXGetCurrentDisplay(), glXGetCurrentDrawable(), &root, &x, &y, &nowWidth, &nowHeight,
                      &border, &depth) &&
         static_cast<int>(nowWidth) == width && static_cast<int>(nowHeight) == height;
}

void WindowParts::Show(int left, int bottom, int width, int height) {
  static const auto copy = reinterpret_cast<PFNGLXCOPYSUBBUFFERMESAPROC>(
      glXGetProcAddress(reinterpret_cast<const GLubyte*>("glXCopySubBufferMESA")));
  copy(glXGetCurrentDisplay(), glXGetCurrentDrawable(), left, bottom, width, height);
}

}  // namespace engine
