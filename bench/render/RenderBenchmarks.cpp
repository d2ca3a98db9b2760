// What a frame of 1280 x 720 costs: large pictures in layers, many small ones, many materials, bent meshes.
#include <benchmark/benchmark.h>

#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/Painter.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

// The display is opened once and then shared by the benchmarks of this process, while the world is
// emptied for each of them.
void OpenScene() {
  if (!Display::IsOpen()) {
    Display::Open({.headless = true});
    StartRendering();
  }
  World::Reset();
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->Owner().SetPosition({0, 0, -100});
  // 360 units above and below the middle make a unit one pixel of a picture 720 high. The places
  // below count on it: x from -640 to 640, y from -360 up.
  camera->orthographicSize = 360;
}

// Runs frames until the picture is really there.
void DrawFrames(benchmark::State& state) {
  // One frame outside the timing takes the work that a new scene needs just once. The draw calls
  // are read after it, so that it doesn't count there either.
  Frame::Run(kFixedFrame);
  int calls = Graphics::DrawCalls();
  for (auto _ : state) {
    Frame::Run(kFixedFrame);
    // Reading a pixel back makes the program wait for the graphics card; without it the loop could
    // time no more than the handing over of commands.
    benchmark::DoNotOptimize(Display::Screen()->ReadPixel(0, 0));
  }
  // DrawCalls keeps counting up, so the difference is divided by the frames: 600 more calls in 200
  // frames are 3 a frame.
  state.counters["calls"] =
      static_cast<double>(Graphics::DrawCalls() - calls) / static_cast<double>(state.iterations());
  World::Reset();
}

// A hill: solid below a wavy line, empty above.
Ref<Sprite> Hill(int width, int height) {
  Texture picture(width, height);
  for (int x = 0; x < width; ++x) {
    int top = height - 20 - static_cast<int>(20 * std::sin(x * 0.02));
    // Green is y / 4, which fits into a byte up to a height of 1024; at 720 it ends at 179.
    for (int y = 0; y < std::min(top, height); ++y)
      picture.SetPixel(x, y, {90, static_cast<uint8_t>(y / 4), 200});
  }
  return MakeAsset<Sprite>(Texture::FromBytes(picture.EncodePng()), Rect{}, Vector2(0.5f, 0), 1.0f);
}

Ref<SpriteRenderer> Put(const Ref<Sprite>& sprite, Vector3 at) {
  auto renderer = SceneObject::Create("picture")->Add<SpriteRenderer>();
  renderer->SetSprite(sprite);
  renderer->Owner().SetPosition(at);
  return renderer;
}

// A menu: a landscape in layers, and things in front of it.
void HundredLayers(benchmark::State& state) {
  OpenScene();
  // The setting is static and outlives this benchmark, hence the reset to kWhereItPays after the
  // last frame.
  Painter::skipHidden = state.range(0) ? Painter::SkipHidden::kWhereItPays : Painter::SkipHidden::kNever;
  float z = 100;
  // The camera stands at z = -100, so a smaller z is nearer. The hills take 100 down to 95, and
  // each later picture goes 0.1 further to the front.
  for (int height : {720, 500, 420, 330, 240, 150}) Put(Hill(1400, height), {0, -360, z--});
  // A fixed seed gives both variants the same scene; braces evaluate x before y, so the order of
  // the draws is fixed too.
  RandomSource random(1);
  for (int size : {300, 160, 90}) {
    Ref<Sprite> sprite = Hill(size, size);
    // Smaller pictures come in greater numbers: 30 of 300, 56 of 160 and 100 of 90, together with
    // the hills 192 pictures.
    for (int i = 0; i < 9000 / size; ++i)
      Put(sprite, {random.Range(-640.0f, 640.0f), random.Range(-360.0f, 200.0f), z -= 0.1f});
  }
  DrawFrames(state);
  Painter::skipHidden = Painter::SkipHidden::kWhereItPays;
}
BENCHMARK(HundredLayers)
    ->ArgName("skip_hidden")
    ->Arg(1)
    ->Arg(0)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

void FiveThousandSmallSprites(benchmark::State& state) {
  OpenScene();
  auto sprite =
      MakeAsset<Sprite>(MakeAsset<Texture>(8, 8, Color32(255, 200, 0)), Rect{}, Vector2(0.5f, 0.5f), 1.0f);
  // A grid of 100 by 50. Steps of 12 and 14 keep pictures of 8 x 8 from overlapping, and all share
  // one sprite.
  for (int i = 0; i < 5000; ++i) Put(sprite, {-630.0f + 12 * (i % 100), -350.0f + 14 * (i / 100), 0});
  DrawFrames(state);
}
BENCHMARK(FiveThousandSmallSprites)->Unit(benchmark::kMillisecond)->UseRealTime();

void ThousandMeshesWithTheirOwnMaterials(benchmark::State& state) {
  OpenScene();
  Ref<Mesh> mesh = Mesh::Quad(10, 10);
  for (int i = 0; i < 1000; ++i) {
    auto renderer = SceneObject::Create("mesh")->Add<MeshRenderer>();
    renderer->SetSharedMesh(mesh);
    // The mesh is shared but each renderer gets a material of its own, so that equal looks don't
    // come from one shared material.
    renderer->SetSharedMaterial(MakeAsset<Material>("Lit"));
    renderer->Owner().SetPosition({-630.0f + 25 * (i % 50), -350.0f + 30 * (i / 50), 0});
  }
  DrawFrames(state);
}
BENCHMARK(ThousandMeshesWithTheirOwnMaterials)->Unit(benchmark::kMillisecond)->UseRealTime();

void TenBentFiguresOf3000Vertices(benchmark::State& state) {
  OpenScene();
  auto mesh = MakeAsset<Mesh>();
  constexpr int kBones = 30;
  for (uint32_t i = 0; i < 3000; ++i) {
    mesh->positions.push_back({static_cast<float>(i % 30), static_cast<float>(i / 30), 0});
    // Each run of 100 vertices hangs half on its own bone and half on the next: vertex 250 on
    // bones 2 and 3. The last run names bone 29 twice, as there is no bone 30.
    uint8_t bone = static_cast<uint8_t>(i / 100);
    mesh->boneWeights.push_back({{bone, static_cast<uint8_t>(std::min(bone + 1, kBones - 1))}, {0.5f, 0.5f}});
    // Vertices lie 30 to a row, and i - 31 reaches back past a whole row, so triangles begin at
    // vertex 31; that makes 2969 of them.
    if (i >= 31) mesh->triangles[0].insert(mesh->triangles[0].end(), {i - 31, i - 1, i});
  }
  mesh->normals.assign(3000, {0, 0, -1});
  mesh->bindPoses.assign(kBones, Matrix4());
  std::vector<Ref<SceneObject>> moving;
  for (int f = 0; f < 10; ++f) {
    auto figure = SceneObject::Create("figure")->Add<SkinnedMeshRenderer>();
    figure->SetSharedMesh(mesh);
    figure->SetSharedMaterial(MakeAsset<Material>("Lit"));
    figure->Owner().SetPosition({-600.0f + 100 * f, 0, 0});
    std::vector<Ref<SceneObject>> bones;
    for (int b = 0; b < kBones; ++b) bones.push_back(SceneObject::Create("bone", &figure->Owner()));
    figure->SetBones(bones);
    // Bone 3 pulls at vertices 200 to 399, yet its move gives the whole mesh a new pose.
    moving.push_back(bones[3]);
  }
  Frame::Run(kFixedFrame);
  float way = 0;
  for (auto _ : state) {
    // The way grows with each figure, 0.1 a frame in all, so no bone keeps its place and no
    // earlier bending still fits.
    for (const auto& bone : moving) bone->SetLocalPosition({way += 0.01f, 0, 0});
    Frame::Run(kFixedFrame);
    benchmark::DoNotOptimize(Display::Screen()->ReadPixel(0, 0));
  }
  World::Reset();
}
BENCHMARK(TenBentFiguresOf3000Vertices)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
