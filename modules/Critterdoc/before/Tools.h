#pragma once
// What the doctor works with. A tool slides onto the stage, tells when its step is done, and leaves when it
// is told to.
#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"
#include "modules/Critterdoc/before/VirtualTouch.h"

namespace Before {

class Tool : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  bool CanBeTouched() const override { return !busy_; }
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override { finger_ = touch.position; }
  void OnTouchFinish(const VTouch& touch) override;
  virtual void FinishThis();
  engine::Event<> CorrectCallback;

 protected:
  static constexpr float kOffStage = -8;
  void Done();  // once
  engine::Routine Glide(engine::Vector3 to, float angle, float seconds);
  engine::Vector3 home_;
  engine::Vector2 finger_;
  bool busy_ = false, isPicked_ = false;
  engine::Ref<engine::AudioClip> pickSound, correctSound, cancelSound;

 private:
  bool done_ = false;
  float rested_ = 0;
};

// Is put in its place. Dropped elsewhere, it returns to where it lay.
class DragDropObject : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchFinish(const VTouch& touch) override;
  void FinishThis() override;

 private:
  engine::Routine MoveToGoalPos();
  engine::Ref<engine::SceneObject> moveToTransform;  // what it covers
  float distToHitGoal = 1;
  bool staysOn = false;
};

}  // namespace Before
