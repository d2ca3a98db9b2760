// The circle that closes and opens, and depth layers that rest while scenes change.
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "framework/base/scenes/Layer.h"
#include "framework/play/navigation/CircleWipeTransition.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/spare/LayerRootHelper.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelNavigation;

namespace {

// A screen of 4 x 2 units.
struct WipeTest : WorldTest {
  // An orthographic size of 1 makes the view 2 units high, and 800 x 400 pixels make it twice as
  // wide. The camera and the fill are children of the wipe's object, where GetBelow finds the
  // camera later.
  void SetUp() override {
    WorldTest::SetUp();
    Display::SetSize(800, 400);
    Ref<SceneObject> object = SceneObject::Create("wipe");
    Ref<SceneObject> camera = SceneObject::Create("camera", object.Get()),
                     fill = SceneObject::Create("fill", object.Get());
    camera->Add<Camera>()->orthographicSize = 1;
    fill->Add<MeshRenderer>();
    wipe = object->Add<CircleWipeTransition>();
    wipe->Duration = 0.5f;
    wipe->SetFocus({0.5f, 0.5f});
    // Fields are found by their names as text, so renaming them in the component breaks this
    // fixture when it runs, not when it is built.
    SetField(*wipe, "m_CameraTransform", camera);
    SetField(*wipe, "m_FillTransform", fill);
  }
  static float Radius() {
    const std::vector<Vector3>& points = CircleWipeTransition::SharedMesh()->positions;
    // Takes two points of the mesh that lie opposite each other on the rim of the hole; half their
    // distance is the radius. This rests on the order of the mesh's points, so a new layout needs
    // new indices.
    return Distance(points[4], points[4 + 45]) / 2;
  }
  Ref<CircleWipeTransition> wipe;
};

TEST_F(WipeTest, OpensFromNothingToBeyondTheCorners) {
  wipe->SetDelay(0.25f);
  Routine run = wipe->StartRoutine(wipe->Run());
  Frames(14);
  EXPECT_NEAR(Radius(), 0, 0.001f) << "it waits";
  Frames(16);
  float half = Radius();
  // From the centre to a corner it is the root of 2 * 2 + 1 * 1, about 2.24. Steady growth to
  // there would have passed 1.1 by the middle of the run, so a value below 0.8 shows the slow
  // start.
  EXPECT_GT(half, 0.1f);
  EXPECT_LT(half, 0.8f) << "slowly at first";
  Frames(18);
  EXPECT_GT(Radius(), std::sqrt(5.0f));
  EXPECT_FALSE(run.Running());
}

TEST_F(WipeTest, ClosesAtTheFocusEvenInNoTime) {
  wipe->Direction = Directions::Out;
  wipe->Duration = 0;
  wipe->SetFocus({0, 0});
  Routine run = wipe->StartRoutine(wipe->Run());
  // Measured before any frame has passed, so the routine must set its first radius as soon as it
  // starts. Seen from a corner the farthest side is 4 units away, and 4 * 1.41 = 5.66 also covers
  // the opposite corner at 4.47.
  EXPECT_NEAR(Radius(), 4 * std::sqrt(2.0f), 0.01f) << "the farthest side of the screen";
  Frames(3);
  EXPECT_NEAR(Radius(), 0, 0.001f);
  EXPECT_FALSE(run.Running());
  // At radius 0 each point of the rim lies on the centre of the hole, so this one stands for it.
  // Depth is left out of the comparison, as only the place on the screen matters.
  Vector3 hole = wipe->Owner().TransformPoint(CircleWipeTransition::SharedMesh()->positions[4]);
  Vector3 corner = wipe->GetBelow<Camera>()->ViewportToWorld({0, 0, 0});
  EXPECT_LT(Distance(hole.XY(), corner.XY()), 0.001f);
}

// The helper sits below the first controller's object, so that controller's transitions alone
// concern it. Those of the other one must neither stop the registration of layers nor start it
// again.
TEST_F(WorldTest, LayersAreOrderedOnceWhenTheirSceneIsShown) {
  using MirelCore::Layer;
  auto scene = SceneObject::Create("scene");
  auto controller = scene->Add<SceneController>();
  auto root = SceneObject::Create("root", scene.Get())->Add<Layer>();
  auto near = SceneObject::Create("near", &root->Owner())->Add<Layer>();
  auto helper = SceneObject::Create("helper", scene.Get())->Add<LayerRootHelper>();
  // The empty entry checks that a missing layer in the list is passed over.
  SetField(*helper, "m_RootLayers", std::vector<Ref<Layer>>{root, nullptr});
  auto other = SceneObject::Create("other")->Add<SceneController>();
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();

  navigator->OnSceneWillTransitionOut(other.Get(), nullptr);
  EXPECT_FALSE(Layer::IsLayerRegistrationDisabled);
  navigator->OnSceneWillTransitionOut(controller.Get(), nullptr);
  // Registration rests now, so the root still counts a child that is already inactive. The count
  // drops to 0 when the scene comes in and the layers are put in order.
  near->Owner().SetActive(false);
  EXPECT_EQ(root->ChildCount(), 1) << "it is left as it was";
  navigator->OnSceneWillTransitionIn(other.Get(), nullptr);
  EXPECT_EQ(root->ChildCount(), 1);
  navigator->OnSceneWillTransitionIn(controller.Get(), nullptr);
  EXPECT_EQ(root->ChildCount(), 0);
  // The flag is static: left on, it would reach into the tests that follow.
  EXPECT_FALSE(Layer::IsLayerRegistrationDisabled);
}

}  // namespace
