#pragma once
// A small picture in memory, drawn by the whole frame, to look at pixels.
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "tests/engine/scene/WorldTest.h"

class RenderTest : public WorldTest {
 protected:
  static constexpr int kSize = 64;
  static constexpr engine::Color32 kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0},
      kWhite{255, 255, 255};

  static void SetUpTestSuite() {
    engine::Display::Options options;
    options.width = options.height = kSize;
    options.headless = true;
    ASSERT_TRUE(engine::Display::Open(options));
    engine::StartRendering();
  }
  static void TearDownTestSuite() { engine::Display::Close(); }

  // Sees 64 x 64 units, one a pixel, with (0, 0) in the middle.
  static engine::Ref<engine::Camera> NewCamera(const std::string& name = "camera") {
    auto camera = engine::SceneObject::Create(name)->Add<engine::Camera>();
    camera->Owner().SetPosition({0, 0, -10});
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
    square->SetSharedMaterial(engine::MakeAsset<engine::Material>(shader));
    square->SharedMaterial()->SetMainColor(color);
    square->Owner().SetPosition(at);
    return square;
  }
  // Of the last frame, from the bottom left.
  static engine::Color32 At(int x, int y) { return engine::Graphics::CaptureScreen()->Pixel(x, y); }
};
