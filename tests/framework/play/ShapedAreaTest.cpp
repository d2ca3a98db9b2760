// Areas with a shape of their own.
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "framework/play/spare/ColliderTouchArea.h"
#include "framework/play/touch/FitTouchAreaToRectTransform.h"
#include "tests/framework/play/TouchTest.h"

using namespace engine;
using namespace MirelTouch;

namespace {

// Make() must run before a test uses shape, because it creates that object anew and stores it
// here.
struct ShapedAreaTest : TouchTest {
  // Its rectangle is 200 x 200 in the middle of the screen; the shape sits on a child to the right.
  template <class T>
  Ref<T> Make() {
    auto area = SceneObject::Create("area")->Add<T>();
    area->Camera = camera;
    // The camera from SetUp stands at z -10, inside a ball of radius 30 around z 0. From -500 it
    // has even the ball of radius 70 wholly in front.
    camera->Owner().SetPosition({400, 300, -500});  // before the ball
    area->Owner().SetPosition({400, 300});
    area->Extents = {100, 100};
    shape = SceneObject::Create("shape", &area->Owner());
    shape->SetLocalPosition({50, 0});
    return area;
  }
  // To the left, on the shape, beside it, and on it outside of the rectangle.
  static std::string Hits(const TouchArea& area) {
    std::string hits;
    // The rectangle reaches from x 300 to 500 and the shape is centred at 450. "0100" thus means a
    // hit at 450 alone, and a 1 at the end would be a hit beyond the rectangle.
    for (float x : {350.0f, 450.0f, 490.0f, 510.0f}) hits += area.HitTest(Vector2(x, 300)) ? '1' : '0';
    return hits;
  }
  Ref<SceneObject> shape;
};

TEST_F(ShapedAreaTest, CollidersCountAlsoWhenTheyAreOff) {
  auto area = Make<ColliderTouchArea>();
  // Without a collider there is no hit, not even within the rectangle.
  EXPECT_EQ(Hits(*area), "0000");
  auto ball = shape->Add<SphereCollider3D>();
  ball->SetRadius(30);
  EXPECT_EQ(Hits(*area), "0100");
  ball->SetEnabled(false);
  EXPECT_EQ(Hits(*area), "0100");
  // A hit test may not leave the collider switched on as a side effect.
  EXPECT_FALSE(ball->Enabled());
  // The ball now spans 380 to 520. That takes in 490 and 510, but 510 is outside the rectangle, so
  // both conditions have to hold.
  ball->SetRadius(70);
  EXPECT_EQ(Hits(*area), "0110") << "within the rectangle";
  // Destroyed at once, so that the hits below can come from the disc alone.
  DestroyNow(ball);
  auto disc = shape->Add<CircleCollider2D>();
  disc->SetRadius(30);
  disc->SetEnabled(false);
  EXPECT_EQ(Hits(*area), "0100");
  area->Camera = nullptr;
  // Unlike a plain TouchArea, this one hits nothing without a camera, even with TouchAnywhere.
  area->TouchAnywhere = true;
  EXPECT_EQ(Hits(*area), "0000");
}

TEST_F(ShapedAreaTest, MeshesCountWhereTheyAreDrawn) {
  auto area = Make<MeshTouchArea>();
  auto renderer = shape->Add<MeshRenderer>();
  EXPECT_EQ(Hits(*area), "0000");
  renderer->SetSharedMesh(Mesh::Quad(60, 60));
  EXPECT_EQ(Hits(*area), "0100");
  // The quad grows from 420..480 to 390..510 and is mirrored as well, which turns its triangles
  // round. They must count all the same.
  shape->SetLocalScale({-2, 1, 1});
  EXPECT_EQ(Hits(*area), "0110");
}

TEST_F(ShapedAreaTest, AnAreaFitsARectangle) {
  Ref<TouchArea> area = Area({0, 0, 10, 10});
  Ref<RectTransform> rect = RectTransform::Create("rectangle", nullptr);
  rect->SetSizeDelta({100, 40});
  rect->SetPivot({0, 0});
  rect->Owner().SetPosition({200, 100});
  rect->Owner().SetLocalScale(2);
  rect->Owner().Add<FitTouchAreaToRectTransform>();
  Frames(1);
  // The component was added without an area beside it and says so in the log once frames run.
  EXPECT_NE(Logged().find("m_TouchArea is not assigned"), std::string::npos);
  auto own = rect->Owner().Add<TouchArea>();
  // The area came later, so the update is called by hand. With the pivot at the lower left corner,
  // 100 x 40 at scale 2 reaches from (200, 100) to (400, 180).
  rect->Owner().Get<FitTouchAreaToRectTransform>()->UpdateTouchAreaBounds();
  EXPECT_EQ(own->Bounds().Min(), Vector3(200, 100, 0));
  EXPECT_EQ(own->Bounds().Max(), Vector3(400, 180, 0));
}

}  // namespace
