/*
 * Runs a jelly bone, pooled particle effects, a shadow and a material cache for a while and checks
 * what they leave on the scene's objects. The bone and the particles move on with the world's
 * frames, whereas a Shadow is no component and has to be ticked by hand after each frame. Several
 * tests use one object twice, to show that nothing of the first use stays behind.
 */
#include "engine/render/Display.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/effects/JiggleBone.h"
#include "toolkit/effects/MaterialCache.h"
#include "toolkit/effects/ParticleEffect.h"
#include "toolkit/effects/ShadowManager.h"

using namespace engine;
using namespace Toolkit;

namespace {

class EffectsTest : public WorldTest {};

TEST_F(EffectsTest, AJellyBoneTrailsBehindAndComesToRest) {
  Ref<SceneObject> body = SceneObject::Create("body"), leaf = SceneObject::Create("leaf");
  leaf->SetParent(body.Get());
  Ref<JiggleBone> bone = leaf->Add<JiggleBone>();
  bone->boneUpAxis = {0, 0, 1};
  bone->ConfigureToJiggleAlongDirection({0, 1, 0});
  Frames(30);
  EXPECT_LT(Angle(leaf->Rotation(), {}), 0.5f) << "it rests as it was made";
  float most = 0;
  for (int i = 0; i < 20; ++i) {
    // The body moves 0.1 units a frame and stops at 1.9. The leaf must lag visibly meanwhile, but
    // by no more than about 45 degrees.
    body->SetPosition({0.1f * static_cast<float>(i), 0, 0});
    Frames(1);
    most = std::max(most, Angle(leaf->Rotation(), {}));
  }
  EXPECT_GT(most, 2);
  EXPECT_LE(most, 45.1f);
  Frames(180);
  EXPECT_LT(Angle(leaf->Rotation(), {}), 0.5f);
}

struct Hub : ParticleHub {
  Ref<ParticleEffect> splash;
};

TEST_F(EffectsTest, AHubMakesEffectsOnceAndUsesThemInTurn) {
  Ref<Hub> hub = SceneObject::Create("hub")->Add<Hub>();
  hub->FireEffect(hub->splash, {1, 0, 0});  // an empty slot does nothing
  Ref<SceneObject> original = SceneObject::Create("splash");
  Ref<ParticleSystem> system = original->Add<ParticleSystem>();
  // The original must not start by itself, so that only FireEffect() sets particles flying.
  system->main.playOnAwake = false;
  hub->splash = original->Add<ParticleEffect>();
  hub->splash->poolSize = 2;

  Ref<ParticleEffect> first =
      hub->FireEffect(hub->splash, {.position = {1, 0, 0}, .color = Color(1, 0, 0), .burst = 7});
  Ref<ParticleEffect> second = hub->FireEffect(hub->splash, {2, 0, 0});
  EXPECT_TRUE(first->IsPlaying()) << "from the start, though nothing flies yet";
  EXPECT_FALSE(first == second);
  second->Stop();
  Frames(3);
  EXPECT_EQ(first->Get<ParticleSystem>()->ParticleCount(), 7);
  EXPECT_EQ(first->Get<ParticleSystem>()->Particles()[0].startColor, Color(1, 0, 0));
  EXPECT_FALSE(second->IsPlaying()) << "it was stopped before it began";
  // With a pool of two the third call comes round to the first effect again, even though the
  // second is the one that was stopped.
  EXPECT_EQ(hub->FireEffect(hub->splash, {3, 0, 0}), first);
}

TEST_F(EffectsTest, AShadowIsSmallUnderWhatIsHighAndGoneUnderWhatSinks) {
  Ref<SceneObject> picture = SceneObject::Create("picture");
  Ref<MeshRenderer> renderer = picture->Add<MeshRenderer>();
  Ref<Mesh> flat = MakeAsset<Mesh>();
  flat->positions = {{-1, 0, -1}, {1, 0, -1}, {0, 0, 1}};
  flat->triangles = {{0, 1, 2}};
  flat->RecalculateBounds();
  renderer->SetSharedMesh(flat);
  // The picture mesh is 2 units wide and the size given to Setup() is 2 as well, so a full shadow
  // has scale 1.
  Shadow shadow(picture);
  Ref<SceneObject> ball = SceneObject::Create("ball");
  const struct {
    float height, size;
  } cases[] = {{0.5f, 1}, {2, 0.55f}, {5, 0.1f}, {-0.05f, 0.5f}, {-0.2f, 0}};
  for (const auto& c : cases) {
    shadow.Setup(*ball, {2, 1, 2});
    shadow.LockShadowPlane(0);
    ball->SetPosition({3, c.height, 0});
    // The size approaches its goal over many frames, so it is checked only after 200 of them.
    for (int i = 0; i < 200; ++i) {
      Frames(1);
      shadow.Tick();
    }
    EXPECT_NEAR(picture->LocalScale().x, c.size, 0.01f) << c.height;
    EXPECT_EQ(picture->Position(), Vector3(3, 0, 0));
  }
  shadow.DestroyWithAnimation();
  for (int i = 0; i < 60; ++i) {
    Frames(1);
    shadow.Tick();
  }
  // Tick() returns false once the closing animation is over, which tells the owner that the shadow
  // can be used again.
  EXPECT_FALSE(shadow.Tick()) << "free for another one";
}

TEST_F(EffectsTest, AShadowThatWasSquareIsRoundForTheNextOne) {
  Ref<SceneObject> picture = SceneObject::Create("picture"), ball = SceneObject::Create("ball");
  Ref<SpriteRenderer> renderer = picture->Add<SpriteRenderer>();
  Ref<Sprite> round = MakeAsset<Sprite>(), square = MakeAsset<Sprite>();
  // The round sprite has to be in place before the Shadow is made, as it is the one that a Setup()
  // without a sprite goes back to.
  renderer->SetSprite(round);
  Shadow shadow(picture);
  shadow.Setup(*ball, {1, 1, 1}, {.sprite = square, .material = MakeAsset<Material>("Mirel/Color")});
  EXPECT_EQ(renderer->GetSprite(), square);
  shadow.Setup(*ball, {1, 1, 1});
  EXPECT_EQ(renderer->GetSprite(), round);
  EXPECT_TRUE(renderer->SharedMaterials().empty()) << "drawn as every picture is";
}

TEST_F(EffectsTest, PartsThatShareAMaterialShareItsCopy) {
  Ref<Material> skin = MakeAsset<Material>("Mirel/Color");
  Ref<MeshRenderer> arm = SceneObject::Create("arm")->Add<MeshRenderer>(),
                    leg = SceneObject::Create("leg")->Add<MeshRenderer>();
  arm->SetSharedMaterial(skin);
  leg->SetSharedMaterial(skin);
  MaterialCache cache;
  cache.Use(*arm);
  cache.Use(*leg);
  // Using the same renderer again must change nothing. If its copy were taken for an original and
  // copied in turn, leg would no longer share with arm.
  cache.Use(*leg);
  EXPECT_EQ(arm->SharedMaterial(), leg->SharedMaterial());
  EXPECT_EQ(cache.GetShared(leg->SharedMaterial()), skin);
  cache.SetColor("_Color", {1, 0, 0});
  // The colour goes to the copy. The asset itself keeps its own, so other users of the skin aren't
  // tinted.
  EXPECT_FALSE(skin->MainColor() == Color(1, 0, 0));
}

}  // namespace
