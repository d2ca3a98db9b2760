#pragma once
// What hangs on the laboratory's wall: a clock, and gauges of the machine that it runs on.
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
  int64_t seconds_ = -1;  // of the local day
};

// A needle that follows a share, from the left at 0 to the right at 1, and trembles a little.
class Gauge : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 protected:
  // Asked in each frame; below 0 while there is nothing to show.
  virtual float Share(float seconds) = 0;

 private:
  float start_ = 0, angle_ = 0;
};

class FPSMeter : public Gauge {
  float Share(float seconds) override;
  float time_ = 0, accum_ = 0, fps_ = -1;
  int frames_ = 0;
};

class MemoryMeter : public Gauge {
  float Share(float seconds) override;
  float time_ = 0, memoryPercent_ = -1;
};

}  // namespace Periodo
