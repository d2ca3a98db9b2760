#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/spare/Annotations.h"
#include "toolkit/spare/NeatGrid.h"
#include "toolkit/spare/OnCollisionPlayAnimation.h"
#include "toolkit/spare/SetRenderQuque.h"

using namespace engine;
using namespace Toolkit;

TEST(Spare, AGridKnowsItsCells) {
  const Ref<NeatGrid> grid = SceneObject::Create("Grid")->Add<NeatGrid>();
  EXPECT_EQ(grid->EvaluateCellPositionFromIndex(0), Vector3(-10 / 3.f, -10 / 3.f, -10 / 3.f));
  EXPECT_EQ(grid->EvaluateCellIndexFromPosition({0, 0, 5.1f}), -1);
  for (int cell = 0; cell < grid->GetTotalCells(); ++cell)
    EXPECT_EQ(grid->EvaluateCellIndexFromPosition(grid->EvaluateCellPositionFromIndex(cell)), cell);
  EXPECT_EQ(grid->gridCells.size(), 27u);
}

TEST(Spare, DrawingOrdersHaveBands) {
  for (const auto& [queue, band] :
       {std::pair{3001, 3000}, {2500, 2450}, {2449, 2000}, {1500, 1000}, {999, 0}})
    EXPECT_EQ(SetRenderQuque::StartOfBand(queue), band);
}

TEST(Spare, EnumerationsAreMasks) {
  enum class Side { kLeft, kRight, kTop };
  EXPECT_EQ(EnumMaskAttribute::Of<Side>(1).names, (std::vector<std::string>{"Right", "Top"}));
  EXPECT_EQ(EnumMaskAttribute::GetEnumIndex<Side>("Top"), 2);
  EXPECT_EQ(EnumMaskAttribute::GetEnumIndex<Side>("Bottom"), -1);
  EXPECT_TRUE(EnumMaskAttribute::EnumInMaskedAttribute(33, 2));
}

class SpareSceneTest : public WorldTest {};

TEST_F(SpareSceneTest, AClipPlaysWhenSomethingBumpsIntoIt) {
  const Ref<SceneObject> bottle = SceneObject::Create("bottle"), seed = SceneObject::Create("seed");
  bottle->Add<BoxCollider3D>();
  auto ringing = bottle->Add<OnCollisionPlayAnimation>();
  ringing->targetAnimation = bottle->Add<Animation>();
  ringing->onCollisionAnimation = "Ring";
  auto ring = MakeAsset<AnimationClip>("Ring", std::vector<ClipTrack>());
  ring->SetLength(5);
  ringing->targetAnimation->AddClip(ring);
  seed->SetPosition({0, 1.5f});
  seed->Add<SphereCollider3D>();
  seed->Add<Rigidbody3D>();
  Frames(5);
  EXPECT_FALSE(ringing->targetAnimation->IsPlaying());
  Frames(60);
  EXPECT_TRUE(ringing->targetAnimation->IsPlaying("Ring"));
}
