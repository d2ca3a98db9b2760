#pragma once
// Ropes and hoses of links. Each link is an object with two children: the first is its middle, which
// stretches to the next link along its y axis, the second covers the joint.
//
//   chain_.AddBodies(*hanging, end);            // links that hang as bodies on springs, down to `end`
//   chain_.AddAlong(*spline, *lying, 0.1f);     // copies of the link below `lying`, along a spline
//   chain_.Update();                            // every frame
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "toolkit/effects/MaterialCache.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Toolkit {

struct ChainUnit {
  using Place = engine::Ref<engine::SceneObject>;
  engine::Ref<engine::Rigidbody2D> rigidbody;  // of those that hang
  Place middle, end, transform;
  float rescaleFactor = 1;  // its middle's length for each unit of distance
  Place child;              // the next link; the last has none

  void SetChild(const Place& next);
  void Update() const;
};

class LinkChain {
 public:
  using SceneObject = engine::SceneObject;
  using Vector3 = engine::Vector3;
  void AddBodies(SceneObject& pivot, const ChainUnit::Place& last);
  void AddAlong(RudizazevaSpline& path, SceneObject& pivot, float segmentLength);
  void Update() const;
  Vector3 PositionAt(float share) const;  // 0: where it begins, 1: its end
  const std::vector<ChainUnit>& Units() const { return units_; }

 private:
  std::vector<ChainUnit> units_;
};

// A lump that runs through a hose. Its material's shader reads _DeformPosition.
class HoseBulge {
 public:
  void Use(engine::SceneObject& hose);     // all that is drawn below it
  void Animate(const engine::Curve& way);  // its place on the chain over time; not while one runs
  void Tick(const LinkChain& chain, float seconds);
  void Scale(float factor);  // of _DeformStrength

 private:
  MaterialCache materials_;
  const engine::Curve* way_ = nullptr;
  float time_ = -1;
};

}  // namespace Toolkit
