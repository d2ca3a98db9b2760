#pragma once
// The tool that the child holds, and the finger that works with it.
#include "engine/core/Fields.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Wildmere {

class NatureTool : public engine::Component {
 public:
  using Touch = Toolkit::STTouch;
  virtual void Selected(bool /*byUser*/) {}
  virtual void Unselected() {}
  virtual void Begin(Touch&) {}
  virtual void Continue(Touch&) {}
  virtual void End() {}
};

class ToolController final : public Toolkit::SingleBehaviour<ToolController> {
 public:
  void OnStart() override;
  void OnFrame() override;
  const engine::Ref<NatureTool>& CurrentTool() const { return currentTool_; }
  void SelectTool(const engine::Ref<NatureTool>& tool, bool byUser);
  void Disable();
  // A finger that came down somewhere else goes on with the tool.
  void BeginDrag(int finger);
  // Where the land is seen there; false beside it.
  static bool ScreenToMapPos(engine::Vector2 screen, engine::Vector3& at);

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void LetGo();
  engine::Ref<NatureTool> currentTool_;
  engine::Ref<Toolkit::STTouch> touch_;
  bool isActive_ = false;
};

}  // namespace Wildmere
