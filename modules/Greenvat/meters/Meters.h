#pragma once
// Needles on the wall for who builds the laboratory: how many frames a second there are, and how full the
// memory is.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"

namespace Greenvat {

class Meter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  virtual void Read() = 0;           // now and then
  virtual bool HasRead() const = 0;  // it has something to show
  virtual float Angle() const = 0;   // degrees from its rest
  virtual float Speed(bool isBack) const = 0;
  float frequency = 0.5f;  // seconds between readings

 private:
  engine::Vector3 org_;
  float left_ = 0;
};

class FPSMeter final : public Meter {
 public:
  void OnFrame() override;
  static float AngleAt(float fps, double time);

 private:
  void Read() override;
  bool HasRead() const override { return fps >= 0; }
  float Angle() const override;
  float Speed(bool) const override { return 20; }
  float accum_ = 0, fps = -1;
  int frames_ = 0;
};

class MemoryMeter final : public Meter {
 private:
  void Read() override;
  bool HasRead() const override { return memoryPercent_ >= 0; }
  float Angle() const override;
  float Speed(bool isBack) const override { return isBack ? 5 : 10; }
  float memoryPercent_ = -1;  // 0 to 1
};

// Lets a tint come and go.
class TestColor : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rend", rend); }
  void OnFrame() override;

 private:
  engine::Ref<engine::Renderer> rend;
};

}  // namespace Greenvat
