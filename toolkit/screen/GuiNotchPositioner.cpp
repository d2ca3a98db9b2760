/*
 * Measures how far the safe area lies inside the screen, in world units of the GUI camera, and
 * keeps the result. Measured() compares the stored screen size and safe area with the present ones
 * and runs Setup() again when either differs. The pixel getters ask the screen directly.
 */
#include "toolkit/screen/GuiNotchPositioner.h"

using namespace engine;

namespace Toolkit {

static Vector2 ScreenSize() {
  return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

void GuiNotchPositioner::Fields(FieldVisitor& f) {
  f("mode", mode), f("guiCamera", guiCamera), f("debug", debug), f("debugOffset", debugOffset);
}

void GuiNotchPositioner::Setup() {
  debug = false;
  size_ = ScreenSize();
  safeArea_ = Screen::SafeArea();
  Ref<Camera> camera = guiCamera ? guiCamera : Camera::Main();
  auto world = [&](float x, float y) { return camera ? camera->ScreenToWorld({x, y, 0}) : Vector3(x, y, 0); };
  // Without a camera the points stay in pixels: on a screen 2400 wide with a safe area from 100 to
  // 2300, x is 100 here and GetOffsetRight() gives -100.
  offsetTopRight =
      world(size_.x, size_.y) - world(safeArea_.x + safeArea_.width, safeArea_.y + safeArea_.height);
  offsetBottomLeft = world(safeArea_.x, safeArea_.y) - world(0, 0);
  screenMiddle = world(std::floor(size_.x / 2), std::floor(size_.y / 2));
}

GuiNotchPositioner& GuiNotchPositioner::Measured() {
  // Looks at the screen alone, so after a change of guiCamera call Setup().
  if (!(size_ == ScreenSize()) || !(safeArea_ == Screen::SafeArea())) Setup();
  return *this;
}

float GuiNotchPositioner::GetXOffset(const Vector3& position) {
  return position.x > Measured().screenMiddle.x ? GetOffsetRight() : GetOffsetLeft();
}
float GuiNotchPositioner::GetYoffset(const Vector3& position) {
  return position.y > Measured().screenMiddle.y ? GetOffsetTop() : GetOffsetBottom();
}

float GuiNotchPositioner::GetNotchOffsetInPixels() const {
  Rect safe = Screen::SafeArea();
  return mode == Mode::Portrait ? safe.y : safe.x;
}
float GuiNotchPositioner::GetBottomBarOffsetInPixels() const {
  Rect safe = Screen::SafeArea();
  return mode == Mode::Portrait ? safe.x : safe.y;
}
float GuiNotchPositioner::GetWidthSafeArePercentage() const {
  return Screen::SafeArea().width / ScreenSize().x;
}

}  // namespace Toolkit
