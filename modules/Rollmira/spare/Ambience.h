#pragma once
// Small things that keep a room alive.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Rollmira {

// Turns for ever, or until it is asked to stop: then it goes on until it is as it began.
class RotateObjects final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { originalRotation_ = Owner().Rotation(); }
  void OnFrame() override;
  void FinishRotation() { finishRotation_ = true; }

 private:
  float YawFromStart() const;
  engine::Vector3 rotationAxis{0, 1, 0};
  float speed = 90;  // degrees a second
  engine::Quaternion originalRotation_;
  bool finishRotation_ = false;
};

// A number of a material that swings between two values.
class SinUpdateMaterialFloat final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  float speed = 1, sinTime_ = 0;
  engine::Vector2 minMaxValues;
  engine::Ref<engine::Renderer> renderer;
  std::vector<engine::Ref<engine::Renderer>> renderers;
  std::string propertyName;
};

}  // namespace Rollmira
