#pragma once
// A sticker for food: it waits in its box, is carried over the plate, lies flat on what is below, and stays
// there. A second finger turns it and makes it larger. Others can stick to it and go along with it.
#include <optional>

#include "engine/physics3d/Physics3D.h"
#include "engine/render/Renderer.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class PlatingFood;
class PlatingFoodAccessoryBox;
class SelectionGUI;
struct AccessoryDragger;

class PlatingFoodAccessory final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using STTouch = Toolkit::STTouch;
  using Sticker = engine::Ref<PlatingFoodAccessory>;
  enum class LifeState { None, Appearing, IdlingInBox, Dragged, Placed, Disappearing };
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  void InitSticker(PlatingFoodAccessoryBox& accessoryBox, bool setActive);
  void Appear(float waitTime);
  void Disappear(bool playSound);  // it flies off, with all that sticks to it
  void DisappearImmediate() { DisappearEnd(); }
  bool IsIdlingInBox() const { return lifeState_ == LifeState::IdlingInBox; }
  bool IsRotating() const { return isRotatingScaling_; }

  // --- One finger carries it, another one turns it
  void PostitionTouchStart(STTouch& touch);
  void PositionTouchUpdate(const STTouch& touch);
  void PositionTouchEnd(STTouch& touch);
  void TouchRotateStart(const STTouch& touch);
  void TouchRotateUpdate(const STTouch& touch);
  void TouchRotateEnd() { isRotatingScaling_ = false; }

  // --- What others want it to show; again and again, as long as they do
  void BounceHint() { bounceHintT_ = 0; }
  void HighlightStacking();
  void HighlightRemoval();

  engine::Ref<engine::Collider3D> colliderRef;
  AccessoryDragger* dragger = nullptr;
  engine::Ref<PlatingFood> attachedToFood;
  Sticker attachedToAccessory;
  bool isInstance = false;  // taken out of a box, whose own one stays there
  int stackIndex = 0;

 private:
  struct Surface {
    engine::Ref<PlatingFood> food;
    Sticker sticker;
    Vector3 point, normal;
  };
  struct Glow {
    float asked = -1, time = 0, amount = 0;
    void Tick();
  };
  std::optional<Surface> FindSurface() const;
  float Hint(const Surface& surface);
  void HintFood(PlatingFood& food);
  void HintSticker(PlatingFoodAccessory& sticker);
  void Leave();
  void StickTo(const Surface& surface);
  bool TryReplaceOnFood();
  void DisappearEnd();
  void TickAppearing();
  void TickDragged();
  void TickPlaced();
  void TickDisappearing();
  void SetLossyScale();
  void SetScaleMultiplier(float touchDelta);
  std::vector<Sticker> Carried() const;  // all below it
  static float CheckExtraOffset(const PlatingFood* food);
  engine::Ref<engine::SceneObject> graphicTransform;
  Vector3 boxOffset;
  float boxGraphicScale = 1;
  engine::Ref<PlatingFoodAccessoryBox> box_;
  engine::Ref<SelectionGUI> selectionGui_;
  engine::Ref<STTouch> positionTouch_;
  std::vector<Sticker> attachedAccessories_, draggedAccessoryChildren_;
  LifeState lifeState_ = LifeState::None;
  Quaternion initAppearRotation_;
  Vector3 initTransScale_{1, 1, 1}, initGraphicScale_{1, 1, 1}, initDisappearScale_, velocity_,
      targetLocalPosition_;
  engine::Ref<PlatingFood> lastBouncedFood_;
  Sticker lastBouncedSticker_;
  Glow highlight_, removal_;
  float appearT_ = 0, disappearT_ = 0, placedT_ = 0, bounceHintT_ = -1, timeStartedDragging_ = 0,
        scaleMultiplier_ = 1, currentTouchAngle_ = 0, prevTouchAngle_ = 0, prevTouchDist_ = 0;
  bool wasPlaced_ = false, isRotatingScaling_ = false;
};

}  // namespace Rollmira
