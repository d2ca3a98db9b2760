#pragma once
// Holds the body of its object to another one, or to the world where no body is connected. Anchors are points
// of the two objects (of the world, without a connected body).
#include <limits>
#include <memory>

#include "engine/physics3d/Rigidbody3D.h"

class btTypedConstraint;

namespace engine {

class Joint3D : public Component {
 public:
  Joint3D();
  ~Joint3D() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { Rebuild(); }

  Rigidbody3D* Body() const;
  const Ref<Rigidbody3D>& ConnectedBody() const { return m_ConnectedBody; }
  void SetConnectedBody(Ref<Rigidbody3D> body);  // once that is destroyed, the joint holds nothing
  Vector3 Anchor() const { return m_Anchor; }
  void SetAnchor(const Vector3& anchor) {
    m_Anchor = anchor;
    Rebuild();
  }
  Vector3 ConnectedAnchor() const;
  void SetConnectedAnchor(const Vector3& anchor) {
    m_ConnectedAnchor = anchor;
    Rebuild();
  }
  // The connected anchor is where the own one lies when the joint is made.
  void SetAutoConfigureConnectedAnchor(bool automatic) {
    m_AutoConfigureConnectedAnchor = automatic;
    Rebuild();
  }
  bool EnableCollision() const { return m_EnableCollision; }  // between the two bodies
  void SetEnableCollision(bool enable) {
    m_EnableCollision = enable;
    Rebuild();
  }
  void SetBreakForce(float force) {  // more than that destroys the joint
    m_BreakForce = force;
    Retune();
  }
  bool Holds() const;  // both ends are there

 protected:
  // Where the joint lies on a body, from its object's place.
  struct Frame {
    Vector3 position;
    Quaternion rotation;
  };

  void Rebuild();  // anchors or ends have changed
  void Retune();   // only what the solver's joint takes while it lives

  virtual Quaternion Orientation() const { return {}; }  // of the joint, in the world, when it is made
  // The solver's constraint, if it has one for this kind.
  virtual std::unique_ptr<btTypedConstraint> Make(btRigidBody& own, btRigidBody& other, const Frame& ownFrame,
                                                  const Frame& otherFrame) = 0;
  virtual void Tune(btTypedConstraint&) {}
  virtual void BeforeStep(btRigidBody& /*own*/, btRigidBody& /*other*/, float /*seconds*/) {}

  btTypedConstraint* Solver() const { return solver_.get(); }
  Vector3 WorldAnchor() const;
  Vector3 WorldConnectedAnchor() const;

 private:
  friend class PhysicsWorld3D;
  void Update();
  void Drop();
  void Wake();
  void Configure(Rigidbody3D& own, Rigidbody3D* other);
  bool Uses(const Rigidbody3D& body) const { return own_ == &body || other_ == &body; }
  void Step(float seconds);
  void AfterStep();

  Ref<Rigidbody3D> m_ConnectedBody;
  Vector3 m_Anchor, m_ConnectedAnchor;
  bool m_AutoConfigureConnectedAnchor = true, m_EnableCollision = false;
  float m_BreakForce = std::numeric_limits<float>::infinity();

  std::unique_ptr<btTypedConstraint> solver_;
  Rigidbody3D *own_ = nullptr, *other_ = nullptr;  // that it was made for; none while it holds nothing
  Frame ownFrame_, otherFrame_;
  bool connected_ = false, rebuild_ = true, remake_ = true, retune_ = true;
};

}  // namespace engine
