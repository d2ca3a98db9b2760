#pragma once
// Turns the app between wide and upright; the device may still turn the picture upside down.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/device/Screen.h"

namespace MirelUtils {

enum class ScreenDirection { Horizontal, Vertical };

class ScreenOrientationUtil {
 public:
  static void Initialize(ScreenDirection direction);  // forgets earlier directions
  static void ChangeDirection(ScreenDirection direction);
  // For a screen that turns the app for a while and then back.
  static void PushChange(ScreenDirection direction);
  static void PopChange();
  static inline engine::Event<ScreenDirection> DirectionChanged;

 private:
  static inline std::vector<ScreenDirection> s_Earlier;
  static inline ScreenDirection s_Current = ScreenDirection::Horizontal;
};

struct ScreenSettings {
  bool AutorotateToLandscapeLeft = false, AutorotateToLandscapeRight = false;
  bool AutorotateToPortrait = false, AutorotateToPortraitUpsideDown = false;
  engine::ScreenOrientation Orientation = engine::ScreenOrientation::kAutoRotation;
  std::string ToString() const;
};

}  // namespace MirelUtils
