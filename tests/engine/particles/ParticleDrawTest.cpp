// Particles as they are seen.
#include "engine/core/Type.h"
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

class ParticleDrawTest : public RenderTest {};

TEST_F(ParticleDrawTest, DrawsEachParticleAtItsPlaceInItsColour) {
  Types::AddFolders();
  NewCamera();
  auto system = SceneObject::Create("dots")->Add<ParticleSystem>();
  system->SetSharedMaterial(MakeAsset<Material>("Flat"));
  // Leaves Emit as the only source, so the picture holds exactly the two dots.
  system->emission.enabled = false;
  for (float x : {-16.0f, 16.0f}) {
    EmitParams params;
    params.position = Vector3(x, 8, 0);
    params.velocity = Vector3();
    params.startSize = 8.0f;
    params.startColor = x < 0 ? Color(1, 0, 0) : Color(0, 1, 0);
    system->Emit(params);
  }
  Frames(1);
  // The particle at (-16, 8) shows at pixel (16, 40), so the origin is at (32, 32) and a unit is a
  // pixel. A dot of 8 reaches from 36 to 44, which leaves (48, 34) black.
  EXPECT_EQ(At(16, 40), kRed);
  EXPECT_EQ(At(48, 40), kGreen);
  EXPECT_EQ(At(48, 34), kBlack);
  EXPECT_EQ(At(32, 40), kBlack);
  EXPECT_TRUE(system->IsVisible());
  // The particles are expected to move with their object: 40 - 16 = 24.
  system->Owner().Translate({0, -16, 0});
  Frames(1);
  EXPECT_EQ(At(16, 24), kRed);
  EXPECT_EQ(At(16, 40), kBlack);
}

TEST_F(ParticleDrawTest, ShowsThePicturesOfASheetOneAfterTheOther) {
  Types::AddFolders();
  NewCamera();
  auto sheet = MakeAsset<Texture>(4, 2);
  for (int x = 0; x < 4; ++x)
    for (int y = 0; y < 2; ++y) sheet->SetPixel(x, y, y == 0 ? kBlue : x < 2 ? kRed : kGreen);
  sheet->SetFilter(FilterMode::kPoint);
  auto system = SceneObject::Create("pictures")->Add<ParticleSystem>();
  system->SetSharedMaterial(MakeAsset<Material>("Flat"));
  system->SharedMaterial()->SetMainTexture(sheet);
  system->emission.enabled = false;
  system->main.startSpeed = 0;
  system->textureSheet.enabled = true;
  system->textureSheet.tilesX = system->textureSheet.tilesY = 2;
  EmitParams params;
  params.position = Vector3();
  params.startSize = 16.0f;
  params.startLifetime = 1.0f;
  system->Emit(params);
  for (Color32 color : {kRed, kGreen, kBlue}) {  // the rows from the top
    // Four pictures share a lifetime of 1 s, 15 frames each. Starting with 8 puts the looks at
    // frames 8, 23 and 38, near the middle of a picture.
    Frames(color == kRed ? 8 : 15);
    EXPECT_EQ(At(32, 32), color);
  }
}

}  // namespace
