#pragma once
// The toolbar along the lower edge: items at the left and at the right, and the ball that moves the view in
// between. One item is always chosen; a marker turns below it.
#include "engine/render/Sprite.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/jellies/Jelly.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"

namespace Jiggum {

class GuiToolbar;

class GuiItem : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(HideLerp_); }
  void Setup() override;

  void SetActive(bool active);  // whether fingers reach it
  bool IsSelected() const { return selected_; }
  virtual void SetSelected(bool selected) { selected_ = selected; }
  virtual void CloseWithCompletion(const engine::Action& completion);
  engine::Bounds Bounds() const { return TotalBounds(*m_Plate); }
  virtual void OnPlaced() {}  // the toolbar has laid it out
  virtual CompoundType GetCompoundType() const { return {}; }
  virtual JObjectType GetObjectType() const { return JObjectType::None; }

  HideLerp HideLerp_;
  GuiToolbar* Toolbar = nullptr;
  bool WantsToBeDefault = false;                           // once it was chosen
  engine::Ref<engine::Sprite> ActiveMarkerMesh;            // the marker while it is chosen; none: as before
  engine::Ref<engine::SceneObject> extraPlateForSafeArea;  // continues it below a toolbar that is lifted

 protected:
  bool IsTouchedBy(const TiTouch& touch);
  std::shared_ptr<TouchReceiver> touchReceiver_;

 private:
  engine::Ref<engine::SceneObject> m_Plate;  // below it, as large as the item
  Sphere sphere_;
  bool selected_ = false;
};

class ToolbarBackgroundPlate : public MasterBehaviour {
 public:
  void Init() override { InitSubComponent(HideLerp_); }
  HideLerp HideLerp_;
};

class GuiScrollBall;
class Inventory;
class InventoryToggleItem;

class GuiToolbar : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void OnAspectRatioChange() override;

  void SetActive(bool active);  // all items, and the ball
  bool IsActive() const { return active_; }

  GuiItem* SelectedItem() const { return selectedItem_; }
  void SelectItem(GuiItem* nextItem);  // none: the default one
  void DeselectItem(const GuiItem& item) {
    if (selectedItem_ == &item) SelectItem(nullptr);
  }
  void SelectDefaultItem() { SelectItem(&*m_DefaultItem); }
  void DeselectWithCompletion(const engine::Action& completion);
  CompoundType GetSelectedCompoundType() const;
  JObjectType GetSelectedObjectType() const;

  void SetHidden(bool hidden, bool animated);  // below the edge, with the ball
  void SetLeftSideHidden(bool hidden, bool animated);
  void SetRightSideHidden(bool hidden, bool animated);
  bool HitTest(engine::Vector2 guiCameraPosition) const;  // also on the inventory

  Inventory& ItsInventory() const;
  InventoryToggleItem& Toggle() const;

 private:
  void FitItems(float free);
  void LayoutItems();
  void Place(GuiItem& item, float x, float insetX);
  float LayoutSide(const std::vector<engine::Ref<GuiItem>>& items, float x, float way, float insetX);
  engine::Vector3 HiddenOffset() const;
  std::vector<engine::Ref<GuiItem>> m_LeftItems, m_RightItems;
  engine::Ref<GuiScrollBall> m_ScrollBall;
  engine::Ref<ToolbarBackgroundPlate> m_BackgroundPlate;
  engine::Ref<engine::SceneObject> m_ActiveMarker;
  engine::Ref<Inventory> m_Inventory;
  engine::Ref<InventoryToggleItem> m_InventoryToggle;
  engine::Ref<GuiItem> m_DefaultItem;

  engine::Rect leftBounds_, rightBounds_, backgroundBounds_;
  GuiItem* selectedItem_ = nullptr;
  engine::Vector3 targetPosition_, originalPosition_;
  bool hidden_ = false, active_ = false;
};

}  // namespace Jiggum
