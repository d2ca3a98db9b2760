// Particles as they are seen.
#include "engine/particles/AddParticleTypes.h"
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

class ParticleDrawTest : public RenderTest {};

TEST_F(ParticleDrawTest, DrawsEachParticleAtItsPlaceInItsColour) {
  AddParticleTypes();
  NewCamera();
  auto system = SceneObject::Create("dots")->Add<ParticleSystem>();
  system->SetSharedMaterial(MakeAsset<Material>("Flat"));
  system->emission.enabled = false;
  for (float x : {-16.0f, 16.0f}) {
    EmitParams params;
    params.position = Vector3(x, 8, 0), params.velocity = Vector3(), params.startSize = 8.0f;
    params.startColor = x < 0 ? Color(1, 0, 0) : Color(0, 1, 0);
    system->Emit(params);
  }
  Frames(1);
  EXPECT_EQ(At(16, 40), kRed);
  EXPECT_EQ(At(48, 40), kGreen);
  EXPECT_EQ(At(48, 34), kBlack);
  EXPECT_EQ(At(32, 40), kBlack);
  EXPECT_TRUE(system->IsVisible());
  system->Owner().Translate({0, -16, 0});
  Frames(1);
  EXPECT_EQ(At(16, 24), kRed);
  EXPECT_EQ(At(16, 40), kBlack);
}

}  // namespace
