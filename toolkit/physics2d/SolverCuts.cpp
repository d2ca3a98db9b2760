// The cuts of B2D.h.
#include <optional>

#include "engine/physics2d/Outline.h"
#include "engine/render/Mesh.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

namespace {

struct Corner {
  Vector3 position, normal{0, 0, -1};
  Vector2 uv;
  Color color;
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
  return {Lerp(a.position, b.position, t), Lerp(a.normal, b.normal, t).Normalized(), Lerp(a.uv, b.uv, t),
          Lerp(a.color, b.color, t), 0};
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
    Outline triangle{part[0].position.XY(), part[i - 1].position.XY(), part[i].position.XY()};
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

// --- Meshes

void AddPolygon(const Polygon& polygon, Mesh& mesh) {
  auto first = static_cast<uint32_t>(mesh.positions.size());
  for (const Corner& corner : polygon) {
    mesh.positions.push_back(corner.position);
    mesh.normals.push_back(corner.normal);
    mesh.uv.push_back(corner.uv);
    mesh.colors.push_back(corner.color);
  }
  for (uint32_t i = 2; i < polygon.size(); ++i)
    mesh.triangles[0].insert(mesh.triangles[0].end(), {first, first + i - 1, first + i});
}

using Line = std::pair<Corner, Corner>;

// Joins the lines in which a cut meets the triangles, end to end. Ends that are as good as one are one: where
// the skin of a thing has a seam, they differ a little. A mesh without a back gives open chains.
std::vector<Polygon> Chains(std::vector<Line> lines, float seam) {
  auto take = [&](const Corner& at, Corner Line::*end) -> std::optional<Line> {
    auto distance = [&](const Line& line) { return Distance((line.*end).position, at.position); };
    auto nearest = std::min_element(lines.begin(), lines.end(),
                                    [&](const Line& a, const Line& b) { return distance(a) < distance(b); });
    if (nearest == lines.end() || distance(*nearest) > seam) return {};
    std::swap(*nearest, lines.back());
    Line taken = lines.back();
    lines.pop_back();
    return taken;
  };
  std::vector<Polygon> chains;
  while (!lines.empty()) {
    Polygon chain{lines.back().first, lines.back().second};
    lines.pop_back();
    while (auto next = take(chain.back(), &Line::first)) chain.push_back(next->second);
    while (auto before = take(chain[0], &Line::second)) chain.insert(chain.begin(), before->first);
    if (Distance(chain[0].position, chain.back().position) <= seam) chain.pop_back();
    if (chain.size() > 2) chains.push_back(std::move(chain));
  }
  return chains;
}

// What the inside of a thing looks like.
struct Inside {
  bool horizontal;
  Vector3 low, size;  // of the whole thing
  Vector2 offset, tilling;
  Vector2 UvAt(const Vector3& p) const {
    auto share = [](float value, float low, float size) { return size > 0 ? (value - low) / size : 0; };
    float across = horizontal ? share(p.x, low.x, size.x) : share(p.y, low.y, size.y);
    return offset + tilling * Vector2(across, share(p.z, low.z, size.z));
  }
};

// Closes both pieces over a chain of lines.
void AddInside(const Polygon& chain, const Cut& cut, const Inside& inside, Mesh& a, Mesh& b) {
  Outline outline;  // along the cut and into the depth
  for (const Corner& c : chain) outline.push_back({Dot(cut.way, c.position.XY() - cut.start), c.position.z});
  if (SignedArea(outline) < 0) std::reverse(outline.begin(), outline.end());
  Vector3 right = cut.Right();
  for (const Outline& triangle : Triangles(std::move(outline))) {
    Polygon face;
    for (Vector2 p : triangle) {
      Vector3 position(cut.start + cut.way * p.x, p.y);
      face.push_back({position, right, inside.UvAt(position), chain[0].color});
    }
    AddPolygon(face, b);
    std::swap(face[1], face[2]);
    for (Corner& corner : face) corner.normal = -right;
    AddPolygon(face, a);
  }
}

}  // namespace

B2DBodySlicerOutput B2D::SliceBody(Vector2 start, Vector2 end, const std::vector<Vector2>& triangles) {
  Cut cut(start, end);
  if (!AreNumbers("SliceBody", {start.x, start.y, end.x, end.y}) || cut.way.SqrLength() == 0) return {};
  B2DBodySlicerOutput output;
  bool met = false;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Corner corners[3];
    for (int k = 0; k < 3; ++k) corners[k] = {triangles[i + k], {}, {}, {}, cut.SideOf(triangles[i + k])};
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
  Cut cut(start, end);
  if (!AreNumbers("SliceMesh", {start.x, start.y, end.x, end.y}) || cut.way.SqrLength() == 0) return {};
  auto cornerOf = [&](uint32_t i) {
    Corner corner{mesh.positions[i]};
    if (!mesh.normals.empty()) corner.normal = mesh.normals[i];
    if (!mesh.uv.empty()) corner.uv = mesh.uv[i];
    corner.color = mesh.colors.empty() ? Color::White() : Color(mesh.colors[i]);
    corner.side = cut.SideOf(corner.position.XY());
    return corner;
  };
  MeshSlicerOutput output{MakeAsset<Mesh>(), MakeAsset<Mesh>()};
  std::vector<Line> lines;
  for (const std::vector<uint32_t>& list : mesh.triangles)
    for (size_t i = 0; i + 2 < list.size(); i += 3) {
      Corner corners[] = {cornerOf(list[i]), cornerOf(list[i + 1]), cornerOf(list[i + 2])};
      Polygon part = PartOf(corners, 1);
      AddPolygon(part, *output.meshA);
      AddPolygon(PartOf(corners, -1), *output.meshB);
      for (size_t k = 0; k < part.size(); ++k)
        if (const Corner& next = part[(k + 1) % part.size()]; part[k].side == 0 && next.side == 0)
          lines.emplace_back(part[k], next);
    }

  Inside inside{horizontal, uncut.Min(), uncut.Size(), offset, tilling};
  for (const Polygon& chain : Chains(std::move(lines), 1e-4f * inside.size.Length()))
    AddInside(chain, cut, inside, *output.meshA, *output.meshB);
  for (const Ref<Mesh>& half : {output.meshA, output.meshB}) half->RecalculateBounds();
  return output;
}

}  // namespace Toolkit
