#pragma once
// Arranges food on the plate: finds where a piece comes to rest, piles it up, and sends to the tray what is
// too much. A finger lifts a piece with all that lies on it, a second one turns it.
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/tools/Tool.h"

namespace Rollmira {

class FoodInstance;
class PlatingStation;
class SelectionGUI;

class PlatingTool final : public Tool {
 public:
  using Plated = engine::Ref<PlatingFood>;
  static constexpr int MaxFoodInStack = 5;
  static constexpr size_t MaxAccessoriesOnFood = 10, MaxFoodOnPlate = 50;
  static constexpr float MaxStackHeight = 1.1f, SphereCastWidth = 0.02f;

  // With a second finger food is turned by the way around it, or tumbles along with the finger.
  enum class FoodRotationStyle { Style1, Style2 };
  FoodRotationStyle RotationStyle = FoodRotationStyle::Style2;

  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  bool IsInterestedInReceivingTouchFromStation(const STTouch& touch) override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Select() override;
  void Deselect() override;
  void SelectedTick() override;
  void SelectedLateTick() override;

  // --- Where food comes to rest
  void AddFoodToPlate(const Plated& food);
  void AddFoodToPlate(const Plated& food, const Vector3& place);  // as if it was let go there
  bool SetThrownInPosition(const Plated& food);                   // of one that was tapped on the tray
  Plated FoodBelowAtRest(Vector3& place) const;                   // raises the place onto it
  void LiftPlatingFood(const Plated& food);                       // with what lies on it
  void Forget(PlatingFood& food);
  bool CanAddFoodToPlate() const;
  void SetStackGridPositions();  // for another plate
  float PlateHeight() const { return FoodParent().Position().y; }

  // --- Under a finger
  engine::Ref<FoodInstance> TouchToFood(STTouch& touch) const;
  bool Raycast(const engine::Ray& ray, Vector3& hit) const;
  engine::Ref<FoodInstance> FoodAt(const Vector3& place) const;  // that touches it
  void LetGoOfOther(const PlatingFood& food);
  void StartDragging(const Plated& food, STTouch& touch);
  void StopDragging(const Plated& food);
  void ReleaseDragging();                       // the child goes elsewhere
  engine::Ref<SelectionGUI> GetSelectionGui();  // a free one, or that which rested longest
  bool IsDraggingFood() const { return static_cast<bool>(dragged_); }
  size_t GetDraggedChildStackCount() const { return draggedChildStack_.size(); }

  // --- All together
  void BounceCellStack(float density, const FoodGridCell* cell, bool inverse);
  void BounceAll(float density, bool inverse);
  void JumpUpCellStack(const FoodGridCell* cell);
  void JumpUpAll();
  static void JumpUp(const std::vector<Plated>& stack);
  static void PlayStackIndicationSound(int stackIndex,
                                       const engine::Vector3& place);  // the higher, the higher

  std::vector<Plated> platingFoodsInStation, platingFoodsOnPlate;  // in the order in which they came

 private:
  engine::SceneObject& FoodParent() const;
  // The target is in the support's space.
  void LieOn(const Plated& food, const Plated& support, const Vector3& target);
  void LieInCell(const Plated& food, FoodGridCell& cell);
  void Settle(const Plated& food);
  void Added(const Plated& food);
  bool TryPassBottomInStackToTray(FoodGridCell& cell, bool forceRemoval);
  void PushTurntable(const Vector3& place);
  engine::Ref<PlatingStation> station_;
  std::vector<Plated> draggedChildStack_;
  Plated dragged_;
  engine::Ref<SelectionGUI> lastSelectionGuiUsed_;
  engine::Ref<STTouch> firstTouch_, secondTouch_;
  int64_t changedAtFrame_ = -100;
};

}  // namespace Rollmira
