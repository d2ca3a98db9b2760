#include "modules/Wildmere/tools/ToolController.h"

#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/WildmereLib.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Wildmere {

void ToolController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ToolController::OnTouch}, TouchPriority::TOOL);
}

void ToolController::SelectTool(const Ref<NatureTool>& tool, bool byUser) {
  if (tool != currentTool_) {
    LetGo();
    if (currentTool_) currentTool_->Unselected();
  }
  currentTool_ = tool;
  if (currentTool_) currentTool_->Selected(byUser);
}

void ToolController::Disable() {
  SelectTool(nullptr, true);
  touch_ = nullptr;
}

void ToolController::LetGo() {
  if (isActive_ && currentTool_) currentTool_->End();
  isActive_ = false;
}

void ToolController::BeginDrag(int finger) {
  for (STTouch* touch : RoradeVoriz::Instance()->GetLastActiveTouch())
    if (touch->Index == finger) {
      touch_ = touch;
      touch_->Used = true;
    }
}

void ToolController::OnTouch(const Toolkit::TouchList& touches) {
  if (!touch_ && currentTool_) touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
  if (touch_) touch_->Used = true;
  if (touch_ && touch_->Ended()) touch_ = nullptr;
}

void ToolController::OnFrame() {
  if (!currentTool_) return;
  if (touch_ && touch_->Ended()) touch_ = nullptr;
  if (!touch_) return LetGo();
  if (isActive_) return currentTool_->Continue(*touch_);
  isActive_ = true;
  currentTool_->Begin(*touch_);
}

bool ToolController::ScreenToMapPos(Vector2 screen, Vector3& at) {
  return WildmereLib::GetPointByRay(CameraController::Instance()->MainCamera().ScreenRay(screen), at);
}

}  // namespace Wildmere
