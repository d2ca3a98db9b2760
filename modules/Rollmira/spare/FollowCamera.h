#pragma once
// Keeps its object over one that another camera sees, as large as that. How they stand when it
// appears is kept, so both cameras are in their places by then.
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace Rollmira {

class FollowCamera final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

 private:
  using Vector3 = engine::Vector3;
  Vector3 TargetOnScreen() const;
  engine::Ref<engine::Camera> baseCamera, targetCamera;        // who sees this one, who sees the other one
  engine::Ref<engine::Renderer> baseRenderer, targetRenderer;  // what is measured of the two
  Vector3 originalPosition_, originalScale_, offset_, scaleRatio_;
};

}  // namespace Rollmira
