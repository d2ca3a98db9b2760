#pragma once
// The body of a blob, whatever it is made of: it is dragged, thrown and pushed, and never leaves its room.
#include <algorithm>
#include <memory>
#include <vector>

#include "modules/Periodo/elements/Elements.h"
#include "toolkit/physics2d/B2D.h"

namespace Periodo {

using engine::Rect;
using engine::Vector2;
using Toolkit::B2D;

// What touches what. The parts of a blob don't touch each other.
enum BodyCategory : int32_t { kWalls = 1, kBlobs = 2, kToys = 4 };

class AB2DBlob {
 public:
  // As the element wants it. `room` is what its walls enclose.
  static std::unique_ptr<AB2DBlob> Make(Toolkit::WorldHandle world, const BlobDescription& description,
                                        Vector2 at, const Rect& room);
  AB2DBlob(const AB2DBlob&) = delete;
  virtual ~AB2DBlob();

  void Step();  // before each step of the world
  void SetRoom(const Rect& room) { room_ = room; }
  // Softer while it is whirled about: 0 to 1.
  void SetMotion(float motion) { motion_ = motion; }

  virtual void StartDrag(Vector2 at);
  void SetMouseTarget(Vector2 target) { mouseTarget_ = target; }
  virtual void StopDrag();
  bool IsDragged() const { return static_cast<bool>(mouseJoint_); }
  virtual void AddForce(Vector2 velocity);  // to that of every part

  virtual float Mass() const { return B2D::GetMass(core_); }
  float Radius() const { return std::min(description_.Width, description_.Height); }
  Vector2 Center() const { return center_; }
  float Angle() const { return angle_; }
  Vector2 Velocity() const { return velocity_; }  // units a second
  float Impact() const { return impact_; }        // how much of it was lost in the last step
  // Around from the top, as if it stood upright.
  virtual std::vector<Vector2> Outline() const = 0;
  virtual bool IsWhole() const { return true; }  // no part is far from where it belongs

 protected:
  AB2DBlob(Toolkit::WorldHandle world, const BlobDescription& description, const Rect& room);
  // Makes core_ and all that hangs on it. Each kind calls it once it is made.
  virtual void Build(Vector2 at) = 0;
  virtual void Destroy();
  virtual void Follow() { center_ = B2D::GetPosition(core_); }  // sets center_ and angle_
  static void SlowDown(Toolkit::BodyHandle body);
  Toolkit::ShapeDef Shape(float density) const;

  Toolkit::WorldHandle world_;
  BlobDescription description_;
  Rect room_;
  Toolkit::BodyHandle core_;
  Vector2 center_;
  float angle_ = 0, motion_ = 0;

 private:
  Toolkit::BodyHandle anchor_;  // what the finger holds it by
  Toolkit::JointHandle mouseJoint_;
  Vector2 mouseTarget_, velocity_;
  float impact_ = 0;
};

// Thick walls around a room. They go with the body.
Toolkit::BodyHandle BuildWalls(Toolkit::WorldHandle world, const Rect& room);

}  // namespace Periodo
