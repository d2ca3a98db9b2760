// Toys come out of their box and go back, and no blob swallows them.
#include "modules/Periodo/toys/ToyBox.h"
#include "tests/toolkit/physics2d/B2DTest.h"

using namespace Periodo;

namespace {

class ToyBoxTest : public B2DTest {
 protected:
  ToyBoxTest() {
    B2D::SetGravity(world, {0, -15});
    BuildWalls(world, room);
    box.emplace(world);
    box->Place(room);
    blob = AB2DBlob::Make(world, description, {3, -1}, room);
  }
  void Run(int steps, bool isMagnet = false) {
    for (int i = 0; i < steps; ++i) {
      blob->Step();
      box->Step(*blob, isMagnet);
      B2D::Step(world, kFixedFrame, 8, 4);
      box->Tick(kFixedFrame);
    }
  }
  // Where a finger finds a toy; it holds it then.
  std::optional<Vector2> Find() {
    for (float x = room.x; x < room.XMax(); x += 0.4f)
      for (float y = room.y; y < room.YMax(); y += 0.4f)
        if (box->Press(1, {x, y})) return Vector2(x, y);
    return std::nullopt;
  }
  int PutAllBack() {
    for (int count = 0;; ++count) {
      if (!Find()) return count;
      box->Move(1, opening);
      Run(90);
      box->Release(1);
      Run(60);
    }
  }
  const engine::Rect room{-8, -3, 16, 8};
  const Vector2 opening{-6.7f, 1.1f};
  BlobDescription description;
  std::unique_ptr<AB2DBlob> blob;
  std::optional<ToyBox> box;
};

TEST_F(ToyBoxTest, ThreeAreOutAtMostAndEachGoesBack) {
  ASSERT_TRUE(box->IsNearOpening(opening));
  for (int round = 0; round < 3; ++round) {
    for (int i = 0; i < 5; ++i) box->ShotRandomToy(*blob, false), Run(120);
    EXPECT_EQ(PutAllBack(), ToyBox::MaxToyAmmo);
  }
  box->ShotRandomToy(*blob, true);
  Run(120);
  EXPECT_EQ(PutAllBack(), 0) << "a burst blob needs the room";
}

TEST_F(ToyBoxTest, ABlobThatGrowsAroundAToyLetsItOut) {
  box->ShotRandomToy(*blob, false);
  Run(200);
  const std::optional<Vector2> toy = Find();
  ASSERT_TRUE(toy);
  box->Release(1);
  blob.reset();
  description.Width = description.Height = 2;
  blob = AB2DBlob::Make(world, description, *toy + Vector2(0, 1), room);
  Run(300);
  const std::optional<Vector2> after = Find();
  ASSERT_TRUE(after);
  EXPECT_GT(Distance(*after, blob->Center()), 1.6f);
  EXPECT_TRUE(blob->IsWhole());
}

TEST_F(ToyBoxTest, MagnetsAndTheirToysMeet) {
  for (bool isMagnet : {false, true}) {
    box.emplace(world);
    box->Place(room);
    box->PlaceMagneticToy();
    Run(60);
    const std::optional<Vector2> toy = Find();
    ASSERT_TRUE(toy);
    box->Release(1);
    blob = AB2DBlob::Make(world, description, {toy->x > 0 ? 1.0f : -1.0f, -1}, room);
    Run(240, isMagnet);
    const std::optional<Vector2> after = Find();
    ASSERT_TRUE(after);
    EXPECT_EQ(Distance(*after, blob->Center()) < 3, isMagnet) << Distance(*after, blob->Center());
    box->Release(1);
  }
}

}  // namespace
