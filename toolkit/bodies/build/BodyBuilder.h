#pragma once
// Makes the mesh of a written figure: skin, colours, weights and blend shapes.
#include <string>
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/Figure.h"

namespace Toolkit::BodyBuild {

struct BodySettings {
  float cell = 0.03f;    // what is finer isn't found
  float error = 0.003f;  // how far an edge may cut the curve
  float longest = 0.1f;  // edge
};

struct ShapeText {
  std::string name, changes;
};

// Throws std::invalid_argument when a shape changes what isn't there.
engine::MeshLists BuildBody(const Figure& figure, const std::vector<ShapeText>& shapes,
                            const BodySettings& settings);

}  // namespace Toolkit::BodyBuild
