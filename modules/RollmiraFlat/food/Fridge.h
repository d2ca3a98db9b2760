#pragma once
// The fridge: a drum of shelves that turns under the finger. Each box holds a few pieces; the empty ones are
// filled when nobody looks. What is still as it came out of it may be put back.
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class Fridge;

// Some food of one kind. Drawn down or aside it comes along; drawn up it turns the drum.
class FoodBox : public Touchable {
 public:
  void Fill(const engine::Ref<FoodBlueprint>& blueprint, Fridge& fridge);
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool + 1; }
  void SetOrder(int order);
  const engine::Ref<FoodBlueprint>& Blueprint() const { return blueprint_; }
  void PutBack(Food& food);
  void Refill();
  void React(float strength) { jelly_.Push(strength); }

 private:
  engine::Ref<Food> TakeFood(engine::Vector2 at);
  engine::Ref<FoodBlueprint> blueprint_;
  engine::Ref<Fridge> fridge_;
  struct Piece {
    engine::Ref<engine::SceneObject> object;
    FoodBody body;
  };
  std::vector<Piece> pieces_;
  Jelly jelly_;
  engine::Vector2 taken_;
  size_t ingredientCount_ = 0;
  float heldTime_ = 0;
};

struct FridgeRow {
  std::vector<engine::Ref<FoodBlueprint>> foods;
  void Fields(engine::FieldVisitor& f) { f("foods", foods); }
};

class Fridge : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnStationEnd() override;
  bool TakesFood() const override { return true; }
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  void HighlightFoods();

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;

 private:
  struct Row {
    engine::Ref<engine::SceneObject> object;
    std::vector<engine::Ref<FoodBox>> boxes;
  };
  void MakeRow(const FridgeRow& row);
  void Turn();
  void IncreaseRow(int delta);
  engine::Ref<engine::SceneObject> drum, door;
  engine::Ref<engine::Sprite> shelf;
  std::vector<FridgeRow> rows;
  std::vector<Row> rows_;
  int selectedRow_ = 0;
  float angle_ = 0, pulled_ = 0, doorOpen_ = 0;  // degrees
  bool held_ = false;
};

}  // namespace RollmiraFlat
