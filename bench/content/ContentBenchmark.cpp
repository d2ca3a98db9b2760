// What it costs to open a content file and to load a dialog of 200 objects from it.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/core/Type.h"
#include "engine/scene/World.h"
#include "tools/author/Packer.h"

using namespace engine;

namespace {

// Twenty rows of a button, an icon, a text and so on.
std::string Dialog() {
  std::string text = "RectTransform: {sizeDelta: [800, 600]}\nImage: {color: \"#fff\"}\nchildren:\n";
  // A row is one object and each of its three parts is three: Part, Glyph and Label. That makes 20
  // * (1 + 3 * 3) = 200 below the root.
  for (int row = 0; row < 20; ++row) {
    text += "  Row" + std::to_string(row) +
            ":\n    RectTransform: {anchoredPosition: [0, 30], sizeDelta: [800, 30]}\n    children:\n";
    for (int part = 0; part < 3; ++part)
      text += "      Part" + std::to_string(part) + R"(:
        RectTransform: {anchorMin: [0, 0], anchorMax: [0.3, 1], sizeDelta: [0, 0]}
        Image: {color: "#5A4394", type: Sliced}
        Button: {targetGraphic: ., onClick: SetActive false on Label}
        children:
          Glyph: {RectTransform: {sizeDelta: [20, 20]}, Image: {raycastTarget: false}}
          Label: {RectTransform: {sizeDelta: [80, 20]}, Text: {text: Hello, fontSize: 20, alignment: MiddleCenter}}
)";
  }
  return text;
}

std::string Folder() {
  // A static that a lambda fills: the first call writes and packs the dialog, and later ones
  // return the same path. The process id keeps two runs at once apart.
  static const std::string folder = [] {
    std::string made = "/tmp/content-benchmark-" + std::to_string(getpid());
    std::filesystem::create_directories(made + "/in");
    std::ofstream(made + "/in/Dialog.template") << Dialog();
    Types::AddFolders();
    // Problems are printed but don't stop the run.
    for (const std::string& problem : author::PackContent(made + "/in", made + "/out"))
      std::fprintf(stderr, "%s\n", problem.c_str());
    std::atexit([] { std::filesystem::remove_all(Folder()); });
    return made;
  }();
  return folder;
}

void LoadDialog(benchmark::State& state) {
  Resources::Open(Folder() + "/out/store");
  for (auto _ : state) {
    SceneObject* dialog = Resources::Load<SceneObject>("Dialog").Get();
    benchmark::DoNotOptimize(dialog);
    // Clearing up is left out of the time. The dialog is unloaded and freed in each round, so that
    // templates don't pile up and the next round starts as this one did.
    state.PauseTiming();
    Resources::Unload(dialog);
    World::FreeTemplate(dialog);
    World::RunDestructions();
    state.ResumeTiming();
  }
  Resources::Reset();
}
BENCHMARK(LoadDialog)->Unit(benchmark::kMicrosecond);

void CopyDialog(benchmark::State& state) {
  Resources::Open(Folder() + "/out/store");
  Ref<SceneObject> dialog = Resources::Load<SceneObject>("Dialog");
  // An inactive object takes the copies, so the figure is for making them and not for having them
  // live in the scene.
  SceneObject* off = SceneObject::Create("off").Get();
  off->SetActive(false);
  for (auto _ : state) {
    Ref<SceneObject> copy = Instantiate(dialog, off);
    state.PauseTiming();
    // Each copy goes before the next is made; otherwise later rounds would run in an ever fuller
    // world.
    DestroyNow(copy);
    World::RunDestructions();
    state.ResumeTiming();
  }
  Resources::Reset();
}
BENCHMARK(CopyDialog)->Unit(benchmark::kMicrosecond);

// 30 MB and 2000 entries; the system has the bytes in its cache.
void OpenStore(benchmark::State& state) {
  std::string sources = Folder() + "/large-in", packed = Folder() + "/large-out", file = packed + "/store";
  // The benchmark library may call this function several times to find its number of rounds. The
  // file of the first call is used again.
  if (!std::filesystem::exists(file)) {
    std::filesystem::create_directories(sources);
    std::string noise;
    // The shift binds tighter than the comparison, so this fills 30 << 20 = 31457280 bytes, one a
    // round. The fixed seed gives the same noise in each run, and noise hardly shrinks if it is
    // packed.
    for (RandomSource random(1); noise.size() < 30 << 20;) noise.push_back(static_cast<char>(random.Next()));
    std::ofstream(sources + "/Noise.bytes") << noise;
    for (int i = 0; i < 2000; ++i) std::ofstream(sources + "/Text" + std::to_string(i) + ".txt") << i;
    author::PackContent(sources, packed);
  }
  // The result is dropped at once, so letting go of the bundle is timed along with opening it.
  for (auto _ : state) benchmark::DoNotOptimize(Bundle::Open(file));
}
BENCHMARK(OpenStore)->Unit(benchmark::kMicrosecond);

}  // namespace
