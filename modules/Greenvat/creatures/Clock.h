/*
 * Remembers for two hands which number they show and where their last jump began, so that the
 * angle can be worked out anew each frame.
 */
#pragma once
// Shows the time, each hand with a little jump.
#include "engine/animation/Curve.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class Clock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnFocus(bool focused) override { forceTimeSet_ |= focused; }

 private:
  struct Hand {
    // No time is -1, so the first frame counts as a change.
    int shown = -1;
    float from = 0, time = 10;
  };
  void Turn(engine::SceneObject& object, Hand& hand, int value, const engine::Curve& curve) const;
  engine::Ref<engine::SceneObject> hoursTrans, minutesTrans, secondsTrans;
  // Values above 1 overshoot: 1.4 turns a step of 6 degrees into 8.4.
  engine::Curve secondsCurve{"0:0 0.08:1.4 0.16:0.8 0.24:1"}, minutesCurve{"0:0 0.2:1.2 0.4:1"};
  Hand seconds_, minutes_;
  bool forceTimeSet_ = true;
};

}  // namespace Greenvat
