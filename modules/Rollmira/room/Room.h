#pragma once
// Things in the room that live by themselves.
#include "engine/animation/Curve.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

// Two screens that slide apart where the child cooks.
class MagicBackgroundWall final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void ExtendWall(bool extend, bool animate = true);

 private:
  engine::Ref<engine::SceneObject> leftJoint, rightJoint;
  float extendAmount = 1.2f, extendDuration = 1;  // seconds
  engine::Curve extendCurve = engine::Curve::Ease(0, 1);
  bool isWallExtended_ = false;
  float extended_ = 0, from_ = 0, delay_ = 0, time_ = -1;  // time: a share of the duration
  engine::Vector3 leftStart_, rightStart_;
};

// Shows the real time.
class Clock final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  // From one mark to the next, a little too far at first.
  struct Hand {
    int shown = -1;
    float since = 0, from = 0;
    void Step(engine::SceneObject& hand, int mark);
  };
  engine::Ref<engine::SceneObject> hoursTrans, minutesTrans, secondsTrans;
  Hand minute_, second_;
};

}  // namespace Rollmira
