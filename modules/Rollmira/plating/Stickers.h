/*
 * Three classes share the work: the manager routes fingers and lists the placed stickers, a box
 * makes and offers them, and a sticker moves itself according to its state. The box and the
 * sticker refer to each other, since a released sticker has to ask its box for the next one.
 * InitSticker comes before Appear, and StartDragging before StopDragging.
 */
#pragma once
// Stickers for food. Boxes beside the plate hand them out; a finger carries one over the food, where it lies
// flat on what is below and stays; a second finger turns it and makes it larger.
#include "engine/core/Fields.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class PlatingFood;
class PlatingFoodAccessoryBox;

class PlatingFoodAccessory final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  // Goes forward through the values, except that a placed sticker can be dragged again.
  // Disappearing is the end, since the object is destroyed after it.
  enum class LifeState { None, Appearing, IdlingInBox, Dragged, Placed, Disappearing };
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  void InitSticker(PlatingFoodAccessoryBox& box);
  void Appear(float waitTime);
  void Disappear(bool playSound);
  void StartDragging(STTouch& touch);
  void StopDragging();
  void SetSecondTouch(STTouch* touch);
  bool IsIdlingInBox() const { return lifeState_ == LifeState::IdlingInBox; }
  // Null when no finger holds it, by which the manager drops it from its dragged list.
  STTouch* GetTouch() const { return touch_.Get(); }

  engine::Ref<engine::Collider3D> colliderRef;
  engine::Ref<PlatingFood> attachedToFood;

 private:
  static float GameTime();
  void TickAppearing();
  void TickDragged();
  void TickTurning();
  void TickPlaced();
  void TickDisappearing();
  void LieOn(const Vector3& point, const Vector3& normal);
  void KeepSize();
  engine::Ref<engine::SceneObject> graphicTransform;
  engine::Ref<PlatingFoodAccessoryBox> box_;
  engine::Ref<STTouch> touch_, secondTouch_;
  LifeState lifeState_ = LifeState::None;
  // time_ is the progress of the current state, up to 1, and is negative while Appear waits. turn_
  // is in degrees, and size_ stays between 0.5 and 1.5.
  float time_ = 0, dragStart_ = 0, turn_ = 0, previousAngle_ = 0, previousDistance_ = 0, size_ = 1;
  // Stays true once it has lain on food, even after it is picked up again.
  bool wasPlaced_ = false;
  // initScale_ is the world scale at creation and graphicScale_ the graphic's own local scale.
  // target_ is local to the parent.
  Vector3 initScale_{1, 1, 1}, graphicScale_{1, 1, 1}, velocity_, target_;
  // The food under the finger now; it becomes attachedToFood on release.
  engine::Ref<PlatingFood> below_;
};

// Opens when the first food is on the plate.
class PlatingFoodAccessoryBox final : public engine::Component {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  void OpenBoxWithDelay();
  bool IsTouchingBox(const STTouch& touch) const;
  void OnTouchBoxStart(STTouch& touch);
  // The sticker that the finger pulls out; mostly none.
  engine::Ref<PlatingFoodAccessory> OnTouchBoxUpdate(STTouch& touch);
  void OnTouchBoxEnd(STTouch& touch);
  void ShowNext(bool another);  // after one was dragged
  const engine::SceneObject& StickerRoot() const { return *stickerRootTransform; }

 private:
  void CycleToNextAccessory(float waitTime);
  engine::Ref<PlatingFoodAccessory> Make(size_t index);
  engine::Ref<engine::Collider3D> boxCollider;
  engine::Ref<engine::SceneObject> stickerRootTransform, lid;
  std::vector<engine::Ref<engine::SceneObject>> accessoryPrefabs;
  float openDelayTime = 0;
  // The sticker on offer, empty from the pull until the box is refilled.
  engine::Ref<PlatingFoodAccessory> current_;
  engine::Ref<STTouch> touch_;
  size_t index_ = 0;
  // openTime_ counts down and is negative when idle. opened_ and pressed_ run from 0 to 1, and
  // fingers are refused while opened_ is 0.
  float openTime_ = -1, opened_ = 0, pressed_ = 0;
};

class PlatingFoodAccessoryManager final : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Sticker = engine::Ref<PlatingFoodAccessory>;
  void Fields(engine::FieldVisitor& f) override { f("accessoryBoxes", accessoryBoxes); }
  void Setup() override;
  void Tick() override;

  void OpenBoxes();
  void AddAccessoryToScene(PlatingFoodAccessory& accessory);
  void RemoveAccessoryFromScene(const PlatingFoodAccessory& accessory);
  // Forgets the stickers without calling Disappear on them.
  void ClearAccessoriesInScene() { accessoriesInScene_.clear(); }
  engine::Vector3 TouchToPos(const STTouch& touch) const;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool TakeTouch(STTouch& touch);
  Sticker TouchToAccessory(const STTouch& touch) const;
  std::vector<engine::Ref<PlatingFoodAccessoryBox>> accessoryBoxes;
  // The first holds placed stickers, oldest first; the second holds those under a finger.
  std::vector<Sticker> accessoriesInScene_, dragged_;
  // A finger that went down on a box and has neither ended nor pulled a sticker out.
  struct Pressed {
    engine::Ref<PlatingFoodAccessoryBox> box;
    engine::Ref<STTouch> touch;
  };
  std::vector<Pressed> pressed_;
  bool hasOpenedBoxes_ = false;
};

}  // namespace Rollmira
