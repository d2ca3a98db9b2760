#pragma once
// Things in the room that live by themselves.
#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "engine/render/TrailRenderer.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace RollmiraFlat {

// Customers come through it; a bell tells.
class BackgroundDoor : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OpenCloseDoor(bool open);
  void ToggleDoorState() { OpenCloseDoor(!doorOpen_); }

 private:
  engine::Ref<engine::SceneObject> door, bell;
  engine::Ref<engine::AudioSource> street;  // heard while it is open
  Jelly ring_;
  float amount_ = 0;
  bool doorOpen_ = false;
};

// Two screens that slide apart where the child cooks.
class MagicBackgroundWall : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  engine::Ref<engine::SceneObject> leftJoint, rightJoint;
  float extendAmount = 2.6f, extended_ = 0;
  engine::Vector2 leftStart_, rightStart_;
};

// Sways like something that hangs; a push makes it sway more.
class SinRotateObject : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void Push() { push_ = 1; }

 private:
  float moveSpeed = 1, rotationMagnitude = 3, sinTime = 0, push_ = 0;
};

// Shows the real time.
class Clock : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  engine::Ref<engine::SceneObject> hoursTrans, minutesTrans, secondsTrans;
  Jelly tick_;
  int second_ = -1;
};

// Each time it was out of sight, it looks different.
class Daruma : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("eyes", eyes), f("picture", picture); }
  void Tick() override;

 private:
  engine::Ref<engine::SpriteRenderer> picture;
  std::vector<engine::Ref<engine::Sprite>> eyes;
  size_t selectedEyeIndex_ = 0;
  bool outOfView_ = false;
};

// A gust that blows past the window now and then.
class WindTrail : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("trail", trail), f("width", width); }
  void Tick() override;

 private:
  engine::Ref<engine::TrailRenderer> trail;
  float width = 5, time_ = 0, height_ = 0;
};

}  // namespace RollmiraFlat
