#pragma once
// The body of a solid element, cut like a gem: its outline, and a bevel around a flat front. In content:
//
//   class: Periodo.ShapeMesh
//   corners: [[-1, 1], [1, 1], [1, -1], [-1, -1]]
//   round: 0.3      # corners are cut round by so much
//   bevel: 0.25     # how far the facets reach from the edge to the middle, as a share
#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"

namespace Periodo {

class ShapeMesh final : public engine::Mesh {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;

 private:
  std::vector<engine::Vector2> Outline() const;
  // Its corners belong to it alone: each triangle is a shape of the body, too.
  void Triangle(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c, const engine::Vector3 (&normals)[3]);
  std::vector<engine::Vector2> corners;
  float round = 0, bevel = 0.2f;
};

}  // namespace Periodo
