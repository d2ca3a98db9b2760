/*
 * Checks the geometry behind cutting: HullOf turns loose points into a convex outline, and Cut
 * splits that outline along the line through two points, giving two outlines that are measured
 * with AreaOf, MiddleOf and Contains.
 */
#include <gtest/gtest.h>

#include "modules/RollmiraFlat/food/Outline.h"

using namespace RollmiraFlat;
using engine::Vector2;

TEST(Cutting, TwoPiecesHaveTheAreaOfTheWhole) {
  const Outline whole = HullOf({{0, 0}, {4, 0}, {5, 2}, {2, 4}, {0, 3}, {2, 2}, {2, 0}});
  ASSERT_EQ(whole.size(), 5u) << "points inside and on an edge don't count";
  // The last line begins and ends inside the outline and still divides it, so the two points give
  // a direction, not an end.
  const std::pair<Vector2, Vector2> lines[] = {
      {{-1, 1}, {6, 1}}, {{6, 1}, {-1, 1}}, {{0, 0}, {5, 2}}, {{2, -1}, {2.5f, 9}}, {{1, 1}, {2, 2}}};
  for (auto [from, to] : lines) {
    auto [left, right] = Cut(whole, from, to);
    EXPECT_GT(AreaOf(left), 0.1f);
    EXPECT_GT(AreaOf(right), 0.1f);
    EXPECT_NEAR(AreaOf(left) + AreaOf(right), AreaOf(whole), 1e-4f);
    EXPECT_TRUE(Contains(left, MiddleOf(left)));
    EXPECT_FALSE(Contains(left, MiddleOf(right)));
  }
}

TEST(Cutting, ALineBesideItLeavesItWhole) {
  const Outline whole = HullOf({{0, 0}, {2, 0}, {2, 2}, {0, 2}});
  for (auto [from, to] : {std::pair<Vector2, Vector2>{{-1, 3}, {5, 3}}, {{0, 2}, {2, 2}}, {{3, 0}, {3, 1}}}) {
    auto [left, right] = Cut(whole, from, to);
    EXPECT_TRUE(left.empty() || right.empty());
    EXPECT_NEAR(AreaOf(left) + AreaOf(right), 4, 1e-4f);
  }
}
