#pragma once
// Endless small movements for things that only decorate.
#include "engine/scene/Component.h"

namespace Jiggum {

// Grows and shrinks.
class ScaleAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  float baseScale = 1, scaleAmount = 0, speed = 0, timeOffset = 0, timer_ = 0;
};

// Sways about where it was put.
class WaveAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { orgPosition_ = Owner().LocalPosition(); }
  void OnFrame() override;

 private:
  engine::Vector3 waveAmount, orgPosition_;
  float speed = 0, timeOffset = 0, timer_ = 0;
};

}  // namespace Jiggum
