// What canvases draw: order, masks, fades, and how little is done anew.
#include <functional>

#include "engine/render/Renderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Shadow.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1};
constexpr Color32 kRed32{255, 0, 0}, kGreen32{0, 255, 0}, kBlue32{0, 0, 255}, kBlack32{0, 0, 0};

// Counts how often images fill their mesh, then lets Image do it. The count is static and sums
// over all of them, so a test sets it to 0 before what it measures.
class CountedImage : public Image {
 public:
  static inline int fills = 0;

 protected:
  void FillMesh(UiMesh& mesh) override {
    ++fills;
    Image::FillMesh(mesh);
  }
};

class CanvasTest : public PictureTest {
 protected:
  void SetUp() override {
    PictureTest::SetUp();
    Graphics::KeepDrawsAsText(true);
  }
  void TearDown() override {
    Graphics::KeepDrawsAsText(false);
    UiTest::TearDown();
  }
  static int Draws() {
    Frames(1);
    std::string text = Graphics::DrawsToText();
    return static_cast<int>(std::count(text.begin(), text.end(), '['));
  }
  // Four texels: red and green below, blue and white above.
  static Ref<Sprite> FourColors() {
    auto texture = MakeAsset<Texture>(2, 2);
    texture->SetFilter(FilterMode::kPoint);
    texture->EditPixels() = {kRed32, kGreen32, kBlue32, {255, 255, 255}};
    texture->Apply();
    return MakeAsset<Sprite>(texture);
  }
};

TEST_F(CanvasTest, LaterSiblingsAndHigherCanvasesLieOnTop) {
  auto red = NewImage("red", {0, 0, 100, 100}, kRed), green = NewImage("green", {50, 0, 100, 100}, kGreen);
  Frames(1);
  EXPECT_EQ(At(25, 50), kRed32);
  EXPECT_EQ(At(75, 50), kGreen32);
  EXPECT_EQ(At(170, 50), kBlack32);
  red->Owner().SetAsLastSibling();
  Frames(1);
  EXPECT_EQ(At(75, 50), kRed32);

  auto inner = green->Owner().Add<Canvas>();
  Frames(1);
  EXPECT_EQ(At(75, 50), kRed32);
  // A canvas inside another keeps its place among the siblings until it overrides the sorting;
  // only then does order 1 lift green over red.
  inner->SetOverrideSorting(true);
  inner->SetSortingOrder(1);
  Frames(1);
  EXPECT_EQ(At(75, 50), kGreen32);
  Destroy(inner);
  Frames(2);
  EXPECT_EQ(At(75, 50), kRed32);
}

TEST_F(CanvasTest, MasksCutWhatIsBelowThem) {
  auto window = NewImage("window", {100, 100, 100, 100}, {1, 1, 1, 0});
  // Reaches from 50 to 250 on the screen both ways, the window just from 100 to 200: (90, 150) and
  // (210, 150) are in the picture but must be cut.
  auto picture = NewImage("picture", {-50, -50, 200, 200}, kGreen, &window->Owner());
  NewImage("after", {300, 0, 50, 50}, kBlue);
  auto rectMask = window->Owner().Add<RectMask>();
  Frames(1);
  EXPECT_EQ(At(110, 110), kGreen32);
  EXPECT_EQ(At(90, 150), kBlack32);
  EXPECT_EQ(At(210, 150), kBlack32);
  // Turned about its middle, (150, 150), the window reaches 50 * 1.414 = 70.7 up, to 220.7, so
  // (150, 215) is in. (110, 110) lies 56.6 from the middle, towards a side that is only 50 away,
  // so it is out.
  window->Owner().SetLocalEulerAngles({0, 0, 45});
  Frames(1);
  EXPECT_EQ(At(150, 215), kGreen32);  // a corner, now above the middle
  EXPECT_EQ(At(110, 110), kBlack32);
  window->Owner().SetLocalEulerAngles({});
  rectMask->SetEnabled(false);

  // The shape of a picture: three quarters of the window.
  auto shape = MakeAsset<Texture>(2, 2, Color32{255, 255, 255});
  shape->SetFilter(FilterMode::kPoint);
  // The upper right texel covers 150 to 200 both ways and is clear, so (190, 190) must be cut
  // though a mask by rectangle would keep it.
  shape->SetPixel(1, 1, {0, 0, 0, 0});
  shape->Apply();
  window->SetSprite(MakeAsset<Sprite>(shape));
  window->SetColor(Color::White());
  auto mask = window->Owner().Add<Mask>();
  mask->SetShowMaskGraphic(false);
  Frames(1);
  EXPECT_EQ(At(110, 110), kGreen32);
  EXPECT_EQ(At(190, 190), kBlack32);
  EXPECT_EQ(At(90, 150), kBlack32);
  EXPECT_EQ(At(320, 20), kBlue32);
  picture->SetMaskable(false);
  Frames(1);
  EXPECT_EQ(At(190, 190), kGreen32);
}

TEST_F(CanvasTest, FadesMultiply) {
  auto parent = NewImage("parent", {0, 0, 100, 100}, {0, 0, 0, 0});
  auto child = NewImage("child", {0, 0, 100, 100}, kRed, &parent->Owner());
  auto outer = canvas->Owner().Add<CanvasGroup>(), inner = parent->Owner().Add<CanvasGroup>();
  outer->SetAlpha(0.5f);
  inner->SetAlpha(0.5f);
  Frames(1);
  // Groups multiply: 255 * 0.5 * 0.5 is 63.75. Once the inner group ignores its parents, 127.5 is
  // left.
  EXPECT_NEAR(At(50, 50).r, 64, 1);
  inner->SetIgnoreParentGroups(true);
  Frames(1);
  EXPECT_NEAR(At(50, 50).r, 128, 1);
  inner->SetAlpha(1);
  // Fades must go on while the game's time stands still. 15 frames are about half of the 0.5
  // seconds, hence 128 of 255; the 16 that follow take it past the end.
  Time::SetTimeScale(0);
  child->FadeAlpha(0, 0.5f);
  Frames(15);
  EXPECT_NEAR(At(50, 50).r, 128, 10);
  Frames(16);
  EXPECT_EQ(At(50, 50).r, 0);
}

TEST_F(CanvasTest, OnlyWhatChangedIsFilledAgain) {
  std::vector<Ref<CountedImage>> images;
  for (int i = 0; i < 10; ++i)
    images.push_back(Box("image", &canvas->Owner(), {i * 20.0f, 0, 10, 10})->Owner().Add<CountedImage>());
  Frames(1);
  struct {
    const char* what;
    std::function<void()> change;
    int fills;
  } cases[] = {
      {"nothing", [] {}, 0},
      {"a colour", [&] { images[3]->SetColor(kRed); }, 1},
      {"the same colour", [&] { images[3]->SetColor(kRed); }, 0},
      {"a place",
       [&] {
         images[3]->Owner().Translate({1, 1});
       },
       0},
      {"a size",
       [&] {
         images[3]->GetRectTransform().SetSize({5, 5});
       },
       1},
      {"the renderer's colour", [&] { images[3]->SetRendererColor(kBlue); }, 0},
      {"a modifier", [&] { images[3]->Owner().Add<Shadow>(); }, 1},
  };
  // The cases run in order on the same images: "the same colour" asks for no filling because the
  // case before it has already made image 3 red.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    CountedImage::fills = 0;
    c.change();
    Frames(1);
    EXPECT_EQ(CountedImage::fills, c.fills);
  }
}

TEST_F(CanvasTest, GraphicsOfOneTextureShareADrawWhereNothingLiesBetween) {
  Ref<Sprite> a = FourColors(), b = FourColors();
  std::vector<Ref<Image>> icons, labels;
  for (int i = 0; i < 20; ++i) {
    icons.push_back(NewImage("icon", {i * 30.0f, 100, 20, 20}));
    icons.back()->SetSprite(a);
    labels.push_back(NewImage("label", {i * 30.0f, 80, 20, 15}));
    labels.back()->SetSprite(b);
  }
  EXPECT_EQ(Draws(), 2);
  // Icon 10 now reaches down to 85 and overlaps label 10, which ends at 95 and comes after it in
  // order. All icons may still be drawn before all labels.
  icons[10]->Owner().Translate(
      {0, -15});  // over its own label's neighbour? No: over the label before it in order
  EXPECT_EQ(Draws(), 2);
  labels[10]->GetRectTransform().SetSize({20, 30});  // covers its icon, which later icons don't mind
  EXPECT_EQ(Draws(), 2);
  // Grown about its middle, (370, 110), it covers x from 270 to 470 and y from 80 to 140, and so
  // labels 9 to 11. They come before it, so it can't be drawn with the first icons.
  icons[12]->GetRectTransform().SetSize({200, 60});  // lies over earlier labels
  EXPECT_GT(Draws(), 2);
}

TEST_F(CanvasTest, ImagesFillTheirRectangles) {
  struct {
    const char* what;
    std::function<void(Image&)> set;
    std::vector<std::pair<Vector2, Color32>> pixels;  // of an image of 100 x 100 at (100, 100)
  } cases[] = {
      {"simple", [](Image&) {}, {{{10, 10}, kRed32}, {{90, 10}, kGreen32}, {{10, 90}, kBlue32}}},
      {"keeps its aspect",
       [](Image& i) {
         i.GetRectTransform().SetSize({200, 100});
         i.SetPreserveAspect(true);
       },
       {{{-40, 10}, kBlack32}, {{10, 10}, kRed32}, {{140, 10}, kBlack32}}},
      {"the left half",
       [](Image& i) {
         i.SetFillMethod(FillMethod::kHorizontal);
         i.SetFillAmount(0.5f);
       },
       {{{40, 10}, kRed32}, {{60, 10}, kBlack32}}},
      {"clockwise from the top, an eighth",
       [](Image& i) {
         // An eighth is 45 degrees from the top: (55, 90) lies 5 right of the middle and 40 above
         // it, at about 7 degrees, so it's filled; (90, 55) is at about 83.
         i.SetFillOrigin(2);
         i.SetFillAmount(0.125f);
       },
       {{{55, 90}, {255, 255, 255}}, {{90, 55}, kBlack32}, {{45, 90}, kBlack32}}},
      {"a quarter circle round a corner",
       [](Image& i) {
         i.SetFillMethod(FillMethod::kRadial90);
         i.SetFillAmount(0.5f);
       },
       {{{10, 90}, kBlue32}, {{90, 10}, kBlack32}}},
      {"sliced corners keep their size",
       [](Image& i) {
         i.SetType(ImageType::kSliced);
         i.GetSprite()->border = {1, 1, 0, 0};
         // At this scale a texel takes 10 pixels, so the borders of one texel end at 10, and (5,
         // 15) is already past the lower one.
         i.GetSprite()->pixelsPerUnit = 10;
       },
       {{{5, 5}, kRed32}, {{5, 15}, kBlue32}, {{15, 5}, kGreen32}}},
      {"tiles",
       [](Image& i) {
         i.SetType(ImageType::kTiled);
         // A tile of 2 x 2 texels is 20 pixels wide: x = 35 lies 15 into the second tile, where it
         // is green.
         i.GetSprite()->pixelsPerUnit = 10;
       },
       {{{5, 5}, kRed32}, {{25, 5}, kRed32}, {{35, 5}, kGreen32}, {{85, 95}, kBlue32}}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    auto image = NewImage("image", {100, 100, 100, 100});
    // A fresh sprite each time, since some cases change its border and scale.
    image->SetSprite(FourColors());
    if (std::string(c.what).find("simple") != 0) image->SetType(ImageType::kFilled);
    c.set(*image);
    Frames(1);
    for (const auto& [place, color] : c.pixels)
      EXPECT_EQ(At(static_cast<int>(100 + place.x), static_cast<int>(100 + place.y)), color)
          << place.x << " " << place.y;
    DestroyNow(&image->Owner());
  }
}

TEST_F(CanvasTest, CameraAndWorldCanvasesLieAmongTheCamerasThings) {
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->Owner().SetPosition({0, 0, -10});
  // Half the height seen is 300, so on a screen of 800 x 600 a unit is a pixel and the blocker
  // covers 350 to 450 across.
  camera->orthographicSize = 300;
  camera->backgroundColor = {0, 0, 0, 1};
  auto image = NewImage("image", {0, 0, 800, 600}, kRed);
  // A blocker that hides what lies behind it, without a colour of its own but black.
  auto blocker = SceneObject::Create("blocker")->Add<MeshRenderer>();
  blocker->SetSharedMesh(Mesh::Quad(100, 100));
  blocker->SetSharedMaterial(MakeAsset<Material>("Flat Solid"));
  blocker->SharedMaterial()->SetMainColor(kBlue);
  for (CanvasMode mode : {CanvasMode::kCamera, CanvasMode::kWorld}) {
    canvas->SetRenderMode(mode);
    canvas->SetCamera(camera);
    // The camera is at z = -10: a distance of 20 puts the canvas at 10, behind the blocker at 0,
    // and a distance of 5 puts it at -5, before it.
    canvas->SetPlaneDistance(20);
    if (mode == CanvasMode::kWorld) canvas->Owner().SetPosition({0, 0, 10});
    Frames(1);
    EXPECT_EQ(At(400, 300), kBlue32);
    EXPECT_EQ(At(200, 300), kRed32);
    canvas->SetPlaneDistance(5);
    if (mode == CanvasMode::kWorld) canvas->Owner().SetPosition({0, 0, -5});
    Frames(1);
    EXPECT_EQ(At(400, 300), kRed32);
  }
  // The blocker marks its place instead.
  auto mark = MakeAsset<Material>("Mask Stencil");
  // The canvas draws just where the stencil holds 7, which the blocker writes, so red shows in the
  // blocker's place and not beside it.
  mark->SetFloat("_StencilID", 7);
  blocker->SetSharedMaterial(mark);
  canvas->SetStencil(7);
  Frames(1);
  EXPECT_EQ(At(400, 300), kRed32);
  EXPECT_EQ(At(200, 300), kBlack32);
  canvas->SetStencil(0);

  canvas->Owner().SetLayer(5);
  // Clears the bit of layer 5 alone. The canvas, now without a stencil, would be seen at (200,
  // 300) but for its layer.
  camera->cullingMask = ~(1u << 5);
  Frames(1);
  EXPECT_EQ(At(200, 300), kBlack32);
}

}  // namespace
