#pragma once
// Two further controls to turn, and the disc of colours for one of them.
#include <vector>

#include "engine/core/Fields.h"
#include "modules/Gizmoro/gui/HUDModuleBase.h"

namespace Gizmoro {

// A knob that springs back to the middle.
class HUDJoystick : public HUDModuleBase {
 public:
  void Fields(engine::FieldVisitor& f) override { f("stick", stick), f("radius", radius); }
  void OnFrame() override;

 protected:
  void FingerDown(engine::Vector2 position) override;
  void FingerMove(engine::Vector2 position, engine::Vector2 way) override;
  void FingerUp() override { isDragging_ = false; }
  void LetGo() override;

 private:
  void PlaceStick();
  engine::Ref<engine::SceneObject> stick;
  float radius = 80;  // how far the knob goes
  float angle_ = 0, distance_ = 0;
  bool isDragging_ = false;
};

// The colour on top is the one to build with. A long spin that comes to rest is celebrated.
class HUDColorWheel : public HUDModuleBase {
 public:
  void OnStart() override;
  void OnFrame() override;
  static int ColorAt(float angle, int colors);  // degrees

 protected:
  void FingerDown(engine::Vector2 position) override;
  void FingerMove(engine::Vector2 position, engine::Vector2 way) override;
  void FingerUp() override { isDragging_ = false; }
  void LetGo() override { isDragging_ = false; }

 private:
  float AngleAt(engine::Vector2 position) const;
  void TurnTo(float angle);
  void Spin();
  bool isDragging_ = false;
  float angle_ = 0, lastAngle_ = 0, spinSpeed_ = 0, lastSpinSpeed_ = 0, spinTime_ = 0;
  int color_ = 0;
};

// The world's colours, clockwise from the right.
class ColorWheelMesh : public engine::Component {
 public:
  void OnStart() override;

 private:
  void AddSlice(engine::Mesh& mesh, float angle, float span, const engine::Color& color) const;
};

}  // namespace Gizmoro
