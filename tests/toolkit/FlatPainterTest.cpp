// Shapes keep their size and their tones, wherever they are turned.
#include <gtest/gtest.h>

#include "toolkit/pictures/FlatPainter.h"

using namespace engine;
using Pictures::FlatPainter;

namespace {

// Paints shapes into a bare mesh and measures the outcome from its vertices, without rendering
// anything. The painter appends to the fixture's mesh, so Bounds() covers whatever was painted
// since the positions were last cleared.
struct FlatPainterTest : testing::Test {
  FlatPainterTest() { mesh.triangles.resize(1); }
  Rect Bounds() const {
    // With no vertices at() throws, so something has to be painted before this is called.
    Vector2 low = mesh.positions.at(0).XY(), high = low;
    for (const Vector3& at : mesh.positions) {
      low = {std::min(low.x, at.x), std::min(low.y, at.y)};
      high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  Mesh mesh;
  FlatPainter painter{mesh};
};

TEST_F(FlatPainterTest, ARoundThingHasNoSeam) {
  painter.Disc({3, 1}, {2, 1}, {1, 1, 1}, 30, 40);
  // The largest step in tone between neighbours on the rim. A seam where the circle closes would
  // show up as one big step.
  int most = 0;
  for (const std::vector<uint32_t>& triangles : mesh.triangles)
    for (size_t i = 0; i < triangles.size(); i += 3)  // the first corner is the middle
      most = std::max(most, std::abs(mesh.colors[triangles[i + 1]].r - mesh.colors[triangles[i + 2]].r));
  EXPECT_GT(most, 3) << "it has a shadow";
  EXPECT_LT(most, 15) << "that begins softly";
}

TEST_F(FlatPainterTest, WhatIsTurnedLiesOnItsSide) {
  painter.Turn({1, 1}, 90);
  painter.Box(Rect{0, 0, 4, 1}, 0.2f, {1, 1, 1});
  const Rect turned = Bounds();
  // A quarter turn anticlockwise about (1, 1) takes (x, y) to (2 - y, x). The corners (0, 0) and
  // (4, 1) go to (2, 0) and (1, 4), so the box covers x from 1 to 2 and y from 0 to 4.
  EXPECT_NEAR(turned.x, 1, 0.001f);
  EXPECT_NEAR(turned.y, 0, 0.001f);
  EXPECT_NEAR(turned.width, 1, 0.001f);
  EXPECT_NEAR(turned.height, 4, 0.001f);
  mesh.positions.clear();
  // Undoes the turn. Otherwise the next box would lie on its side as well and be 1 wide.
  painter.SetPlace({});
  painter.Box(Vector2(2, 0.5f), {2, 0.5f}, 9, {1, 1, 1});
  EXPECT_NEAR(Bounds().width, 4, 0.001f) << "its corners are never rounder than itself";
}

}  // namespace
