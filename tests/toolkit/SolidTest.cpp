/*
 * Builds meshes from one-line descriptions of solids and checks them by geometry instead of stored
 * results. SolidPart reads the text and throws when it can't, and SolidBuilder turns the part into
 * positions, normals and triangles. The checks then work on these lists alone.
 */
#include <gtest/gtest.h>

#include "toolkit/solids/Solid.h"

using namespace engine;
using namespace Toolkit;

static SolidPart Part(const std::string& text) {
  SolidPart part;
  part.ReadText(text);
  return part;
}

// Seen from outside, every side is a front, also of what is mirrored; otherwise it would be invisible.
TEST(Solid, IsClosedAndFacesOutward) {
  for (const char* text :
       {"box FF0000 size 2,1,3 round 0.2", "box FF0000 size 1,1,1 round 0 turn 20,30,40",
        "ball 00FF00 size 1,2,1", "tube 0000FF from 0,0,0 to 1,1,0 wide 0.3,0.1",
        "ring FFFFFF size 2,0.4,2 mirror", "turned FFFFFF line 0,0 0.5,0 0.3,1 0,1 at 1,0,0 mirror",
        "box FF0000 size 1,2,0.5 round 0 mirror repeat 3 by 0,3,0",
        "ball FF0000 at 0,1,0 size 0.4 around x 5"}) {
    Mesh mesh;
    SolidBuilder builder(mesh);
    builder.Add(Part(text));
    builder.Finish();
    double volume = 0;
    int wrong = 0;
    const std::vector<uint32_t>& triangles = mesh.triangles[0];
    for (size_t i = 0; i < triangles.size(); i += 3) {
      const Vector3 &a = mesh.positions[triangles[i]], &b = mesh.positions[triangles[i + 1]],
                    &c = mesh.positions[triangles[i + 2]];
      Vector3 side = Cross(b - a, c - a);
      // Triangles that shrink to a line or a point have no direction to compare.
      if (side.Length() < 1e-5f) continue;
      // The order of the corners has to agree with the stored normal. Mirroring turns that order
      // round, so the builder has to turn it back.
      wrong += Dot(side, mesh.normals[triangles[i]]) < 0;
      // Each triangle spans a tetrahedron with the origin, and the signed volumes add up to that
      // of the solid. Facing inward would make the sum negative.
      volume += Dot(a, Cross(b, c)) / 6;
    }
    EXPECT_EQ(wrong, 0) << text;
    EXPECT_GT(volume, 0.02) << text;
  }
}

// A stretched ball is lit like what it looks like: its normals stand on its surface.
TEST(Solid, KeepsNormalsOnStretchedBalls) {
  Mesh mesh;
  SolidBuilder(mesh).Add(Part("ball FF0000 size 8,2,2"));
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    const Vector3& p = mesh.positions[i];
    // The half axes are 4, 1 and 1, so the normal follows the gradient of x²/16 + y² + z². Normals
    // stretched along with the positions would lean too far towards x.
    Vector3 expected = Vector3(p.x / 16, p.y, p.z).Normalized();
    ASSERT_LT(Distance(mesh.normals[i], expected), 0.01f);
  }
}

TEST(Solid, HasTwelveTrianglesForASharpBox) {
  Mesh mesh;
  SolidBuilder(mesh).Add(Part("box FF0000 size 8,2,2 round 0"));
  // Six sides of two triangles with three corners each; without rounding no strips are added along
  // the edges.
  EXPECT_EQ(mesh.triangles[0].size(), 36u);
}

TEST(Solid, SaysWhatIsWrongWithItsText) {
  for (const char* text :
       {"", "cube FF0000", "box red", "box FF0000 size 1,2", "box FF0000 at", "ball FF0000 spin 3",
        "turned FF0000", "box FF0000 repeat 3", "box FF0000 around w 3", "shade FF0000 size 1"})
    EXPECT_THROW(Part(text), std::invalid_argument) << text;
}
