/*
 * Moves a magnifying glass with the finger and switches the camera to a near view where it is let
 * go. Begin() and BeginDrag() both go through Grab(), which sets touchTime_ for End() to judge by.
 */
#include "modules/Wildmere/tools/ZoomTool.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/sounds/Ambience.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void ZoomTool::OnStart() {
  mag_ = GuiController::Instance()->magnifyingGlass;
  NatureTool::OnStart();
}

void ZoomTool::Selected(bool selectedByUser) {
  if (!selectedByUser) return;
  AudioHub::Play("SelectMagnifier");
  mag_->Enable();
}
void ZoomTool::Unselected() {
  if (mag_) mag_->Disable();
}

void ZoomTool::Grab(const STTouch& touch) {
  AudioHub::Play("GrabMagnifier");
  mag_->Enable();
  Move(touch);
  touchTime_ = Time::Now();
}
void ZoomTool::Move(const STTouch& touch) {
  mag_->MoveTo(GuiController::Instance()->GuiCamera->ScreenToWorld({touch.Position, 0}), touch.Position);
}

void ZoomTool::End() {
  // A tap of up to 0.25 seconds leaves the glass out, ready to be grabbed.
  if (Time::Now() - touchTime_ <= 0.25) return;
  if (mag_->MagnifierOut) {
    const Vector3 at = toolController->ScreenToMapPosSafe(mag_->ScreenCoordCenterMagnifier(), 0);
    // Sound and ambience change only if the camera accepts the place; the glass is put back either
    // way.
    if (CameraController::Instance()->SwitchToZoomView(at)) {
      AudioHub::Play("ZoomIn");
      Ambience::Instance()->ViewChanged(false);
    }
  }
  mag_->Disable();
  AudioHub::Play("PutBackMagnifier");
}

}  // namespace Wildmere
