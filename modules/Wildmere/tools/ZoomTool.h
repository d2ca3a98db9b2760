#pragma once
// Moves the magnifying glass over the land; where it is let go the camera comes down.
#include "modules/Wildmere/tools/NatureTool.h"

namespace Wildmere {

class MagnifyingGlass;

class ZoomTool final : public NatureTool {
 public:
  void OnStart() override;
  void Selected(bool selectedByUser) override;
  void Unselected() override;
  void Begin(STTouch& touch) override { Grab(touch); }
  void BeginDrag(STTouch& touch) override { Grab(touch); }
  void Continue(STTouch& touch) override { Move(touch); }
  void End() override;

 private:
  void Grab(const STTouch& touch);
  void Move(const STTouch& touch);
  engine::Ref<MagnifyingGlass> mag_;
  double touchTime_ = 0;
};

}  // namespace Wildmere
