#pragma once
// An object's home: where it flies back to, whatever has happened to it. Parts with a body of their own have
// one, too. It also keeps what its body was like before the editor changed it.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace engine {
class Renderer;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class QVDraggable;

class QVHoming final : public engine::Component {
 public:
  static inline Toolkit::PerVisit<float> homingTime{0.5f};
  static inline Toolkit::PerVisit<bool> IsAnimating;  // everything is on its way home
  static inline Toolkit::PerVisit<int> delayCounter;

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  void SetHome(const engine::SceneObject& transform);
  void Begin();  // of the way home
  void Fly(float share);
  void AnimationFinished();

  // A part that swings on a joint is taken off it, and hung up again.
  void TestDestroyConfJoint();
  void RestoreJoint();

  void KeepBody(const engine::Rigidbody3D& body);  // so that it can be
  void RestoreBody(engine::Rigidbody3D& body) const;

  engine::Vector3 homePosition;
  engine::Quaternion homeRotation;
  engine::Ref<QVDraggable> draggable;               // of the whole object, not of its parts
  engine::Ref<engine::SceneObject> MyLivingObject;  // the creature that it is
  engine::Ref<engine::Rigidbody3D> MyRB;
  bool isKinematic = false, useGravity = true;

 private:
  void FindParts();
  bool IsPart() const;
  void TakeDraggable();
  bool IsSeen() const;

  bool useOriginalColliderInEditor = false, DropToLowest = false;
  float SnapScale = 1, additiveGravityMultiplier = 2;
  engine::Vector3 jointAxis_{0, 1, 0}, jointSecAxis_{1, 0, 0};
  float jointAngLimit_ = 45, jointAngSpring_ = 9000000, jointAngDamper_ = 5;
  bool bHasConfJoint_ = false;
  float mass_ = 1, drag_ = 0, angularDrag_ = 0.05f;
  std::vector<engine::Ref<engine::Renderer>> MyRenderers;
  engine::Vector3 startPosition_;
  engine::Quaternion startRotation_;
  bool dontAnimate_ = false;  // it is there already, and nobody saw it
};

}  // namespace Drivlo
