#include "modules/Wildmere/tools/ZoomTool.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/light/Ambience.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void ZoomTool::OnStart() {
  mag = GuiController::Instance()->magnifyingGlass;
  NatureTool::OnStart();
}

void ZoomTool::Selected(bool selectedByUser) {
  if (!selectedByUser) return;
  AudioHub::Play("SelectMagnifier");
  mag->Enable();
}
void ZoomTool::Unselected() {
  if (mag) mag->Disable();
}

void ZoomTool::Grab(const STTouch& touch) {
  AudioHub::Play("GrabMagnifier");
  mag->Enable();
  Move(touch);
  touchTime = Time::Now();
}
void ZoomTool::Move(const STTouch& touch) {
  mag->MoveTo(GuiController::Instance()->GuiCamera->ScreenToWorld({touch.Position, 0}), touch.Position);
}

void ZoomTool::End() {
  if (Time::Now() - touchTime <= 0.25) return;
  if (mag->MagnifierOut) {
    const Vector3 at = toolController->ScreenToMapPosSafe(mag->ScreenCoordCenterMagnifier(), 0);
    CameraController::Instance()->SwitchToZoomView(at);
    AudioHub::Play("ZoomIn");
    Ambience::Instance()->ViewChanged(false);
  }
  mag->Disable();
  AudioHub::Play("PutBackMagnifier");
}

}  // namespace Wildmere
