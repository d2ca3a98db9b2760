#pragma once
// The sheet on the roll mat. Its lower edge, drawn up, wraps what lies on it into a roll; let go early, it unrolls.
#include "modules/Rollmira/food/Food.h"

namespace Rollmira {

class RollingTool : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 1 << 18; }

 private:
  enum class RollStatus { None, Rolling, Completing, Rollback };
  bool HasFinishedRoll() const;            // the next sheet comes when it has been taken away
  std::vector<engine::Ref<Food>> Fillings() const;
  void Show();
  void Finish();
  engine::Ref<Station> mat;
  engine::Ref<engine::SceneObject> sheet;
  engine::Ref<FoodBlueprint> roll, rice;
  engine::Ref<engine::Sprite> puff;
  float bottom = -1, top = 1;              // of the sheet
  RollStatus status_ = RollStatus::None;
  float progress_ = 0, target_ = 0, sheetSize_ = 0;
};

}  // namespace Rollmira
