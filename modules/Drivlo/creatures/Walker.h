#pragma once
// Somebody unseen who finds the way: along the ground, past what stands firm, and no nearer to where it is
// going than it must.
#include "engine/core/Math.h"

namespace Drivlo {

struct Walker {
  float radius = 2, speed = 35, angularSpeed = 120, stoppingDistance = 3;
  engine::Vector3 position, destination;
  float yaw = 0;

  void Warp(const engine::Vector3& place) { position = {place.x, 0, place.z}; }
  void Walk(float seconds);

 private:
  engine::Vector3 WayAround(const engine::Vector3& way) const;
};

}  // namespace Drivlo
