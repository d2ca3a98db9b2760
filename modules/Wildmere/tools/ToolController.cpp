/*
 * Keeps the current tool and the one finger that works it, and turns screen positions into map
 * positions. OnTouch() only claims or drops the finger; OnFrame() then compares it with
 * currentToolActive_ and calls Begin(), Continue() or End(), at most one of them per frame. A
 * finger can also come in through BeginDrag() and be given away through ReleaseTouch().
 */
#include "modules/Wildmere/tools/ToolController.h"

#include "engine/physics3d/Physics3D.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Wildmere {

void NatureTool::OnStart() { toolController = ToolController::Instance(); }
void NatureTool::InteractWithAnimals(const Vector3& worldPos) {
  for (AnimalObjectInstance* animal : AnimalController::Instance()->GetAnimalsInArea(OnMap(worldPos), 10))
    animal->ToolInteractionAt(worldPos);
}

void ToolController::OnStart() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ToolController::OnTouch}, TouchPriority::TOOL);
}

void ToolController::SelectTool(const Ref<NatureTool>& tool, bool selectedByUser) {
  // A tool that is swapped out gets no End() from here, so what it must finish belongs in its
  // Unselected().
  if (currentTool_ && currentTool_ != tool) currentTool_->Unselected();
  // With the flag down, a finger that is still held starts the new tool with Begin() in the next
  // frame.
  currentToolActive_ = false;
  currentTool_ = tool;
  if (currentTool_) currentTool_->Selected(selectedByUser);
}
void ToolController::Disable() {
  SelectTool(nullptr, true);
  touch = nullptr;
}

void ToolController::BeginDrag(STTouch& finger) {
  if (!currentTool_ || finger.Ended()) return;
  touch = &finger;
  // Set here so that OnFrame() goes on with Continue() and does not call Begin() as well.
  currentToolActive_ = true;
  currentTool_->BeginDrag(finger);
  finger.HolderLayer = Owner().Layer();
}

STTouch* ToolController::ReleaseTouch() {
  STTouch* released = touch.Get();
  touch = nullptr;
  if (!released) return nullptr;
  // Made to look like a fresh press, so another taker can claim it. currentToolActive_ stays set,
  // and the next OnFrame() therefore calls End().
  released->Used = false;
  released->State = STTouchState::Press;
  return released;
}
void ToolController::OnLeftOverRelease(STTouch& finger) {
  if (currentTool_) currentTool_->OnLeftOverRelease(finger);
}

void ToolController::OnTouch(const Toolkit::TouchList& touches) {
  if (!touch && IsActiveAndEnabled() && currentTool_)
    for (STTouch* pressed : touches)
      if (!pressed->Used && pressed->State == STTouchState::Press && currentTool_->CaptureTouch(*pressed)) {
        touch = pressed;
        pressed->Used = true;
      }
  if (touch && touch->Ended()) touch = nullptr;
}

void ToolController::OnFrame() {
  if (!currentTool_) return;
  if (!touch) {
    // The exchange lowers the flag, so End() comes once per stroke and not in each idle frame.
    if (std::exchange(currentToolActive_, false)) currentTool_->End();
  } else if (!std::exchange(currentToolActive_, true)) {
    touch->HolderLayer = Owner().Layer();
    currentTool_->Begin(*touch);
  } else {
    currentTool_->Continue(*touch);
  }
}

// --- From the screen to the land

static Camera& Eye() { return CameraController::Instance()->MainCamera(); }

Vector3 ToolController::ScreenToMapPos(Vector2 pos) const {
  const Ray ray = Eye().ScreenRay(pos);
  if (const RaycastHit3D hit = Physics3D::Raycast(ray, 1000, {.layers = RaycastMask}))
    return ray.At(hit.distance);
  return WildmereLib::GetPointByRay(ray, 0.001f, 10);
}
Vector3 ToolController::ScreenToMapPosSafe(Vector2 pos, float padding) const {
  const Vector3 at = ScreenToMapPos(pos);
  // Zero stands for nowhere and must stay exactly zero for the callers' test, so it is not passed
  // through PosSafe().
  return at == Vector3() ? at : NatureController::Instance()->PosSafe(at, padding);
}
Vector3 ToolController::ScreenToMapWaterPos(Vector2 v) const {
  const NatureController& nature = *NatureController::Instance();
  const Ray ray = Eye().ScreenRay(v);
  float enter = 0;
  return nature.WaterPlane.Raycast(ray, enter) ? nature.PosSafe(ray.At(enter), 4) : Vector3();
}

}  // namespace Wildmere
