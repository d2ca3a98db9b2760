#pragma once
// A surface that is known by how far any place is from it.
#include "engine/core/Math.h"

namespace Toolkit {

class RoundSurface {
 public:
  virtual ~RoundSurface() = default;
  virtual float Distance(const engine::Vector3& p) const = 0;  // below zero inside
  virtual engine::Bounds Box() const = 0;
  virtual float Bulge() const { return 0; }  // how far it may reach beyond the box

  engine::Vector3 Slope(const engine::Vector3& p, float step = 0.008f) const;  // outwards
  engine::Vector3 Normal(const engine::Vector3& p) const { return Slope(p, 0.012f).Normalized(); }
  // The nearest place of it, for places not far from it.
  engine::Vector3 Onto(engine::Vector3 p, int rounds, float longestStep = 0.05f) const;
};

// A finished place of it.
struct SurfaceSpot {
  engine::Vector3 place, normal;
};

}  // namespace Toolkit
