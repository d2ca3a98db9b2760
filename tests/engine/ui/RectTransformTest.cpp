// Where rectangles lie in their parents, and how the canvas fits the screen.
#include "engine/ui/CanvasScaler.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

// Two kinds of coordinates are compared here. RectIn(canvas) counts from the middle of the 800 x
// 600 canvas, WorldCorners from its lower left corner, and index 2 of the corners is the upper
// right one.
class RectTransformTest : public UiTest {};

TEST_F(RectTransformTest, AnchorsPivotAndSizeDeltaGiveThePlace) {
  // Two of the cases worked out: at the upper right, the anchor lies at (400, 200), so the pivot,
  // which is the upper right corner too, comes to (390, 180), and 100 x 50 less gives (290, 130).
  // Stretched, the size is 400 - 30 by 200 - 20, the middle lies at (205, 100), and half of 370 x
  // 180 less gives (20, 10).
  struct {
    const char* what;
    Vector2 min, max, pivot, position, sizeDelta;
    Rect expected;  // from the lower left corner of a parent of 400 x 200
  } cases[] = {
      {"centred", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 50}, {150, 75, 100, 50}},
      {"at the upper right", {1, 1}, {1, 1}, {1, 1}, {-10, -20}, {100, 50}, {290, 130, 100, 50}},
      {"the pivot is what is placed", {0, 0}, {0, 0}, {0, 1}, {10, 60}, {100, 50}, {10, 10, 100, 50}},
      {"stretched with margins", {0, 0}, {1, 1}, {0.5f, 0.5f}, {5, 0}, {-30, -20}, {20, 10, 370, 180}},
      {"the right half", {0.5f, 0}, {1, 1}, {0, 0}, {0, 0}, {0, 0}, {200, 0, 200, 200}},
  };
  Ref<RectTransform> parent = Box("parent", &canvas->Owner(), {0, 0, 400, 200});
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Ref<RectTransform> child = RectTransform::Create("child", &parent->Owner());
    child->SetAnchors(c.min, c.max);
    child->SetPivot(c.pivot);
    child->SetSizeDelta(c.sizeDelta);
    child->SetAnchoredPosition(c.position);
    // The parent starts in the canvas's lower left corner, which is (-400, -300) as seen from the
    // canvas's middle.
    EXPECT_EQ(child->RectIn(canvas->Owner()),
              (Rect{c.expected.x - 400, c.expected.y - 300, c.expected.width, c.expected.height}));
    // The offsets tell the same place as distances of the edges from the anchors, (20, 10) and
    // (-10, -10) in the stretched case. They are wiped first; each setter then has to leave the
    // other corner alone, or position and size don't come back.
    Vector2 low = child->OffsetMin(), high = child->OffsetMax();
    child->SetOffsets({0, 0}, {0, 0});
    child->SetOffsetMin(low);
    child->SetOffsetMax(high);
    EXPECT_EQ(child->AnchoredPosition(), c.position);
    EXPECT_EQ(child->SizeDelta(), c.sizeDelta);
  }
}

TEST_F(RectTransformTest, AParentsNewSizeReachesEverythingBelowAtOnce) {
  Ref<RectTransform> parent = Box("parent", &canvas->Owner(), {0, 0, 400, 200});
  Ref<RectTransform> child = RectTransform::Create("child", &parent->Owner());
  child->Fill(10);
  Ref<RectTransform> grandchild = RectTransform::Create("grandchild", &child->Owner());
  grandchild->SetInsetAndSize(Edge::kRight, 5, 20);
  // The child ends 10 before the parent's 400, and the grandchild 5 before that.
  EXPECT_FLOAT_EQ(grandchild->WorldCorners()[2].x, 385);
  // The parent now reaches from -100 to 500, so the grandchild ends at 500 - 10 - 5 = 485. No
  // frame runs in between, so the new size may not wait for one.
  parent->SetSize({600, 100});  // around its middle
  EXPECT_FLOAT_EQ(grandchild->WorldCorners()[2].x, 485);
  EXPECT_EQ(child->Height(), 80);
}

TEST_F(RectTransformTest, ARectangleFollowsItsObject) {
  Ref<RectTransform> parent = Box("parent", &canvas->Owner(), {0, 0, 400, 200});
  Ref<RectTransform> child = RectTransform::Create("child", &parent->Owner());
  child->SetInsetAndSize(Edge::kRight, 0, 20);
  child->Owner().Translate({-30, 4});
  // Being 20 wide and flush with the right edge, the child had its middle 10 left of it. A move of
  // the object has to be written back into the anchored position, which gives -40.
  EXPECT_EQ(child->AnchoredPosition(), Vector2(-40, 4));
  parent->SetInsetAndSize(Edge::kLeft, 0, 500);
  EXPECT_FLOAT_EQ(child->Owner().Position().x, 460);  // still as far from the right edge

  // Another parent of the same middle but another size: the place in the world stays, or the anchored
  // position does.
  Ref<RectTransform> small = Box("small", &canvas->Owner(), {150, 50, 200, 100});
  // The right edge of `small` is at 350, so for the child to stay at 460 its anchored x must turn
  // from -40 into 110. With kLocal the anchored position is carried over instead.
  Vector3 before = child->Owner().Position();
  child->Owner().SetParent(&small->Owner());
  EXPECT_EQ(child->Owner().Position(), before);
  child->Owner().SetParent(&parent->Owner(), KeepPose::kLocal);
  Vector2 kept = child->AnchoredPosition();
  child->Owner().SetParent(&small->Owner(), KeepPose::kLocal);
  EXPECT_EQ(child->AnchoredPosition(), kept);
}

TEST_F(RectTransformTest, ACopyLiesWhereTheOriginalDoes) {
  Ref<RectTransform> parent = Box("parent", &canvas->Owner(), {0, 0, 400, 200});
  Ref<RectTransform> child = RectTransform::Create("child", &parent->Owner());
  child->SetInsetAndSize(Edge::kTop, 7, 20);
  // Moved after it was placed, so a copy that knew just the inset would lie 3 too far left.
  child->Owner().Translate({3, 0});
  Ref<RectTransform> copy = Instantiate(child, &parent->Owner());
  EXPECT_EQ(copy->RectIn(canvas->Owner()), child->RectIn(canvas->Owner()));
  auto elsewhere = InstantiateAt(&child->Owner(), {33, 44, 0}, {}, &parent->Owner());
  EXPECT_EQ(elsewhere->Position(), Vector3(33, 44, 0));
  // The new place is worked out from the anchored position, so the object stays put only if that
  // was brought up to date when the copy was placed.
  RectTransform::Of(elsewhere.Get())->SetPivot({0, 0});  // places it anew
  EXPECT_EQ(elsewhere->Position(), Vector3(33, 44, 0));
}

TEST_F(RectTransformTest, TheScalerKeepsWhatItWasToldTo) {
  // A match of 0 goes by the width, 1 by the height: 800 / 400 makes a scale of 2 and a canvas of
  // 400 x 300. In between, the ratios are averaged as factors, not as sums: 2 and 0.5 at a match
  // of 0.5 give 1, where a plain mean would give 1.25.
  struct {
    Vector2 reference;
    float match;
    Vector2 size;  // of a canvas on 800 x 600 pixels
  } cases[] = {{{400, 600}, 0, {400, 300}},
               {{400, 600}, 1, {800, 600}},
               {{400, 1200}, 0.5f, {800, 600}},
               {{1600, 1200}, 0, {1600, 1200}}};
  auto scaler = canvas->Owner().Add<CanvasScaler>();
  scaler->SetMode(ScaleMode::kScaleWithScreenSize);
  for (const auto& c : cases) {
    scaler->SetReferenceResolution(c.reference);
    scaler->SetMatchWidthOrHeight(c.match);
    EXPECT_EQ(canvas->GetRectTransform().GetRect().Size(), c.size);
    EXPECT_EQ(canvas->GetRectTransform().WorldCorners()[2], Vector3(800, 600, 0));
  }
}

TEST_F(RectTransformTest, ACameraCanvasFillsItsCamerasView) {
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  // Moved and turned, so that a canvas laid along the world's axes would miss the view.
  camera->Owner().SetPosition({10, 0, -5});
  camera->Owner().SetEulerAngles({0, 90, 0});
  canvas->SetRenderMode(CanvasMode::kCamera);
  canvas->SetCamera(camera);
  canvas->SetPlaneDistance(20);
  for (bool orthographic : {true, false}) {
    camera->orthographic = orthographic;
    // The two projections need different sizes in the world at a distance of 20, while the canvas
    // still counts 800 x 600 units. The frame lets it fit itself again.
    Frames(1);
    EXPECT_EQ(canvas->GetRectTransform().GetRect().Size(), Vector2(800, 600));
    Vector3 corner = camera->WorldToScreen(canvas->GetRectTransform().WorldCorners()[2]);
    EXPECT_NEAR(corner.x, 800, 0.01f);
    EXPECT_NEAR(corner.y, 600, 0.01f);
    EXPECT_NEAR(corner.z, 20, 0.01f);
  }
}

TEST_F(RectTransformTest, FindsThePointUnderAFinger) {
  Ref<RectTransform> box = Box("box", &canvas->Owner(), {100, 100, 200, 50});
  box->Owner().SetLocalEulerAngles({0, 0, 90});  // stands upright now, around (200, 125)
  // Turned, the box covers x from 175 to 225 and y from 25 to 225. The point at 290 would have
  // been inside before the turn.
  EXPECT_TRUE(box->ContainsScreenPoint({200, 220}, nullptr));
  EXPECT_FALSE(box->ContainsScreenPoint({290, 125}, nullptr));
  Vector2 local;
  ASSERT_TRUE(box->ScreenToLocal({200, 220}, nullptr, local));
  // The point is 95 above the middle, and the box's own x axis now points up.
  EXPECT_NEAR(local.x, 95, 0.001f);
  EXPECT_NEAR(local.y, 0, 0.001f);
}

}  // namespace
