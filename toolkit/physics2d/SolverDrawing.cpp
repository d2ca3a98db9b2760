// What B2D.h has for developers.
#include "engine/render/Mesh.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

namespace {

// Turns the solver's drawing calls into line segments of a mesh. Polygons and circles come down to
// DrawSegment, so solid shapes show as outlines.
struct Pen : b2Draw {
  // Asks for shapes and joints alone; bounds, pairs and centres of mass stay off.
  explicit Pen(Mesh& lines) : lines(lines) { SetFlags(e_shapeBit | e_jointBit); }
  void DrawSegment(const b2Vec2& a, const b2Vec2& b, const b2Color& color) override {
    for (const b2Vec2& end : {a, b}) {
      // The index is the count before the point is pushed: with 10 points in the mesh, a segment
      // adds 10 and 11. Segments don't share points.
      lines.triangles[0].push_back(static_cast<uint32_t>(lines.positions.size()));
      lines.positions.push_back({end.x, end.y});
      lines.colors.push_back(Color(color.r, color.g, color.b));
    }
  }
  void DrawPolygon(const b2Vec2* corners, int32 count, const b2Color& color) override {
    // The modulo closes the outline: three corners give 0-1, 1-2 and 2-0.
    for (int i = 0; i < count; ++i) DrawSegment(corners[i], corners[(i + 1) % count], color);
  }
  void DrawSolidPolygon(const b2Vec2* corners, int32 count, const b2Color& color) override {
    DrawPolygon(corners, count, color);
  }
  void DrawCircle(const b2Vec2& center, float radius, const b2Color& color) override {
    b2Vec2 corners[24];
    for (int i = 0; i < 24; ++i)
      corners[i] = center + radius * b2Vec2(std::cos(i * kPi / 12), std::sin(i * kPi / 12));
    DrawPolygon(corners, 24, color);
  }
  void DrawSolidCircle(const b2Vec2& center, float radius, const b2Vec2& axis,
                       const b2Color& color) override {
    DrawCircle(center, radius, color);
    // A spoke along the given axis, so that one can see the circle turn.
    DrawSegment(center, center + radius * axis, color);
  }
  void DrawTransform(const b2Transform&) override {}
  void DrawPoint(const b2Vec2&, float, const b2Color&) override {}
  Mesh& lines;
};

}  // namespace

void B2D::DrawDebugData(WorldHandle world, Mesh& lines) {
  SolverWorld* found = Find(world);
  if (!found) return;
  Pen pen(lines);
  found->solver.SetDebugDraw(&pen);
  found->solver.DebugDraw();
  // The pen lives on the stack, so the solver must forget it before this returns.
  found->solver.SetDebugDraw(nullptr);
}

// Reads one figure of a world through a pointer to the solver's getter; a world that isn't found
// answers zero.
template <class T>
static T Ask(WorldHandle world, T (b2World::*figure)() const) {
  SolverWorld* found = Find(world);
  return found ? (found->solver.*figure)() : T();
}

int B2D::GetBodyCount(WorldHandle world) { return Ask(world, &b2World::GetBodyCount); }
int B2D::GetJointCount(WorldHandle world) { return Ask(world, &b2World::GetJointCount); }
int B2D::GetProxyCount(WorldHandle world) { return Ask(world, &b2World::GetProxyCount); }
int B2D::GetTreeHeight(WorldHandle world) { return Ask(world, &b2World::GetTreeHeight); }
int B2D::GetTreeBalance(WorldHandle world) { return Ask(world, &b2World::GetTreeBalance); }
float B2D::GetTreeQuality(WorldHandle world) { return Ask(world, &b2World::GetTreeQuality); }

}  // namespace Toolkit
