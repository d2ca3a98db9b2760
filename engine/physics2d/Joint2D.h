#pragma once
// Holds the body of its object to another one, or to the world where no body is connected. Anchors are points
// of the two objects (of the world, without a connected body).
#include <limits>

#include "engine/physics2d/Rigidbody2D.h"

class b2Joint;

namespace engine {

class Joint2D : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { Rebuild(); }

  Rigidbody2D* Body() const;
  const Ref<Rigidbody2D>& ConnectedBody() const { return m_ConnectedBody; }
  void SetConnectedBody(Ref<Rigidbody2D> body);  // once that is destroyed, the joint holds nothing
  bool EnableCollision() const { return m_EnableCollision; }  // between the two bodies
  void SetEnableCollision(bool enable) {
    m_EnableCollision = enable;
    Rebuild();
  }
  void SetBreakForce(float force) { m_BreakForce = force; }  // more than that destroys the joint

  Vector2 ReactionForce() const;  // in the last step, on the connected body
  bool Holds() const;             // both ends are there

 protected:
  void Rebuild();      // anchors or ends have changed
  void Retune();       // only what the solver's joint takes while it lives
  void Ready() const;  // makes the joint now, so that automatic values can be read

  // The solver's joint between both bodies, or none when it can't be made.
  virtual b2Joint* Make(b2Body& own, b2Body& other) = 0;
  virtual void Tune(b2Joint& joint) = 0;
  virtual void Read(b2Joint&) {}  // after each step

  // The angle between both that counts as none: as they were when they were joined, wherever the anchors went
  // since.
  float RestAngle() const { return restAngle_; }

  float m_BreakForce = std::numeric_limits<float>::infinity(),
        m_BreakTorque = std::numeric_limits<float>::infinity();

 private:
  friend class PhysicsWorld2D;
  void Update();
  void Drop();
  void AfterStep(float seconds);

  Ref<Rigidbody2D> m_ConnectedBody;
  bool m_EnableCollision = false;

  b2Joint* solver_ = nullptr;
  b2Body *own_ = nullptr, *other_ = nullptr;  // that it was made for; compared, not used
  bool connected_ = false, rebuild_ = true, retune_ = false;
  Vector2 force_;
  float torque_ = 0, restAngle_ = 0;
  int wildSteps_ = 0;  // in a row, with forces that are no numbers
};

class AnchoredJoint2D : public Joint2D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector2 Anchor() const { return m_Anchor; }
  void SetAnchor(Vector2 anchor) {
    m_Anchor = anchor;
    Rebuild();
  }
  Vector2 ConnectedAnchor() const;
  void SetConnectedAnchor(Vector2 anchor) {
    m_ConnectedAnchor = anchor;
    Rebuild();
  }
  // The connected anchor is where the own one lies when the joint is made.
  void SetAutoConfigureConnectedAnchor(bool automatic) {
    m_AutoConfigureConnectedAnchor = automatic;
    Rebuild();
  }

 protected:
  explicit AnchoredJoint2D(bool automatic) : m_AutoConfigureConnectedAnchor(automatic) {}
  b2Joint* Make(b2Body& own, b2Body& other) final;
  virtual b2Joint* Make(b2Body& own, b2Body& other, Vector2 anchor, Vector2 otherAnchor) = 0;  // in the world

 private:
  Vector2 m_Anchor, m_ConnectedAnchor;
  bool m_AutoConfigureConnectedAnchor;
};

}  // namespace engine
