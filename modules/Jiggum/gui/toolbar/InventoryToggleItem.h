#pragma once
// The chest: opens and closes the inventory, and holds what was chosen in it.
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
  engine::Ref<engine::SceneObject> m_Lid, m_Chest;
  std::shared_ptr<PanGesture> pan_;
  bool inventoryOpen_ = false, animating_ = false;
  float opened_ = 0, hop_ = 0;
  engine::Action deselectCompletion_;
};

}  // namespace Jiggum
