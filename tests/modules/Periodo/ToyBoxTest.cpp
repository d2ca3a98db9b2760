// Toys come out of their box and go back, and no blob swallows them.
#include "engine/core/Random.h"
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
  // The blob and the box act before the physics step and the box ticks after it, so that it sees
  // where the bodies have come to. One step is one fixed frame.
  void Run(int steps, bool isMagnet = false) {
    for (int i = 0; i < steps; ++i) {
      blob->Step();
      box->Step(*blob, isMagnet);
      B2D::Step(world, kFixedFrame, 8, 4);
      box->Tick(kFixedFrame);
    }
  }
  // The finger holds the toy at the opening for 90 steps, so that it gets there before it is let
  // go, and 60 more give the box time to take it in. A failed press only leaves this helper; the
  // caller notices by the number of toys.
  void PutBack(const ToyDrag& toy) {
    ASSERT_TRUE(box->Press(1, toy.Place()));
    box->Move(1, opening);
    Run(90);
    box->Release(1);
    Run(60);
  }
  const engine::Rect room{-8, -3, 16, 8};
  const Vector2 opening{-6.7f, 1.1f};
  // Members go in reverse order: first the box, then the blob, and what the base class holds last,
  // as both were made in its world.
  BlobDescription description;
  std::unique_ptr<AB2DBlob> blob;
  std::optional<ToyBox> box;
};

TEST_F(ToyBoxTest, ThreeAreOutAtMostAndEachGoesBack) {
  for (int round = 0; round < 8; ++round) {
    engine::Random::Seed(static_cast<uint32_t>(round));
    // Five shots for three places: the last two must add nothing.
    for (int i = 0; i < 5; ++i) {
      box->ShotRandomToy(*blob, false);
      Run(120);
    }
    ASSERT_EQ(box->ActiveToys().size(), static_cast<size_t>(ToyBox::MaxToyAmmo));
    // The test comes before the decrement, so with three toys the body sees 2, 1 and 0, which is
    // how many should be left after each return. The first in the list is always the next one to
    // go.
    for (size_t left = ToyBox::MaxToyAmmo; left-- > 0;) {
      PutBack(*box->ActiveToys()[0]);
      ASSERT_EQ(box->ActiveToys().size(), left) << "round " << round;
    }
  }
  box->ShotRandomToy(*blob, true);
  Run(120);
  EXPECT_TRUE(box->ActiveToys().empty()) << "a burst blob needs the room";
}

TEST_F(ToyBoxTest, ABlobThatGrowsAroundAToyLetsItOut) {
  for (uint32_t seed = 0; seed < 8; ++seed) {
    engine::Random::Seed(seed);
    // A new box for every seed destroys the one before, so just one toy is out and at(0) is the
    // one that was shot now.
    box.emplace(world);
    box->Place(room);
    box->ShotRandomToy(*blob, false);
    Run(200);
    const ToyDrag& toy = *box->ActiveToys().at(0);
    description.Width = description.Height = 2;
    // The larger blob is put with its middle only 1 above the toy, so the toy starts well inside.
    // It must end more than 1.8 from the middle, and the blob must not have torn.
    blob = AB2DBlob::Make(world, description, toy.Place() + Vector2(0, 1), room);
    Run(300);
    EXPECT_GT(Distance(toy.Place(), blob->Center()), 1.8f) << "seed " << seed;
    EXPECT_TRUE(blob->IsWhole());
  }
}

TEST_F(ToyBoxTest, MagnetsAndTheirToysMeet) {
  for (bool isMagnet : {false, true}) {
    box.emplace(world);
    box->Place(room);
    box->PlaceMagneticToy();
    Run(60);
    const ToyDrag& toy = *box->ActiveToys().at(0);
    // The blob is set on the toy's side of the room, so that the magnet has a short way.
    blob = AB2DBlob::Make(world, description, {toy.Place().x > 0 ? 1.0f : -1.0f, -1}, room);
    Run(240, isMagnet);
    // One comparison holds for both rounds: without the magnet they must stay 2.8 or more apart,
    // with it they must come nearer.
    EXPECT_EQ(Distance(toy.Place(), blob->Center()) < 2.8f, isMagnet)
        << Distance(toy.Place(), blob->Center());
  }
}

}  // namespace
