/*
 * Gives render tests a headless display of 64 x 64 pixels, objects to put before the camera and a
 * way to read single pixels. The display is opened once for a suite, while the objects are made by
 * each test in its own world. A test builds its scene, lets Frames() run and then reads with At(),
 * which needs an open display. With NewCamera, world position (x, y) is found at pixel (32 + x, 32
 * + y).
 */
#pragma once
// A small picture in memory, drawn by the whole frame, to look at pixels.
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "tests/engine/scene/WorldTest.h"

class RenderTest : public WorldTest {
 protected:
  static constexpr int kSize = 64;
  static constexpr engine::Color32 kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0},
      kWhite{255, 255, 255};

  static void SetUpTestSuite() {
    // A failed ASSERT_TRUE returns from here, so rendering isn't started without a display. Some
    // tests call this function themselves to open the display anew.
    ASSERT_TRUE(engine::Display::Open({.width = kSize, .height = kSize, .headless = true}));
    engine::StartRendering();
  }
  static void TearDownTestSuite() { engine::Display::Close(); }

  // Sees 64 x 64 units, one a pixel, with (0, 0) in the middle.
  static engine::Ref<engine::Camera> NewCamera(const std::string& name = "camera") {
    auto camera = engine::SceneObject::Create(name)->Add<engine::Camera>();
    camera->Owner().SetPosition({0, 0, -10});
    // Half the height, so 32 units up and 32 down.
    camera->orthographicSize = kSize / 2;
    camera->backgroundColor = {0, 0, 0, 1};
    return camera;
  }
  // A square of one colour, as a mesh.
  static engine::Ref<engine::MeshRenderer> NewSquare(const engine::Color& color, engine::Vector3 at,
                                                     float size,
                                                     const char* shader = "Mirel/Transparent Color") {
    auto square = engine::SceneObject::Create("square")->Add<engine::MeshRenderer>();
    square->SetSharedMesh(engine::Mesh::Quad(size, size));
    // Each square gets a material of its own, so a test can change its colour through
    // SharedMaterial() without touching other squares.
    square->SetSharedMaterial(engine::MakeAsset<engine::Material>(shader));
    square->SharedMaterial()->SetMainColor(color);
    square->Owner().SetPosition(at);
    return square;
  }
  // A round patch with a soft edge, from a file.
  static engine::Ref<engine::Sprite> Patch(engine::Color32 color) {
    engine::Texture picture(256, 256);
    for (int y = 0; y < 256; ++y)
      for (int x = 0; x < 256; ++x) {
        // Above 0 within 127 pixels of the middle. Times 20, alpha rises from 0 at the rim to 255
        // at 12.75 pixels further in.
        float inside = 127 - std::hypot(x - 127.5f, y - 127.5f);
        // Blue is taken from x and not from the colour given, so the patch changes from left to
        // right, and a flipped or shifted one looks different.
        picture.SetPixel(x, y,
                         {color.r, color.g, static_cast<uint8_t>(x),
                          static_cast<uint8_t>(engine::Clamp(inside * 20, 0.0f, 255.0f))});
      }
    // Written as PNG and read back, so that the texture takes the same way as one from a file. At
    // one pixel a unit it is 256 units wide, before any scale.
    return engine::MakeAsset<engine::Sprite>(engine::Texture::FromBytes(picture.EncodePng()), engine::Rect{},
                                             engine::Vector2(0.5f, 0.5f), 1.0f);
  }
  static engine::Ref<engine::SpriteRenderer> Put(const engine::Ref<engine::Sprite>& sprite,
                                                 engine::Vector3 at, float scale = 1, float turn = 0) {
    auto renderer = engine::SceneObject::Create("patch")->Add<engine::SpriteRenderer>();
    renderer->SetSprite(sprite);
    renderer->Owner().SetPosition(at);
    renderer->Owner().SetLocalScale(scale);
    renderer->Owner().SetEulerAngles({0, 0, turn});
    return renderer;
  }
  // Of the last frame, from the bottom left.
  static engine::Color32 At(int x, int y) { return engine::Graphics::CaptureScreen()->Pixel(x, y); }
};
