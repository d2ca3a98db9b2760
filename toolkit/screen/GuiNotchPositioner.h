#pragma once
// How far the part of the screen that is free of notches, round corners and bars lies inside of it.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/screen/ScreenFitted.h"

namespace Toolkit {

class GuiNotchPositioner : public SingleBehaviour<GuiNotchPositioner, SinglePolicy::kHolderClears> {
 public:
  enum class Mode { Portrait, Landscape };
  void Fields(engine::FieldVisitor& f) override;
  // As the screen is now, in units of the controls' camera.
  void Setup();

  // What brings a place near that edge into the free part.
  float GetOffsetLeft() { return Measured().offsetBottomLeft.x; }
  float GetOffsetRight() { return -Measured().offsetTopRight.x; }
  float GetOffsetTop() { return -Measured().offsetTopRight.y; }
  float GetOffsetBottom() { return debug ? -debugOffset : Measured().offsetBottomLeft.y; }
  // For the half of the screen that the position lies in.
  float GetXOffset(const engine::Vector3& position);
  float GetYoffset(const engine::Vector3& position);

  // In pixels, where the notch is (below when the device is held upright, left when across), and beside it.
  float GetNotchOffsetInPixels() const;
  float GetBottomBarOffsetInPixels() const;
  float GetWidthSafeArePercentage() const;
  bool GetIsNotched() const { return GetNotchOffsetInPixels() > 0; }

  Mode mode = Mode::Landscape;
  engine::Ref<engine::Camera> guiCamera;  // none: the scene's
  engine::Vector3 offsetTopRight, offsetBottomLeft, screenMiddle;
  // To try out what keeps clear below, until anything else is asked.
  bool debug = false;
  float debugOffset = 1;

 private:
  GuiNotchPositioner& Measured();
  engine::Vector2 size_;  // of the screen when it was measured
  engine::Rect safeArea_;
};

}  // namespace Toolkit
