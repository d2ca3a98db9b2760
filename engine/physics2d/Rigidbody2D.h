#pragma once
// Moves its object in the plane: by forces (dynamic), or as play says (kinematic). The object keeps its z and
// its tilt.
#include <optional>
#include <vector>

#include "engine/physics2d/Collider2D.h"

namespace engine {

enum class BodyType2D { kDynamic = 0, kKinematic = 1, kStatic = 2 };
enum class ForceMode2D { kForce = 0, kImpulse = 1 };

class Rigidbody2D : public Component {
 public:
  ~Rigidbody2D() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { ApplySettings(); }
  void OnParentChanged() override;

  BodyType2D BodyType() const { return m_BodyType; }
  void SetBodyType(BodyType2D type);
  bool IsKinematic() const { return m_BodyType == BodyType2D::kKinematic; }
  void SetIsKinematic(bool kinematic) {
    SetBodyType(kinematic ? BodyType2D::kKinematic : BodyType2D::kDynamic);
  }
  bool Simulated() const { return m_Simulated; }  // without, neither it nor its colliders take part
  void SetSimulated(bool simulated);

  float Mass() const;
  void SetMass(float mass);             // has no effect while the mass is automatic
  void SetUseAutoMass(bool automatic);  // what its colliders' areas and densities add up to
  Vector2 CenterOfMass() const;         // in the space of the object
  void SetCenterOfMass(Vector2 center);
  Vector2 WorldCenterOfMass() const;

  float GravityScale() const { return m_GravityScale; }
  void SetGravityScale(float scale) {
    m_GravityScale = scale;
    ApplySettings();
  }
  float Drag() const { return m_Drag; }
  void SetDrag(float drag) {
    m_Drag = drag;
    ApplySettings();
  }
  float AngularDrag() const { return m_AngularDrag; }
  void SetAngularDrag(float drag) {
    m_AngularDrag = drag;
    ApplySettings();
  }
  const Ref<PhysicsMaterial2D>& Material() const { return m_Material; }  // for colliders that have none
  void SetMaterial(Ref<PhysicsMaterial2D> material);

  Vector2 Position() const;
  void SetPosition(Vector2 position);  // at once
  float Rotation() const;              // degrees
  void SetRotation(float degrees);
  void MovePosition(Vector2 position);  // in the next step, pushing what is in the way

  Vector2 Velocity() const;
  void SetVelocity(Vector2 velocity);
  float AngularVelocity() const;  // degrees a second
  void SetAngularVelocity(float degrees);
  void AddForce(Vector2 force, ForceMode2D mode = ForceMode2D::kForce);
  void AddForceAtPosition(Vector2 force, Vector2 worldPoint, ForceMode2D mode = ForceMode2D::kForce);
  void AddTorque(float torque, ForceMode2D mode = ForceMode2D::kForce);

  bool IsAwake() const;
  bool IsSleeping() const { return !IsAwake(); }
  void WakeUp();
  void Sleep();

  // For the world of this library.
  b2Body* Solver() const { return solver_; }  // none while disabled

 private:
  friend class Collider2D;
  friend class PhysicsWorld2D;

  bool Accepts(std::initializer_list<float> values, const char* what) const;
  void ApplySettings();
  void ApplyMass();
  void RegroupColliders();
  void ReadPlace();   // from the scene into the solver
  void WritePlace();  // and back, after a step
  void BeforeStep(float seconds);
  void AfterStep();
  void Calm();

  BodyType2D m_BodyType = BodyType2D::kDynamic;
  bool m_Simulated = true, m_UseAutoMass = false, m_FreezeRotation = false;
  bool m_Continuous = false;  // doesn't pass through other moving bodies either
  float m_Mass = 1, m_GravityScale = 1, m_Drag = 0, m_AngularDrag = 0.05f;
  Ref<PhysicsMaterial2D> m_Material;

  b2Body* solver_ = nullptr;
  std::vector<Collider2D*> colliders_;
  std::optional<Vector2> center_, moveTo_;
  Vector2 velocity_, velocityBefore_, writtenPosition_;  // velocity_: for when it is enabled
  float angularVelocity_ = 0, writtenTurn_ = 0;
  Vector2 keptVelocity_;  // while a move is under way
  float keptAngularVelocity_ = 0;
  Quaternion tilt_;  // what the object's rotation has beside its turn about z
  uint32_t seenPlace_ = 0;
  int bodiesAbove_ = 0;  // written after those, whose objects carry it along
  bool tilted_ = false, massChanged_ = false, refused_ = false;
};

}  // namespace engine
