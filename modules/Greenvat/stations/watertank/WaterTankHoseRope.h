#pragma once
// The tube that the hose hangs from: a chain of points. It swings, and follows its lower end when somebody
// pulls that.
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Greenvat {

class WaterTankHoseRope {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f);
  void Setup();
  void Tick(float seconds);
  void PinEndTo(const Vector3& position);
  void StopPinning();
  void PushEnd(const Vector3& way);
  const Vector3& End() const { return _verletPoints.back().position; }
  float EndLean() const;  // degrees from hanging straight down

 private:
  struct VerletPoint {
    Vector3 position, oldPos;
    float mass = 1;
  };
  void Step();
  void Contract(size_t edge);
  bool IsPinned(size_t point) const {
    return point == 0 || (_isEndPinned && point + 1 == _verletPoints.size());
  }
  void Show() const;
  std::vector<engine::Ref<engine::SceneObject>> points;  // from the ceiling down
  float stiffness = 0.5f, damping = 1, mass = 1, gravityMultiplier = 1;

  std::vector<VerletPoint> _verletPoints;
  std::vector<float> _origDistances;
  Vector3 _originalStartPos, _originalEndPos, _pin;
  float owed_ = 0;
  bool _isEndPinned = false;
};

}  // namespace Greenvat
