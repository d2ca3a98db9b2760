// What moving figures and particles cost on the CPU, without a display.
#include <benchmark/benchmark.h>

#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

// 600 / 30 gives 20 vertices to each bone, with none left over.
constexpr int kBones = 30, kVertices = 600;

// Five limbs of six bones.
std::vector<Ref<SceneObject>> AddBones(SceneObject& figure) {
  std::vector<Ref<SceneObject>> bones;
  // A bone hangs on the one before it, except where i % 6 is 0: Bone0, Bone6, Bone12, Bone18 and
  // Bone24 hang on the figure. As i = 0 is such a case, back() isn't called on an empty list.
  for (int i = 0; i < kBones; ++i)
    bones.push_back(SceneObject::Create(Format("Bone{0}", i), i % 6 ? bones.back().Get() : &figure));
  return bones;
}

Ref<AnimationClip> MakeClip(const std::string& name, int size) {
  auto clip =
      MakeAsset<AnimationClip>(name, std::vector<ClipTrack>(), std::vector<ClipEvent>(), ClipWrap::kLoop);
  std::string path;
  for (int i = 0; i < kBones; ++i) {
    // Builds the same tree as AddBones, or the tracks would miss their bones. Bone6 starts a new
    // path because its format leaves out {0}; Bone7 then becomes Bone6/Bone7.
    path = Format(i % 6 ? "{0}/Bone{1}" : "Bone{1}", path, i);
    // With size 10 the first curve runs 0, 10, -10, 0. All three start and end at 0, so the loop
    // closes without a jump.
    clip->AddTrack(
        Format("{0} rotation 0:0 0.2:{1} 0.8:-{1} 1:0 | 0:0 0.3:{1} 1:0 | 0:0 0.7:{1} 1:0", path, size));
  }
  return clip;
}

Ref<Mesh> MakeSkin() {
  auto mesh = MakeAsset<Mesh>();
  for (uint32_t i = 0; i < kVertices; ++i) {
    mesh->positions.push_back({static_cast<float>(i % 20), static_cast<float>(i / 20), 0});
    // Vertices 0 to 19 get bone 0, and vertex 599 gets 599 * 30 / 600 = 29. The second bone is the
    // next one, and 29 wraps round to 0.
    uint8_t bone = static_cast<uint8_t>(i * kBones / kVertices);
    mesh->boneWeights.push_back({{bone, static_cast<uint8_t>((bone + 1) % kBones)}, {0.5f, 0.5f}});
  }
  mesh->normals.assign(kVertices, {0, 0, -1});
  mesh->bindPoses.assign(kBones, Matrix4());
  return mesh;
}

void TwentyFiguresOf30BonesPoseAndSkin(benchmark::State& state) {
  World::Reset();
  Types::AddFolders();
  // Speed 0.5 lies halfway between Walk and Run, so both clips have to be sampled and blended.
  auto controller = MakeAsset<AnimatorController>(
      "float Speed 0.5\nlayer Base\nstate Go = blend Speed: Walk 0, Run 1",
      std::vector<Ref<AnimationClip>>{MakeClip("Walk", 10), MakeClip("Run", 20)});
  Ref<Mesh> skin = MakeSkin();
  std::vector<Ref<SkinnedMeshRenderer>> figures;
  for (int i = 0; i < 20; ++i) {
    auto figure = SceneObject::Create("figure")->Add<SkinnedMeshRenderer>();
    figure->SetSharedMesh(skin);
    figure->SetBones(AddBones(figure->Owner()));
    figure->Owner().Add<Animator>()->SetController(controller);
    figures.push_back(figure);
  }
  for (auto _ : state) {
    Frame::Run(kFixedFrame);
    // Asked for by hand, as no display is there to need the bent mesh.
    for (const auto& figure : figures) benchmark::DoNotOptimize(figure->Bake());
  }
  World::Reset();
}
BENCHMARK(TwentyFiguresOf30BonesPoseAndSkin)->Unit(benchmark::kMillisecond);

void FiveThousandParticles(benchmark::State& state) {
  World::Reset();
  Types::AddFolders();
  for (int i = 0; i < 10; ++i) {
    auto system = SceneObject::Create("smoke")->Add<ParticleSystem>();
    // 10 systems * 100 a second * 5 seconds of life make 5000 particles. Simulating 6 seconds
    // first goes past one lifetime, so births and deaths balance before the timing starts.
    system->main.startLifetime = 5;
    system->main.gravityModifier = {0, 1};
    system->emission.rateOverTime = 100;
    system->sizeOverLifetime.enabled = true;
    system->sizeOverLifetime.size = Curve::Linear(0, 1);
    system->Simulate(6);
  }
  for (auto _ : state) Frame::Run(kFixedFrame);
  World::Reset();
}
BENCHMARK(FiveThousandParticles)->Unit(benchmark::kMillisecond);

}  // namespace
