// Who stands in front of whom.
#include "modules/Hushwick/movement/DepthHandler.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct DepthTest : RoomTest {
  // Its feet are half of its height below it.
  static std::unique_ptr<DepthHandler> Thing(Vector2 at, Vector2 size, bool grounded = false) {
    Ref<CBArea> area = Area({at.x, at.y, 0}, size);
    // The feet are at the y of the area minus half of its height: a thing at 0.5 with height 1 has
    // them at 0.
    DepthHandler::Options options;
    options.groundedObject = grounded;
    return std::make_unique<DepthHandler>(&area->Owner(), area.Get(), options);
  }
  static float Z(const std::unique_ptr<DepthHandler>& thing) { return thing->Transform()->Position().z; }
};

TEST_F(DepthTest, LowerFeetAreNearer) {
  camera->orthographicSize = 0.5f;  // a close-up of somebody else
  // Between feet at 2 and at -2 the depth goes evenly from -1 to -2, so 0 gives -1.5; beyond that
  // it stays at the end values. The camera's size of 0.5 must not narrow this range.
  for (auto [feet, z] : {std::pair(3.0f, -1.0f), {2, -1}, {0, -1.5f}, {-2, -2}, {-3, -2}})
    EXPECT_NEAR(Z(Thing({0, feet + 0.5f}, {1, 1})), z, 1e-5f) << feet;
  auto pinned = Thing({0, 0}, {1, 1});
  // -2.1 is nearer than any depth the feet can give. SetDepth changes nothing until the forcing is
  // stopped.
  pinned->ForceToAbsoluteFront();
  pinned->SetDepth({0, 2, 0});
  EXPECT_FLOAT_EQ(Z(pinned), -2.1f);
  pinned->StopForcingDepth();
  // SetDepth takes the place of the feet, not of the middle. Were 2 the middle, the feet would be
  // at 1.5 and the depth -1.125.
  pinned->SetDepth({0, 2, 0});
  EXPECT_FLOAT_EQ(Z(pinned), -1);
}

TEST_F(DepthTest, TheGhostIsLiftedBehindFurnitureAndHiddenByIt) {
  auto bed = Thing({0, -1}, {3, 1}, true), ghost = Thing({0, 0.5f}, {0.6f, 0.6f});
  auto move = [&](Vector2 by) {
    ghost->Transform()->Translate({by.x, by.y, 0}, true);
    ghost->DepthCollide({});
  };
  // The ghost's feet come to -1, above the bed's at -1.5, so it gets -1.75 against the bed's
  // -1.875 and is behind.
  move({0, -1.2f});
  EXPECT_GT(Z(ghost), Z(bed));
  EXPECT_TRUE(ghost->IsOrigoBehindOther());
  EXPECT_TRUE(ghost->IsDepthAreaBehindOther(bed.get()));
  // This would take its feet to -2, in front of the bed. As it came from behind, it is lifted to
  // 0.05 above the bed's feet instead.
  move({0, -1});
  EXPECT_NEAR(ghost->Transform()->Position().y - 0.3f, -1.5f + 0.05f, 1e-5f)
      << "no lower than the bed's feet";
  move({3, 0});
  // Another pass without a move, beside the bed, before it counts as free.
  move({0, 0});
  EXPECT_FALSE(ghost->IsOrigoBehindOther());
  move({0, -0.4f});
  move({-3, 0});
  EXPECT_LT(Z(ghost), Z(bed)) << "it came from the front";
  // The ghost must forget a handler that no longer exists, not keep a pointer to it.
  bed.reset();
  move({0, 0});
  EXPECT_EQ(ghost->GetOrigoBehindHandler(), nullptr);
}

TEST_F(DepthTest, ForcedToTheFrontItIsNearerThanAllThatItTouches) {
  auto ghost = Thing({0, 0.5f}, {1, 1}), chair = Thing({0.3f, -0.2f}, {1, 1}),
       lamp = Thing({-0.3f, 0}, {1, 1});
  lamp->ForceToValue(-1.95f);
  ghost->ForceToFront();
  EXPECT_GT(Z(ghost), Z(chair)) << "it touches nothing yet";
  // This is where the ghost learns whom it touches, so it has to come before ForceToFront. The
  // nearest of them is the lamp at -1.95, and the ghost goes 0.01 nearer.
  ghost->DepthCollide({});
  ghost->ForceToFront();
  EXPECT_LT(Z(ghost), Z(chair));
  EXPECT_NEAR(Z(ghost), -1.96f, 1e-5f);
}

TEST_F(DepthTest, WhoStandsNearerIsLarger) {
  Ref<SceneObject> edge = SceneObject::Create("edge"), child = SceneObject::Create("child");
  edge->SetTag("FloorEdge");
  edge->SetPosition({0, -1, 0});
  child->SetLocalScale({2, 2, 2});
  // The range multiplies the child's own scale of 2: half of it, 1, at the floor's edge at -1, and
  // all of it at -2. Halfway, at -1.5, it is 0.75 times 2, which is 1.5. Above and below it stays
  // at the ends.
  SetScaleFromHeight scaling(child.Get(), {0.5f, 1});
  for (auto [height, size] : {std::pair(0.0f, 1.0f), {-1, 1}, {-1.5f, 1.5f}, {-2, 2}, {-3, 2}}) {
    child->SetPosition({0, height, 0});
    scaling.SetScale();
    EXPECT_FLOAT_EQ(child->LocalScale().x, size) << height;
  }
  edge->SetPosition({0, 0, 0});
  // The new edge counts from this message on. With it at 0, a height of -1 is halfway down to -2
  // and gives 1.5.
  Bus::Broadcast(Events::SwitchedRoom);
  child->SetPosition({0, -1, 0});
  scaling.SetScale();
  EXPECT_FLOAT_EQ(child->LocalScale().x, 1.5f);
}
