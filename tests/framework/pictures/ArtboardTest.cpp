// Scenes on an artboard, on screens of all shapes.
#include "engine/device/Screen.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "framework/pictures/artboard/ArtboardElements.h"
#include "framework/pictures/artboard/Overlay.h"
#include "framework/pictures/artboard/ScreenUtility.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelLayout;

namespace {

// Places elements on an artboard and checks where they end up on displays of different shape and
// density. The board's own space is 1136 x 640 units with its origin at the top left and y falling
// downwards, so its middle is (568, -320). Each test sets display, insets or density first and
// then calls Apply() or a setter, which works the position or size out from them. Display and
// Screen are global, so they are put back after the world is gone.
struct ArtboardTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Display::SetSize(1280, 640);
    artboard = SceneObject::Create("board")->Add<Artboard>();
  }
  void TearDown() override {
    WorldTest::TearDown();
    Screen::Reset();
    Display::SetSize(800, 600);
  }
  // A picture of 100 x 50.
  template <class T>
  Ref<T> Element(Vector3 place = {}) {
    auto object = SceneObject::Create("element", &artboard->Owner());
    // Set after the parent is given, so the place is meant in the world and not relative to the
    // board.
    object->SetPosition(place);
    // The picture comes before the component under test, which needs its size of 100 x 50 for
    // measuring.
    object->Add<MeshRenderer>()->SetSharedMesh(Mesh::Quad(100, 50));
    return object->Add<T>();
  }
  Ref<Artboard> artboard;
};

TEST_F(ArtboardTest, IsSeenInItsFullHeightOnEveryScreen) {
  // The height of 640 is kept and the width follows the shape: 640 * 1024 / 768 = 853.33. An
  // upright 640 x 1280 is treated like its lying counterpart, hence 1280 and not 320.
  for (auto [width, height, seen] :
       {std::tuple(1280, 640, 1280.0f), {1024, 768, 853.3333f}, {640, 1280, 1280.0f}}) {
    Display::SetSize(width, height);
    Bounds box = artboard->Bounds();
    EXPECT_EQ(box.center, Vector3(568, -320, 0));
    EXPECT_NEAR(box.Size().x, seen, 0.01f) << width << " x " << height;
    EXPECT_EQ(box.Size().y, 640);
  }
  EXPECT_EQ(artboard->Camera().Owner().Position(), Vector3(568, -320, -10));
}

TEST_F(ArtboardTest, ElementsDockToTheScreenBesideItsNotches) {
  Screen::SetInsets(64, 32, 0, 64);
  // The screen shows -72..1208 by -640..0; 1136 x 640 units of the artboard are as many as its pixels.
  Vector2 inset = Vector2(64, 64) * Vector2(1136.0f / 1280, 1);
  // The insets turn into units by 1136 / 1280 across, so 64 become 56.8, and one to one downwards.
  // TopLeft thus expects x = -72 + 50 + 56.8 = 34.8 and y = -25 - 64 = -89. The depth of 3 must
  // survive.
  Ref<Align> align = Element<Align>({7, 7, 3});
  // The order matters: None is last and must leave the element where BottomRight put it. The lower
  // inset of 32 lifts BottomCenter but not BottomRight.
  for (auto [mode, place] : {std::pair(AlignMode::TopLeft, Vector2(-72 + 50 + inset.x, -25 - inset.y)),
                             {AlignMode::MiddleRight, {1208 - 50, -320}},
                             {AlignMode::BottomCenter, {568, -640 + 25 + 32}},
                             {AlignMode::BottomRight, {1208 - 50, -640 + 25}},
                             {AlignMode::None, {1208 - 50, -640 + 25}}}) {
    align->Mode = mode;
    align->Apply();
    EXPECT_NEAR(Distance(align->Owner().Position(), Vector3(place, 3)), 0, 0.01f) << NameOf(mode);
  }
}

TEST_F(ArtboardTest, MarginsAndHeightsCountInPoints) {
  Display::SetSize(1920, 960);
  Screen::SetDpi(420);  // 800 points high: one is 0.8 units
  Ref<Anchor> anchor = Element<Anchor>();
  anchor->Alignment = AnchorAlignment::BottomRight;
  anchor->MarginInPoints.Phone = {10, 20};
  anchor->MarginInPoints.Kindle = {100, 200};
  for (bool specific : {false, true}) {
    anchor->IsDeviceSpecific = specific;
    anchor->Apply();
    // A margin of (10, 20) points is (8, 16) units, so the element's middle goes to x = 1208 - 50
    // - 8 = 1150 and y = -640 + 25 + 16 = -599.
    Vector2 margin = anchor->MarginInPoints.Get(specific) * 0.8f;
    EXPECT_NEAR(Distance(anchor->Owner().Position(), Vector3(1208 - 50 - margin.x, -640 + 25 + margin.y)), 0,
                0.01f);
  }
  Ref<SizeInPoints> size = Element<SizeInPoints>();
  // 200 points are 160 units, and the picture is 50 high, so the scale becomes 160 / 50 = 3.2.
  size->SetHeightInPoints(200);
  EXPECT_NEAR(size->Bounds().Size().y, 160, 0.01f);
  // Without a mesh there is no height to divide by, so the scale stays at 3.2 instead of becoming
  // infinite.
  size->Get<MeshRenderer>()->SetSharedMesh(nullptr);
  size->SetHeightInPoints(100);
  EXPECT_NEAR(size->Owner().LocalScale().x, 3.2f, 0.001f) << "nothing to measure";
}

TEST_F(ArtboardTest, AnElementNeedsAnArtboard) {
  // The object has no parent. Adding the component only logs the problem, with the object's name,
  // and doesn't throw.
  auto stray = SceneObject::Create("stray")->Add<Anchor>();
  EXPECT_NE(Logged().find("stray must be a child of Artboard component"), std::string::npos);
}

TEST_F(ArtboardTest, ShowsOneKindOfPreview) {
  auto preview = SceneObject::Create("preview", &artboard->Owner())->Add<Overlay>();
  std::vector<Ref<OverlayElement>> pictures;
  for (OverlayType type : {OverlayType::iPhoneX_Notch_Left, OverlayType::iPhoneX_Notch_Right}) {
    pictures.push_back(SceneObject::Create("picture", &preview->Owner())->Add<OverlayElement>());
    SetField(*pictures.back(), "m_OverlayType", type);
  }
  // Two rounds, so that the picture shown in the first is also seen to disappear in the second.
  for (const Ref<OverlayElement>& shown : pictures) {
    preview->ActiveOverlay = shown->OverlayType();
    preview->OnOverlayTypeChanged();
    for (const Ref<OverlayElement>& picture : pictures)
      EXPECT_EQ(picture->Owner().ActiveSelf(), picture == shown);
  }
}

TEST_F(ArtboardTest, TellsSharpScreensAndSmallOnes) {
  Display::SetSize(1920, 1080);
  Screen::SetDpi(420);
  // 1080 pixels count as 800 points here, hence 1.35 pixels to a point and a width of 1920 / 1.35
  // = 1422.2 points.
  EXPECT_FLOAT_EQ(ScreenUtility::PointsToPixelsRatio(), 1.35f);
  EXPECT_NEAR(ScreenUtility::WidthInPoints(), 1422.2f, 0.1f);
  EXPECT_TRUE(ScreenUtility::IsPhoneSize({1080, 1920}));
  EXPECT_EQ(Scale::Device(), ScaleDevice::Phone);
  Screen::SetDpi(200);
  // At this low density a point is one pixel, so the same display has 1080 points and counts as a
  // tablet.
  EXPECT_EQ(ScreenUtility::HeightInPoints(), 1080);
  EXPECT_EQ(Scale::Device(), ScaleDevice::Tablet);
  // A density of 0 tells nothing, so the pixels have to do: 1136 x 640 is still a phone, 1024 x
  // 768 and the display's 1920 x 1080 are not.
  Screen::SetDpi(0);
  EXPECT_TRUE(ScreenUtility::IsPhoneSize({1136, 640}));
  EXPECT_FALSE(ScreenUtility::IsPhoneSize({1024, 768}));
  EXPECT_EQ(Scale::Device(), ScaleDevice::Tablet);
}

}  // namespace
