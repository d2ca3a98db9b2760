// What the framework's core offers to any scene.
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/EventSystem.h"
#include "framework/base/scenes/CameraManager.h"
#include "framework/base/scenes/EventSystemProvider.h"
#include "framework/base/spare/AssignableUtil.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelCore;

namespace {

using SceneServicesTest = WorldTest;

// Takes two types and writes down what it gets, so the text shows both the values and their order.
struct Sign : Component, IAssignable<int>, IAssignable<std::string> {
  void Assign(int value) override { text += std::to_string(value) + " "; }
  void Assign(std::string value) override { text += value + " "; }
  std::string text;
};

TEST_F(SceneServicesTest, AValueReachesThoseThatTakeItsType) {
  auto root = SceneObject::Create("root");
  auto sign = root->Add<Sign>(), below = SceneObject::Create("below", root.Get())->Add<Sign>();
  below->Owner().SetActive(false);
  AssignableUtil::Assign(1, root);
  // The last argument says whether inactive children are reached. With false the switched-off
  // child gets nothing; with true it does.
  AssignableUtil::AssignInChildren(2, sign, false);
  // The type of the argument picks the interface, so the text must be a std::string and not a bare
  // literal.
  AssignableUtil::AssignInChildren(std::string("three"), root, true);
  // A float finds nobody that takes it and isn't turned into an int. An empty target is passed
  // over too.
  AssignableUtil::Assign(4.0f, root);
  AssignableUtil::Assign(5, Ref<SceneObject>());
  EXPECT_EQ(sign->text, "1 2 three ");
  EXPECT_EQ(below->text, "three ");
}

TEST_F(SceneServicesTest, ThereIsAlwaysOneEventSystem) {
  Ref<EventSystem> events = EventSystemProvider::EventSystem();
  EXPECT_EQ(events->OwnerName(), "EventSystem");
  // It lives in the persistent scene, so it doesn't go away with the scene that first asked for
  // it.
  EXPECT_EQ(events->Owner().GetScene(), Scenes::Persistent());
  EXPECT_EQ(EventSystemProvider::EventSystem(), events);
  EXPECT_EQ(World::FindAll<EventSystem>().size(), 1u);
  // The provider must notice that its system is gone and make another on the next call.
  DestroyNow(&events->Owner());
  EXPECT_TRUE(EventSystemProvider::EventSystem());
}

struct Notes : BuiltInCameraManager {
  void AddOverlayCamera(Camera& camera) override { text += "+" + camera.OwnerName(); }
  void RemoveOverlayCamera(Camera& camera) override { text += "-" + camera.OwnerName(); }
  std::string text;
};

TEST_F(SceneServicesTest, CamerasThatDrawOverOthersAreTracked) {
  using Tracker = ScriptableRenderPipelineOverlayCameraTracker;
  auto notes = std::make_shared<Notes>();
  SRPManagerLocator::CameraManagerCreateFunc = [notes] { return notes; };
  SRPManagerLocator::Initialize();
  SRPManagerLocator::CameraManagerCreateFunc = nullptr;
  SRPManagerLocator::Initialize();  // none is made: the manager stays
  auto camera = SceneObject::Create("top")->Add<Camera>();
  // The first mode adds a tracker, the second must not add another, the third removes it, and the
  // fourth finds nothing to remove.
  for (ClearMode mode : {ClearMode::kDepth, ClearMode::kNothing, ClearMode::kColor, ClearMode::kColor}) {
    camera->clearMode = mode;
    Tracker::ApplyTrackerToCameraIfNeeded(*camera);
    EXPECT_EQ(camera->Owner().GetAll<Tracker>().size(), mode == ClearMode::kColor ? 0u : 1u);
  }
  Frames(1);
  // A single "+top" shows that going from depth to nothing doesn't report the camera twice.
  EXPECT_EQ(notes->text, "+top-top");
}

}  // namespace
