#pragma once
// How much of the screen a notch or its round corners cover, for what has to keep clear of it.
#include "engine/render/Camera.h"

namespace Critterdoc {

class GuiNotchPositioner : public engine::Component {
 public:
  enum class Mode { Portrait = 0, Landscape = 1 };
  void Fields(engine::FieldVisitor& f) override;
  void Setup();  // the first question does it

  // From the screen's edges to those of its free part, in the world of the camera.
  float GetOffsetLeft() { return Measured().offsetBottomLeft.x; }
  float GetOffsetRight() { return -Measured().offsetTopRight.x; }
  float GetOffsetTop() { return -Measured().offsetTopRight.y; }
  float GetOffsetBottom() { return debug ? -debugOffset : Measured().offsetBottomLeft.y; }
  float GetXOffset(const engine::Vector3& position);  // of the edge that is nearer
  float GetYoffset(const engine::Vector3& position);
  float GetWidthSafeArePercentage();
  float GetNotchOffsetInPixels();  // below when it is held upright, else on the left

 private:
  const GuiNotchPositioner& Measured();
  Mode mode = Mode::Portrait;
  engine::Vector3 offsetTopRight, offsetBottomLeft, screenMiddle;
  engine::Ref<engine::Camera> guiCamera;
  bool isInitialized = false;
  // To try out what keeps clear below, until anything else is asked.
  bool debug = true;
  float debugOffset = 1;
};
std::span<const engine::EnumName> EnumNames(GuiNotchPositioner::Mode);

// Stands so much higher.
class GUI_Notch_Movable : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Ref<GuiNotchPositioner> notchPositioner;
};

}  // namespace Critterdoc
