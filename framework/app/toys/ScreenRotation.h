/*
 * Holds the four rotation permissions and the orientation as one value. Current reads them from
 * the screen and Apply writes them back, so a caller takes Current before changing anything and
 * applies it afterwards.
 */
#pragma once
// How the screen may turn, to be saved around a module and put back.
#include <array>

#include "engine/device/Screen.h"

namespace VornaletApp {

class ScreenRotation {
 public:
  static ScreenRotation Current() {
    ScreenRotation saved;
    for (size_t i = 0; i < kDirections.size(); ++i)
      saved.allowed_[i] = engine::Screen::AllowsRotationTo(kDirections[i]);
    saved.orientation_ = engine::Screen::Orientation();
    return saved;
  }
  // A default object: all four permissions are off, and the orientation alone sets portrait.
  static ScreenRotation PortraitOnly() { return {}; }
  void Apply() const {
    for (size_t i = 0; i < kDirections.size(); ++i)
      engine::Screen::AllowRotationTo(kDirections[i], allowed_[i]);
    engine::Screen::SetOrientation(orientation_);
  }

 private:
  using Direction = engine::ScreenOrientation;
  // allowed_[i] belongs to kDirections[i], so the two arrays must keep the same length.
  static constexpr std::array<Direction, 4> kDirections{Direction::kPortrait, Direction::kPortraitUpsideDown,
                                                        Direction::kLandscapeLeft,
                                                        Direction::kLandscapeRight};
  std::array<bool, 4> allowed_{};
  Direction orientation_ = Direction::kPortrait;
};

}  // namespace VornaletApp
