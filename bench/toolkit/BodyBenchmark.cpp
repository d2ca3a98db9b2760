// What ten soft figures cost that walk, blink and look, without OpenGL.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Type.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "toolkit/bodies/LivingBody.h"
#include "tools/author/ReadAsset.h"
#include "tools/bodies/FigureModel.h"

using namespace engine;
using namespace Toolkit;

namespace {

void TenLivingFigures(benchmark::State& state) {
  World::Reset();
  // Comes before the assets are read, which are turned into objects of these types.
  Types::AddFolders();
  // Starts from this source file's path rather than from the working folder.
  std::filesystem::path content = std::filesystem::path(__FILE__).parent_path() / "../../content";
  FigureModel monster = FigureModel::Make(content / "Creakhall/bodies/LabMonster.asset");
  FigureModel fox = FigureModel::Make(content / "Wildmere/bodies/Fox.asset");
  auto walk = author::ReadAsset(content / "motions", "Walk.asset").As<BodyMotion>();
  Ref<Moves> moves = Moves::Of({walk});
  std::vector<Ref<SkinnedMeshRenderer>> skins;
  for (int i = 0; i < 10; ++i) {
    // One monster and nine foxes; both models are made once, outside the timing.
    Ref<SceneObject> figure = (i == 0 ? monster : fox).Place(MakeAsset<Material>("Lit"));
    Ref<LivingBody> living = figure->Add<LivingBody>();
    living->SetMoves(moves);
    living->Play("Walk");
    living->LookAt(Vector3(1, 1, 3));
    skins.push_back(figure->Get<SkinnedMeshRenderer>());
  }
  uint32_t first = skins[0]->BentMesh()->Version();
  for (auto _ : state) {
    Frame::Run(kFixedFrame);
    // Nothing draws here, so the loop itself asks for the bounds and the bent mesh, as a renderer
    // would; otherwise the bending might not be done at all.
    for (const auto& skin : skins) benchmark::DoNotOptimize(skin->WorldBounds());
    for (const auto& skin : skins) benchmark::DoNotOptimize(skin->BentMesh());
  }
  // Guards against timing figures that don't move: the version must rise at least once a frame, so
  // from 5 it has to reach 105 after 100 frames.
  if (skins[0]->BentMesh()->Version() < first + state.iterations()) state.SkipWithError("They stand still.");
  World::Reset();
}
BENCHMARK(TenLivingFigures)->Unit(benchmark::kMillisecond);

}  // namespace
