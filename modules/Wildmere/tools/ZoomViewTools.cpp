/*
 * Holds the tools that lead to the near view and work in it. The glass follows the finger until
 * End() turns its centre into a land point for the camera. Food is spawned in Begin(), follows in
 * Continue() and is either dropped by End() or handed back by ReleaseFood(). The photo tool
 * listens to the events of its frame, which lock and unlock the camera around a picture.
 */
#include "modules/Wildmere/tools/ZoomViewTools.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/pictures/PhotoFrame.h"

using namespace engine;

namespace Wildmere {

void ZoomTool::Fields(FieldVisitor& f) { f("m_Glass", m_Glass); }

void ZoomTool::Selected(bool byUser) {
  if (!byUser) return;
  AudioHub::Play("SelectMagnifier");
  m_Glass->Enable();
}
void ZoomTool::Unselected() { m_Glass->Disable(); }

void ZoomTool::Begin(Touch& touch) {
  touchTime_ = Time::Now();
  AudioHub::Play("GrabMagnifier");
  m_Glass->Enable();
  Continue(touch);
}
void ZoomTool::Continue(Touch& touch) { m_Glass->MoveTo(touch.Position); }

// Beside the land it finds the nearest place of it.
void ZoomTool::End() {
  // A short tap is no zoom, and the glass stays where it is.
  if (Time::Now() - touchTime_ <= 0.25) return;
  if (!m_Glass->MagnifierOut()) return m_Glass->Disable();
  const Vector2 lens = m_Glass->ScreenCoordCenterMagnifier();
  // Stands in when the lens is off the land: a point 100 units along the view, which PosSafe()
  // then brings back.
  Vector3 at = CameraController::Instance()->MainCamera().ScreenRay(lens).At(100);
  ToolController::ScreenToMapPos(lens, at);
  at = NatureController::Instance()->PosSafe(at, 0);
  // The height is read anew for the place that PosSafe() gave.
  at.y = WildmereLib::GetDepth(OnMap(at));
  AudioHub::Play("ZoomIn");
  CameraController::Instance()->SwitchToZoomView(at);
}

void FoodTool::Begin(Touch& touch) {
  dragFood_ = FoodInventoryController::Instance()->SpawnFeedFood(food_, touch.Position);
}
void FoodTool::Continue(Touch& touch) {
  if (dragFood_) dragFood_->DragTo(touch.Position);
}
void FoodTool::End() {
  if (dragFood_) dragFood_->Drop();
  dragFood_ = nullptr;
}
void FoodTool::ReleaseFood() {
  if (dragFood_) dragFood_->Release();
  // With the food cleared, a later End() drops nothing.
  dragFood_ = nullptr;
}

void CameraTool::Fields(FieldVisitor& f) {
  f("m_Indicator", m_Indicator), f("m_PhotoFrame", m_PhotoFrame);
  f.Operation("TakePhoto", this, &CameraTool::TakePhoto);
}

void CameraTool::OnStart() {
  m_PhotoFrame->willTake.Add(this, &CameraTool::OnWillTake);
  m_PhotoFrame->didClose.Add(this, &CameraTool::OnDidClose);
}
void CameraTool::Selected(bool byUser) {
  m_Indicator->SetActive(true);
  if (byUser) AudioHub::Play("SelectCamera");
}
void CameraTool::Unselected() { m_Indicator->SetActive(false); }
void CameraTool::TakePhoto() { m_PhotoFrame->Take(); }
void CameraTool::OnWillTake() {
  m_Indicator->SetActive(false);
  // Stays locked until OnDidClose().
  ZoomViewCameraController::Instance()->Lock(true);
}
void CameraTool::OnDidClose() {
  if (const auto& camera = ZoomViewCameraController::Instance()) camera->Lock(false);
  // Another tool may have been selected while the frame was open; then the indicator must stay
  // hidden.
  if (ToolController::Instance()->CurrentTool() == this) m_Indicator->SetActive(true);
}

}  // namespace Wildmere
