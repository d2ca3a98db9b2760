#pragma once
// Small things that move all the time, by themselves or with others.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Periodo {

using engine::Vector2;
using engine::Vector3;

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

// Shows its front now and then, and its back in between.
class DisplayIntervalAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  float displayDuration = 1, timeBefore = 1, timeAfter = 1, timer_ = 0;
};

// Moves the picture on its renderer; the material has "_Offset_Y".
class UVAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("speed", speed); }
  void OnFrame() override;

 private:
  Vector2 speed, offset_;
};

// Shows the parts of the picture on its renderer in turns.
class UVFrameAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("speed", speed), f("frameOffsets", frameOffsets); }
  void OnStart() override;
  void OnFrame() override;

 private:
  std::vector<Vector2> frameOffsets;
  float speed = 1, timer_ = 0;  // frames a second
  size_t frame_ = 0;
};

// Keeps its distance from something else, without being a part of it.
class Follow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Target", Target), f("Rotation", Rotation); }
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> Target;
  bool Rotation = false;
  Vector3 offset_, turn_;
};

// The larger its object, the larger and the more its particles.
class ScaleParticles : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  float size_ = 1;
};

}  // namespace Periodo
