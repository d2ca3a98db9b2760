#pragma once
// A row of joints that hangs as a rope: it sags, swings, and follows its last joint when somebody pulls that.
// Where it hangs gives way a little.
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Toolkit {

class VerletRope {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f);
  void Setup();
  void Tick(float seconds);
  void PinEndTo(const Vector3& position);
  void StopPinning();
  void PushEnd(const Vector3& way);
  void DrawUp(float height) { drawnUp_ = {0, height, 0}; }  // where it hangs; it goes there softly
  const Vector3& End() const { return verletPoints_.back().position; }
  float EndLean() const;  // degrees from hanging straight down

 private:
  struct VerletPoint {
    Vector3 position, oldPos;
    float mass = 1;
  };
  void Step();
  void Contract(size_t edge);
  bool IsPinned(size_t point) const {
    return point == 0 || (isEndPinned_ && point + 1 == verletPoints_.size());
  }
  void Show() const;
  std::vector<engine::Ref<engine::SceneObject>> points;  // from where it hangs to its end
  engine::Ref<engine::SceneObject> root;                 // where it hangs; none: at its first joint
  float stiffness = 0.5f, damping = 1, mass = 1, gravityMultiplier = 1;
  engine::Vector2 follows{0.7f, 0.3f};  // how far the root goes along with the end: sideways, up
  bool stretches = false;               // joints reach the next one

  std::vector<VerletPoint> verletPoints_;
  std::vector<float> origDistances_;
  Vector3 originalStartPos_, originalEndPos_, drawnUp_, pin_;
  engine::Quaternion rest_;  // of all joints
  float owed_ = 0;
  bool isEndPinned_ = false;
};

}  // namespace Toolkit
