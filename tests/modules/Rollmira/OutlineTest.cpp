/*
 * Builds flat meshes and plain outlines by hand and checks what becomes of them as colliders: the
 * hull must keep the area, leave out small loose parts and need few points. The last test runs the
 * reduction as a component in a world, where a coarse result must be reversible.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/scene/World.h"
#include "modules/Rollmira/food/ColliderOutline.h"
#include "modules/Rollmira/spare/PolygonColliderOptimizer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace Rollmira;
using engine::MeshLists;
using engine::Vector2;

// Flat, seen along z.
static MeshLists Disc(Vector2 middle, float radius) {
  // A fan around position 0, with the rim at 1 to 40. The remainder closes it: the last triangle,
  // i = 39, has the corners 0, 40 and 1.
  MeshLists mesh;
  constexpr uint32_t kSides = 40;
  mesh.positions.emplace_back(middle);
  for (uint32_t i = 0; i < kSides; ++i) {
    float angle = 2 * engine::kPi * static_cast<float>(i) / kSides;
    mesh.positions.emplace_back(middle + Vector2(std::cos(angle), std::sin(angle)) * radius);
    for (uint32_t corner : {0u, i + 1, (i + 1) % kSides + 1}) mesh.triangles[0].push_back(corner);
  }
  return mesh;
}

// The shoelace formula, which takes the last point together with the first. Its sign tells the
// direction of the line, and abs makes either one do.
static float Area(const ColliderOutline& line) {
  float area = 0;
  for (size_t i = 0; i < line.size(); ++i) {
    Vector2 a = line[i], b = line[(i + 1) % line.size()];
    area += (a.x * b.y - a.y * b.x) / 2;
  }
  return std::abs(area);
}

TEST(OutlineTest, FoodIsAsLargeAsItLooks) {
  auto paths = GenerateColliderHullPaths(Disc({0.3f, -0.2f}, 0.5f));
  ASSERT_EQ(paths.size(), 1);
  // Pi times 0.5 squared is 0.785; about a tenth may be lost or added by the hull.
  EXPECT_NEAR(Area(paths[0]), 0.785f, 0.08f);
  EXPECT_LT(paths[0].size(), 30);
}

TEST(OutlineTest, CrumbsBesideItDontCount) {
  MeshLists both = Disc({}, 0.5f), crumb = Disc({0.9f, 0}, 0.06f);
  // The crumb's corners count from its own first position, so they are moved on by the 41
  // positions of the large disc.
  uint32_t first = static_cast<uint32_t>(both.positions.size());
  both.positions.insert(both.positions.end(), crumb.positions.begin(), crumb.positions.end());
  for (uint32_t corner : crumb.triangles[0]) both.triangles[0].push_back(first + corner);
  auto paths = GenerateColliderHullPaths(both);
  ASSERT_EQ(paths.size(), 1);
  // The disc ends at x = 0.5 and the crumb begins at 0.84, so 0.7 tells them apart.
  for (Vector2 point : paths[0]) EXPECT_LT(point.x, 0.7f);
}

TEST(OutlineTest, StraightSidesNeedNoPointsBetween) {
  // The second and fifth points lie at most 0.001 off the line between their neighbours, less than
  // the tolerance of 0.01, so just the four corners stay.
  ColliderOutline box{{0, 0}, {0.5f, 0.001f}, {1, 0}, {1, 1}, {0.4f, 1}, {0, 1}};
  EXPECT_EQ(DouglasPeuckerReduction(box, 0.01f).size(), 4);
}

using OptimizerTest = WorldTest;
TEST_F(OptimizerTest, KeepsTheFullOutlineOfACollider) {
  engine::Ref<engine::SceneObject> object = engine::SceneObject::Create("Board");
  auto collider = object->Add<engine::PolygonCollider2D>();
  auto optimizer = object->Add<PolygonColliderOptimizer>();
  const ColliderOutline nearlySquare{{0, 0}, {0.5f, 0.01f}, {1, 0}, {1, 1}, {0, 1}};
  collider->SetPoints(nearlySquare);
  optimizer->tolerance = 0.1;
  optimizer->Recompute(true);
  EXPECT_EQ(collider->Points().size(), 4);
  // By now the collider holds four points. All five can come back only if the optimizer has kept
  // the outline from before its first reduction.
  optimizer->tolerance = 0;
  optimizer->Recompute(false);
  EXPECT_EQ(collider->Points(), nearlySquare);
  engine::Destroy(object);
}
