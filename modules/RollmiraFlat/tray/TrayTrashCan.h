#pragma once
// It sleeps, wakes up when food comes near, and eats whatever falls into it. A tap opens it for everything
// that is tapped on the tray.
#include "modules/RollmiraFlat/tray/TrayPlate.h"

namespace RollmiraFlat {

class TrayTrashCan : public FoodPlace {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  bool GivesFood() const override { return false; }
  bool IsTray() const override { return true; }
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTrayEnds; }
  bool IsAt(engine::Vector2 at) const;
  bool trashMode = false;

 private:
  void ShowInside();
  engine::Ref<engine::SceneObject> lid, bin, mouth;
  engine::Ref<engine::SpriteRenderer> face, background;
  engine::Ref<engine::Sprite> asleep, happy;
  std::vector<engine::Ref<engine::SpriteRenderer>> insideBits;  // the lowest first
  Jelly jelly_;
  float open_ = 0, untilClosed_ = 0, foodCount_ = 0;
};

}  // namespace RollmiraFlat
