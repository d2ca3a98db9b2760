#pragma once
// The tool that the child holds, and the finger that works with it.
#include "modules/Wildmere/tools/NatureTool.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Wildmere {

class ToolController final : public Toolkit::SingleBehaviour<ToolController> {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("RaycastMask", RaycastMask); }
  void OnStart() override;
  void OnFrame() override;

  const engine::Ref<NatureTool>& CurrentTool() const { return currentTool_; }
  // It is told so even when it was selected before.
  void SelectTool(const engine::Ref<NatureTool>& tool, bool selectedByUser);
  void Disable();
  void BeginDrag(STTouch& touch);
  STTouch* ReleaseTouch();  // another one may take it; null when there is none
  void OnLeftOverRelease(STTouch& touch);

  Vector3 ScreenToMapPos(Vector2 pos) const;  // zero: nowhere
  Vector3 ScreenToMapPosSafe(Vector2 pos, float padding) const;
  Vector3 ScreenToMapWaterPos(Vector2 v) const;  // on the water's surface; zero: nowhere

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<NatureTool> currentTool_;
  bool currentToolActive_ = false;  // it has begun with the touch
  engine::Ref<STTouch> touch;
  uint32_t RaycastMask = 1;
};

}  // namespace Wildmere
