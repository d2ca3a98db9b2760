#pragma once
// A grid that hugs a part of the doll. Its picture keeps its proportions however the skin bends: places in it
// are ways along the skin, measured from the middle.
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Mesh;
class SceneObject;
}  // namespace engine

namespace Facelet {

class BodyPart;

class SurfaceGrid {
 public:
  // About as many cells in all, as square as the size allows.
  SurfaceGrid(float cells, engine::Vector2 size);
  // Around the object, which lies on the part and looks into it.
  void Project(const BodyPart& part, const engine::SceneObject& object);
  void CopyTo(engine::Mesh& mesh, bool flipX) const;

 private:
  struct Point {
    engine::Vector3 position;  // in the object's space
    engine::Vector2 uv;
    bool valid = false;
  };
  Point& At(int column, int row) { return points_[static_cast<size_t>(row * (quadsWide + 1) + column)]; }
  void FillHoles();
  void MeasureWays();
  int quadsWide, quadsHigh_;  // even: there is a middle
  engine::Vector2 size_;
  std::vector<Point> points_;
};

}  // namespace Facelet
