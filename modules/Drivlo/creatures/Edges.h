#pragma once
// The part of the world in which creatures that roam stay.
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace Drivlo {

class Edges {
 public:
  // Inside the world's two markers, by so much.
  void Find(float edgeOffset);
  // True beyond an edge. Then the angle is how far it has to turn to head back in: below 0 to its left.
  bool AvoidEdges(const engine::SceneObject& creature, float& angle) const;

 private:
  engine::Vector2 MaxTopLeft{-1e6f, 1e6f}, MaxBottomRight{1e6f, -1e6f};  // x and z
};

}  // namespace Drivlo
