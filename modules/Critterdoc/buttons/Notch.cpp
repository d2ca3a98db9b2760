/*
 * Measures once how far the screen's free area lies inside its edges, converts that to the world
 * units of guiCamera and answers questions from the stored result. The questions go through
 * Measured(), which runs Setup on first use. GUI_Notch_Movable asks for the bottom offset at its
 * start and raises itself by it.
 */
#include "modules/Critterdoc/buttons/Notch.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace Critterdoc {

// The numbers have to match the values of Mode. The array is static because the returned span only
// points at it.
std::span<const EnumName> EnumNames(GuiNotchPositioner::Mode) {
  static constexpr EnumName names[] = {{"Portrait", 0}, {"Landscape", 1}};
  return names;
}

void GuiNotchPositioner::Fields(FieldVisitor& f) {
  f("mode", mode), f("guiCamera", guiCamera), f("debugOffset", debugOffset), f("debug", debug);
}

void GuiNotchPositioner::Setup() {
  auto world = [this](float x, float y) { return guiCamera->ScreenToWorld({x, y, 0}); };
  const Rect free = Screen::SafeArea();
  const int width = Screen::Width(), height = Screen::Height();
  // Both offsets are differences of two converted points, so they are 0 where nothing is covered.
  // At 100 pixels a unit, a free area that begins 50 pixels up gives an offsetBottomLeft.y of 0.5.
  offsetTopRight =
      world(static_cast<float>(width), static_cast<float>(height)) - world(free.XMax(), free.YMax());
  offsetBottomLeft = world(free.x, free.y) - world(0, 0);
  screenMiddle = world(static_cast<float>(width / 2), static_cast<float>(height / 2));
  debug = false;
  isInitialized = true;
}

// Later changes of the screen go unnoticed until Setup is called again.
const GuiNotchPositioner& GuiNotchPositioner::Measured() {
  if (!isInitialized) Setup();
  return *this;
}

float GuiNotchPositioner::GetXOffset(const Vector3& position) {
  // Added to x, the result leads inward on either side: negative right of the middle, positive
  // left of it. Measured() stands in the condition, so it has run before an offset is read.
  return position.x > Measured().screenMiddle.x ? -offsetTopRight.x : offsetBottomLeft.x;
}
float GuiNotchPositioner::GetYoffset(const Vector3& position) {
  return position.y > Measured().screenMiddle.y ? offsetTopRight.y : offsetBottomLeft.y;
}

float GuiNotchPositioner::GetWidthSafeArePercentage() {
  Measured();
  // A share and not a percentage: 1800 free pixels of 2000 give 0.9.
  return Screen::SafeArea().width / static_cast<float>(Screen::Width());
}
float GuiNotchPositioner::GetNotchOffsetInPixels() {
  Measured();
  return mode == Mode::Portrait ? Screen::SafeArea().y : Screen::SafeArea().x;
}

void GUI_Notch_Movable::OnStart() {
  notchPositioner = Owner().Root().GetBelow<GuiNotchPositioner>();
  // Without a positioner below the root the object stays where it is.
  if (!notchPositioner) return;
  const float offset = notchPositioner->GetOffsetBottom();
  Log::Info(Format("spinner offset: {0}", offset), this);
  Owner().SetLocalPosition(Owner().LocalPosition() + Vector3(0, offset, 0));
}

}  // namespace Critterdoc
