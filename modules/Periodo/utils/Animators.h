#pragma once
// Small things that move all the time.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Periodo {

using engine::Vector2;
using engine::Vector3;

// Rocks about z.
class BopAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("speed", speed), f("bopAmount", bopAmount); }
  void OnStart() override;
  void OnFrame() override;

 private:
  float speed = 5, bopAmount = 10, timer_ = 0;
};

// Turns about its own axes: degrees a second.
class RotationAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("speed", speed); }
  void OnFrame() override;

 private:
  Vector3 speed;
};

// To and fro.
class WaveAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("waveAmount", waveAmount), f("speed", speed); }
  void OnStart() override { start_ = Owner().LocalPosition(); }
  void OnFrame() override;

 private:
  Vector3 waveAmount, start_;
  float speed = 1, timer_ = 0;
};

// Now and then to one side and back.
class MoveIntervalAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { start_ = Owner().LocalPosition(); }
  void OnFrame() override;

 private:
  float moveDuration = 1, timeBeforeMove = 1, timeAfterMove = 1, timer_ = 0;
  Vector3 moveOffset, start_;
};

}  // namespace Periodo
