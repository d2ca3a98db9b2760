#pragma once
// The base of the toy's round buttons. They swell while they are held, turn over between two faces, and fade.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace Simmerly {

class GUIButton : public engine::Component,
                  public engine::IPointerDownHandler,
                  public engine::IPointerUpHandler,
                  public engine::IPointerEnterHandler,
                  public engine::IPointerExitHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent&) override { isOver_ = true; }
  void OnPointerExit(engine::PointerEvent&) override { isOver_ = false; }
  void LoseTouch() { isHeld_ = false; }

 protected:
  virtual void OnRelease() = 0;
  // Each frame: whether the other face shows, and how much of it is seen.
  virtual bool IsFlipped() const { return false; }
  bool HasTouch() const { return isHeld_; }
  float PulledUp() const;  // since it was pressed, in shares of the screen's height
  bool LockTouch = false;
  float alpha = 1, targetAlpha = 1;

 private:
  engine::Ref<engine::SceneObject> face, otherFace;  // the latter may be none
  engine::Vector2 orgTouchPos_;
  int finger_ = 0;
  float turn_ = 0, scale_ = 1;
  bool AllowDragOut = false, isHeld_ = false, isOver_ = false;
};

}  // namespace Simmerly
