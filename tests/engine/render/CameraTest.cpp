// What cameras draw, seen in the pixels.
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// The numbers below go with a screen of 64 x 64 pixels on which NewCamera shows a unit as a pixel,
// with 0,0 of the world at pixel 32,32. It looks along z from -10. A square of 32 around -16,-16
// thus fills pixels 0 to 31 both ways.
class CameraTest : public RenderTest {};

TEST_F(CameraTest, DrawsFromTheBottomLeftUp) {
  NewCamera();
  NewSquare({1, 0, 0}, {-16, -16, 0}, 32);
  NewSquare({0, 1, 0}, {16, 16, 0}, 32);
  Frames(1);
  EXPECT_EQ(At(8, 8), kRed);
  EXPECT_EQ(At(56, 56), kGreen);
  EXPECT_EQ(At(8, 56), kBlack);
  EXPECT_EQ(Logged(), "");
}

// A near square of layer 0, seen by the first camera, and a far one of layer 1 that the second camera draws
// after it.
TEST_F(CameraTest, ClearsWhatItsModeSays) {
  auto first = NewCamera(), second = NewCamera();
  first->backgroundColor = {0, 0, 1};
  // A mask has one bit for each layer: 1 is layer 0 and 2 is layer 1.
  first->cullingMask = 1;
  second->cullingMask = 2;
  second->depth = 1;
  NewSquare({1, 0, 0}, {0, 0, 0}, 16, "Flat Solid");
  NewSquare({0, 1, 0}, {0, 0, 5}, 32, "Flat Solid")->Owner().SetLayer(1);
  // The middle lies in both squares, the ring in the far one alone and the edge in neither.
  // Clearing the colour wipes out the first camera's picture, and clearing the depth keeps its
  // blue but lets the far square cover the near one. With nothing cleared, the near square's depth
  // still holds and the middle stays red.
  struct {
    ClearMode mode;
    Color32 middle, ring, edge;
  } cases[] = {{ClearMode::kColor, kGreen, kGreen, kBlack},
               {ClearMode::kDepth, kGreen, kGreen, kBlue},
               {ClearMode::kNothing, kRed, kGreen, kBlue}};
  for (auto& c : cases) {
    second->clearMode = c.mode;
    Frames(1);
    EXPECT_EQ(At(32, 32), c.middle) << NameOf(c.mode);
    EXPECT_EQ(At(20, 32), c.ring) << NameOf(c.mode);
    EXPECT_EQ(At(4, 32), c.edge) << NameOf(c.mode);
  }
}

TEST_F(CameraTest, DrawsIntoItsPartOfTheScreen) {
  auto left = NewCamera(), right = NewCamera();
  // Viewports are shares of the screen: x, y, width, height. The upper right quarter belongs to
  // neither camera and stays black.
  left->viewport = {0, 0, 0.5f, 1};
  right->viewport = {0.5f, 0, 0.5f, 0.5f};
  left->backgroundColor = {1, 0, 0};
  right->backgroundColor = {0, 1, 0};
  Frames(1);
  // The last column of the left half; the next two checks sit right at the other borders.
  EXPECT_EQ(At(31, 63), kRed);
  EXPECT_EQ(At(32, 31), kGreen);
  EXPECT_EQ(At(32, 32), kBlack);
  EXPECT_FLOAT_EQ(left->Aspect(), 0.5f);
  Vector3 middle = right->WorldToScreen({0, 0, 0});
  // The right camera's part spans 32 to 64 and 0 to 32, so its middle is 48,16. The third number
  // is the distance in front of the camera, from -10 to 0.
  EXPECT_EQ(middle, Vector3(48, 16, 10));
  EXPECT_EQ(right->ScreenToWorld(middle), Vector3(0, 0, 0));
}

TEST_F(CameraTest, SortsByOrderThenQueueThenDepthThenAsAdded) {
  NewCamera();
  // Each case lets one rule win over those below it. Equal in all, the square added later covers;
  // at z 1 it is farther and is drawn first. A higher queue beats that depth, and a lower order
  // beats both a higher queue and a nearer place.
  struct {
    int order, queue;
    float z;
    Color32 seen;
  } cases[] = {
      {0, 0, 0, kGreen}, {0, 0, 1, kRed}, {0, 10, 1, kGreen}, {-1, 10, -1, kRed}, {1, -10, 1, kGreen}};
  auto first = NewSquare({1, 0, 0}, {0, 0, 0}, 32);
  auto second = NewSquare({0, 1, 0}, {0, 0, 0}, 32);
  for (auto& c : cases) {
    second->Owner().SetPosition({0, 0, c.z});
    second->SetSortingOrder(c.order);
    second->SharedMaterial()->SetRenderQueue(3000 + c.queue);
    Frames(1);
    EXPECT_EQ(At(32, 32), c.seen) << c.order << " " << c.queue << " " << c.z;
  }
}

TEST_F(CameraTest, AMaskHidesWhatLiesBehindItAndShowsNothingItself) {
  auto camera = NewCamera(), behind = NewCamera();
  // Drawn first, with no layers in its mask, this camera lays down a plain blue ground and nothing
  // more.
  behind->depth = -1;
  behind->backgroundColor = {0, 0, 1};
  behind->cullingMask = 0;
  // The colour has to stay, or there would be no blue left to see through the hole.
  camera->clearMode = ClearMode::kDepth;
  NewSquare({1, 0, 0}, {0, 0, 0}, 32);
  // The mask is nearer than the red square and leaves depth but no colour. The red fails against
  // that depth from 24 to 40, while pixel 20 lies outside the mask and stays red.
  NewSquare({}, {0, 0, -5}, 16, "Mask");
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlue);
  EXPECT_EQ(At(20, 32), kRed);
}

TEST_F(CameraTest, AStencilLetsThroughWhereItWasSet) {
  NewCamera();
  auto inside = NewSquare({1, 0, 0}, {0, 0, 0}, 32, "Flat Stencil");
  NewSquare({}, {0, 0, 0}, 16, "Mask Stencil");
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
  EXPECT_EQ(At(20, 32), kBlack);
  // Now the test passes where the stencil was not set, so the picture turns inside out.
  inside->SharedMaterial()->SetFloat("_StencilOp", 5);  // 1 greater than what is there
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlack);
  EXPECT_EQ(At(20, 32), kRed);
}

TEST_F(CameraTest, MirroredThingsShowTheirFront) {
  NewCamera();
  auto square = NewSquare({1, 0, 0}, {0, 0, 0}, 32, "Flat Solid");
  // Mirroring one axis reverses the winding, and the square would be dropped as a back side if the
  // drawing didn't make up for it.
  square->Owner().SetLocalScale({-1, 1, 1});
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
  // With this value the side facing the camera is the one left out, which shows that the mirrored
  // square still counts as seen from the front.
  square->SharedMaterial()->SetFloat("_CullMode", 1);
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlack);
}

TEST_F(CameraTest, DrawsIntoATextureAndReadsItBack) {
  auto camera = NewCamera();
  auto target = MakeAsset<RenderTexture>(32, 16, true, 4);
  camera->SetTarget(target);
  // Switched off, it takes no part in the frames and draws just when Render is called.
  camera->SetEnabled(false);
  camera->orthographicSize = 8;  // a unit a pixel again
  // The texture's middle is pixel 16,8, so the square covers 0 to 8 both ways: 4,4 lies inside,
  // 4,12 above it.
  NewSquare({1, 0, 0}, {-12, -4, 0}, 8);
  camera->Render();
  Ref<Texture> picture = target->Read();
  EXPECT_EQ(picture->Pixel(4, 4), kRed);
  EXPECT_EQ(picture->Pixel(4, 12), kBlack);
  EXPECT_EQ(Texture::FromBytes(picture->EncodePng())->Pixels(), picture->Pixels());
  // Seen again on the screen, it stands as it was drawn.
  Graphics::Blit(target, nullptr);
  // The picture of 32 x 16 is stretched over 64 x 64, twice in x and four times in y. Pixel 4,4
  // comes out around 8,16 and 4,12 around 8,48; upside down, the two colours would change places.
  EXPECT_EQ(At(8, 16), kRed);
  EXPECT_EQ(At(8, 48), kBlack);
}

TEST_F(CameraTest, APictureOfLightKeepsWhatIsBrighterThanWhite) {
  auto light = MakeAsset<RenderTexture>(8, 8);
  light->KeepBright();
  light->Clear({3, 1, 0.5f, 1});
  // Reading back gives bytes, so 3 is cut to 255, while 0.5 becomes 128.
  EXPECT_EQ(light->Read()->Pixel(0, 0), Color32(255, 255, 128));
  auto dark = MakeAsset<Material>("Flat");
  dark->SetMainColor({0.25f, 0.25f, 0.25f});
  Graphics::Blit(light, nullptr, dark);
  // A quarter of 3 is 0.75, or 191. Had the texture stored no more than 1, red would come out as
  // 64 like green.
  EXPECT_EQ(At(8, 8), Color32(191, 64, 32));
}

TEST_F(CameraTest, OverlaysAreDrawnLastInPixelsAndClipped) {
  NewCamera();
  // Fills the screen and stands just 1 in front of the camera, yet the overlay must cover it.
  NewSquare({0, 0, 1}, {0, 0, -9}, 64, "Flat Solid");
  // Static, so that the lambda below can use it without a capture. The quad starts at its lower
  // left corner instead of lying around its middle.
  static Ref<Mesh> mesh = Mesh::Quad(16, 16, {0, 0});
  static Ref<Material> material = MakeAsset<Material>("Flat");
  Graphics::Overlay draw = [](DrawList& list) {
    DrawItem item;
    item.mesh = mesh;
    item.material = material;
    // In pixels: the square covers 8 to 24 across and 32 to 48 up.
    item.matrix = Matrix4::Translate({8, 32, 0});
    item.color = {1, 0, 0};
    list.Add(item);
    item.color = {0, 1, 0};
    // The clip is x, y, width and height, so green is left from 16 to 20 and from 32 to 40. Pixel
    // 19,39 is its last and 20,40 is red again.
    item.clip = {16, 32, 4, 8};
    list.Add(item);
  };
  Graphics::AddOverlay(0, draw);
  Frames(1);
  // Overlays outlive the frame and the test, so each one added has to be taken off again.
  Graphics::RemoveOverlay(draw);
  EXPECT_EQ(At(8, 32), kRed);
  EXPECT_EQ(At(15, 40), kRed);
  EXPECT_EQ(At(16, 32), kGreen);
  EXPECT_EQ(At(19, 39), kGreen);
  EXPECT_EQ(At(20, 40), kRed);
  EXPECT_EQ(At(7, 31), kBlue);
}

// As a fade does: it covers the canvases, but not what is above everything.
TEST_F(CameraTest, DrawsOverCanvasesIfItShall) {
  static Ref<Mesh> mesh = Mesh::Quad(16, 16, {0, 0});
  static Ref<Material> material = MakeAsset<Material>("Flat");
  auto add = [](DrawList& list, float x, const Color& color) {
    DrawItem item;
    item.mesh = mesh;
    item.material = material;
    item.matrix = Matrix4::Translate({x, 32, 0});
    item.color = color;
    list.Add(item);
  };
  // A static copy, which the two overlays can call without capturing anything.
  static auto addTo = add;
  Graphics::Overlay canvas = [](DrawList& list) { addTo(list, 0, {1, 0, 0}); };
  Graphics::Overlay topmost = [](DrawList& list) { addTo(list, 32, {0, 1, 0}); };
  Graphics::AddOverlay(0, canvas);
  Graphics::AddOverlay(Graphics::kTopmost, topmost);
  auto veil = NewCamera();
  NewSquare({0, 0, 1}, {}, 64);
  for (bool over : {false, true}) {
    veil->overCanvases = over;
    Frames(1);
    // The veil is an ordinary camera's picture and lies below the canvas until overCanvases lifts
    // it above. The topmost overlay is green both times.
    EXPECT_EQ(At(8, 40), over ? kBlue : kRed);
    EXPECT_EQ(At(40, 40), kGreen);
  }
  Graphics::RemoveOverlay(canvas);
  Graphics::RemoveOverlay(topmost);
}

TEST_F(CameraTest, DrawsOnceAndAtOnce) {
  auto camera = NewCamera(), other = NewCamera();
  other->depth = -1;
  auto red = MakeAsset<Material>("Mirel/Transparent Color"), green = red->Copy();
  red->SetMainColor({1, 0, 0});
  green->SetMainColor({0, 1, 0});
  auto mesh = Mesh::Quad(16, 16);
  // DrawMesh hands in a mesh for this frame and this camera, in time for the camera to draw it
  // with the rest. DrawNow, called after the drawing, puts its mesh straight onto the finished
  // picture.
  camera->beforeCull.Add([&](Camera*) {
    Graphics::DrawMesh(mesh, Matrix4::Translate({-16, 0, 0}), red, 0, camera.Get());
  });
  camera->afterDraw.Add([&](Camera*) { Graphics::DrawNow(mesh, Matrix4::Translate({16, 0, 0}), green); });
  Frames(1);
  EXPECT_EQ(At(16, 32), kRed);
  EXPECT_EQ(At(48, 32), kGreen);
  // The callbacks refer to local variables and must not outlive them. The next frame also shows
  // that neither way of drawing lasts longer than one frame.
  camera->beforeCull.Clear();
  camera->afterDraw.Clear();
  Frames(1);
  EXPECT_EQ(At(16, 32), kBlack);
  EXPECT_EQ(At(48, 32), kBlack);
}

TEST_F(CameraTest, DrawsNothingThatWasDestroyedInThisFrame) {
  NewCamera();
  auto square = NewSquare({1, 0, 0}, {}, 32);
  Frames(1);
  // The frame before has already drawn the square, so anything kept from it for the next one must
  // be dropped.
  Destroy(&square->Owner());
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlack);
}

TEST_F(CameraTest, KnowsWhatItSawAndWhatLiesOnItsPlanes) {
  auto camera = NewCamera();
  camera->farPlane = 100;
  // The screen ends 32 from the middle, and a square of 8 around 60 begins at 56, well outside.
  auto inside = NewSquare({1, 0, 0}, {0, 0, 0}, 8), outside = NewSquare({1, 0, 0}, {60, 0, 0}, 8);
  // One lies 0.3 in front of the camera, the other 100, exactly at farPlane. Things on the planes
  // themselves must still be drawn.
  auto onNear = NewSquare({1, 0, 0}, {-20, 0, -9.7f}, 8), onFar = NewSquare({0, 1, 0}, {20, 0, 90}, 8);
  Frames(1);
  EXPECT_TRUE(inside->IsVisible());
  EXPECT_FALSE(outside->IsVisible());
  EXPECT_EQ(At(12, 32), kRed);
  EXPECT_EQ(At(52, 32), kGreen);
  inside->Owner().SetLayer(3);
  // Leaves out layer 3 and keeps the others, so the first square goes unseen though it still
  // stands in view.
  camera->cullingMask = ~(1u << 3);
  Frames(2);
  EXPECT_FALSE(inside->IsVisible());
  EXPECT_TRUE(onNear->IsVisible() && onFar->IsVisible());
}

TEST_F(CameraTest, WritesItsDrawsDown) {
  NewCamera("eye");
  NewSquare({}, {1, 2, 0}, 1)->Owner().SetName("near");
  NewSquare({}, {0, 0, 5}, 1)->Owner().SetName("far");
  // Switched on for a single frame, so the text holds the draws of that one.
  Graphics::KeepDrawsAsText(true);
  Frames(1);
  Graphics::KeepDrawsAsText(false);
  // The lines stand in the order of drawing, the farther square first although it was added
  // second. Depth counts from the camera at -10: 5 makes 15 and 0 makes 10.
  EXPECT_EQ(Graphics::DrawsToText(),
            "eye:\n"
            "order 0 queue 3000 depth 15.000 at 0.00 0.00 5.00 far [Mirel/Transparent Color]\n"
            "order 0 queue 3000 depth 10.000 at 1.00 2.00 0.00 near [Mirel/Transparent Color]\n");
}

TEST_F(CameraTest, TurnsPixelsIntoPlacesAndBack) {
  auto camera = NewCamera();
  camera->orthographic = false;
  // Turned about all three axes, so a mix-up of axes or signs can't cancel out.
  camera->Owner().SetEulerAngles({20, 30, 5});
  for (Vector3 screen : {Vector3(32, 32, 10), Vector3(0, 64, 3), Vector3(50, 7, 800)}) {
    EXPECT_LT(Distance(camera->WorldToScreen(camera->ScreenToWorld(screen)), screen), 0.05f);
    Ray ray = camera->ScreenRay(screen.XY());
    // The cross product is near zero when the point lies along the ray, so the ray and
    // ScreenToWorld must agree at whatever depth is asked.
    EXPECT_LT(Cross(ray.direction, camera->ScreenToWorld(screen) - ray.origin).Length(), 0.1f);
  }
  EXPECT_EQ(camera->ScreenRay({32, 32}).direction, camera->Owner().Forward());
}

}  // namespace
