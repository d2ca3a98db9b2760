// Sprites, bent meshes, lines and trails.
#include "engine/render/LineRenderer.h"
#include "engine/render/PackedPicture.h"
#include "engine/render/SentCopies.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Draws sprites, skinned meshes, lines and trails on the small display and checks single pixels
// whose colour can be worked out from the scene. Most tests build one object, run a frame, change
// the object and run another, so the second check also shows that the change arrived. Quarters()
// makes a texture whose four corners tell whether it was turned, flipped or cut wrongly.
class RendererTest : public RenderTest {
 protected:
  // Red with a green lower left quarter; the upper right quarter is empty.
  static Ref<Texture> Quarters(int size) {
    auto texture = MakeAsset<Texture>(size, size, kRed);
    std::vector<Color32>& pixels = texture->EditPixels();
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        // Row 0 is the bottom one, so small x and y are the lower left.
        if (x < size / 2 && y < size / 2) pixels[y * size + x] = kGreen;
        if (x >= size / 2 && y >= size / 2) pixels[y * size + x] = {0, 0, 0, 0};
      }
    texture->Apply();
    return texture;
  }
};

TEST_F(RendererTest, SpritesStandOnTheirPivotAndTurnRound) {
  NewCamera();
  auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
  // From a file, as content has it: drawn without its empty parts.
  sprite->SetSprite(
      MakeAsset<Sprite>(Texture::FromBytes(Quarters(256)->EncodePng()), Rect{}, Vector2(0, 0), 8.0f));
  // 256 pixels at 8 a unit are 32 units. With the pivot at the lower left corner the sprite covers
  // screen pixels 32 to 64 both ways, and 28 is outside.
  Frames(1);
  EXPECT_EQ(At(36, 36), kGreen);
  EXPECT_EQ(At(60, 36), kRed);
  EXPECT_EQ(At(60, 60), kBlack);
  EXPECT_EQ(At(28, 36), kBlack);
  EXPECT_EQ(sprite->WorldBounds().center, Vector3(16, 16, 0));
  // Flips about the pivot, not the middle: the sprite now covers x from 0 to 32, with the green
  // quarter next to the pivot. Magenta light turns green to black and leaves red as it is.
  sprite->SetFlipX(true);
  sprite->SetColor({1, 0, 1, 1});
  Frames(1);
  EXPECT_EQ(At(28, 36), kBlack);  // green in magenta light
  EXPECT_EQ(At(4, 36), kRed);
  EXPECT_EQ(At(36, 36), kBlack);
}

TEST_F(RendererTest, APictureMayBeChangedAndLeaveTheGpuMeanwhile) {
  NewCamera();
  Ref<Texture> texture = Texture::FromBytes(Quarters(256)->EncodePng());
  auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
  sprite->SetSprite(MakeAsset<Sprite>(texture, Rect{}, Vector2(0.5f, 0.5f), 4.0f));
  Frames(1);
  EXPECT_EQ(At(16, 16), kGreen);
  sprite->SetEnabled(false);
  Frames(2);
  // After two frames without the sprite nothing needs the texture, so a limit of 0 can push it off
  // the GPU. The next frame has to bring it back.
  Texture::FitGpuMemory(0);
  sprite->SetEnabled(true);
  Frames(1);
  EXPECT_EQ(At(16, 16), kGreen);
  std::vector<Color32> blue(64 * 64, kBlue);
  // The block reaches from 224 to 288 and the picture ends at 256, so only 32 x 32 of it fit. At 4
  // pixels a unit they begin at screen pixel 56: 60 turns blue and 50 stays empty.
  texture->SetPixels(224, 224, 64, 64, blue.data());  // where nothing was seen, and beyond
  texture->Apply();
  Frames(1);
  EXPECT_EQ(At(60, 60), kBlue);
  EXPECT_EQ(At(50, 50), kBlack);
  EXPECT_EQ(At(16, 16), kGreen);
}

TEST_F(RendererTest, SmallPicturesAreDrawnFromSmallCopiesAndLookTheSame) {
  NewCamera();
  auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
  const Ref<Texture> original = Patch(kRed)->texture;
  const std::string file = PackedPicture::Write(original->Pixels(), 256, 256, 1, 1);
  auto picture = [&](float pixelsPerUnit, float turn, bool sendAll) {
    // A fresh texture for each picture, so that no copies sent for an earlier one are at hand.
    Ref<Texture> texture = Texture::FromBytes(file);
    if (sendAll) SentCopies::Want(*texture, 0);
    sprite->SetSprite(MakeAsset<Sprite>(texture, Rect{}, Vector2(0.5f, 0.5f), pixelsPerUnit));
    sprite->Owner().SetEulerAngles({0, 0, turn});
    Frames(1);
    return Graphics::CaptureScreen()->Pixels();
  };
  auto difference = [](const std::vector<Color32>& a, const std::vector<Color32>& b) {
    // The largest difference of any single channel, not the sum of three; alpha is left out.
    int most = 0;
    for (size_t i = 0; i < a.size(); ++i)
      most =
          std::max({most, std::abs(a[i].r - b[i].r), std::abs(a[i].g - b[i].g), std::abs(a[i].b - b[i].b)});
    return most;
  };
  constexpr int kRounding = 10;
  // From 256 / 20, about 13 pixels wide, to 256 / 0.5 = 512, far larger than the screen.
  for (const float pixelsPerUnit : {20.0f, 7.8f, 5.7f, 4.2f, 3.9f, 2.1f, 1.0f, 0.5f})
    for (const float turn : {0.0f, 30.0f, 45.0f})
      EXPECT_LE(difference(picture(pixelsPerUnit, turn, false), picture(pixelsPerUnit, turn, true)),
                kRounding)
          << pixelsPerUnit << " " << turn;
  // One that grows gets its larger copies.
  Ref<Texture> texture = Texture::FromBytes(file);
  sprite->SetSprite(MakeAsset<Sprite>(texture, Rect{}, Vector2(0.5f, 0.5f), 7.8f));
  Frames(1);
  Graphics::CaptureScreen();
  // About 33 pixels wide before and 263 now, more than the file's 256. The loop above left the
  // sprite turned by 45 degrees, which is why it is compared with a picture at 45; the scale stays
  // for that one too.
  sprite->Owner().SetLocalScale(8);
  Frames(1);
  EXPECT_LE(difference(Graphics::CaptureScreen()->Pixels(), picture(7.8f, 45, true)), kRounding);
}

TEST_F(RendererTest, ADamagedPictureIsEmptyAndSaysSo) {
  NewCamera();
  std::string file = PackedPicture::Write(Quarters(256)->Pixels(), 256, 256, 1, 1);
  // A file cut in half is refused as soon as it is read.
  EXPECT_THROW(Texture::FromBytes(file.substr(0, file.size() / 2)), std::runtime_error);
  // The length and the first 80 bytes stay right, so reading succeeds and the damage is found only
  // later. The sprite then draws nothing, where a whole picture would be green at (16, 16), and
  // the log says why.
  std::fill(file.begin() + 80, file.end(), '\xff');
  Put(MakeAsset<Sprite>(Texture::FromBytes(file), Rect{}, Vector2(0.5f, 0.5f), 4.0f), {});
  Frames(1);
  EXPECT_EQ(At(16, 16), kBlack);
  EXPECT_NE(Logged().find("The picture is damaged."), std::string::npos);
}

TEST_F(RendererTest, ManySpritesOfOnePictureAreDrawnInOneGo) {
  NewCamera();
  auto picture = MakeAsset<Sprite>(MakeAsset<Texture>(4, 4, kWhite), Rect{}, Vector2(0.5f, 0.5f), 1.0f);
  for (int i = 0; i < 64; ++i) {
    auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
    sprite->SetSprite(picture);
    sprite->SetColor(i % 2 ? Color(1, 0, 0) : Color(0, 1, 0));
    // Eight by eight sprites, 8 units apart. The first lies at pixel 4, 4 and is green, the last
    // at 60, 60 and is red: different colours and places must still fit into one draw call.
    sprite->Owner().SetPosition({-28.0f + 8 * (i % 8), -28.0f + 8 * (i / 8), 0});
  }
  int before = Graphics::DrawCalls();
  Frames(1);
  EXPECT_EQ(Graphics::DrawCalls() - before, 1);
  EXPECT_EQ(At(4, 4), kGreen);
  EXPECT_EQ(At(60, 60), kRed);
}

TEST_F(RendererTest, WhatIsOnlyDrawnIsSeenWithoutItsLists) {
  NewCamera();
  std::vector<Mesh::Part> parts(400, {Mesh::Quad(20, 20), Matrix4()});
  auto many = NewSquare(Color(1, 0, 0), {-16, 0, 0}, 1);
  const Ref<Mesh> all = Mesh::Combine(parts);
  all->OnlyDraw();
  many->SetSharedMesh(all);
  Frames(1);
  EXPECT_EQ(At(16, 32), kRed);
  EXPECT_TRUE(all->positions.empty());
  // The lists are empty by now, so the mesh has to be drawn at its new place from what was sent
  // before. Its 20 units move from pixels 6 to 26 over to 38 to 58.
  many->Owner().SetPosition({16, 0, 0});
  Frames(1);
  EXPECT_EQ(At(16, 32), kBlack);
  EXPECT_EQ(At(48, 32), kRed);
}

// A strip of two squares; the upper one hangs on a bone.
TEST_F(RendererTest, MeshesBendWithTheirBonesAndShapes) {
  NewCamera();
  auto strip = SceneObject::Create("strip")->Add<SkinnedMeshRenderer>();
  strip->Owner().SetLocalScale({2, 2, 2});
  auto bone = SceneObject::Create("bone", &strip->Owner());
  auto mesh = MakeAsset<Mesh>();
  mesh->positions = {{-4, -4}, {-4, 4}, {4, 4}, {4, -4}};
  mesh->triangles[0] = {0, 1, 2, 0, 2, 3};
  mesh->bindPoses = {Matrix4(), Matrix4()};
  // The two lower corners follow bone 0, the strip itself, and the two upper ones bone 1, in the
  // order given to SetBones.
  mesh->boneWeights = {{{0}}, {{1}}, {{1}}, {{0}}};
  mesh->blendShapes = {{"wide", {{-4, 0}, {-4, 0}, {4, 0}, {4, 0}}, {}}};
  strip->SetSharedMesh(mesh);
  strip->SetBones({Ref<SceneObject>(&strip->Owner()), bone});
  strip->SetSharedMaterial(MakeAsset<Material>("Flat Solid"));
  // Unbent, the strip reaches from -4 to 4, doubled by its scale: pixels 24 to 40.
  Frames(1);
  EXPECT_EQ(At(38, 38), kWhite);
  EXPECT_EQ(At(38, 46), kBlack);
  bone->SetLocalPosition({0, 6, 0});
  strip->SetBlendShapeWeight(0, 100);
  Frames(1);
  EXPECT_EQ(At(32, 50), kWhite);
  EXPECT_EQ(At(46, 32), kWhite);
  // Corner 2 starts at (4, 4); the shape at full weight adds (4, 0), the bone (0, 6), and the
  // scale doubles (8, 10) to (16, 20).
  EXPECT_EQ(strip->WorldBounds().Max(), Vector3(16, 20, 0));
  EXPECT_EQ(strip->Bake()->positions[2], Vector3(16, 20, 0));
}

TEST_F(RendererTest, LinesKeepTheirWidthRoundCorners) {
  NewCamera();
  auto line = SceneObject::Create("line")->Add<LineRenderer>();
  line->SetSharedMaterial(MakeAsset<Material>("Flat Solid"));
  line->SetPositions({{-20, -20, 0}, {-20, 20, 0}, {20, 20, 0}});
  line->Style().width = 8;
  line->Style().SetColors({1, 0, 0}, {0, 0, 1});
  // With and without rounded corners the straight parts must be equally wide: the left one covers
  // x from 8 to 16, the upper one y from 48 to 56. The points looked at lie 4 units from an end of
  // the 80, where the colour is still almost pure.
  for (int corners : {0, 4}) {
    line->Style().cornerVertices = corners;
    Frames(1);
    EXPECT_EQ(At(9, 16).g, 0);
    EXPECT_GT(At(9, 16).r, 200);
    EXPECT_GT(At(15, 16).r, 200);
    EXPECT_EQ(At(7, 16), kBlack);
    EXPECT_EQ(At(17, 16), kBlack);
    EXPECT_GT(At(48, 49).b, 200);
    EXPECT_GT(At(48, 55).b, 200);
    EXPECT_EQ(At(48, 57), kBlack);
  }
}

TEST_F(RendererTest, TrailsFollowAndFade) {
  NewCamera();
  auto trail = SceneObject::Create("trail")->Add<TrailRenderer>();
  trail->SetSharedMaterial(MakeAsset<Material>("Flat Solid"));
  trail->Style().width = 8;
  trail->SetSeconds(0.5f);
  for (int i = 0; i <= 20; ++i) {
    // Two units a frame, from pixel 12 to 52, so 56 is never reached.
    trail->Owner().SetPosition({-20.0f + 2 * i, 0, 0});
    Frames(1);
  }
  EXPECT_EQ(At(16, 32), kWhite);
  EXPECT_EQ(At(50, 32), kWhite);
  EXPECT_EQ(At(56, 32), kBlack);
  Frames(20);
  // The trail passed pixel 16 in step 2 and pixel 50 in step 19. They are now 38 and 21 frames
  // old: the first has faded, the second hasn't. After 30 more frames that is gone too.
  EXPECT_EQ(At(16, 32), kBlack);
  EXPECT_EQ(At(50, 32), kWhite);
  Frames(30);
  EXPECT_EQ(At(50, 32), kBlack);
}

}  // namespace
