/*
 * Declares the dragger for food on the plate, which keeps the held piece, its offset to the finger
 * and the state of the landing guide between touch updates. Grabbing sets this state up afresh,
 * and letting go clears the held piece and hides the guide.
 */
#pragma once
// Carries food over the plate. A line leads down to where it would land, and a dot pulses there.
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/gui/SelectionGUI.h"

namespace Rollmira {

struct FoodGridCell;

class PlatingFoodDragger final : public SceneFoodDragger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("platingDotGui", platingDotGui); }
  Vector3 TouchToPos(const STTouch& touch) const override;

 protected:
  void GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) override;
  void LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) override;
  void OnTouchFixedUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch, bool canceled) override;
  void PassToTray(const Instance& food) override;

 private:
  void ShowGuide(bool show);
  void ShowRing(const STTouch& touch);
  void StepGuide();
  void DimDot();
  Vector3 LandingPoint(engine::Quaternion& turn);
  void HintAt(const Ref<PlatingFood>& food);
  void TickCell(const FoodGridCell& cell);
  Ref<engine::SceneObject> platingDotGui;
  Ref<SelectionGUI> selectionGui_;
  std::unique_ptr<LineGUI> line_;
  float lineUvOffset_ = 0, dotAlpha_ = 0;
  Ref<PlatingFood> draggedFood_, lastHinted_;
  engine::Vector2 touchToFood_;  // pixels
  // Height of the hovering food above the plate plane, renewed by LandingPoint for the next step.
  float grounding_ = 0.15f;
  // -1 means no cell yet, which mutes the first tick.
  int lastCell_ = -1, tickId_ = -1;
  float lastCellDepth_ = 0;
  // landing_ is the smoothed point, which trails the one that LandingPoint returns.
  Vector3 landing_, dotScale_;
};

}  // namespace Rollmira
