#pragma once
// The shelf over the stove. A tap changes what stands on the stove for what stands on the shelf.
#include "modules/Simmerly/kitchen/ToolRootController.h"

namespace Simmerly {

class ToolButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("tool", tool), f("ToolSelectedSound", ToolSelectedSound);
  }
  void OnFrame() override;
  bool IsAt(engine::Vector2 at) const;

  engine::Ref<ToolRootController> tool;
  engine::Ref<Toolkit::SAEffect> ToolSelectedSound;
};

class ShelfController : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void LoadTool(const ToolButton& chosen);
};

}  // namespace Simmerly
