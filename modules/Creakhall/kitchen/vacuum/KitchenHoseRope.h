#pragma once
// Bends a row of bones as a soft rope: one end is held, the other follows something, and what is between
// sags.
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

struct VerletPoint {
  engine::Ref<engine::SceneObject> trans;
  engine::Vector3 pos, oldPos, acceleration;
  float mass = 1;
  bool pinned = false;
  void MoveTo(const engine::Vector3& place);
  void Update(float damping, float gravityMultiplier);
};

struct VerletEdge {
  VerletPoint *v1 = nullptr, *v2 = nullptr;
  float origDistance = 0;
  void Update(float stiffness) const;
};

class KitchenHoseRope : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

 private:
  void PinEndTo(const Vector3& place);
  void Bend() const;
  std::vector<engine::Ref<engine::SceneObject>> points;  // the held one first
  engine::Ref<engine::SceneObject> root, targetTransform;
  float stiffness = 0.5f, damping = 1, mass = 1, gravityMultiplier = 0.25f;

  std::vector<VerletPoint> _verletPoints;
  std::vector<VerletEdge> _verletEdges;
  Vector3 _originalEndPos, _originalStartPos, _localPosition;
  engine::Quaternion rest_;  // of all bones
};

}  // namespace Creakhall
