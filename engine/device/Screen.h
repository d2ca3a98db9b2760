#pragma once
// The picture that the app fills, and how the device is held.
#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

enum class ScreenOrientation : int32_t {
  kPortrait = 1,
  kPortraitUpsideDown = 2,
  kLandscapeLeft = 3,
  kLandscapeRight = 4,
  kAutoRotation = 5,  // as the device is held, among the directions that are allowed
};

// A window can't be turned by hand: an upright picture appears in the middle of a wide one, and a wide
// picture in the middle of an upright one.
class Screen {
 public:
  // Pixels of the app's picture; touches, cameras and canvases count in these.
  static int Width();
  static int Height();
  static float Dpi();           // 0: unknown
  static Rect SafeArea();       // pixels from the bottom left, free of notches
  static Event<>& OnChanged();  // size, safe area or direction; raised before the frame's first hook

  // Draws fewer pixels than the display has, and stretches them: the height says how many, the sides keep
  // their proportion. The full size or more brings all of them back.
  static void SetResolution(int height);

  static ScreenOrientation Orientation();  // never kAutoRotation
  static void SetOrientation(ScreenOrientation orientation);
  static bool AllowsRotationTo(ScreenOrientation orientation);
  static void AllowRotationTo(ScreenOrientation orientation, bool allowed);

  static void SetStaysAwake(bool awake);

  // --- What the device reports.
  static void SetDpi(float dpi);
  static void SetInsets(float left, float bottom, float right, float top);  // what the safe area leaves out
  static void SetHeld(ScreenOrientation direction);  // how it is held; kAutoRotation: as the window is
  static void Reset();
};

}  // namespace engine
