#pragma once
// The sheet on the roll mat. Its lower edge, drawn up, wraps what lies on it into a roll; let go early, it
// unrolls.
#include "modules/Rollmira/food/Food.h"

namespace Rollmira {

struct RollSheet {
  engine::Ref<engine::Sprite> picture, edge;
  engine::Ref<FoodBlueprint> roll;  // what becomes of it
  void Fields(engine::FieldVisitor& f) { f("picture", picture), f("edge", edge), f("roll", roll); }
};

class RollingTool : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 1 << 18; }
  void PullNextSheet();  // of another kind; not while this one is rolled up

 private:
  enum class RollStatus { None, Rolling, Completing, Rollback };
  bool HasFinishedRoll() const;  // the next sheet comes when it has been taken away
  std::vector<engine::Ref<Food>> Fillings() const;
  void Show();
  void Finish();
  engine::Ref<Station> mat;
  engine::Ref<engine::SceneObject> sheet;
  std::vector<RollSheet> sheets;
  engine::Ref<FoodBlueprint> rice;
  engine::Ref<engine::Sprite> puff;
  float bottom = -1, top = 1;  // of the sheet
  size_t selected_ = 0;
  RollStatus status_ = RollStatus::None;
  float progress_ = 0, target_ = 0, sheetSize_ = 0;
};

class RollingToolSheetDispenser : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rollingTool", rollingTool); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 60; }

 private:
  engine::Ref<RollingTool> rollingTool;
  float scale_ = 1;
};

}  // namespace Rollmira
