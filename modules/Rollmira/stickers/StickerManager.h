#pragma once
// Brings fingers and stickers together, and counts those that stick.
#include <list>

#include "modules/Rollmira/stickers/Sticker.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class PlatingFoodAccessoryBox;
class PlatingStation;

// A sticker in a finger's hand.
struct AccessoryDragger {
  engine::Ref<Toolkit::STTouch> touch, secondaryTouch;  // the other one turns it
  engine::Ref<PlatingFoodAccessory> accessory;
  engine::Vector2 initTouchToStickerDelta;    // pixels
  engine::Vector3 touchWorldPositionInDepth;  // where it floats when nothing lies below
};

class PlatingFoodAccessoryManager final : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Sticker = engine::Ref<PlatingFoodAccessory>;
  static constexpr float accessoryAppearTime = 0.5f, accessoryDisappearTime = 0.5f, accessoryPlaceTime = 0.4f;
  static PlatingFoodAccessoryManager& Get();  // that of the plate's station
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

  void OpenBoxes();  // once
  void StartDragAccessoryFromBox(STTouch& touch, const Sticker& accessory);
  bool IsDraggingSticker() const { return !draggers_.empty(); }
  void AddAccessoryToScene(PlatingFoodAccessory& accessory);
  void RemoveAccessoryFromScene(const PlatingFoodAccessory& accessory);
  void ClearAccessoriesInScene() { accessoriesInScene_.clear(); }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool TryStartDragTouch(STTouch& touch);
  void TryUpdateDragTouch(STTouch& touch);
  void TryEndDragTouch(STTouch& touch);
  AccessoryDragger* AddDragger(STTouch& touch, const Sticker& accessory);
  Sticker TouchToAccessory(const STTouch& touch) const;
  engine::Vector3 TouchToPos(const AccessoryDragger& dragger) const;
  static PlatingStation& ThePlate();
  std::vector<engine::Ref<PlatingFoodAccessoryBox>> accessoryBoxes;
  float minDragHeight = 0.2f, maxDragHeight = 2;
  std::list<AccessoryDragger> draggers_;  // the last one gets the second finger
  std::vector<Sticker> accessoriesInScene_;
  bool hasOpenedBoxes_ = false;
};

}  // namespace Rollmira
