#pragma once
// What hangs on the laboratory's wall: a clock, and gauges of the machine that it runs on. Their hands turn
// as seen from behind, so that they hang in something that is turned round.
#include <limits>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Periodo {

// Shows the device's time.
class Clock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { OnFrame(); }
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> hoursArm, minutesArm;
  float seconds_ = -1;  // of the local day
};

// A needle that follows what it measures now and then, and trembles a little.
class Gauge : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("frequency", frequency); }
  void OnStart() override;
  void OnFrame() override;

 protected:
  static constexpr float kRange = 65;                          // degrees from nothing to all
  virtual float Measure() = 0;                                 // not a number: nothing to show yet
  virtual float Target(float measured, float time) const = 0;  // degrees
  engine::Vector3 start_;

 private:
  engine::Routine Sample();
  float frequency = 0.5f;  // seconds between two looks
  float measured_ = std::numeric_limits<float>::quiet_NaN();
};

class FPSMeter : public Gauge {
 public:
  void OnFrame() override;

 private:
  float Measure() override;
  float Target(float fps, float time) const override;
  float accum_ = 0, frames_ = 0;
};

class MemoryMeter : public Gauge {
  float Measure() override;
  float Target(float memoryPercent, float time) const override;
};

// Lets the body on its object fall as everything does, whatever it was made with.
class BodyGravityScale : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Periodo
