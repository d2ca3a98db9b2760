#include "modules/Wildmere/gui/GuiController.h"

#include "engine/ui/EventSystem.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/visit/BackKey.h"

using namespace engine;

namespace Wildmere {

void GuiController::Fields(FieldVisitor& f) {
  f("m_OverView", m_OverView), f("m_ZoomView", m_ZoomView), f("m_OverViewToolBar", m_OverViewToolBar),
      f("m_CameraTool", m_CameraTool);
  f("m_Logo", m_Logo), f("m_HomeScreenSeconds", m_HomeScreenSeconds);
  f.Operation("OnPlayButton", this, &GuiController::OnPlayButton);
  f.Operation("OnHomeButton", this, &GuiController::OnHomeButton);
  f.Operation("OnBackButton", this, &GuiController::OnBackButton);
  f.Operation("OnCameraButton", this, &GuiController::OnCameraButton);
}

void GuiController::OnStart() {
  Toolkit::BackKey::For(*this, &GuiController::OnBackKey);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &GuiController::OnTouch}, TouchPriority::GUI);
}

// Fingers that come down on a control are none of the others' business.
void GuiController::OnTouch(const Toolkit::TouchList& touches) {
  Ref<EventSystem> canvases = EventSystem::Current();
  for (Toolkit::STTouch* touch : touches)
    if (touch->State == Toolkit::STTouchState::Press && canvases &&
        canvases->IsPointerOverObject(touch->Index))
      touch->Used = true;
}

// From the ground up to the overview first.
void GuiController::OnBackKey() {
  NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView ? OnBackButton() : OnHomeButton();
}

void GuiController::ShowHomeScreen() {
  m_Logo->Show();
  CallAfter(m_HomeScreenSeconds, [this] { OnPlayButton(); });
}
void GuiController::HideHomeScreen() { m_Logo->Hide(); }

void GuiController::ShowOverView(bool show) {
  for (const Ref<GuiElement>& element : m_OverView) element->Show(show);
  m_OverViewToolBar->Show(show);
}
void GuiController::ShowZoomView(bool show) {
  for (const Ref<GuiElement>& element : m_ZoomView) element->Show(show);
}

void GuiController::OnHomeButton() {
  if (CameraController::Instance()->IsSwitching()) return;
  AudioHub::Play("PressHomeButton");
  CameraController::Instance()->SwitchToHomeFromOverview();
}
void GuiController::OnBackButton() {
  if (CameraController::Instance()->IsSwitching()) return;
  AudioHub::Play("ZoomBack");
  CameraController::Instance()->SwtichToOverView();
}
void GuiController::OnCameraButton() {
  ToolController& tools = *ToolController::Instance();
  tools.SelectTool(tools.CurrentTool() == m_CameraTool.Get() ? nullptr : Ref<NatureTool>(m_CameraTool), true);
}

}  // namespace Wildmere
