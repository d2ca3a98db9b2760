#pragma once
// Moves its object through space: by forces, or as play says (kinematic). Angular velocities are in radians a
// second.
#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

#include "engine/physics3d/Collider3D.h"

class btCompoundShape;

namespace engine {

enum class ForceMode3D { kForce = 0, kImpulse = 1, kVelocityChange = 2, kAcceleration = 5 };

// What a body can't do, added up.
enum Constraints3D {
  kFreezeNone = 0,
  kFreezePositionX = 2,
  kFreezePositionY = 4,
  kFreezePositionZ = 8,
  kFreezePosition = 14,
  kFreezeRotationX = 16,
  kFreezeRotationY = 32,
  kFreezeRotationZ = 64,
  kFreezeRotation = 112,
};

class Rigidbody3D : public Component {
 public:
  Rigidbody3D();
  ~Rigidbody3D() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { ApplySettings(); }
  void OnParentChanged() override;

  bool IsKinematic() const { return m_IsKinematic; }
  void SetIsKinematic(bool kinematic);
  bool DetectCollisions() const {
    return m_DetectCollisions;
  }  // without, it passes through everything; queries see it
  void SetDetectCollisions(bool detect);
  bool UseGravity() const { return m_UseGravity; }
  void SetUseGravity(bool use) {
    m_UseGravity = use;
    WakeUp();
  }
  float Mass() const { return m_Mass; }
  void SetMass(float mass);
  float Drag() const { return m_Drag; }
  void SetDrag(float drag) { m_Drag = drag; }
  float AngularDrag() const { return m_AngularDrag; }
  void SetAngularDrag(float drag) { m_AngularDrag = drag; }
  int Constraints() const { return m_Constraints; }
  void SetConstraints(int constraints) {
    m_Constraints = constraints;
    ApplySettings();
  }
  float MaxAngularVelocity() const;  // as the settings say until it is set
  Vector3 CenterOfMass() const;      // from the object's place, turned with it
  void SetCenterOfMass(const Vector3& center);
  Vector3 WorldCenterOfMass() const;

  Vector3 Position() const { return Owner().Position(); }
  Quaternion Rotation() const { return Owner().Rotation(); }
  void MovePosition(const Vector3& position);  // in the next step, pushing what is in the way
  void MoveRotation(const Quaternion& rotation);

  Vector3 Velocity() const;
  void SetVelocity(const Vector3& velocity);
  Vector3 AngularVelocity() const;
  void SetAngularVelocity(const Vector3& velocity);
  Vector3 PointVelocity(const Vector3& worldPoint) const;
  void AddForce(const Vector3& force, ForceMode3D mode = ForceMode3D::kForce);
  void AddForceAtPosition(const Vector3& force, const Vector3& worldPoint,
                          ForceMode3D mode = ForceMode3D::kForce);
  void AddTorque(const Vector3& torque, ForceMode3D mode = ForceMode3D::kForce);

  bool IsSleeping() const;
  void WakeUp();
  void Sleep();

  const std::vector<Collider3D*>& AttachedColliders() const;

  // For the world of this library.
  btRigidBody* Solver() const { return solver_.get(); }  // none while disabled

 private:
  friend class Collider3D;
  friend class Joint3D;
  friend class PhysicsWorld3D;

  bool Accepts(std::initializer_list<float> values, const char* what) const;
  void ApplySettings();
  void RegroupColliders();
  void LetGo(Collider3D::Made shape);  // the solver may hold it until the body is rebuilt
  void Rebuild();
  void Weigh(btCompoundShape& shape);
  void ReadPlace();   // from the scene into the solver
  void WritePlace();  // and back, after a step
  void PutAt(const Vector3& position, const Quaternion& rotation);
  void MoveCarried();  // before a step: kinematic ones to where they shall go
  void BeforeStep(float seconds);
  void AfterStep();
  bool IsBeingMoved() const { return moveTo_ || turnTo_; }

  bool m_IsKinematic = false, m_DetectCollisions = true, m_UseGravity = true;
  bool m_Continuous = false;  // fast ones don't pass through thin walls
  float m_Mass = 1, m_Drag = 0, m_AngularDrag = 0.05f, m_MaxAngularVelocity = -1;
  int m_Constraints = 0;

  std::unique_ptr<btRigidBody> solver_;
  std::unique_ptr<btCompoundShape> shape_;
  std::vector<Collider3D::Made> dropped_;  // shapes that the solver may still refer to
  std::vector<Collider3D*> colliders_;
  std::vector<Rigidbody3D*> joined_;  // by joints that let them pass through each other
  std::optional<Vector3> center_, moveTo_;
  std::optional<Quaternion> turnTo_;
  Vector3 offset_;  // of the solver's middle from the object's place
  Vector3 velocity_, angularVelocity_, velocityBefore_, keptVelocity_, keptAngularVelocity_;
  uint32_t seenPlace_ = 0;
  int bodiesAbove_ = 0;  // written after those, whose objects carry it along
  bool rebuild_ = true, refused_ = false;
};

}  // namespace engine
