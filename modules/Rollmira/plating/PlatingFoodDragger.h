#pragma once
// Carries food over the plate. A line leads down to where it would land, and a dot pulses there.
#include "engine/render/LineRenderer.h"
#include "modules/Rollmira/food/FoodDragger.h"

namespace Rollmira {

struct FoodGridCell;

class PlatingFoodDragger final : public SceneFoodDragger {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("platingDotGui", platingDotGui), f("line", line), f("rotationRing", rotationRing);
  }
  Vector3 TouchToPos(const STTouch& touch) const override;

 protected:
  void GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) override;
  void LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) override;
  void OnTouchFixedUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch, bool canceled) override;
  void PassToTray(const Instance& food) override;

 private:
  void ShowGuide(bool show);
  void ShowRing();
  void StepGuide();
  Vector3 LandingPoint(engine::Quaternion& turn);
  void HintAt(const Ref<PlatingFood>& food);
  void TickCell(const FoodGridCell& cell);
  Ref<engine::SceneObject> platingDotGui;
  Ref<engine::SceneObject> rotationRing;  // while a second finger turns the food
  Ref<engine::LineRenderer> line;
  Ref<PlatingFood> draggedFood_, lastHinted_;
  engine::Vector2 touchToFood_;  // pixels
  float grounding_ = 0.15f;
  int lastCell_ = -1, tickId_ = -1;
  float lastCellDepth_ = 0;
  Vector3 landing_, dotScale_;
};

}  // namespace Rollmira
