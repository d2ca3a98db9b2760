/*
 * Declares bars that share the selection logic of ToolBar and each steer a view of their own.
 * Tools are found on the bar's own object or handed in, while the views are fields filled from
 * outside. Where a Started flag exists, it keeps Show and the start-up from working against each
 * other, whichever comes first.
 */
#pragma once
// The four bars: tools for the whole land, species of trees, the camera, and food.
#include "modules/Wildmere/gui/ToolBar.h"
#include "modules/Wildmere/gui/ToolBarView.h"
#include "modules/Wildmere/tools/CameraTool.h"
#include "modules/Wildmere/tools/FoodTool.h"
#include "modules/Wildmere/tools/TreeTools.h"

namespace Wildmere {

class OverViewToolBar final : public ToolBar {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Show() override;
  void Hide() override;

 protected:
  void VisibleUpdate() override;
  void OnPressOut() override;

 private:
  void SelectTreeTool();
  // Takes the zoom tool at once, without the frame that CheckSelection waits.
  void ForceZoomSelection();
  engine::Routine CheckTreeBar();
  ToolRef zoomTool_, raiseTool_, digTool_, treeTool_, removeTreeTool_;
  engine::Ref<OverViewToolBarView> view;
  bool Started = false;
};

class TreeBar final : public ToolBar {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Show() override;
  void Hide() override;

 protected:
  void VisibleUpdate() override;

 private:
  void Select(const engine::Ref<TreeButton>& button);
  void MoveIndicator(const TreeButton& button);
  engine::Routine CheckClose(ButtonRef button, engine::Ref<STTouch> touch);
  // Null while another kind of tool is in use; Select then changes only the button.
  engine::Ref<TreeTool> treeTool_;
  engine::Ref<TreeBarView> view;
  engine::Ref<engine::SceneObject> SelectedIndicator;  // flies from one to the other
};

class FoodBar final : public ToolBar {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { toggleButton = false; }
  void OnStart() override;
  void OnFrame() override;
  void Show() override;
  void Hide() override;
  // Set by ZoomInToolBar::OnCreate.
  engine::Ref<FoodTool> foodTool;

 private:
  void TakeFoodBack();
  void OnFoodButtonDown(const engine::Ref<FoodButton>& box);
  void OnFoodButtonOut(const engine::Ref<FoodButton>& box);
  void TidySelection();
  engine::Ref<FoodBarView> view;
  // The box selected at the last Hide; null means that Show leaves the tools alone.
  ButtonRef lastToolSelected;
  // Hidden is separate from the inherited hidden, which this bar neither sets nor reads.
  bool Started = false, Hidden = false;
};

class ZoomInToolBar final : public ToolBar {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { Start(); }
  void Show() override;
  void Hide() override;

 protected:
  void VisibleUpdate() override;

 private:
  // Does its work once, called by OnStart or Show.
  void Start();
  engine::Ref<CameraTool> cameraTool_;
  engine::Ref<FoodTool> foodTool;
  engine::Ref<Wildmere::FoodBar> FoodBar;
  engine::Ref<ZoomInToolBarView> view;
  bool Started = false;
};

}  // namespace Wildmere
