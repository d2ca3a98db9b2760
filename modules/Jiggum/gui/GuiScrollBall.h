#pragma once
// The ball in the toolbar: rolled by a finger, it moves the view; and it rolls along when the view moves
// otherwise.
#include "engine/ui/PointerEvent.h"

namespace Jiggum {

class GuiScrollBall : public engine::Component,
                      public engine::IPointerDownHandler,
                      public engine::IPointerUpHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnPointerDown(engine::PointerEvent& event) override { finger_ = event.finger; }
  void OnPointerUp(engine::PointerEvent& event) override {
    if (event.finger == finger_) finger_ = kNone;
  }
  void OnDisable() override { finger_ = kNone; }
  bool IsInUse() const { return finger_ != kNone; }
  engine::Vector2 Movement() const;          // of the finger in this frame, in pixels
  void RollWith(engine::Vector2 viewMoved);  // in world units

 private:
  static constexpr int kNone = -1;
  engine::Ref<engine::SceneObject> m_Ball;  // what turns
  int finger_ = kNone;
  float speed_ = 0;
};

}  // namespace Jiggum
