#pragma once
// A box beside the plate. It opens when the first food is there, and holds out one sticker after the other.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/stickers/Sticker.h"

namespace Rollmira {

class PlatingFoodAccessoryBox final : public engine::Component {
 public:
  using STTouch = Toolkit::STTouch;
  using Sticker = engine::Ref<PlatingFoodAccessory>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  void OpenBoxWithDelay();
  bool IsTouchingBox(const STTouch& touch) const;
  void OnTouchBoxStart(STTouch& touch);
  void OnTouchBoxUpdate(STTouch& touch);
  void OnTouchBoxEnd(STTouch& touch, bool cycleStickers);
  Sticker GetCurrentAccessoryInstance();  // a copy that a finger can take along
  void CycleToNextAccessory();
  void AppearCurrentAccessoryStart(float waitTime);
  const engine::SceneObject& StickerRoot() const { return *stickerRootTransform; }

 private:
  Sticker Make(int index, bool isInstance);
  void OpenBox();
  engine::Ref<engine::Collider3D> boxCollider;
  engine::Ref<engine::SceneObject> stickerRootTransform, lid;
  std::vector<engine::Ref<engine::SceneObject>> accessoryPrefabs;
  std::vector<int> randomStartingIndexes;  // one of them is the first
  float openDelayTime = 0.1f, openBoxAudioPitch = 1;
  std::vector<Sticker> accessories_;
  int currentAccessoryIndex_ = -1;
  engine::Ref<STTouch> currentTouch_;
  float timeCalledToOpen_ = -1, opened_ = 0, pressed_ = 0;
  bool isBoxOpen_ = false;
};

}  // namespace Rollmira
