#include "framework/pictures/artboard/ScreenUtility.h"

#include <algorithm>

#include "engine/device/Screen.h"

using namespace engine;

namespace MirelLayout {

Vector2 ScreenUtility::Size() {
  return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

// By its diagonal, or by its shape when the screen doesn't say how large its pixels are.
bool ScreenUtility::IsPhoneSize(Vector2 pixels) {
  if (Screen::Dpi() > 0) return pixels.Length() / Screen::Dpi() < 7;
  if (!IsLandscape()) std::swap(pixels.x, pixels.y);
  return AspectFromSize(pixels) > 1.382353f;
}

bool ScreenUtility::IsLandscape() { return Screen::Width() > Screen::Height(); }
bool ScreenUtility::IsRetina() { return Screen::Dpi() > 216; }

float ScreenUtility::PointsToPixelsRatio() {
  float shorter = std::min(Size().x, Size().y);
  return IsRetina() && shorter > 0 ? shorter / 800 : 1;
}

}  // namespace MirelLayout
