/*
 * Copies the engine's rotation settings into a plain value and writes such a value back. Call
 * Current before changing anything and Apply on that value afterwards.
 */
#pragma once
// How the screen may turn, to be saved around a module and put back.
#include "engine/device/Screen.h"

namespace VornaletApp {

struct ScreenRotation {
  // The order matters, as Current and PortraitOnly fill the fields by position.
  bool portrait = true, portraitUpsideDown = true, landscapeLeft = true, landscapeRight = true;
  engine::ScreenOrientation orientation = engine::ScreenOrientation::kAutoRotation;

  static ScreenRotation Current() {
    using S = engine::Screen;
    return {S::AutorotateToPortrait(), S::AutorotateToPortraitUpsideDown(), S::AutorotateToLandscapeLeft(),
            S::AutorotateToLandscapeRight(), S::Orientation()};
  }
  static ScreenRotation PortraitOnly() { return {false, false, false, false, engine::ScreenOrientation::kPortrait}; }
  void Apply() const {
    using S = engine::Screen;
    S::SetAutorotateToPortrait(portrait);
    S::SetAutorotateToPortraitUpsideDown(portraitUpsideDown);
    S::SetAutorotateToLandscapeLeft(landscapeLeft);
    S::SetAutorotateToLandscapeRight(landscapeRight);
    // Set last, when the permitted directions are already in place.
    S::SetOrientation(orientation);
  }
};

}  // namespace VornaletApp
