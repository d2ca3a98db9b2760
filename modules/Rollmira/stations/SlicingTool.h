#pragma once
// The knife. It cuts what it is drawn across on its board; a finger that starts beside the food draws it,
// too.
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Touchable.h"

namespace Rollmira {

class SlicingTool : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("board", board), f("crumb", crumb); }
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 50; }

 private:
  struct Started {
    engine::Ref<Food> food;
    engine::Vector2 at;  // where the knife went in
  };
  void Pass(engine::Vector2 from, engine::Vector2 to);
  void Slice(Food& food, engine::Vector2 from, engine::Vector2 to);
  engine::Ref<Station> board;
  engine::Ref<engine::Sprite> crumb;
  std::vector<Started> started_;
  engine::Vector2 home_, target_;
  bool held_ = false;
};

}  // namespace Rollmira
