#pragma once
// What moves by itself in the air.
#include "engine/animation/Curve.h"
#include "engine/core/Routine.h"
#include "engine/render/TrailRenderer.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

// Sways like something that hangs, about several axes at a pace of its own each; faster while the view slides
// past.
class SinRotateObject final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  bool randomStartTime = false;
  float moveSpeed = 1, rotationMagnitude = 3, sinTime = 0, push_ = 0;
  engine::Vector3 rotateInAxis{0, 0, 1}, axisSpeed{1, 1, 1};  // shares of the two
  engine::Quaternion home_;
};

// A gust that draws a line across the sky now and then, with a loop in it.
class WindTrail final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  using Vector2 = engine::Vector2;
  engine::Routine Blow();
  engine::Routine Roll();
  engine::Ref<engine::TrailRenderer> trail;
  engine::Vector3 startPos;  // in the world; it ends as far at the other side of `middle`
  float middle = 0;
  Vector2 spred;  // in depth, and in height
  float sinSpeed = 10, sinMagnitude = 1;
  Vector2 windDuration{2, 3}, windRepeatWaitTime{4, 8}, loopInterval{1, 3};  // seconds
  engine::Curve loopCurve = engine::Curve::Ease(0, 1);
  float loopDuration = 2;
};

}  // namespace Rollmira
