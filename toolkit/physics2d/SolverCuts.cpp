// The cuts of B2D.h.
#include "engine/physics2d/Outline.h"
#include "toolkit/food/MeshCutter.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

namespace {

struct Corner {
  Vector2 position;
  float side = 0;  // how far right of the cut; 0: on it
};
using Polygon = std::vector<Corner>;

struct Cut {
  Vector2 start, way;
  Cut(Vector2 from, Vector2 to) : start(from), way((to - from).Normalized()) {}
  Vector2 Right() const { return {way.y, -way.x}; }
  float SideOf(Vector2 p) const { return Dot(Right(), p - start); }
};

// Where the way between two corners crosses the cut. Begins on the left whichever is asked for first, so that
// neighbours get the very same point.
Corner Between(const Corner& a, const Corner& b) {
  if (a.side > 0) return Between(b, a);
  float t = a.side / (a.side - b.side);
  return {Lerp(a.position, b.position, t), 0};
}

// The part of a triangle on the right (1) or on the left (-1); none when it only touches the cut.
Polygon PartOf(const Corner (&triangle)[3], float side) {
  Polygon part;
  bool any = false;
  for (int i = 0; i < 3; ++i) {
    const Corner &a = triangle[i], &b = triangle[(i + 1) % 3];
    any |= a.side * side > 0;
    if (a.side * side >= 0) part.push_back(a);
    if (a.side * b.side < 0) part.push_back(Between(a, b));
  }
  return any ? part : Polygon();
}

// --- Outlines

float AddTriangles(const Polygon& part, std::vector<Vector2>& triangles) {
  float area = 0;
  for (size_t i = 2; i < part.size(); ++i) {
    Outline triangle{part[0].position, part[i - 1].position, part[i].position};
    float size = std::abs(SignedArea(triangle));
    if (size < 1e-8f) continue;
    area += size;
    triangles.insert(triangles.end(), triangle.begin(), triangle.end());
  }
  return area;
}

// A piece that is only slivers would have no shape: it would fall through the table.
bool HoldsShape(const std::vector<Vector2>& triangles) {
  for (size_t i = 0; i < triangles.size(); i += 3)
    if (!ConvexPieces({triangles[i], triangles[i + 1], triangles[i + 2]}).empty()) return true;
  return false;
}

// Does any of the way lie in the triangle?
bool Meets(Vector2 start, Vector2 end, Outline triangle) {
  if (SignedArea(triangle) < 0) std::swap(triangle[0], triangle[1]);
  float from = 0, to = 1;
  for (int i = 0; i < 3; ++i) {
    Vector2 side = triangle[(i + 1) % 3] - triangle[i], inwards(-side.y, side.x);
    float a = Dot(inwards, start - triangle[i]), b = Dot(inwards, end - triangle[i]);
    if (a < 0 && b < 0) return false;
    if (a < 0) from = std::max(from, a / (a - b));
    if (b < 0) to = std::min(to, a / (a - b));
  }
  return from <= to;
}

}  // namespace

B2DBodySlicerOutput B2D::SliceBody(Vector2 start, Vector2 end, const std::vector<Vector2>& triangles) {
  Cut cut(start, end);
  if (!AreNumbers("SliceBody", {start.x, start.y, end.x, end.y}) || cut.way.SqrLength() == 0) return {};
  B2DBodySlicerOutput output;
  bool met = false;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Corner corners[3];
    for (int k = 0; k < 3; ++k) corners[k] = {triangles[i + k], cut.SideOf(triangles[i + k])};
    met = met || Meets(start, end, {triangles[i], triangles[i + 1], triangles[i + 2]});
    output.areaA += AddTriangles(PartOf(corners, 1), output.verticesA);
    output.areaB += AddTriangles(PartOf(corners, -1), output.verticesB);
  }
  if (!met || !HoldsShape(output.verticesA) || !HoldsShape(output.verticesB)) return {};
  output.result = 2;
  return output;
}

MeshSlicerOutput B2D::SliceMesh(const Mesh& mesh, Vector2 start, Vector2 end, bool horizontal,
                                const Bounds& uncut, Vector2 offset, Vector2 tilling) {
  static MeshCutter cutter;  // keeps its buffers
  Cut cut(start, end);
  if (!AreNumbers("SliceMesh", {start.x, start.y, end.x, end.y}) || cut.way.SqrLength() == 0) return {};
  CutLook look;
  look.whole = uncut;
  look.horizontal = horizontal;
  look.offset = offset;
  look.size = tilling;
  MeshSlicerOutput output{MakeAsset<Mesh>(), MakeAsset<Mesh>()};
  if (!cutter.Cut(mesh, cut.Right(), Dot(cut.Right(), start), look, *output.meshA, *output.meshB)) {
    // All of it lies on one side.
    bool isRight = cut.SideOf(mesh.BoundsOfPositions().center.XY()) > 0;
    static_cast<MeshLists&>(isRight ? *output.meshA : *output.meshB) = mesh;
  }
  for (const Ref<Mesh>& half : {output.meshA, output.meshB}) half->RecalculateBounds();
  return output;
}

}  // namespace Toolkit
