// The bodies of blobs: they rest, are carried, stick and come off.
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DGasBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Toolkit;
using namespace Periodo;

namespace {

struct BlobTest : WorldTest {
  // Each test gets a world, a ground and an element of its own, so it may change the element
  // freely.
  void SetUp() override {
    WorldTest::SetUp();
    Ref<B2DWorld> scene = SceneObject::Create("World")->Add<B2DWorld>();
    scene->Gravity = {0, -28};
    world = scene->World();
    B2D::SetGravity(world, scene->Gravity);
    BodyDef def;
    def.userData = CollisionTag::Ground;
    ground = B2D::CreateBody(world, def);
    B2D::AddBoxShape(ground, 20, 1, {0, -1}, 0, ShapeDef());
    element = MakeAsset<BlobDescription>();
    element->Edges = 14;
    element->Width = 1.6f;
    element->Height = 1.2f;
  }
  // Takes the element as it is at the moment of the call, so a test that changes Edges or the
  // shape has to do so in the right order. The blob starts in the air above x = 0 and falls once
  // frames run.
  Ref<B2DBlob> Soft(float height) {
    Ref<B2DBlob> blob = SceneObject::Create("Blob")->Add<B2DBlob>();
    blob->BlobStrength = 5;
    blob->BuildBlob(*element, element->CreatePath(), {0, height, 0});
    return blob;
  }
  WorldHandle world;
  BodyHandle ground;
  Ref<BlobDescription> element;
};

TEST_F(BlobTest, ASoftOneComesToRestInItsShape) {
  Ref<B2DBlob> blob = Soft(4);
  Frames(400);
  EXPECT_TRUE(blob->IsWhole());
  EXPECT_LT(blob->Velocity.Length(), 0.01f);
  // At rest the middle is about one Height, 1.2, above the ground, with room for the blob to sag.
  EXPECT_NEAR(blob->Center.y, element->Height, 0.45f);
  EXPECT_NEAR(blob->Center.x, 0, 0.3f);
}

TEST_F(BlobTest, AFingerCarriesEveryKind) {
  // The three kinds stand at x = -8, 0 and 8, so that none is in the way of another while it is
  // carried.
  Ref<B2DGasBlob> gas = SceneObject::Create("Gas")->Add<B2DGasBlob>();
  element->Edges = 8;
  gas->BuildBlob(*element, {-8, 4, 0});
  // Just the gas has 8 edges. The number goes back to 14 before the soft one is built in the loop
  // below.
  element->Edges = 14;
  Ref<Mesh> shape = Mesh::Quad(3, 3);
  shape->positions = {{-1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}};
  shape->triangles[0] = {0, 1, 2, 3, 4, 5};
  // The positions were replaced by two triangles that form a square from -1 to 1, but the bounds
  // still belong to the quad made before.
  shape->RecalculateBounds();
  element->ShapeMesh = shape;
  Ref<B2DMeshBlob> solid = SceneObject::Create("Solid")->Add<B2DMeshBlob>();
  solid->MaxDensity = 1;
  solid->BuildMeshBlob(*element, {8, 4, 0}, 0);
  for (AB2DBlob* blob : {static_cast<AB2DBlob*>(Soft(4).Get()), static_cast<AB2DBlob*>(gas.Get()),
                         static_cast<AB2DBlob*>(solid.Get())}) {
    Frames(1);
    blob->StartDrag(blob->Center);
    blob->MouseTarget = blob->Center + Vector2(2, 3);
    const Vector2 to = blob->MouseTarget;
    // The target is about 3.6 away at first, and 90 frames have to bring the middle to within 0.8
    // of it.
    Frames(90);
    EXPECT_LT(Distance(blob->Center, to), 0.8f) << ClassName(typeid(*blob));
    EXPECT_TRUE(blob->IsWhole());
    blob->StopDrag();
  }
}

TEST_F(BlobTest, APullMovesTheMiddleOfASoftOneAndAHopAllOfIt) {
  // No frame runs in this test, so gravity and springs have no part in the speeds: they are just
  // what the two calls have set.
  Ref<B2DBlob> pulled = Soft(8), hopping = Soft(14);
  auto skin = [](const B2DBlob& blob) { return B2D::GetLinearVelocity(blob.BlobBones()[0].Body).x; };
  pulled->AddForce({3, 0});
  hopping->Hop({3, 0});
  EXPECT_FLOAT_EQ(pulled->GetForce().x, 3);
  EXPECT_FLOAT_EQ(skin(*pulled), 0);
  EXPECT_FLOAT_EQ(hopping->GetForce().x, 3);
  EXPECT_FLOAT_EQ(skin(*hopping), 3);
}

TEST_F(BlobTest, NothingIsLeftOfOneThatWasDestroyed) {
  Ref<B2DBlob> blob = Soft(4);
  Frames(5);
  // Gives back where the blob was, still above 2 after five frames of falling from 4. A second
  // call finds no body and gives zero.
  EXPECT_GT(blob->DestroyBlob().y, 2);
  EXPECT_EQ(blob->DestroyBlob(), Vector3()) << "only once";
  // The search begins at 0.1 to leave out the ground, so each shape it found would be a remnant of
  // the blob.
  EXPECT_EQ(B2D::QueryAABB(world, {-20, 0.1f}, {20, 20}).size(), 0u);
}

TEST_F(BlobTest, AStickyOneHangsUntilItIsLetGo) {
  Ref<B2DBlob> blob = Soft(4);
  blob->StickyStrength = 1000;
  BodyDef def;
  def.position = {0, 5.4f};
  // The roof is a body without a shape. Nothing can touch it, so the contacts are made by hand
  // below.
  const BodyHandle roof = B2D::CreateBody(world, def);
  Frames(1);
  B2DCollisionData contact;
  contact.otherBody = roof;
  contact.ManifoldPoints.resize(1);
  // The outline starts at the top and has 14 points, so 13, 0 and 1 are neighbours there, on the
  // side that faces the roof.
  for (size_t bone : {0u, 1u, 13u}) {
    contact.thisBody = blob->BlobBones()[bone].Body;
    contact.WorldManifold.pointA = B2D::GetPosition(contact.thisBody);
    blob->OnStickyHit(contact);
  }
  Frames(120);
  EXPECT_GT(blob->Center.y, 2.4f);
  blob->RemoveStickConnectedTo(roof);
  Frames(120);
  // Once let go it falls to where a soft one rests, well below the 2.4 it was held above.
  EXPECT_LT(blob->Center.y, 2);
}

}  // namespace
