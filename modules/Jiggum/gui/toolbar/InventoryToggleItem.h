#pragma once
// The chest: opens and closes the inventory, and shows what was chosen in it. It turns over to its open side.
#include "modules/Jiggum/gui/toolbar/GuiToolbar.h"

namespace Jiggum {

class InventoryToggleItem : public GuiItem {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void SetSelected(bool selected) override;
  void CloseWithCompletion(const engine::Action& completion) override;
  CompoundType GetCompoundType() const override;
  JObjectType GetObjectType() const override;

  void SetInventoryOpen(bool open);
  void PlayNewItemEffect();

 private:
  void FinishAnimation();
  void TurnOver(float time);
  float SinceToggle() const;
  engine::Ref<engine::SceneObject> FlipButtonTransform, m_ClosedFace, m_OpenFace, PlusTransform,
      SelectionMissingIcon, BackgroundPlate_Object, BackgroundPlate_Block;
  std::shared_ptr<PanGesture> button_;
  bool inventoryOpen_ = false, animatingInventory_ = false;
  double toggledTime_ = -9;
  float startTurn_ = 0, turn_ = 0, startScale_ = 1, scale_ = 1;  // 1: the open side; 0: the plus is gone
  engine::Action deselectCompletion_;
};

}  // namespace Jiggum
