/*
 * Decides what a press, a release or a drag means on each bar, and tells ToolController and
 * GuiController. The bar for the whole land and the one for species build on ToolBar::OnFrame and
 * add their own checks in VisibleUpdate; the food bar replaces that frame with its own. Several
 * decisions wait one frame in a routine, so that a button pressed or entered in the meantime can
 * overrule them. The bar on the ground owns no food logic: it passes its FoodTool to the food bar
 * and shows and hides it along with itself.
 */
#include "modules/Wildmere/gui/ToolBars.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/ModuleButtons.h"
#include "modules/Wildmere/tools/RaiseTool.h"
#include "modules/Wildmere/tools/ZoomTool.h"

using namespace engine;

namespace Wildmere {

// --- For the whole land

void OverViewToolBar::Fields(FieldVisitor& f) {
  ToolBar::Fields(f);
  f("view", view);
}

void OverViewToolBar::OnStart() {
  // The search for RaiseTool brings the DigTool as well, so the cast sorts them. Of several of a
  // kind the last one stays.
  for (const Ref<RaiseTool>& tool : Owner().GetAll<RaiseTool>())
    (dynamic_cast<DigTool*>(tool.Get()) ? digTool_ : raiseTool_) = tool;
  treeTool_ = Get<TreeTool>();
  removeTreeTool_ = Get<RemoveTreeTool>();
  zoomTool_ = Get<ZoomTool>();
  Join();
  Started = true;
  // A Show before this point could not select the tree tool, because the tools had not been looked
  // up. It is made up for here.
  Show();
}

void OverViewToolBar::SelectTreeTool() {
  ToolController::Instance()->SelectTool(treeTool_, false);
  // The tool was set directly at the controller, so the one noted from an earlier tap no longer
  // holds.
  selectedTool = nullptr;
  SelectButton(view->TreeToolButton);
}
void OverViewToolBar::Show() {
  if (Started) SelectTreeTool();
  hidden = false;
  view->Show(false);
}
void OverViewToolBar::Hide() {
  ToolBar::Hide();
  view->Hide();
}

void OverViewToolBar::VisibleUpdate() {
  const std::pair<ButtonRef, ToolRef> tools[] = {{view->DigToolButton, digTool_},
                                                 {view->RaiseToolButton, raiseTool_},
                                                 {view->TreeToolButton, treeTool_},
                                                 {view->RemoveTreeToolButton, removeTreeTool_},
                                                 {view->ZoomToolButton, zoomTool_}};
  // One finger, one button: the first pressed one in the list wins.
  for (const auto& [button, tool] : tools)
    if (button->OnPress()) {
      OnPress(tool, button);
      break;
    }
  // ToolBar::OnFrame has already dealt with the release, so the tap that selects the trees counts
  // here too and opens their species at once.
  if (selectedToolButton == view->TreeToolButton && !draggedOut && selectedToolButton->OnPressRelease())
    StartRoutine(CheckTreeBar());
}

// Every tap on the trees shows or hides their species.
Routine OverViewToolBar::CheckTreeBar() {
  co_await NextFrame();
  // A new press or another selection since the tap cancels it.
  if (!pressedToolButton && selectedToolButton == view->TreeToolButton)
    GuiController::Instance()->ToggleTreeBar();
}

void OverViewToolBar::OnPressOut() {
  if (selectedToolButton == view->TreeToolButton) {
    // Pulling any button off the bar while the trees are selected closes the species; the drag
    // itself then goes on as usual.
    GuiController::Instance()->HideTreeBar();
  } else if (pressedToolButton == selectedToolButton && selectedToolButton == view->ZoomToolButton) {
    return ForceZoomSelection();
  }
  ToolBar::OnPressOut();
}

// The glass is there already.
void OverViewToolBar::ForceZoomSelection() {
  UseTool(zoomTool_);
  // The touch has to be read before ReleasePressed clears the button.
  BeginDrag(pressedToolButton->touch);
  ReleasePressed();
  SelectButton(view->ZoomToolButton);
  selectedTool = zoomTool_;
}

// --- Species of trees

void TreeBar::Fields(FieldVisitor& f) {
  ToolBar::Fields(f);
  f("view", view), f("SelectedIndicator", SelectedIndicator);
}

void TreeBar::Show() {
  hidden = false;
  view->Show(false);
  // Looked up at each Show, as another tool may be in use by now. Without a tree tool the bar
  // appears with nothing selected.
  treeTool_ = dynamic_cast<TreeTool*>(ToolController::Instance()->CurrentTool().Get());
  if (!treeTool_) return;
  for (const Ref<TreeButton>& button : view->Species())
    if (button->TreeBrush == treeTool_->SelectedBrush()) {
      SelectButton(button);
      MoveIndicator(*button);
    }
}
void TreeBar::Hide() {
  ToolBar::Hide();
  view->Hide();
}

// It takes the place of the one that lies there.
void TreeBar::MoveIndicator(const TreeButton& button) {
  // The old place must be found before the parent changes. If the button is the same one, its mark
  // is switched on and off again and ends hidden, as it should be beneath the indicator.
  if (const Ref<Renderer> before = SelectedIndicator->Parent()->Get<Renderer>()) before->SetEnabled(true);
  SelectedIndicator->SetParent(button.SelectedIndicator.Get());
  if (const Ref<Renderer> now = button.SelectedIndicator->Get<Renderer>()) now->SetEnabled(false);
  // Rotation and scale jump to the new place; the position is left to OnFrame, which draws it
  // there.
  SelectedIndicator->SetLocalRotation({});
  SelectedIndicator->SetLocalScale(1);
}

void TreeBar::OnFrame() {
  ToolBar::OnFrame();
  // At 60 frames per second each frame covers half of the way that is left. It goes on while the
  // bar is hidden.
  SelectedIndicator->SetLocalPosition(
      Lerp(SelectedIndicator->LocalPosition(), Vector3(0, 0, 0.01f), 30 * Time::DeltaTime()));
}

void TreeBar::VisibleUpdate() {
  if (view->IsAnimating()) return;
  for (const Ref<TreeButton>& button : view->Species()) {
    // OnPressIn counts as well, so a finger can slide along the species and select each one it
    // enters.
    if (button->OnPress() || button->OnPressIn()) Select(button);
    if (button->OnPressRelease()) StartRoutine(CheckClose(button, nullptr));
    if (button->OnPressOut()) StartRoutine(CheckClose(button, button->touch));
  }
}

void TreeBar::Select(const Ref<TreeButton>& button) {
  SelectButton(button);
  if (treeTool_) treeTool_->SelectBrush(button->TreeBrush);
  // Without a tool the shared release and drag only let go of the button; the brush has been
  // chosen already.
  OnPress(nullptr, button);
  MoveIndicator(*button);
}

// Lifted on a species, or pulled off it to plant at once; not when it slides on to the next one.
Routine TreeBar::CheckClose(ButtonRef button, Ref<STTouch> touch) {
  co_await NextFrame();
  // When the finger slides from birch to pine, pine is selected by now, so the routine started for
  // birch ends here and the bar stays open.
  if (!button || button != selectedToolButton) co_return;
  GuiController::Instance()->HideTreeBar();
  BeginDrag(touch);
}

// --- Food

void FoodBar::Fields(FieldVisitor& f) {
  ToolBar::Fields(f);
  f("view", view);
}

void FoodBar::OnStart() {
  Join();
  ToolController::Instance()->SelectTool(nullptr, false);
  SelectButton(nullptr);
  Started = true;
}

void FoodBar::Show() {
  view->Show();
  // Only the tool is taken up again; the box itself isn't selected anew.
  if (Started && lastToolSelected) UseTool(foodTool);
  Hidden = false;
}
void FoodBar::Hide() {
  // Has to be noted before SelectButton clears it.
  lastToolSelected = selectedToolButton;
  SelectButton(nullptr);
  view->Hide();
  Hidden = true;
}

void FoodBar::OnFrame() {
  if (Hidden) return;
  if (foodTool->IsDragging() && selectedToolButton) TakeFoodBack();
  // Returns the first box for which the given question is true, or null.
  const auto first = [this](bool (Button::*happened)() const) -> Ref<FoodButton> {
    for (const Ref<FoodButton>& box : view->Boxes())
      if ((box.Get()->*happened)()) return box;
    return nullptr;
  };
  // A drag goes before a press, and either ends the frame, so TidySelection runs only when neither
  // has happened.
  if (const Ref<FoodButton> left = first(&Button::OnPressOut)) return OnFoodButtonOut(left);
  if (const Ref<FoodButton> pressed = first(&Button::OnPress)) return OnFoodButtonDown(pressed);
  TidySelection();
}

// The finger came back to the box: it holds the box again.
void FoodBar::TakeFoodBack() {
  constexpr int kNobody = 42;
  const Ray ray = GuiController::Instance()->GuiCamera->ScreenRay(foodTool->FoodTouchPosition());
  float distance = 0;
  // On a miss the controller keeps the finger and the drag goes on.
  if (!selectedToolButton->Get<Collider3D>()->GetBounds().Raycast(ray, distance)) return;
  STTouch* finger = ToolController::Instance()->ReleaseTouch();
  if (!finger) return;
  pressedTool = selectedTool;
  // Copied before SelectButton(nullptr) below clears it; OnFoodButtonOut accepts the box later
  // because it is the pressed one.
  pressedToolButton = selectedToolButton;
  finger->HolderLayer = kNobody;
  pressedToolButton->CaptureTouch(*finger);
  foodTool->ReleaseFood();
  SelectButton(nullptr);
}

void FoodBar::OnFoodButtonDown(const Ref<FoodButton>& box) {
  // While the tool is still busy with the last piece, presses are ignored.
  if (!foodTool->HasFinished) return;
  foodTool->SelectFood(box->FoodCategory);
  draggedOut = false;
  UseTool(foodTool);
  // A press on the box that is selected already sets buttonSelected to false, which TidySelection
  // takes as the wish to put it away.
  SelectButton(box);
}

// A piece comes along.
void FoodBar::OnFoodButtonOut(const Ref<FoodButton>& box) {
  if ((box != pressedToolButton && box != selectedToolButton) || !foodTool->HasFinished) return;
  if (!std::exchange(draggedOut, true)) {
    SelectButton(box);
    // The finger is passed on while the box still holds it, and released afterwards.
    BeginDrag(box->touch);
    box->ReleaseTouch();
  }
}

void FoodBar::TidySelection() {
  const auto* box = dynamic_cast<FoodButton*>(selectedToolButton.Get());
  if (!box) return;
  const bool isReleased = box->OnPressRelease();
  if (foodTool->HasFinished && !box->HasFood()) SelectButton(nullptr);
  // The first tap sets buttonSelected on the press, so its release only resets it. The second tap
  // finds it false, and the release deselects the box, unless a piece was dragged out.
  if (!buttonSelected && isReleased && !draggedOut) SelectButton(nullptr);
  if (isReleased) buttonSelected = draggedOut = false;
}

// --- On the ground

void ZoomInToolBar::Fields(FieldVisitor& f) {
  ToolBar::Fields(f);
  f("FoodBar", FoodBar), f("view", view);
}

void ZoomInToolBar::OnCreate() {
  toggleButton = false;
  cameraTool_ = Get<CameraTool>();
  foodTool = Get<FoodTool>();
  // The food bar uses this tool in its OnFrame without a check, so it is handed over on creation.
  FoodBar->foodTool = foodTool;
}
void ZoomInToolBar::Start() {
  // Show may come before OnStart. Then the later call must not take away the tool that the food
  // bar has put to use.
  if (std::exchange(Started, true)) return;
  Join();
  ToolController::Instance()->SelectTool(nullptr, false);
  SelectButton(nullptr);
}

void ZoomInToolBar::Show() {
  Start();
  view->Show(false);
  FoodBar->Show();
}
void ZoomInToolBar::Hide() {
  SelectButton(nullptr);
  view->Hide();
  FoodBar->Hide();
}

void ZoomInToolBar::VisibleUpdate() {
  const Ref<CameraButton>& camera = GuiController::Instance()->cameraButton;
  // The same button takes the camera out and puts it away.
  if (camera && camera->OnPress())
    UseTool(ToolController::Instance()->CurrentTool() == cameraTool_ ? nullptr : ToolRef(cameraTool_));
}

}  // namespace Wildmere
