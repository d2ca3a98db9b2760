// What stops those who move through the jelly world.

#include "modules/Jiggum/world/World.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using engine::Rect;
using engine::Vector2;

namespace {

struct Collisions : WithContent {
  Vector2 Move(Vector2 from, Vector2 way) const {
    // Returns where a body of a character's size ends up. `ignored` is read at each call, so a
    // test can fill it between two moves.
    return realm.collisions.Solve({JCharacterController::kFullBounds, from, ignored}, way);
  }
  World world{""};
  // Has to stand after `world`, as members are set up in the order in which they are declared.
  Realm& realm = world.CurrentRealm();
  std::vector<Cell> ignored;
};

TEST_F(Collisions, JelliesStopAndLetSlide) {
  // The way would lead to -0.12. It ends a tiny gap above the ground, not exactly at 0.
  EXPECT_NEAR(Move({0.5f, 0.05f}, {0, -0.17f}).y, 0.0001f, 0.00005f);
  for (int y = 0; y < 4; ++y) realm.jellies.DrawJellyAtPosition(Jelly(CompoundType(JellyType::Red)), {3, y});
  // The column stops the way to the right at 2.65, while the way up is kept in full.
  const Vector2 beside = Move({2.5f, 1}, {1, 1});
  EXPECT_NEAR(beside.x, 3 - 0.35f, 0.001f);
  EXPECT_NEAR(beside.y, 2, 0.001f);
  EXPECT_NEAR(Move({3.4f, 1}, {-1, 0}).x, 2.4f, 0.001f) << "whoever is deep inside can leave";
  for (int y = 0; y < 4; ++y) realm.jellies.RemoveJellyAtPosition({3, y});
  realm.jellies.DrawJellyAtPosition(Jelly(CompoundType(JellyType::Water)), {3, 0});
  EXPECT_NEAR(Move({2.5f, 0.01f}, {1, 0}).x, 3.5f, 0.001f) << "water lets everybody in";
}

TEST_F(Collisions, APointJustBesideAJellyIsFree) {
  realm.jellies.DrawJellyAtPosition(Jelly(CompoundType(JellyType::Red)), {3, 2});
  EXPECT_FALSE(realm.collisions.HitTest(Vector2(2.99995f, 2.5f)));
  EXPECT_TRUE(realm.collisions.HitTest(Vector2(3, 2.5f)));
}

TEST_F(Collisions, PlatformsStopOnlyWhoComesFromAbove) {
  struct Case {
    Vector2 from, way;
    float comesTo;
  };
  // The platform covers 0 to 2 in x and 4 to 4.4 in y.
  realm.collisions.AddObjectCollider({.Layer = CollisionLayer::MovingPlatforms,
                                      .Direction = CollisionDirection::Down,
                                      .Bounds = {0, 4, 2, 0.4f},
                                      .Position = {7, 7},
                                      .Blueprint = BlueprintForType(JObjectType::MovingObject)});
  // From above one lands on 4.4. From below, or from 4.2 inside it, the whole way is free.
  for (const Case& c : {Case{{1, 4.6f}, {0, -1}, 4.4f}, {{1, 2}, {0, 3}, 5}, {{1, 4.2f}, {0, -1}, 3.2f}})
    EXPECT_NEAR(Move(c.from, c.way).y, c.comesTo, 0.001f);
  // An object is ignored by its Position, not by the place its Bounds cover.
  ignored = {{7, 7}};
  EXPECT_NEAR(Move({1, 4.6f}, {0, -1}).y, 3.6f, 0.001f);
}

TEST_F(Collisions, TheWorldEnds) {
  const Rect& all = CollisionSystem::kWorldBounds;
  EXPECT_NEAR(Move({all.XMax() - 1, 5}, {3, 0}).x, all.XMax() - 0.35f, 0.001f);
  // Exactly at the border, without any overlap, and still the border counts as met.
  const Vector2 at{all.XMax() - 0.35f, 5};
  const auto met =
      realm.collisions.CollisionsInDirection({JCharacterController::kFullBounds, at, ignored}, {1, 0}, at);
  ASSERT_EQ(met.size(), 1u);
  EXPECT_EQ(met[0].Layer, CollisionLayer::World);
}

}  // namespace
