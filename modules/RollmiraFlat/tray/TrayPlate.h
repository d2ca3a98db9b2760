#pragma once
// A plate in the tray's row: food lies on it in a small pile. The temporal one is there only while it holds
// some.
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/food/Food.h"

namespace RollmiraFlat {

class TrayPlate : public FoodPlace {
 public:
  void Fields(engine::FieldVisitor& f) override { f("highlight", highlight), f("isTemporal", isTemporal); }
  void Tick() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  bool IsTray() const override { return true; }
  int FoodOrder() const override { return Order::kTrayFood; }
  std::vector<engine::Ref<Food>> GetFoods() const { return Food::Below(Owner()); }
  bool IsEmpty() const { return GetFoods().empty(); }
  float Size() const { return size_; }  // 0 while it is away
  bool IsHoveredBy(const engine::Ref<Food>& food) const;
  void PlaceAt(float x) { Owner().SetLocalPosition({x, Owner().LocalPosition().y}); }
  bool isTemporal = false;

 private:
  void Pile(const std::vector<engine::Ref<Food>>& foods) const;
  engine::Ref<engine::SpriteRenderer> highlight;
  Jelly jelly_;
  float size_ = 1, glow_ = 0;
};

}  // namespace RollmiraFlat
