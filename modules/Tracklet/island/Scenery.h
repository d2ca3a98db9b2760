#pragma once
// What moves about the island by itself.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Tracklet {

// Turns about its own axes, so many degrees a second.
class RotateObject final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Xspeed", Xspeed), f("m_Yspeed", Yspeed), f("m_Zspeed", Zspeed);
  }
  void OnFrame() override;

 private:
  int Xspeed = 0, Yspeed = 0, Zspeed = 0;
};

// Rocks about its own x axis, by so many degrees a frame at most. It rests while nobody sees what is on it.
class SwayingObject final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Speed", Speed), f("m_Amplitude", Amplitude); }
  void OnStart() override { rest_ = Owner().LocalRotation(); }
  void OnFrame() override;

 private:
  engine::Quaternion rest_;
  float Speed = 1, Amplitude = 0.05f;
};

class SwayingTreeController final : public engine::Component {};  // marks a tree, no more

// Draws all that stands still below it at once: one mesh for each material.
class StaticBatching final : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Tracklet
