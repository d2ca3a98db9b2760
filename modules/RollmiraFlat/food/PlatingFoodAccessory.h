#pragma once
// Something to decorate food with. A second finger turns and resizes it. Let go beside food, or tapped, it
// flies off.
#include "modules/RollmiraFlat/food/Food.h"

namespace RollmiraFlat {

class PlatingFoodAccessory : public Touchable {
 public:
  static constexpr int kMostOnFood = 10;
  static engine::Ref<PlatingFoodAccessory> Make(const engine::Ref<engine::Sprite>& picture,
                                                engine::Vector2 at);
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override;
  bool CanTurn() const override { return held_; }
  void Turn(float degrees, float growth) override;

 private:
  void Disappear();
  engine::Ref<Food> attachedToFood_;
  engine::Vector2 target_, taken_, velocity_;
  Jelly jelly_;
  float size_ = 1, angle_ = 0;
  bool held_ = false, flies_ = false;
};

// Opens when there is food to decorate, and shows one after the other: a tap changes it, a drag takes it.
class PlatingFoodAccessoryBox : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  void Open() { isOpen_ = true; }

 private:
  void CycleToNextAccessory();
  std::vector<engine::Ref<engine::Sprite>> accessoryList;
  engine::Ref<engine::SceneObject> shown, lid;
  Jelly jelly_;
  engine::Vector2 taken_;
  size_t currentAccessoryIndex_ = 0;
  float rise_ = 0, lidOpen_ = 0;
  bool isOpen_ = false;
};

}  // namespace RollmiraFlat
