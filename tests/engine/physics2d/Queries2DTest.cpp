/*
 * Checks rays, casts and overlap questions in the flat world. The tests place colliders and ask
 * straight away, without running a frame, so a query has to see changes to pose, layer and shape
 * that were made just before. Results go into arrays of the caller, and the returned count says
 * how many entries were filled.
 */
#include <array>

#include "tests/engine/physics2d/Physics2DTest.h"

using namespace engine;

TEST_F(Physics2DTest, QueriesSeeWhatChangedALineEarlier) {
  auto box = Box({0, 0});
  EXPECT_EQ(Physics2D::Raycast({-5, 0}, {1, 0}, 100).collider, box.Get());
  box->Owner().SetPosition({0, 3});
  EXPECT_FALSE(Physics2D::Raycast({-5, 0}, {1, 0}, 100));
  box->Owner().SetLocalScale({1, 8, 1});
  // The box now reaches from y = -1 to 7, so the ray meets its side at x = -0.5. The direction has
  // length 2, but the distance is still 4.5 in world units.
  auto hit = Physics2D::Raycast({-5, 0}, {2, 0}, 100);
  EXPECT_EQ(hit.collider, box.Get());
  EXPECT_NEAR(hit.distance, 4.5f, 0.001f);
  EXPECT_EQ(hit.normal, Vector2(-1, 0));
  box->Owner().SetEulerAngles({0, 0, 90});
  EXPECT_NEAR(box->GetBounds().Size().x, 8, 1e-3f);
  // Turned by 90 degrees the box is 8 wide and just 1 high, from y = 2.5 to 3.5, and the ray
  // passes below it.
  EXPECT_FALSE(Physics2D::Raycast({-5, 0}, {1, 0}, 100));
  box->Owner().SetEulerAngles({});
  box->Owner().SetLayer(7);
  QueryFilter2D only{.layers = 1u << 7};
  EXPECT_TRUE(Physics2D::Raycast({-5, 0}, {1, 0}, 100, only));
  box->Owner().SetLayer(8);
  EXPECT_FALSE(Physics2D::Raycast({-5, 0}, {1, 0}, 100, only));
  auto parent = At({100, 0});
  // Keeping the local pose carries the box along with its new parent, from (0, 3) to (100, 3).
  box->Owner().SetParent(parent.Get(), KeepPose::kLocal);
  EXPECT_TRUE(box->OverlapPoint({100, 3}));
  box->SetEnabled(false);
  EXPECT_TRUE(box->OverlapPoint({100, 3}));  // asked itself, a collider answers all the same
  std::array<Ref<Collider2D>, 4> found;
  EXPECT_EQ(Physics2D::OverlapPoint({100, 3}, found), 0);
}

TEST_F(Physics2DTest, CastsGiveTheNearestFirstAndNoMoreThanThereIsRoomFor) {
  // Created from far to near, so hits in order of creation would come out wrong.
  for (int i = 9; i >= 0; --i) Ball({2.0f * i, 0.3f});
  std::array<RaycastHit2D, 4> hits;
  EXPECT_EQ(Physics2D::Raycast({-5, 0.3f}, {1, 0}, 100, hits), 4);
  for (int i = 0; i < 4; ++i) EXPECT_NEAR(hits[i].distance, 4.5f + 2 * i, 1e-3f);
  // A length of 7 from x = -5 ends at x = 2. The near sides at -0.5 and 1.5 are within reach, the
  // next at 3.5 is not.
  EXPECT_EQ(Physics2D::Raycast({-5, 0.3f}, {1, 0}, 7, hits), 2);
  EXPECT_EQ(Physics2D::CircleCast({-5, 1.2f}, 0.5f, {1, 0}, 100, hits), 4);
  EXPECT_NEAR(hits[0].centroid.y, 1.2f, 1e-5f);
  // Two circles of radius 0.5 touch when their centres are 1 apart. The height differs by 0.9, so
  // the cast just grazes the ball and the normal points mostly up.
  EXPECT_NEAR(Distance(hits[0].centroid, {0, 0.3f}), 1, 0.02f);
  EXPECT_GT(hits[0].normal.y, 0.8f);

  std::array<Ref<Collider2D>, 32> found;
  // The point lies midway between two balls, 0.5 from the edge of each: a radius of 0.6 reaches
  // both and 0.4 neither.
  EXPECT_EQ(Physics2D::OverlapCircle({1, 0.3f}, 0.6f, found), 2);
  EXPECT_EQ(Physics2D::OverlapCircle({1, 0.3f}, 0.4f, found), 0);
  EXPECT_EQ(Physics2D::OverlapBox({1, 1.2f}, {2, 0.9f}, 0, found), 2);
  // Upright, the box is 0.9 wide and fits into the gap between the balls, from x = 0.55 to 1.45.
  EXPECT_EQ(Physics2D::OverlapBox({1, 1.2f}, {2, 0.9f}, 90, found), 0);
  // Ten balls match, but the span has room for three.
  EXPECT_EQ(Physics2D::OverlapBox({9, 0}, {40, 2}, 0, std::span(found).first(3)), 3);
}

TEST_F(Physics2DTest, AFingersRayMeetsCollidersInTheirPlanes) {
  auto near = Box({0, 0}), far = Box({4, 0});
  near->Owner().SetPosition({0, 0, 2});
  far->Owner().SetPosition({4, 0, 6});
  std::array<RaycastHit2D, 5> hits;
  // The ray moves equally in x and z, so it is at x = 0 when z = 2 and at x = 4 when z = 6: the
  // centres of both boxes.
  Ray slanted{{-2, 0, 0}, {1, 0, 1}};
  ASSERT_EQ(Physics2D::RayIntersection(slanted, 100, hits), 2);
  EXPECT_EQ(hits[0].collider, near.Get());
  EXPECT_EQ(hits[1].point, Vector2(4, 0));
  EXPECT_EQ(Physics2D::RayIntersection(slanted, 100, hits, {.minDepth = 3}), 1);
  // The boxes are about 2.8 and 8.5 away along the ray, so a length of 5 reaches the near one.
  EXPECT_EQ(Physics2D::RayIntersection(slanted, 5, hits), 1);
}

TEST_F(Physics2DTest, ConcaveOutlinesHaveTheirHollows) {
  Outline star;  // 5 points, more corners than one piece may have
  for (int i = 0; i < 10; ++i) {
    float angle = kPi * i / 5 + 0.3f, radius = i % 2 ? 1.0f : 3.0f;
    star.push_back({std::cos(angle) * radius, std::sin(angle) * radius});
  }
  auto collider = At({10, 0})->Add<PolygonCollider2D>();
  // The outline is tried in both winding directions, which must give the same shape. The area
  // check takes the absolute value because SignedArea changes its sign.
  for (bool reversed : {false, true}) {
    if (reversed) std::reverse(star.begin(), star.end());
    collider->SetPoints(star);
    for (int i = 0; i < 10; ++i) {
      float angle = kPi * i / 5 + 0.3f;
      // Tips lie at radius 3 and hollows at 1, so a point at radius 2 is inside at even corners
      // and outside at odd ones.
      EXPECT_EQ(collider->OverlapPoint({10 + std::cos(angle) * 2, std::sin(angle) * 2}), i % 2 == 0) << i;
    }
    EXPECT_NEAR(collider->Area(), std::abs(SignedArea(star)), 1e-3f);
  }
  // A point inside the shape is its own closest point.
  EXPECT_EQ(collider->ClosestPoint({10, 0.1f}), Vector2(10, 0.1f));
  EXPECT_NEAR(Distance(collider->ClosestPoint({10 + std::cos(0.3f) * 5, std::sin(0.3f) * 5}), {10, 0}), 3,
              1e-3f);
}

TEST_F(Physics2DTest, ACompositeStandsForItsParts) {
  auto plate = At({0, 0});
  auto composite = plate->Add<CompositeCollider2D>();
  auto left = SceneObject::Create("left", plate.Get())->Add<BoxCollider2D>();
  left->Owner().SetLocalPosition({-3, 0});
  left->SetUsedByComposite(true);
  auto right = plate->Add<PolygonCollider2D>();
  right->SetOffset({3, 0});
  right->SetUsedByComposite(true);
  // The ray meets the left box first, but the hit names the composite.
  EXPECT_EQ(Physics2D::Raycast({-9, 0}, {1, 0}, 100).collider, composite.Get());
  EXPECT_NEAR(composite->GetBounds().Size().x, 7, 1e-3f);
  composite->SetGeneration(CompositeCollider2D::Generation::kManual);
  right->SetOffset({5, 0});
  // In manual mode the moved part doesn't show until Generate is called. Then the width goes from
  // 3.5 + 3.5 = 7 to 3.5 + 5.5 = 9.
  EXPECT_NEAR(composite->GetBounds().Size().x, 7, 1e-3f);
  composite->Generate();
  EXPECT_NEAR(composite->GetBounds().Size().x, 9, 1e-3f);
  composite->SetEnabled(false);
  // With the composite off, its parts answer for themselves again.
  EXPECT_EQ(Physics2D::Raycast({-9, 0}, {1, 0}, 100).collider, left.Get());
}
