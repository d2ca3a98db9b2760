#pragma once
// Turns what happens to its buttons into tools: a tap selects one; who presses a button and drags off it
// works with the tool at once, with the same finger.
#include "modules/Wildmere/gui/Button.h"
#include "modules/Wildmere/tools/ToolController.h"

namespace Wildmere {

class ToolBar : public engine::Component {
 public:
  using ButtonRef = engine::Ref<Button>;
  using ToolRef = engine::Ref<NatureTool>;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override { f("toggleButton", toggleButton); }
  void OnFrame() override;
  virtual void Show() { hidden = false; }
  virtual void Hide();

 protected:
  void Join();  // the other controls
  virtual void VisibleUpdate() {}
  virtual void OnPress(const ToolRef& tool, const ButtonRef& button);
  virtual void OnPressRelease();
  virtual void OnPressOut();
  void SelectButton(const ButtonRef& button);
  void ReleasePressed();  // others get its finger
  static void UseTool(const ToolRef& tool) { ToolController::Instance()->SelectTool(tool, true); }
  static void BeginDrag(const engine::Ref<STTouch>& touch) {
    if (touch) ToolController::Instance()->BeginDrag(*touch);
  }

  ToolRef selectedTool, pressedTool;
  ButtonRef selectedToolButton, pressedToolButton;
  bool toggleButton = false;  // the selected one can be deselected
  bool buttonSelected = false, draggedOut = false, hidden = false;

 private:
  engine::Routine CheckSelection(ToolRef tool, ButtonRef button, engine::Ref<STTouch> touch);
};

}  // namespace Wildmere
