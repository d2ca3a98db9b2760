// What the shape machine makes of a hole, also of one that a child has drawn.
#include <gtest/gtest.h>

#include <cmath>

#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/shaping/ShapeMesh.h"
#include "toolkit/food/MeshCheck.h"

using namespace engine;
using namespace Rollmira;

static std::vector<Vector2> Round(float from, float to, float radius, int count) {
  std::vector<Vector2> line;
  for (int i = 0; i < count; ++i) {
    float angle = Lerp(from, to, static_cast<float>(i) / static_cast<float>(count)) * 2 * kPi;
    line.emplace_back(radius * std::cos(angle) + 3, radius * std::sin(angle));
  }
  return line;
}

TEST(Shape, ADrawnLineIsClosedWhereItCrossesItself) {
  std::vector<Vector2> line = Round(0, 1, 0.5f, 40);
  for (Vector2 beyond : {Vector2(3.55f, -0.05f), Vector2(3.42f, 0.1f), Vector2(3.3f, 0.2f)})
    line.push_back(beyond);
  Shape shape = ShapeCreator::CreateShape(line, true);
  ASSERT_FALSE(shape.IsEmpty());
  EXPECT_NEAR(shape.bounds.center.x, 0, 1e-4f) << "around its middle";
  EXPECT_NEAR(shape.bounds.Size().y, 1, 0.05f);
  EXPECT_FALSE(shape.Inset(0.1f).empty());
  EXPECT_TRUE(shape.Inset(0.6f).empty()) << "nothing is left there";
}

TEST(Shape, WhatIsDrawnBackwardsHasItsInsideOnTheLeft) {
  Shape shape = ShapeCreator::CreateShape({{0, 0}, {0, 1}, {1, 1}, {1, 0}}, false);
  ASSERT_EQ(shape.points.size(), 4u);
  for (size_t i = 0; i < 4; ++i) EXPECT_GT(Dot(shape.points[i], shape.normals[i]), 0) << "outwards";
}

// A star that was rolled before, so that it has four matters inside.
TEST(ExtrudedBody, IsClosedHoweverItIsCut) {
  auto look = MakeAsset<Toolkit::FoodMesh>([] {
    Toolkit::FoodModel model;
    for (uint8_t i = 0; i < 4; ++i) model.colors.matters.push_back({{i, 0, 0}, {i, 0, 0}});
    return model;
  }());
  auto food = MakeAsset<FoodInstance>(MakeAsset<FoodBlueprint>());
  food->look = look;
  std::vector<Vector2> star;
  for (int i = 0; i < 10; ++i) {
    float angle = static_cast<float>(i) * kPi / 5, radius = i % 2 ? 0.33f : 0.58f;
    star.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
  }
  ExtrudedBody body(ShapeCreator::CreateShape(star, false), *food);
  std::vector<ExtrudedBody::Ring> rings;
  for (int i = 0; i < 8; ++i) {
    auto turn = Quaternion::AngleAxis(static_cast<float>(i) * 12, {0, 0, 1});
    rings.push_back({{0, 0, static_cast<float>(i) * 0.2f}, turn * Vector3(1, 0, 0), turn * Vector3(0, 1, 0)});
  }
  Ref<Toolkit::FoodMesh> mesh = body.Write(rings);
  EXPECT_EQ(Toolkit::OpenEdges(*mesh), 0);
  EXPECT_LE(Toolkit::CountBadCuts(*mesh, mesh->GetBounds(), 10), 2);
}
