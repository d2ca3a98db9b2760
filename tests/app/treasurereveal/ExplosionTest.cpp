// How the pieces of the chest fly.
#include "app/treasurereveal/SplineExplosionController.h"
#include "engine/render/Renderer.h"
#include "framework/base/curves/Path.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace VornaletBundle::TreasureReveal;
using MirelPaths::Path;

namespace {

// Steps an explosion frame by frame and checks where its pieces are on their paths. The test makes
// two main pieces and a template, fills the controller's private fields, and spawns the extra
// pieces before any step. Step passes a frame and then calls the update itself, so time and
// movement advance together.
struct ExplosionTest : WorldTest {
  static Ref<Path> NewPath(std::vector<Vector2> vertices) {
    auto data = MakeAsset<MirelPaths::PathData>();
    data->SetVertices(std::move(vertices));
    auto path = SceneObject::Create("path")->Add<Path>();
    path->SetData(data);
    return path;
  }
  void Step(int frames) {
    for (int i = 0; i < frames; ++i) {
      Frames(1);
      explosion->UpdateAllPieces(*left, *right);
    }
  }
  Ref<SplineExplosionController> explosion;
  Ref<SceneObject> left, right;
};

TEST_F(ExplosionTest, PiecesFollowTheirPathsAfterTheirDelay) {
  left = SceneObject::Create("left");
  right = SceneObject::Create("right");
  auto piece = SceneObject::Create("piece");
  piece->Add<SpriteRenderer>();
  explosion = SceneObject::Create("explosion")->Add<SplineExplosionController>();
  SetField(*explosion, "m_MainPiecesDuration", 0.5f);
  SetField(*explosion, "m_LeftPiecePath", NewPath({{0, 0}, {-100, 0}}));
  SetField(*explosion, "m_RightPiecePath", NewPath({{0, 0}, {0, 3}}));
  SetField(*explosion, "m_ExtraPieceTemplate", piece);
  // The extra piece waits 0.25 seconds and then flies for 0.5, so it ends at 0.75, after the main
  // pieces.
  SetField(*explosion, "m_ExtraPieces",
           std::vector{ExtraPieceData{NewPath({{5, 5}, {5, 105}}), 0.25f, 0.5f}});
  explosion->SpawnExtraPieces();
  ASSERT_EQ(explosion->SpawnedExtraPieces().size(), 1u);
  Ref<SceneObject> extra = explosion->SpawnedExtraPieces()[0];
  // 15 frames are a quarter of a second, half of the main pieces' time: the left one is at -50 of
  // -100, and the right one's 1.5 becomes 2.
  Step(15);
  EXPECT_EQ(left->Position(), Vector3(-50, 0, -0.75f));
  EXPECT_NEAR(std::abs(left->LocalEulerAngles().z), 180, 0.01f) << "it looks where it goes";
  EXPECT_EQ(right->Position().y, 2) << "whole units";
  EXPECT_EQ(extra->Position(), Vector3(5, 5, 0));
  // After 31 frames the main pieces have arrived, while the extra one is only about half way, so
  // the explosion isn't complete yet.
  Step(16);
  EXPECT_EQ(left->Position().x, -100);
  EXPECT_GT(extra->Position().y, 40);
  EXPECT_FALSE(explosion->IsExplosionComplete);
  Step(16);
  EXPECT_EQ(extra->Position().y, 105);
  EXPECT_TRUE(explosion->IsExplosionComplete);
}

}  // namespace
