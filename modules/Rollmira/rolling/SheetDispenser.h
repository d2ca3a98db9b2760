#pragma once
// A pile of sheets beside the mat. The upper one is drawn onto the mat, and bends on its way; a tap brings
// the next kind up.
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"

namespace Rollmira {

// How a sheet that is held somewhere is bent. Its left rim is the one towards the mat.
struct SheetBend {
  float pull = 0;    // the left rim is lifted
  float corner = 0;  // only its near corner is
  float hang = 0;    // both rims hang down
  float laid = 1;    // so much of it lies, from the left
  void Apply(engine::Mesh& mesh, const engine::Mesh& flat) const;
};

class RollingToolSheetDispenser final : public ShapeToolGUI {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void ShowHint() override { TriggerCornerPromt(); }
  bool IsUsing() const override { return touch || addingTime_ >= 0; }
  void TriggerCornerPromt();

 private:
  using Sheet = engine::Ref<engine::MeshRenderer>;
  const engine::Ref<RollLayerBlueprint>& Kind(size_t next = 0) const;
  FoodType TopType() const { return Kind()->foodBlueprint->type; }
  bool IsIdle() const { return addingTime_ < 0 && switchTime_ < 0; }
  void SetStack();
  void Pull();
  void TriggerAddToWorkArea();
  void TriggerSwitchSheet();
  SheetBend FlyToMat();
  SheetBend Switch();
  void AddedToWorkStation();
  void StackSwitched();

  engine::Ref<RollingArea> rollingArea;
  std::vector<engine::Ref<RollLayerBlueprint>> rollLayerBlueprints;  // in the order in which they come up
  engine::Ref<engine::SceneObject> topPivot, shadowPivot;
  std::vector<Sheet> stacks;  // the kinds that come next
  Sheet topSheet_, bottomSheet_;
  size_t topLayerBlueprintIndex_ = 0;
  Vector3 startTouchPos_, home_, from_, shadowOrigScale_;
  float homeSize_ = 1, pulled_ = 0;
  float addingTime_ = -1, switchTime_ = -1, promptTime_ = -1;  // of the motions; -1: at rest
  bool touchUsedToAddingToWorkArea_ = false, shouldSwitchStack_ = false, waveStarted_ = false;
};

}  // namespace Rollmira
