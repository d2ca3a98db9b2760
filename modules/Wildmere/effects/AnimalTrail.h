#pragma once
// Three bands of light fly from where the child works to a new animal.
#include "engine/animation/Curve.h"
#include "engine/render/TrailRenderer.h"

namespace Wildmere {

class AnimalTrail final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("curve", curve); }
  void OnFrame() override;
  static void MakeTrails(const Vector3& from, const Vector3& to, float duration);

 private:
  void Init(const Vector3& start, const Vector3& end, float seconds, int side);
  engine::Curve curve;  // how far it has come; it is over at 1
  Vector3 from, to, mid_;
  float timer_ = 0, duration = 1;
};

}  // namespace Wildmere
