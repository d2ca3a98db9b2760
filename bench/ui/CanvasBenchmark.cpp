// A frame with 2,000 graphics on a canvas: with nothing new, with one of them changed, with all of them
// moved. Nothing is drawn, so that only the canvas's own work counts.
#include <benchmark/benchmark.h>

#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

// `change` is called before each timed frame, with `odd` true and false by turns, so that it sets
// another value than in the frame before; null leaves the canvas as it is.
static void RunFrames(benchmark::State& state, void (*change)(Image& one, bool odd)) {
  auto canvas = SceneObject::Create("canvas")->Add<Canvas>();
  auto all = RectTransform::Create("all", &canvas->Owner());
  std::vector<Ref<Image>> images;
  for (int i = 0; i < 2000; ++i) {
    auto rect = RectTransform::Create("image", &all->Owner());
    // Fifty columns and forty rows without overlap: image 777 is in column 27 and row 15, so 675
    // from the left and 255 from the bottom.
    rect->SetInsetAndSize(Edge::kLeft, static_cast<float>(i % 50) * 25, 20);
    rect->SetInsetAndSize(Edge::kBottom, static_cast<float>(i / 50) * 17, 14);
    images.push_back(rect->Owner().Add<Image>());
  }
  // Run before the timed loop, which keeps the first work on new objects out of the figures.
  Frame::Run(kFixedFrame, 3);
  bool odd = false;
  for (auto _ : state) {
    if (change) change(*images[777], odd = !odd);
    Frame::Run(kFixedFrame);
  }
  // The library may call this function repeatedly, and each call builds its own canvas.
  World::Reset();
}

BENCHMARK_CAPTURE(RunFrames, Unchanged, nullptr)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunFrames, OneRecolored, [](Image& one, bool odd) {
  one.SetColor({odd ? 1.0f : 0.5f, 1, 1});
})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunFrames, OneMoved, [](Image& one, bool odd) {
  one.Owner().Translate({odd ? 1.0f : -1.0f, 0});
})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunFrames, OneSwitched, [](Image& one, bool odd) {
  one.Owner().SetActive(!odd);
})->Unit(benchmark::kMicrosecond);
// Moves only the common parent, which carries all 2,000 images along.
BENCHMARK_CAPTURE(RunFrames, AllMoved, [](Image& one, bool odd) {
  one.Owner().Parent()->Translate({odd ? 1.0f : -1.0f, 0});
})->Unit(benchmark::kMicrosecond);
