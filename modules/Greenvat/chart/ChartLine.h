#pragma once
// An arrow on the board, which grows from one species to the one that can become of it.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/render/LineRenderer.h"

namespace Greenvat {

class ChartLine : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float STEP_SIZE = 0.1f;
  void Fields(engine::FieldVisitor& f) override;
  // Round about those between by so much.
  void SetPositions(const engine::Vector2& from, const engine::Vector2& to, const engine::Vector2& bow);
  void Tick(float seconds);

 private:
  Vector3 PositionAtProgress(float progress) const;
  void UpdateProgress();
  engine::Ref<engine::LineRenderer> lineRenderer;
  engine::Ref<engine::SceneObject> arrow;
  engine::Curve chartLineAppearCurve = engine::Curve::Ease(0, 1);
  std::vector<Vector3> positions_;
  std::vector<float> distanceAtPosition_;  // 0 to 1
  float time_ = 0;
};

}  // namespace Greenvat
