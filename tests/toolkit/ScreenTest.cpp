// What differs with the screen and the device.
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/render/Display.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/rooms/RoomView.h"
#include "toolkit/screen/AspectRatioFOV.h"
#include "toolkit/screen/AspectRatioMover.h"
#include "toolkit/screen/ViewportAnchor.h"
#include "toolkit/spare/AspectRatioOffset.h"
#include "toolkit/spare/DeviceLock.h"

using namespace engine;
using namespace Toolkit;

// Gives each test a camera with a known view. Half the height is 5 units and the aspect is 1000 /
// 500 = 2, so the view reaches from -10 to 10 across and from -5 to 5 upwards. Screen and Device
// keep their facts in static state, which is why TearDown resets them before the next test.
class ScreenTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    Screen::Reset();
    Resize(1000, 500);
    camera = SceneObject::Create("camera")->Add<Camera>();
    camera->orthographicSize = 5;  // 20 units wide
    camera->Owner().SetPosition({0, 0, -10});
    camera->Owner().SetTag("MainCamera");
  }
  void TearDown() override {
    Screen::Reset();
    Device::Reset();
    WorldTest::TearDown();
  }
  static void Resize(int width, int height) {
    Display::SetSize(width, height);
    // Components take in the new size during a frame, so whatever else they should see, such as
    // the orientation, has to be set before Resize.
    Frames(1);
  }
  Ref<Camera> camera;
};

TEST_F(ScreenTest, AnchorsStayAtTheirCorner) {
  auto anchor = SceneObject::Create("button")->Add<ViewportAnchor>();
  anchor->XAnchor = ViewportAnchor::Column::Right;
  anchor->YAnchor = ViewportAnchor::Row::Top;
  // An offset from the corner in units: the upper right one is at (10, 5), which gives (9, 4.5).
  anchor->Anchor = {-1, -0.5f};
  auto deep = SceneObject::Create("deep")->Add<ViewportAnchor>();
  // Counted from the camera, so z becomes -10 + 7 = -3. Without other settings the anchor is the
  // lower left corner.
  deep->dist = 7;
  deep->followsCamera = true;
  Frames(1);
  EXPECT_EQ(anchor->Owner().Position(), Vector3(9, 4.5f, 0));
  EXPECT_EQ(deep->Owner().Position(), Vector3(-10, -5, -3));
  // The view is now square and 10 units wide. Its right edge lies at 5, and the offset of -1 gives
  // 4.
  Resize(500, 500);
  EXPECT_EQ(anchor->Owner().Position(), Vector3(4, 4.5f, 0));
  // Half of the inset is applied: 100 of 500 pixels are 2 units, so the button moves by 1, from 4
  // to 3.
  anchor->notchMoveFactor = 0.5f;
  Screen::SetInsets(0, 0, 100, 0);  // 2 of the 10 units
  Frames(1);
  EXPECT_EQ(anchor->Owner().Position(), Vector3(3, 4.5f, 0));
}

TEST_F(ScreenTest, AnchorsOfCanvasesKeepTheirDistanceFromTheSide) {
  RectTransform& rect = RectTransform::OfOrAdd(*SceneObject::Create("button"));
  rect.SetAnchors({0.1f, 0.3f}, {0.9f, 0.3f});
  rect.Owner().Add<AnchorAddon>();
  Screen::SetOrientation(ScreenOrientation::kPortrait);
  Resize(1080, 1920);
  // The distance from the side is a share of the height: 0.1 * 1920 = 192 pixels, which are 0.178
  // of the width of 1080.
  EXPECT_EQ(rect.AnchorMin(), Vector2(0.1f * 1920 / 1080, 0.3f));
  Screen::SetOrientation(ScreenOrientation::kLandscapeLeft);
  Resize(1000, 500);
  // Worked out from the first anchors, not from those of the portrait: 0.1 * 500 / 1000 = 0.05.
  // Going on from 0.178 would give 0.089.
  EXPECT_EQ(rect.AnchorMin(), Vector2(0.05f, 0.3f));
  EXPECT_EQ(rect.AnchorMax(), Vector2(0.95f, 0.3f));
}

TEST_F(ScreenTest, LongPhonesSeeTheWholeWidthOfARoom) {
  auto view = camera->Owner().Add<RoomView>();
  view->tall = {.position = {0, 0, -10}, .fieldOfView = 40};
  view->wide = {.position = {0, 0, -20}, .fieldOfView = 20};
  Screen::SetOrientation(ScreenOrientation::kPortrait);
  Resize(720, 1280);
  const float width = camera->ViewportToWorld({1, 0.5f, 10}).x;
  // In portrait the tall view counts. Ten units ahead, half its height is 10 * tan(20°) = 3.64,
  // and half its width is 9/16 of that, 2.05. The longer screen has to open the angle further to
  // keep this width.
  EXPECT_NEAR(width, 10 * std::tan(20 * kDegToRad) * 9 / 16, 1e-3f);
  Resize(720, 1560);
  EXPECT_NEAR(camera->ViewportToWorld({1, 0.5f, 10}).x, width, 1e-3f);
}

TEST_F(ScreenTest, CamerasAndObjectsFollowTheAspect) {
  auto view = camera->Owner().Add<AspectRatioFOV>();
  view->baseSize = 5;
  view->maxSize = 4;
  auto mover = SceneObject::Create("mover")->Add<AspectRatioMover>();
  mover->range.mode = AspectRange::Mode::LANDSCAPE;
  mover->fix = AspectRatioMover::Fix::POSITION;
  mover->maxOffsetPosition = {10, 0};
  auto positioner = SceneObject::Create("positioner")->Add<AspectRatioPositioner>();
  positioner->maxTransform = SceneObject::Create("goal");
  positioner->maxTransform->SetPosition({0, 10});
  auto tablet = SceneObject::Create("tablet")->Add<AspectRatioFilter>();
  tablet->aspect = AspectRatioFilter::AspectType::iPad;
  // Two scales are in play, both held within 0 and 1. With the aspect 1920 / 1080 = 1.778, share
  // runs from 1.5 to 2.164 and gives 0.278 / 0.664 = 0.418, while range runs from 1.333 to 2.1 and
  // gives 0.444 / 0.767 = 0.58.
  struct Case {
    int width, height;
    float share, range;
    bool isTablet;
  };
  for (const Case& c : {Case{2688, 1242, 1, 1, false},
                        {960, 640, 0, 0.2174f, false},
                        {1024, 768, 0, 0, true},
                        {1920, 1080, 0.418f, 0.5798f, false}}) {
    Resize(c.width, c.height);
    EXPECT_NEAR(camera->orthographicSize, 5 - c.share, 1e-3f) << c.width;
    EXPECT_NEAR(mover->Owner().Position().x, 10 * c.share, 1e-2f) << c.width;
    EXPECT_NEAR(positioner->Owner().Position().y, 10 * c.range, 1e-2f) << c.width;
    // The filter switches its own object off in the second case and has to bring it back in the
    // third.
    EXPECT_EQ(tablet->Owner().ActiveSelf(), c.isTablet) << c.width;
  }
}

TEST_F(ScreenTest, FiltersKnowTheDevice) {
  struct Case {
    const char* chip;
    bool old, notSlow, fast;  // the chips of the first filter; of the others
  };
  // The two kinds of filter judge separately: a chip may be slow for the second without being old
  // for the first. A name without a model number counts as neither old nor fast.
  for (const Case& c : {Case{"Adreno (TM) 205", true, false, false},
                        {"Adreno (TM) 330", false, true, true},
                        {"Adreno", false, true, false},
                        {"Mali-T760", false, true, false},
                        {"NVIDIA Tegra 2", false, false, false},
                        {"PowerVR SGX 544MP", false, true, true},
                        {"PowerVR Rogue G6430", false, true, true}}) {
    Device::Facts().graphicsName = c.chip;
    EXPECT_EQ(MakeAsset<DeviceLockFilterAndroidGraphicsDevice>()->Passed(), c.old) << c.chip;
    auto android = MakeAsset<DeviceLockFilterAndroid>();
    android->graphics = DeviceLockFilterAndroid::Graphics::NotSlow;
    EXPECT_EQ(android->Evaluate(), c.notSlow) << c.chip;
    android->graphics = DeviceLockFilterAndroid::Graphics::Fast;
    EXPECT_EQ(android->Evaluate(), c.fast) << c.chip;
  }
  Device::Facts().memoryMegabytes = 1500;
  auto weak = MakeAsset<DeviceLockFilterMemory>();
  weak->excludeDevicesOverRAM = 2048;
  EXPECT_TRUE(weak->Passed());
  auto large = MakeAsset<DeviceLockFilterResolution>();
  large->excludeResolution = {500, 1000};
  EXPECT_FALSE(large->Evaluate()) << "just as large, held the other way";
  // Compared side by side, not by area: the long side of 1000 is within 1200, but the short one of
  // 500 exceeds 499, and that is enough to pass.
  large->excludeResolution = {1200, 499};
  EXPECT_TRUE(large->Evaluate());
  auto notch = MakeAsset<DeviceLockFilterNotch>();
  EXPECT_FALSE(notch->Evaluate());
  Screen::SetInsets(44, 0, 0, 0);
  EXPECT_TRUE(notch->Evaluate());
  Screen::SetInsets(0, 0, 0, 0);
}

TEST_F(ScreenTest, TheFirstObjectThatSuitsTheDeviceIsThere) {
  auto choice = SceneObject::Create("choice")->Add<DeviceLockFilterSwitchGameObjects>();
  auto yes = MakeAsset<DeviceLockFilterAndroid>(), no = MakeAsset<DeviceLockFilterAndroid>();
  no->androidPass = false;
  choice->baseTransform = SceneObject::Create("tree");
  for (const auto& filter : {no, yes, yes})
    choice->lockFilters.push_back({SceneObject::Create("simple tree"), filter});
  // Called by hand because the choice is made here and needs the filters that were filled in after
  // Add.
  choice->OnCreate();
  std::string there;
  for (const auto& info : choice->lockFilters)
    there += info.transform->ActiveSelf() ? info.transform->Name() : "-";
  // The second filter is the first to pass, so the third object stays hidden although its filter
  // passes too. The chosen object also takes over the name of baseTransform, hence "tree" and not
  // "simple tree".
  EXPECT_EQ(there, "-tree-");
  EXPECT_FALSE(choice->baseTransform->ActiveSelf());
}
