// A blob stays whole and in its room, whatever a child does to it.
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/MiniBlobController.h"
#include "tests/toolkit/physics2d/B2DTest.h"

using namespace Periodo;

namespace {

class BlobTest : public B2DTest {
 protected:
  BlobTest() {
    B2D::SetGravity(world, {0, -15});
    B2D::SetContinuousPhysics(world, true);
    BuildWalls(world, room);
  }
  void Run(AB2DBlob& blob, int steps) {
    for (int i = 0; i < steps; ++i) {
      blob.Step();
      B2D::Step(world, kFixedFrame, 8, 4);
      ASSERT_TRUE(room.Contains(blob.Center())) << blob.Center().x << " " << blob.Center().y;
      ASSERT_TRUE(blob.IsWhole());
    }
  }
  const engine::Rect room{-8, -3, 16, 8};
  BlobDescription description;
};

TEST_F(BlobTest, ComesToRestOnTheFloor) {
  B2DBlob blob(world, description, {0, 2}, room);
  Run(blob, 600);
  EXPECT_LT(blob.Velocity().Length(), 0.1f);
  EXPECT_NEAR(blob.Center().y, room.y + description.Height, 0.35f);
}

TEST_F(BlobTest, SurvivesHardThrowsAndSqueezes) {
  struct Case {
    ShapeType shape;
    float strength, heavyness;
  };
  for (const Case& c :
       {Case{ShapeType::BLOB, 4, 0}, Case{ShapeType::BLOB, 7, 0}, Case{ShapeType::BLOB, 11, 0},
        Case{ShapeType::GAS, 8, 0}, Case{ShapeType::MESH, 8, 0}, Case{ShapeType::MESH, 8, 1}}) {
    SCOPED_TRACE(testing::Message() << "shape " << static_cast<int>(c.shape) << ", strength " << c.strength);
    description.Shape = c.shape;
    description.BlobStrength = c.strength;
    description.SuperHeavyness = c.heavyness;
    std::unique_ptr<AB2DBlob> blob = AB2DBlob::Make(world, description, {0, 2}, room);
    for (int i = 0; i < 40; ++i) {
      blob->StartDrag(blob->Center() + Vector2(0.5f, 0.3f));
      blob->SetMouseTarget({i % 2 ? -7.8f : 7.8f, i % 3 ? 4.8f : -2.8f});
      Run(*blob, 3 + i % 20);
      blob->StopDrag();
      blob->AddForce({i % 2 ? 60.0f : -60.0f, i % 5 ? 40.0f : -70.0f});
      Run(*blob, 10);
    }
    Run(*blob, 600);
    EXPECT_LT(blob->Velocity().Length(), 0.3f);
  }
}

TEST_F(BlobTest, ACloudStaysWhereItIsLetGo) {
  description.Shape = ShapeType::GAS;
  std::unique_ptr<AB2DBlob> blob = AB2DBlob::Make(world, description, {0, 2}, room);
  blob->StartDrag({0, 2});
  blob->SetMouseTarget({3, 1});
  Run(*blob, 120);
  blob->StopDrag();
  Run(*blob, 600);
  EXPECT_NEAR(blob->Center().x, 3, 0.3f);
  EXPECT_NEAR(blob->Center().y, 1, 0.3f);
}

TEST_F(BlobTest, PiecesAreDraggedTogether) {
  for (ShapeType shape : {ShapeType::BLOB, ShapeType::MESH, ShapeType::GAS}) {
    description.Shape = shape;
    MiniBlobController pieces(world, description, {0, -1}, room);
    auto run = [&](int frames) {
      MiniBlobController::News last;
      for (int i = 0; i < frames && !last.isWhole; ++i) {
        pieces.Step();
        B2D::Step(world, kFixedFrame, 8, 4);
        last = pieces.Run(kFixedFrame);
      }
      return last.isWhole;
    };
    EXPECT_FALSE(run(600)) << "by themselves";
    bool whole = false;
    for (int i = 0; i < 60 && !whole; ++i) {
      ASSERT_TRUE(pieces.Press(pieces.Place()));
      pieces.Move({i % 2 ? -7.0f : 7.0f, i % 3 ? -2.0f : 3.0f});
      whole = run(60);
      pieces.Release();
    }
    EXPECT_TRUE(whole) << static_cast<int>(shape);
  }
}

}  // namespace
