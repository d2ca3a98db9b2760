/*
 * Runs the physics components in a scene, as a game would use them. Tests put a body and a shape
 * on an object, set their fields before the first frame and then let frames pass, in which the
 * components start, the world steps and the objects take over the poses of their bodies. What is
 * checked is the object's place, the B2D state behind it and the log, which stays empty unless a
 * mistake was made on purpose. A test that resets the scene has to add a B2DWorld of its own.
 */
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/physics2d/spare/B2DJoint.h"

using namespace engine;
using namespace Toolkit;

class B2DComponentsTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // One physics step for each frame, so that Seconds can count in frames.
    Time::SetFixedDeltaTime(kFixedFrame);
    world = SceneObject::Create("world")->Add<B2DWorld>();
  }
  static Ref<SceneObject> At(Vector3 position, SceneObject* parent = nullptr) {
    auto object = SceneObject::Create("thing", parent);
    object->SetPosition(position);
    return object;
  }
  static Ref<B2DBody> Body(Vector3 position, BodyType type = BodyType::DYNAMIC_BODY) {
    auto body = At(position)->Add<B2DBody>();
    body->type = type;
    return body;
  }
  static void Seconds(float seconds) { Frames(RoundToInt(seconds * 60)); }
  Ref<B2DWorld> world;
};

TEST_F(B2DComponentsTest, ThirtyPiecesStayInTheirBox) {
  for (bool swapped : {false, true}) {
    // Also removes the world that SetUp has made, so a new one is made for each round.
    World::Reset();
    auto world = SceneObject::Create("world");
    // Asleep until ContinuousPhysics is set, so the component wakes with it.
    world->SetActive(false);
    world->Add<B2DWorld>()->ContinuousPhysics = true;
    world->SetActive(true);
    auto box = Body({0, 5}, BodyType::STATIC_BODY)->Owner().Add<B2DEdgeBoxShape>();
    // The markers are swapped in x in the second round. Both rounds must give the same box, from
    // -4 to 4 and from 0 to 10.
    box->MinPos = At({swapped ? 4.0f : -4.0f, 0});
    box->MaxPos = At({swapped ? -4.0f : 4.0f, 10});
    auto wedge = MakeAsset<Mesh>();
    wedge->positions = {{-0.4f, -0.3f}, {0.4f, -0.3f}, {0, 0.5f}, {0, -0.5f}};
    wedge->triangles[0] = {0, 1, 2, 0, 1, 3};  // one each way round
    std::vector<Ref<SceneObject>> pieces;
    for (int i = 0; i < 30; ++i) {
      // Five rows of six: x runs from -3 to 3 and y from 1.5 to 7.9, so the pieces begin inside
      // the box.
      auto piece = Body({-3.0f + i % 6 * 1.2f, 1.5f + i / 6 * 1.6f, 2});
      pieces.push_back(&piece->Owner());
      piece->Owner().SetEulerAngles({0, 0, 25.0f * i});
      // 40 units a second are two thirds of a unit in each step, enough to carry the middle of a
      // small piece across a thin wall between two steps.
      piece->LinearVelocity = {i % 2 ? 40.0f : -40.0f, 0};
      if (i % 3 == 0) piece->Owner().Add<B2DCircleShape>()->Radius = 0.4f;
      if (i % 3 == 1) {
        piece->Owner().Add<B2DBoxShape>()->width = 0.4f;
        piece->Get<B2DBoxShape>()->height = 0.3f;
      }
      if (i % 3 == 2) piece->Owner().Add<B2DMeshShape>()->CollisonMesh = wedge;
    }
    Seconds(20);
    for (auto& piece : pieces) {
      Vector3 at = piece->Position();
      // The depth of 2 must come through unchanged, as the physics knows just x and y.
      EXPECT_TRUE(std::abs(at.x) < 4 && at.y > 0 && at.y < 10 && at.z == 2) << at.x << " " << at.y;
    }
    EXPECT_EQ(Logged(), "");
  }
}

TEST_F(B2DComponentsTest, ObjectsFollowTheirBodies) {
  // Each case starts from a turn and expects a quarter turn more: 30 + 90 = 120, or 30 - 90 = -60,
  // which is 300, when it is inverted. An object seen from behind keeps its half turn about y.
  struct {
    const char* what;
    bool copy, invert;
    Vector3 turn, after;  // a quarter turn of the body later
  } cases[] = {
      {"plain", true, false, {0, 0, 30}, {0, 0, 120}},
      {"from 0", false, false, {0, 0, 30}, {0, 0, 120}},
      {"against it", true, true, {0, 0, 30}, {0, 0, 300}},
      {"seen from behind", true, false, {0, 180, 0}, {0, 180, 90}},
  };
  for (auto& c : cases) {
    World::Reset();
    SceneObject::Create("world")->Add<B2DWorld>();
    auto body = Body({1, 2, 5});
    body->Owner().SetEulerAngles(c.turn);
    body->CopyRotation = c.copy;
    body->InvertRotation = c.invert;
    body->GravityScale = 0;
    // A quarter turn a second. Together with 3 units a second from x = 1 this should lead to x = 4
    // after one second.
    body->AngularVelocity = kPi / 2;
    body->LinearVelocity = {3, 0};
    body->Owner().Add<B2DBoxShape>();
    // Two frames more than a second. A step is 0.05 units and 1.5 degrees here, which is why the
    // checks allow 0.11 units and 4 degrees.
    Frames(62);  // starts, and the last step's pose
    Vector3 at = body->Owner().Position();
    EXPECT_NEAR(at.x, 4, 0.11f) << c.what;
    EXPECT_EQ(at.z, 5) << c.what;
    EXPECT_LT(Angle(body->Owner().Rotation(), Quaternion::Euler(c.after)), 4) << c.what;
  }
}

TEST_F(B2DComponentsTest, ShapesAreMeasuredInTheScene) {
  // Starts the shape by hand, without waiting for a frame. The mass can stand for the area because
  // the shapes have a density of 1.
  auto area = [](const Ref<B2DShape>& shape) {
    shape->OnStart();
    return B2D::GetMass(shape->Get<B2DBody>()->body);
  };
  auto box = Body({0, 0})->Owner().Add<B2DBoxShape>();
  box->Owner().SetLocalScale({-2, 2, 1});  // mirrored
  box->height = 2;
  // Width and height are halves and grow with the scale, whose sign doesn't count: 2 * 1 * 2 = 4
  // by 2 * 2 * 2 = 8.
  EXPECT_NEAR(area(box), 4 * 8, 0.01f);
  auto circle = Body({0, 0})->Owner().Add<B2DCircleShape>();
  // A circle can't become an ellipse. It takes the larger scale, 3, and gets a radius of 1.5.
  circle->Owner().SetLocalScale({1, 3, 2});
  EXPECT_NEAR(area(circle), kPi * 1.5f * 1.5f, 0.01f);

  auto polygon = Body({5, 5})->Owner().Add<B2DPolygonShape>();
  // The corners are places in the scene, though the body itself is at (5, 5). Two sides of 2 at a
  // right angle enclose an area of 2.
  for (Vector3 corner : {Vector3(5, 5), Vector3(7, 5), Vector3(5, 7)})
    polygon->vertexTransform.push_back(At(corner, &polygon->Owner()));
  EXPECT_NEAR(area(polygon), 2, 0.01f);
  Frames(1);
  EXPECT_EQ(polygon->Owner().ChildCount(), 0);  // the markers are gone, their corners aren't
  // Has to work from the corners that were kept, and to replace the old fixture: the body still
  // has one, not two.
  polygon->Recreate();
  EXPECT_TRUE(polygon->fixtures.first);
  EXPECT_EQ(B2D::GetFixtureCount(polygon->Get<B2DBody>()->body), 1);
  EXPECT_EQ(Logged(), "");

  At({0, 0})->Add<B2DBoxShape>();  // without a body
  Frames(2);
  EXPECT_EQ(lines.size(), 1u);
}

TEST_F(B2DComponentsTest, JointsStartWhatTheyNeedAndPointersDrag) {
  auto anchor = Body({0, 0}, BodyType::STATIC_BODY), swing = Body({1, 0});
  // Each joint needs the body of the other object, so whichever starts first has to get a body
  // started that isn't ready yet.
  auto hinge = swing->Owner().Add<B2DRevoluteJoint>(), back = anchor->Owner().Add<B2DRevoluteJoint>();
  hinge->other = anchor;
  back->other = swing;  // each other's
  // Measured from the swing at (1, 0), this is the origin, so the swing must stay at a distance of
  // 1 from it.
  hinge->anchor = {-1, 0};
  swing->Owner().Add<B2DCircleShape>()->Radius = 0.2f;
  Frames(1);
  EXPECT_TRUE(hinge->joint);
  EXPECT_TRUE(back->joint);
  // From here on the hinge alone holds the swing.
  B2D::DestroyJoint(back->joint);
  Seconds(0.3f);
  EXPECT_NEAR(swing->Owner().Position().Length(), 1, 0.05f);
  EXPECT_LT(swing->Owner().Position().y, -0.2f);

  auto camera = At({0, 0, -10})->Add<Camera>();
  camera->Owner().SetTag("MainCamera");
  // The middle of the screen, pixel 50, is 0 in the scene: pixel 82 is 3.2 and pixel 22 is -2.8.
  Display::SetSize(100, 100);  // ten pixels a unit
  auto loose = Body({3, 3});
  loose->GravityScale = 0;
  loose->Owner().Add<B2DCircleShape>();
  auto mouse = anchor->Owner().Add<B2DMouseJoint>();
  mouse->maxForce = 1000;
  Frames(2);
  auto pointer = [](TouchPhase phase, Vector2 position) {
    // Touches are taken up in the frames that follow, so some have to pass before the joint is
    // looked at.
    InputEvents::Touch(0, phase, position);
    Frames(2);
  };
  // This is (2, -3) in the scene, away from all shapes.
  pointer(TouchPhase::kBegan, {70, 20});  // nothing there
  EXPECT_FALSE(mouse->joint);
  pointer(TouchPhase::kEnded, {70, 20});
  pointer(TouchPhase::kBegan, {82, 82});
  EXPECT_TRUE(mouse->joint);
  pointer(TouchPhase::kMoved, {22, 82});
  Seconds(3);
  // The ball was gripped at (3.2, 3.2), about 0.28 from its middle, and it is this point that
  // follows the pointer. The tolerance of 0.4 leaves room for that.
  EXPECT_NEAR(Distance(loose->Owner().Position(), {-2.8f, 3.2f, 0}), 0, 0.4f);
  // The joint must go with the body it holds, and the end of the touch that comes later must find
  // nothing to let go.
  DestroyNow(&loose->Owner());  // still held
  EXPECT_FALSE(mouse->joint);
  pointer(TouchPhase::kEnded, {22, 82});
  EXPECT_EQ(Logged(), "");
}
