#pragma once
// The plate on its turntable, where food is arranged: it can be spun, and food lies on food. Beside it stands
// a pile of other plates.
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class PlatingFoodAccessoryBox;

class PlatingStation : public Station {
 public:
  static constexpr size_t kMaxFoodInStack = 5, kMaxFoodOnPlate = 50;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  bool KeepsApart() const override { return false; }
  engine::SceneObject& FoodRoot() const override { return plate_ ? *plate_ : *turntable; }

  void BringPlate(const engine::Ref<engine::Sprite>& picture);  // in place of the one that is there
  bool HasPlate() const { return static_cast<bool>(plate_); }
  engine::Ref<engine::SceneObject> ReleasePlate();  // with the food; none is left

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;

 private:
  void LimitStack(engine::Vector2 at);
  void Spin(float degrees);
  engine::Ref<engine::SceneObject> turntable, platePrefab;
  std::vector<engine::Ref<PlatingFoodAccessoryBox>> accessoryBoxes;
  engine::Ref<engine::SceneObject> plate_;
  Jelly jelly_;
  float spinVelocity_ = 0, turned_ = 0;  // degrees
  bool held_ = false;
};

// A tap throws the upper plate away, a drag brings it to the turntable.
class PlateSwitching : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;

 private:
  void SwitchPlate();
  void ThrowAway();
  void Next();
  engine::Ref<PlatingStation> platingStation;
  std::vector<engine::Ref<engine::SpriteRenderer>> pile;  // the upper one first
  engine::Ref<engine::SpriteRenderer> thrown;
  std::vector<engine::Ref<engine::Sprite>> presentationPlates;
  Jelly jelly_;
  engine::Vector2 drag_;
  size_t selected_ = 0;
  float throwTime_ = 1;
  bool switched_ = false;
};

}  // namespace RollmiraFlat
