#pragma once
// What a child pulls, holds and turns at the shape machine.
#include "modules/RollmiraFlat/stations/ShapeMachine.h"

namespace RollmiraFlat {

// Moves up and down. The one that squeezes springs back.
class ShapePanelControlLever : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool + 2; }

 private:
  engine::Ref<ShapeMachine> shapeMachine;
  engine::Ref<engine::SceneObject> leverPivot;
  ShapeProperty shapeProperty = ShapeProperty::None;
  float maxPosition = 0.5f;  // and as far below
  float level = 0.5f, lerpedLevel_ = 0.5f;
  bool held_ = false;
};

class ShapePanelControlButton : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("shapeMachine", shapeMachine), f("shapeProperty", shapeProperty);
  }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool + 2; }

 private:
  engine::Ref<ShapeMachine> shapeMachine;
  ShapeProperty shapeProperty = ShapeProperty::SpawnFullShape;
  float size_ = 1;
  bool held_ = false;
};

// A drum with all shapes. It turns by a swipe, or a tap on its upper or lower half.
class ShapePanelShapeSelector : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override { shapeMachine->SetSelectedShape(shapes[0]); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool + 2; }

 private:
  engine::Ref<ShapeMachine> shapeMachine;
  std::vector<FoodExtrusionShapeInfo> shapes;
  std::vector<engine::Ref<engine::SpriteRenderer>> faces;  // those of the drum that can be seen, from below
  int shapeIndex_ = 0;
  float turned_ = 0, touchRot_ = 0;  // in faces
};

}  // namespace RollmiraFlat
