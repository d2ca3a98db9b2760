#pragma once
// Things in the room that live by themselves.
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

// Customers come through it; a bell tells.
class BackgroundDoor final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OpenCloseDoor(bool open, bool animate);

 private:
  engine::Ref<engine::SceneObject> door, bell;
  float openAngle = 100, amount_ = 0;
  Toolkit::Spring ring_;
  bool doorOpen_ = false;
};

// Two screens that slide apart where the child cooks.
class MagicBackgroundWall final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void ExtendWall(bool extend, bool animate);

 private:
  engine::Ref<engine::SceneObject> leftJoint, rightJoint;
  float extendAmount = 1.2f, extended_ = 0, target_ = 0;
  engine::Vector3 leftStart_, rightStart_;
};

// Sways like something that hangs; faster while the view slides past.
class SinRotateObject final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { home_ = Owner().LocalRotation(); }
  void Tick() override;

 private:
  float moveSpeed = 1, rotationMagnitude = 3, sinTime = 0, push_ = 0;
  engine::Quaternion home_;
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

// The bell of the door, the street and the room.
class RestaurantAudioController final : public Toolkit::MasterBehaviour {
 public:
  void Tick() override;
  void OpenDoor(const engine::Vector3& place);
  void CloseDoor(const engine::Vector3& place);

 private:
  engine::Ref<Toolkit::SASource> indoor_, outdoor_;
  float street_ = 0;
  bool isDoorOpen_ = false;
};

}  // namespace Rollmira
