// What the shape machine makes of a hole, also of one that a child has drawn.
#include <gtest/gtest.h>

#include <cmath>

#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/shaping/ShapeMesh.h"
#include "toolkit/food/MeshCheck.h"

using namespace engine;
using namespace Rollmira;

// Part of a circle around (3, 0), with from and to in turns. The end itself is left out, so a
// whole turn doesn't repeat its first point: of 40 points the last is at 39/40.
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
  // The drawing goes on past its start: the first of these points is outside the circle (0.55 from
  // its middle), the second inside (0.43), so the line between them crosses the first side of the
  // circle. What hangs over has to be cut off there.
  for (Vector2 beyond : {Vector2(3.55f, -0.05f), Vector2(3.42f, 0.1f), Vector2(3.3f, 0.2f)})
    line.push_back(beyond);
  Shape shape = ShapeCreator::CreateShape(line, true);
  ASSERT_FALSE(shape.IsEmpty());
  // It was drawn around x = 3, so the shape must have been moved to its own middle.
  EXPECT_NEAR(shape.bounds.center.x, 0, 1e-4f) << "around its middle";
  EXPECT_NEAR(shape.bounds.Size().y, 1, 0.05f);
  EXPECT_FALSE(shape.Inset(0.1f).empty());
  // The radius is 0.5: 0.1 inwards leaves a circle of 0.4, while 0.6 would turn it inside out.
  EXPECT_TRUE(shape.Inset(0.6f).empty()) << "nothing is left there";
}

TEST(Shape, WhatIsDrawnBackwardsHasItsInsideOnTheLeft) {
  // Up, right and down again is clockwise.
  Shape shape = ShapeCreator::CreateShape({{0, 0}, {0, 1}, {1, 1}, {1, 0}}, false);
  ASSERT_EQ(shape.points.size(), 4u);
  // The points lie around the middle, so a normal that looks outwards goes the same way as its
  // point. If the direction weren't turned, the normals would look inwards and the products would
  // be negative.
  for (size_t i = 0; i < 4; ++i) EXPECT_GT(Dot(shape.points[i], shape.normals[i]), 0) << "outwards";
}

// Counterclockwise, 16 points at 22.5 degrees each.
static std::vector<Vector2> Ring(float radius, Vector2 middle = {}) {
  std::vector<Vector2> points;
  for (int i = 0; i < 16; ++i) {
    float angle = static_cast<float>(i) * kPi / 8;
    points.push_back(middle + Vector2(std::cos(angle), std::sin(angle)) * radius);
  }
  return points;
}

// A sheet around rice, with two fillings side by side.
static Ref<FoodInstance> Roll() {
  auto food = MakeAsset<FoodInstance>(MakeAsset<FoodBlueprint>());
  food->look = MakeAsset<Toolkit::FoodMesh>(Toolkit::FoodModel());
  const std::vector<FoodSection::Matter> matters = {
      {{30, 60, 40}, {}}, {{255, 250, 240}, {}}, {{250, 140, 90}, {}}, {{90, 200, 90}, {}}};
  // After each ring come the matter inside it and the one outside, as indices into matters; -1 is
  // the air. The fillings reach from 0.08 to 0.32 on either side, so they touch neither each other
  // nor the edge of the rice at 0.45.
  ExtrudedBody body({{Ring(0.5f), 0, -1, 0},
                     {Ring(0.45f), 1, 0, 0.05f},
                     {Ring(0.12f, {0.2f, 0}), 2, 1, 0.2f},
                     {Ring(0.12f, {-0.2f, 0}), 3, 1, 0.2f}},
                    matters, *food);
  // Two rings, at x = -1 and x = 1, with y and z as the directions of the drawing: a straight roll
  // of length two.
  food->look = body.Write({{{-1, 0, 0}, {0, 1, 0}, {0, 0, 1}}, {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}});
  return food;
}

TEST(FoodSection, ARollKeepsItsFillingsInAnyShape) {
  // The roll itself is let go at the end of this line, so the section must hold what it needs by
  // itself.
  FoodSection section(*Roll());
  EXPECT_EQ(section.matters.size(), 4u);
  auto lines = section.DrawInto({{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}});
  ASSERT_EQ(lines.size(), 4u);
  // The lines come back in the order of the rings: 1 is the rice, 2 and 3 are the fillings.
  for (size_t filling : {2u, 3u}) EXPECT_EQ(lines[filling].outside, lines[1].inside) << "it lies in the rice";
  EXPECT_NE(lines[2].inside, lines[3].inside);
}

// A star squeezed out of a roll.
TEST(ExtrudedBody, IsClosedHoweverItIsCut) {
  Ref<FoodInstance> food = Roll();
  std::vector<Vector2> star;
  for (int i = 0; i < 10; ++i) {
    // Tips and notches alternate every 36 degrees. The tips at 0.58 reach beyond the roll's 0.5,
    // the notches at 0.33 cut into it.
    float angle = static_cast<float>(i) * kPi / 5, radius = i % 2 ? 0.33f : 0.58f;
    star.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
  }
  ExtrudedBody body(ShapeCreator::CreateShape(star, false), *food);
  std::vector<ExtrudedBody::Ring> rings;
  for (int i = 0; i < 8; ++i) {
    // Each ring is 0.2 further and 12 degrees more turned, up to 84 degrees at z = 1.4, so the
    // sides of the body are twisted.
    auto turn = Quaternion::AngleAxis(static_cast<float>(i) * 12, {0, 0, 1});
    rings.push_back({{0, 0, static_cast<float>(i) * 0.2f}, turn * Vector3(1, 0, 0), turn * Vector3(0, 1, 0)});
  }
  Ref<Toolkit::FoodMesh> mesh = body.Write(rings);
  // An open edge would be a hole in the surface, through which the inside could be seen.
  EXPECT_EQ(Toolkit::OpenEdges(*mesh), 0);
  EXPECT_LE(Toolkit::CountBadCuts(*mesh, mesh->GetBounds(), 10), 2);
}
