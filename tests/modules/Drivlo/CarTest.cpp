// The car on its wheels, and off them.
#include "engine/input/Input.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Drivlo/cameras/ClearView.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/car/CarVisuals.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/spare/CarMain.h"
#include "modules/Drivlo/spare/CarViews.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Drivlo;

namespace {

// Drives a car built from plain boxes and balls over flat ground and checks where it goes, how it
// stands and how it is seen. SetUp lays the ground and Car puts a car on it. The tests then give
// steering and motor anew before each frame and look at speed, direction or tilt. Most run several
// cars one after another in the same world, so each car and its obstacles are destroyed before the
// next begins. The last test has no car that drives and works on the camera's view alone.
struct CarTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Ref<BoxCollider3D> ground = SceneObject::Create("Ground")->Add<BoxCollider3D>();
    ground->SetSize({400, 10, 400});
    // The box is 10 high and its centre lies at -5, so the top is at height 0.
    ground->SetCenter({0, -5, 0});
    // Nothing here has friction, neither ground, frame, wheels nor walls, so all grip has to come
    // from the controller.
    ground->SetMaterial(slippery);
  }
  Ref<CarController> Car(const Vector3& place, const Vector3& degrees) {
    Ref<SceneObject> car = SceneObject::Create("Car");
    car->SetPosition(place);
    car->SetEulerAngles(degrees);
    Ref<Rigidbody3D> body = car->Add<Rigidbody3D>();
    body->SetMass(1000);
    Ref<BoxCollider3D> frame = car->Add<BoxCollider3D>();
    // The frame reaches from 1 to 2 in height, and the wheels, with their centres at 0.75 and a
    // radius of 0.75, touch the car's own zero. A car placed at height 0 thus stands on the
    // ground, with its frame clear of it.
    frame->SetCenter({0, 1.5f, 0});
    frame->SetSize({2.8f, 1, 5.6f});
    frame->SetMaterial(slippery);
    Ref<CarController> controller = car->Add<CarController>();
    // Front left, front right, rear left, rear right. The axles below pick the wheels by this
    // order.
    for (const Vector3& at : {Vector3(-1.45f, 0.75f, 1.7f), Vector3(1.45f, 0.75f, 1.7f),
                              Vector3(-1.45f, 0.75f, -1.7f), Vector3(1.45f, 0.75f, -1.7f)}) {
      Ref<SceneObject> wheel = SceneObject::Create("Wheel", &*car);
      wheel->SetLocalPosition(at);
      Ref<SphereCollider3D> ball = wheel->Add<SphereCollider3D>();
      ball->SetRadius(0.75f);
      ball->SetMaterial(slippery);
      controller->Wheels.push_back(wheel);
    }
    const std::vector<Ref<SceneObject>>& wheels = controller->Wheels;
    // Both axles have the first flag, but just the front one has the second.
    controller->axleInfos = {{wheels[0], wheels[1], true, true}, {wheels[2], wheels[3], true, false}};
    return controller;
  }
  Ref<PhysicsMaterial3D> slippery = [] {
    auto material = MakeAsset<PhysicsMaterial3D>();
    material->friction = 0;
    return material;
  }();
};

TEST_F(CarTest, TurnsTheWayItsWheelsStandForwardsAndBackwards) {
  struct Case {
    float motor, steering;
    int ahead, turn;
  };
  // The third case is the one to watch: with the same steering, a car that drives backwards turns
  // its nose the other way.
  for (const Case& c : {Case{1000, 20, 1, 1}, {1000, -20, 1, -1}, {-1000, 20, -1, -1}, {1000, 0, 1, 0}}) {
    Ref<CarController> car = Car({0, 0.1f, 0}, {});
    // The cars start a little above the ground and need these frames to settle on their wheels.
    Frames(30);
    for (int i = 0; i < 45; ++i) {
      car->SetSteeringAndMotor(c.motor, c.steering, 0);
      Frames(1);
    }
    EXPECT_TRUE(car->IsGrounded());
    EXPECT_GT(car->Speed() * static_cast<float>(c.ahead), 4) << c.motor;
    // Taken as a difference from 0, a small turn to the left is a small negative angle and not one
    // near 360.
    float yaw = DeltaAngle(0, car->Owner().EulerAngles().y);
    // Less than 3 degrees counts as straight on.
    EXPECT_EQ(std::abs(yaw) < 3 ? 0 : yaw > 0 ? 1 : -1, c.turn) << c.motor << " " << c.steering << " " << yaw;
    DestroyNow(&car->Owner());
  }
}

TEST_F(CarTest, ItsSoundFollowsTheGear) {
  Ref<CarController> car = Car({0, 0.1f, 0}, {});
  car->Owner().Add<CarVisuals>();
  Ref<CarSound> sound = car->Owner().Add<CarSound>();
  Frames(60);
  EXPECT_EQ(sound->currentGear, 0);
  // The same car goes on from one to the other, so the second round has to brake from full speed
  // before it can reach the gear for backwards.
  for (float motor : {1000.0f, -1000.0f}) {
    for (int i = 0; i < 150; ++i) {
      car->SetSteeringAndMotor(motor, 0, 0);
      Frames(1);
    }
    EXPECT_EQ(sound->currentGear, motor > 0 ? 1 : -1);
    EXPECT_GT(sound->engineRPM, 900);
  }
}

// It would stand on its tail.
TEST_F(CarTest, KeepsItsNoseDownAgainstAWall) {
  for (float yaw : {0.0f, 90.0f, 60.0f}) {
    Ref<CarController> car = Car({0, 0.1f, 0}, {0, yaw, 0});
    const Vector3 ahead = car->Owner().Forward();
    Ref<BoxCollider3D> wall = SceneObject::Create("Wall")->Add<BoxCollider3D>();
    wall->SetSize({60, 20, 2});
    wall->SetMaterial(slippery);
    wall->Owner().SetRotation(Quaternion::LookRotation(ahead));
    // The wall is 2 thick and faces the car, so its near side is at 7. The car's front is at 2.8,
    // which leaves 4.2 to gather speed.
    wall->Owner().SetPosition(ahead * 8);
    // The height of the forward direction is the sine of the nose's angle, so 0.2 is about 11.5
    // degrees. The highest of all frames counts, as a short rise would be over at the end.
    float highest = 0;
    for (int i = 0; i < 240; ++i) {
      car->SetSteeringAndMotor(1000, 0, 0);
      Frames(1);
      highest = std::max(highest, car->Owner().Forward().y);
    }
    EXPECT_LT(highest, 0.2f) << yaw;
    DestroyNow(&wall->Owner());
    DestroyNow(&car->Owner());
  }
}

// A finger stays on a spot far behind what stands in the way.
TEST_F(CarTest, FindsItsWayRoundTreesAndOutOfCorners) {
  // Steers like a child who points at the goal: each frame it takes the angle between the nose and
  // the goal and turns the wheels by 0.8 of it, up to 38 degrees, which is reached at 47.5. It
  // knows nothing of obstacles, so getting round them is left to the controller.
  const auto drive = [](CarController& car, const Vector3& goal, int frames) {
    for (int i = 0; i < frames; ++i) {
      const Vector3 way = goal - car.Owner().Position();
      // x comes before z because an angle of 0 looks along z.
      const float off = DeltaAngle(car.Owner().EulerAngles().y, std::atan2(way.x, way.z) * kRadToDeg);
      car.SetSteeringAndMotor(1000, Clamp(off * 0.8f, -38.0f, 38.0f), 0);
      Frames(1);
    }
  };
  Ref<CapsuleCollider3D> trunk = SceneObject::Create("Trunk")->Add<CapsuleCollider3D>();
  trunk->SetCenter({0, 3, 10});
  trunk->SetHeight(6);
  trunk->SetRadius(1);
  // The car is 1.4 wide to each side and the trunk 1, so at anything less than 2.4 aside it would
  // run into it. All four do.
  for (float aside : {0.0f, 0.3f, -0.9f, 1.6f}) {
    Ref<CarController> car = Car({aside, 0.1f, 0}, {});
    drive(*car, {0, 0, 60}, 60 * 4);
    // The trunk ends at 11 and the car's tail is 2.8 behind its middle, so beyond 16 it is well
    // past.
    EXPECT_GT(car->Owner().Position().z, 16) << aside;
    DestroyNow(&car->Owner());
  }
  // The trunk stands where the corner is built next.
  DestroyNow(&trunk->Owner());
  for (bool isSide : {false, true}) {
    Ref<BoxCollider3D> wall = SceneObject::Create("Wall")->Add<BoxCollider3D>();
    // The two walls meet in a corner whose inner faces are at x = 8 and z = 8. The goal lies
    // behind it and can't be reached.
    wall->SetCenter(isSide ? Vector3(10, 0, 0) : Vector3(0, 0, 10));
    wall->SetSize(isSide ? Vector3(4, 20, 80) : Vector3(80, 20, 4));
    wall->SetMaterial(slippery);
  }
  for (float yaw : {20.0f, 45.0f, 80.0f}) {
    Ref<CarController> car = Car({0, 0.1f, 0}, {0, yaw, 0});
    drive(*car, {40, 0, 40}, 60 * 5);
    // It needn't arrive anywhere but must have left the pocket in front of the corner, by more
    // than 15 from its middle.
    EXPECT_GT(Distance(car->Owner().Position(), {5, 0, 5}), 15) << yaw;
    DestroyNow(&car->Owner());
  }
}

TEST_F(CarTest, ComesBackOntoItsWheels) {
  // Once on its roof and once on its side, in both cases dropped from 3 and sliding.
  for (float roll : {180.0f, 90.0f}) {
    Ref<CarController> car = Car({0, 3, 0}, {0, 40, roll});
    // The other driving tests do without this part, so the car is righted while it is there.
    car->Owner().Add<QVCarExternalInputTouch>();
    car->Get<Rigidbody3D>()->SetVelocity({8, 0, 0});
    Frames(60 * 8);
    // The up direction within about 26 degrees of upright.
    EXPECT_GT(car->Owner().Up().y, 0.9f) << roll;
    EXPECT_TRUE(car->RearIsGrounded()) << roll;
    DestroyNow(&car->Owner());
  }
}

// It would hang in the air for good.
TEST_F(CarTest, IsNotHeldWhileTheEditorDropsIt) {
  Ref<CarController> car = Car({0, 3, 0}, {0, 40, 180});
  car->Owner().Add<QVCarExternalInputTouch>();
  // The flag is shared by everything, so it is cleared again at the end or the tests that follow
  // would run as if the editor were busy.
  QVEditor::buttonInputSystemBusy = true;
  Frames(60 * 4);
  EXPECT_FALSE(car->Get<Rigidbody3D>()->IsKinematic());
  QVEditor::buttonInputSystemBusy = false;
}

// Down brakes first; it only drives back when both keys were let go.
TEST_F(CarTest, IsDrivenByKeysAndSeenFromAllSides) {
  Ref<CarController> car = Car({0, 0.1f, 0}, {});
  Ref<CarCameras> points = car->Owner().Add<CarCameras>();
  points->CameraDriverFront = points->CameraLookAtPoint = &car->Owner();
  Ref<SceneObject> desk = SceneObject::Create("Desk");
  desk->Add<Camera>();
  Ref<CameraControl> views = desk->Add<CameraControl>();
  views->Target = &car->Owner();
  Ref<CarMain> keys = desk->Add<CarMain>();
  // Lives outside the lambda, so that one drive can tell the next whether the keys were let go.
  bool released = true;
  const auto drive = [&](Key key, int frames) {
    InputEvents::KeyDown(key);
    // Runs once more than asked: in the last round the key is up, and SendInput gets to see that
    // before the next key comes.
    for (int i = 0; i <= frames; ++i) {
      if (i == frames) InputEvents::KeyUp(key);
      Frames(1);
      keys->SendInput(*car, true, released);
    }
  };
  drive(Key::kUp, 90);
  EXPECT_GT(car->Speed(), 4);
  EXPECT_GT(Dot(car->Owner().Forward(), desk->Forward()), 0.7f) << "from behind";
  // The key stays down long after the car has stopped, and the car must not start backwards. The
  // next press, after a release, does that.
  drive(Key::kDown, 180);
  EXPECT_NEAR(car->Speed(), 0, 0.4f);
  drive(Key::kDown, 90);
  EXPECT_LT(car->Speed(), -4);

  // Starts from a known view, so that Next has to go through 1 to 4 and round to 0.
  views->SwitchTo(0);
  for (int view : {1, 2, 3, 4, 0}) {
    views->Next();
    // In the order of the view numbers, so exactly the one whose place equals the view may be on.
    const Ref<CameraScript> all[] = {desk->Get<CamFixTo>(), desk->Get<CamSmoothFollow>(),
                                     desk->Get<CamMouseOrbit>(), desk->Get<CamSmoothLookAt>(),
                                     desk->Get<CamFreeView>()};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(all[i]->Enabled(), i == view) << i << " " << view;
  }
}

// A wall without a collider, and one that always stays.
TEST_F(CarTest, IsSeenFromBehindThroughWhatComesBetween) {
  Ref<SceneObject> car = SceneObject::Create("Car"), eye = SceneObject::Create("Eye");
  Ref<Camera> camera = eye->Add<Camera>();
  eye->SetPosition({0, 10, -12});
  eye->LookAt({0, 0, 0});
  Ref<Material> paint = MakeAsset<Material>("Lit");
  Ref<MeshRenderer> walls[2];
  for (Ref<MeshRenderer>& wall : walls) {
    wall = SceneObject::Create("Wall")->Add<MeshRenderer>();
    wall->SetSharedMesh(Mesh::Quad(6, 18));
    wall->SetSharedMaterial(paint);
    // The eye looks down from {0, 10, -12} to the car at zero and passes z = -5 at a height of
    // about 4.2. The walls reach from -9 to 9, so both stand in the way.
    wall->Owner().SetPosition({0, 0, -5});
  }
  walls[1]->Owner().SetTag("NoHiding");
  Frames(1);
  ClearView view;
  // One round is one frame: first what was hidden is allowed back, then whatever still blocks is
  // hidden again, and then the fading moves on by a sixtieth of a second.
  const auto look = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      view.ShowInvisibles();
      view.HideWhatBlocks(*camera, *car);
      view.Fade(1 / 60.0f);
    }
  };
  // After 6 frames the wall is still drawn, but with another material in place of the paint that
  // both walls share. After 26 it is off.
  look(6);
  EXPECT_TRUE(walls[0]->Enabled()) << "it fades first";
  EXPECT_NE(walls[0]->SharedMaterial(), paint);
  look(20);
  EXPECT_FALSE(walls[0]->Enabled());
  EXPECT_TRUE(walls[1]->Enabled());
  // Moved aside, the wall no longer blocks, yet it stays hidden at 10 frames and is back by 60.
  walls[0]->Owner().SetPosition({20, 0, -5});
  look(10);
  EXPECT_FALSE(walls[0]->Enabled()) << "it doesn't flicker";
  look(50);
  EXPECT_TRUE(walls[0]->Enabled());
  // It must be the very same material again and not a copy left over from fading.
  EXPECT_EQ(walls[0]->SharedMaterial(), paint);
}

}  // namespace
