#pragma once
// A flat band along points that faces the viewer.
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Camera;
class FieldVisitor;
class Mesh;

// A value at a place between the band's start (0) and end (1); straight in between, and even outside of the
// keys.
template <class T>
struct RibbonKey {
  float at = 0;
  T value{};
  void Fields(FieldVisitor& f);
};

// How lines and trails look.
struct RibbonStyle {
  float width = 1;                       // times the keys below
  std::vector<RibbonKey<float>> widths;  // none: 1 all along
  std::vector<RibbonKey<Color>> colors;  // none: white
  int cornerVertices = 0;                // above 0, corners are round
  int capVertices = 0;                   // above 0, the ends are round
  float tile = 0;                        // length of a picture; 0: one picture from the start to the end
  void Fields(FieldVisitor& f);

  void SetColors(const Color& start, const Color& end) { colors = {{0, start}, {1, end}}; }
  float WidthAt(float share) const;
  Color ColorAt(float share) const;
};

struct RibbonPoint {
  Vector3 position;
  float share;  // 0 at the start of the band, 1 at its end
};

// Writes the band into the mesh, in the space of the points. `eye` is the camera's place in that space, or,
// for a camera without perspective, the way that it looks.
void BuildRibbon(Mesh& mesh, const std::vector<RibbonPoint>& points, const RibbonStyle& style,
                 const Vector3& eye, bool perspective);

}  // namespace engine
