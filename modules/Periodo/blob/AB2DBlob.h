#pragma once
// What a blob is made of in the flat world: a soft ring, a gas, a solid or a block of ice. The controller
// enables the one that fits, builds it, and hands on how it is dragged and pushed.
#include "modules/Periodo/elements/BlobDescription.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Periodo {

using Toolkit::B2D;
using Toolkit::BodyHandle;
using Toolkit::JointHandle;

class AB2DBlob : public engine::Component {
 public:
  void OnStep() override = 0;
  void OnDestroy() override { DestroyBlob(); }

  virtual Vector3 DestroyBlob() = 0;  // gives where it was
  void StartDrag(Vector2 at);
  virtual void StopDrag();
  virtual void PushBlob(Vector2 normal, Vector2 velocity, Vector2 point);
  virtual void ApplyForce(Vector2 force);                     // its velocity from now on
  void AddForce(Vector2 force);                               // added to the velocity of its middle
  virtual void Hop(Vector2 velocity) { AddForce(velocity); }  // all of it
  virtual Vector2 GetForce() const { return B2D::GetLinearVelocity(Core()); }
  virtual float GetMass() const { return B2D::GetMass(Core()); }
  virtual bool IsWhole() const { return true; }  // no part is far from where it belongs

  Vector2 Velocity;           // of one step, against the motion
  Vector2 LastFrameVelocity;  // of the step before
  float Friction = 0.1f, Restitution = 0, MaxDensity = 0.2f, BlobStrength = 1.5f, BlobDamping = 1;
  bool BuildMode = false;  // can't be dragged yet
  Vector2 Center;
  float Angle = 0;  // radians
  Vector2 MouseTarget;

 protected:
  static Toolkit::WorldHandle World();
  virtual BodyHandle Core() const = 0;
  virtual void OnDragged(Vector2 /*at*/) {}
  virtual Toolkit::MouseJointDef MouseJoint() const = 0;
  void FollowFinger();
  void Measure(Vector2 at);  // once a step
  // What keeps toys away while the blob is held against them.
  void AddShield(BodyHandle body, float radius, int32_t categories, int32_t mask) const;
  static Vector3 Remove(BodyHandle& core);

  JointHandle mouseJoint_;

 private:
  Vector2 lastPos_;
};

// In one piece: solids and ice.
class RigidBlob : public AB2DBlob {
 public:
  void OnStep() override;
  Vector3 DestroyBlob() override;
  float Width = 0;  // of its shape, unscaled

 protected:
  BodyHandle Core() const override { return centerBody_; }
  Toolkit::MouseJointDef MouseJoint() const override;
  // A fixture for each triangle of the mesh.
  void Build(const engine::Mesh& mesh, float scale, const Toolkit::BodyDef& def, Toolkit::ShapeDef shape);
  int Edges = 0;
  BodyHandle centerBody_, tempBody_;
  Toolkit::FixtureRun fixtuers_;
};

}  // namespace Periodo
