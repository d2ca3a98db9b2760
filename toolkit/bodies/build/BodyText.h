#pragma once
// A figure as it is written, line by line.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/Skeleton.h"

namespace Toolkit::BodyBuild {

struct BodyText {
  // Understood when the figure is made.
  struct Line {
    std::string text;
    void Fields(engine::FieldVisitor& f) { f("text", text); }
    void ReadText(std::string_view written) { text = written; }
  };
  std::vector<Line> bones, sockets, parts, shapes, colors;
  float cell = 0.03f;    // what is finer isn't found
  float error = 0.003f;  // how far an edge may cut the curve
  float longest = 0.1f;  // edge

  // Both throw std::runtime_error with the line that is wrong.
  Skeleton ReadSkeleton() const;
  struct Built {
    engine::MeshLists mesh;
    engine::Vector3 mouth;  // the face's front there
  };
  Built Build() const;
};

}  // namespace Toolkit::BodyBuild
