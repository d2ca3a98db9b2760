#pragma once
// More about the shapes of flat bodies than B2D tells: their outlines, rays, and a move to another body.
#include <functional>

#include "toolkit/physics2d/B2D.h"

namespace Toolkit {

class B2DFixtures {
 public:
  // The rows place the outlines in the other body's frame, as those of B2D::AddTriangleFixtures do. The run is a
  // new one; there is none when one of its shapes can't be placed so.
  static FixtureRun MoveBodyFromTo(const FixtureRun& run, const engine::Vector3& row1,
                                   const engine::Vector3& row2, BodyHandle toBody);

  // In the world.
  static bool TestPoint(FixtureHandle fixture, Vector2 point);
  struct Hit {
    FixtureHandle fixture;
    Vector2 point, normal;
    float fraction = 0;  // of the way
  };
  // A ray that begins inside of a shape doesn't meet it.
  static bool RayCastShape(FixtureHandle fixture, Vector2 from, Vector2 to, float maxFraction, Hit& hit);
  // Calls for what the way meets, in any order. The answer is how much of the way still counts: 0 ends it,
  // hit.fraction leaves only what is nearer, 1 all; -1 is as if the fixture weren't there.
  static void RayCast(WorldHandle world, Vector2 from, Vector2 to,
                      const std::function<float(const Hit&)>& answer);

  // Corners in the body's frame. A circle has 16 of them.
  static std::vector<Vector2> GetFixtureVertices(FixtureHandle fixture);
  static std::vector<Vector2> GetFixturesVertices(BodyHandle body);
  static std::vector<Vector2> GetFixturesVerticesFromFixtureList(const FixtureRun& run);
};

}  // namespace Toolkit
