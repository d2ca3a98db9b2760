/*
 * Fits the height of an orthographic camera to the screen's shape, at the start, when the screen
 * changes and when the zoom does.
 */
#include "modules/Jiggum/gui/GUICamera.h"

#include "engine/device/Screen.h"

using namespace engine;

namespace Jiggum {

void WidthProjectionCamera::OnCreate() {
  Screen::OnChanged().Add(this, &WidthProjectionCamera::Fit);
  Fit();
}

void WidthProjectionCamera::SetZoom(float zoom) {
  zoom_ = zoom;
  Fit();
}
// orthographicSize is half the height: a half width of 8.9 at zoom 1 on 2000 x 1000 pixels gives
// 4.45.
void WidthProjectionCamera::Fit() {
  Get<Camera>()->orthographicSize =
      m_HalfWidth * zoom_ * static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
}

}  // namespace Jiggum
