/*
 * Follows a finger on a bar's buttons from press to release or drag, and hands the matching tool
 * to ToolController. OnFrame asks the pressed button what has happened, then lets the derived bar
 * look for new presses in VisibleUpdate. A press is only remembered; the release selects it, and a
 * drag off the button does so a frame later through CheckSelection.
 */
#include "modules/Wildmere/gui/ToolBar.h"

#include "modules/Wildmere/gui/GuiController.h"

using namespace engine;

namespace Wildmere {

void ToolBar::Join() { Owner().SetParent(&GuiController::Instance()->Owner()); }

void ToolBar::Hide() {
  hidden = true;
  SelectButton(nullptr);
}

void ToolBar::SelectButton(const ButtonRef& button) {
  // True if this call changes the selection, even when it changes to no button at all.
  buttonSelected = button != selectedToolButton;
  if (buttonSelected) {
    if (selectedToolButton) selectedToolButton->Selected = selectedToolButton->ToolBarActive = false;
    selectedToolButton = button;
    if (button) button->Selected = button->ToolBarActive = true;
  } else if (toggleButton && selectedToolButton) {
    selectedToolButton->Selected = false;
    selectedToolButton = nullptr;
    UseTool(nullptr);
  }
}

void ToolBar::OnFrame() {
  if (hidden) return;
  if (pressedToolButton) {
    if (pressedToolButton->OnPressRelease())
      OnPressRelease();
    else if (pressedToolButton->OnPressOut())
      OnPressOut();
  }
  VisibleUpdate();
}

void ToolBar::OnPress(const ToolRef& tool, const ButtonRef& button) {
  pressedTool = tool;
  pressedToolButton = button;
  button->ToolBarActive = true;
  draggedOut = false;
}

void ToolBar::OnPressRelease() {
  if (draggedOut) return;
  SelectButton(pressedToolButton);
  if (!selectedToolButton) {
    selectedTool = nullptr;
  } else if (pressedTool) {
    selectedTool = pressedTool;
    UseTool(selectedTool);
  }
  pressedTool = nullptr;
  pressedToolButton = nullptr;
}

void ToolBar::OnPressOut() {
  // draggedOut stays set until the next OnPress, so one press starts one drag at most.
  if (std::exchange(draggedOut, true)) return;
  // The routine gets its own copies, since ReleasePressed clears the members before it goes on.
  if (pressedTool) StartRoutine(CheckSelection(pressedTool, pressedToolButton, pressedToolButton->touch));
  ReleasePressed();
}
void ToolBar::ReleasePressed() {
  pressedToolButton->ReleaseTouch();
  pressedTool = nullptr;
  pressedToolButton = nullptr;
}

// Unless another button took the finger.
Routine ToolBar::CheckSelection(ToolRef tool, ButtonRef button, Ref<STTouch> touch) {
  co_await NextFrame();
  if (selectedTool != tool && pressedToolButton) co_return;
  UseTool(tool);
  BeginDrag(touch);
  SelectButton(button);
  selectedTool = tool;
}

}  // namespace Wildmere
