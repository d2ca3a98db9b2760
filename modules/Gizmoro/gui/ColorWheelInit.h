/*
 * Declares the colour wheel, whose press, drag and release handlers all lead to Touch. What Touch
 * picks goes through SelectIndex, while the block's turning is left to OnFrame.
 */
#pragma once
// Two rings of colours: the first 16 outside, the others inside. A touch far from them closes the wheel.
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace Gizmoro {

class ColoredBlock;
class MainSceneMenu2;

class ColorWheelInit : public engine::Component,
                       public engine::IPointerDownHandler,
                       public engine::IPointerUpHandler,
                       public engine::IInitializePotentialDragHandler,
                       public engine::IDragHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPointerDown(engine::PointerEvent& event) override { Touch(event.position, false); }
  // The release counts as a tap as well, so it too can close the wheel.
  void OnPointerUp(engine::PointerEvent& event) override { Touch(event.position, false); }
  // Without the threshold even a small slide reaches OnDrag at once.
  void OnInitializePotentialDrag(engine::PointerEvent& event) override { event.useDragThreshold = false; }
  void OnDrag(engine::PointerEvent& event) override { Touch(event.position, true); }
  void SelectIndex(int index);

 private:
  // Touch tells the rings apart at 220, halfway between these two, so a change here needs one
  // there.
  static constexpr float kOuter = 250, kInner = 190;
  static engine::Vector2 PlaceOf(int index);
  void Touch(engine::Vector2 position, bool isDrag);
  void RotateBlockTowardsPoint(engine::Vector2 point);
  engine::Ref<engine::SceneObject> swatch, indicator;
  engine::Ref<ColoredBlock> block;
  engine::Ref<MainSceneMenu2> menu;
  engine::Quaternion blockTargetRotation_;
};

}  // namespace Gizmoro
