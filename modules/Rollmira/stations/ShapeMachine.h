#pragma once
// A machine that eats food and gives it back in a chosen shape.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class ShapeMachine : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  // Into the mouth, or on the tray beside it.
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  void BringFood(Food& food, engine::Vector2) override { PutOnTray(food); }
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;  // the dial: the next shape
  int TouchOrder() const override { return 45; }

 private:
  void PutOnTray(Food& food);
  engine::Routine Shape(engine::Ref<Food> shaped);
  std::vector<engine::Ref<engine::Sprite>> shapes;
  engine::Ref<engine::SceneObject> body, mouth, tray, dial;
  engine::Ref<engine::SpriteRenderer> shown;
  std::vector<engine::Ref<engine::SceneObject>> pupils;
  size_t selected_ = 0;
  int working_ = 0;
};

}  // namespace Rollmira
