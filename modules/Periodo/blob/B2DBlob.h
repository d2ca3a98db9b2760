#pragma once
// The soft body of a blob: a ring of small circles around a core. Springs draw each to its place beside the core
// and keep it near its neighbours.
#include <vector>

#include "modules/Periodo/elements/Elements.h"
#include "toolkit/physics2d/B2D.h"

namespace Periodo {

using engine::Rect;
using engine::Vector2;
using Toolkit::B2D;

class B2DBlob {
 public:
  // A body lives in `room`, whose walls are the world's.
  B2DBlob(Toolkit::WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room);
  ~B2DBlob() { DestroyBlob(); }
  B2DBlob(const B2DBlob&) = delete;

  void Step();  // before each step of the world
  void SetRoom(const Rect& room) { room_ = room; }
  // Softer while it is whirled about: 0 to 1.
  void SetMotion(float motion) { motion_ = motion; }

  void StartDrag(Vector2 at);
  void SetMouseTarget(Vector2 target) { mouseTarget_ = target; }
  void StopDrag();
  bool IsDragged() const { return static_cast<bool>(mouseJoint_); }
  void AddForce(Vector2 velocity);  // to that of every part

  Vector2 Center() const { return center_; }
  Vector2 Velocity() const { return velocity_; }  // units a second
  float Impact() const { return impact_; }        // how much of it was lost in the last step
  std::vector<Vector2> Outline() const;           // the outer ends of the ring, around from the top
  bool IsWhole() const;                           // no part is far from where it belongs

 private:
  struct B2BlobBone {
    Toolkit::BodyHandle Body;
    Toolkit::JointHandle centerJoint;
    float Radius = 0;
    Vector2 home;  // from the middle
  };
  void BuildBlob(Vector2 at);
  void DestroyBlob();
  B2BlobBone CreateCircleBody(Vector2 at, float radius, float density) const;
  void Hang(B2BlobBone& bone) const;
  void Tie(const B2BlobBone& bone, const B2BlobBone& next) const;

  Toolkit::WorldHandle world_;
  BlobDescription description_;
  Rect room_;
  B2BlobBone core_;
  std::vector<B2BlobBone> bones_;
  Toolkit::JointHandle mouseJoint_;
  Vector2 mouseTarget_, center_, velocity_;
  float impact_ = 0, motion_ = 0;
};

// Thick walls around a room. They go with the body.
Toolkit::BodyHandle BuildWalls(Toolkit::WorldHandle world, const Rect& room);

}  // namespace Periodo
