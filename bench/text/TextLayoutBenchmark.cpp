// How long a page of 2,000 characters takes: new, unchanged, and drawn.
#include <benchmark/benchmark.h>

#include "engine/text/TextLayout.h"

using namespace engine;

static std::string Page() {
  std::string page;
  while (page.size() < 2000) page += "The quick brown fox jumps over the lazy dog and <b>goes on</b>. ";
  // A sentence has 64 characters with its tags, so 32 of them make 2048. The cut leaves 16 of the
  // last one, which ends before its tag opens.
  page.resize(2000);
  return page;
}

static TextSettings Settings() {
  TextSettings settings;
  settings.extents = {500, 2000};
  return settings;
}

static void NewPage(benchmark::State& state) {
  std::string page = Page();
  TextSettings settings = Settings();
  for (auto _ : state) {
    // A slightly different width each time makes every request a new one, so a remembered layout
    // can't answer it. The lines hardly change: 1000 rounds widen 500 to 510.
    settings.extents.x += 0.01f;
    benchmark::DoNotOptimize(Layout(page, settings));
  }
}
BENCHMARK(NewPage)->Unit(benchmark::kMicrosecond);

static void UnchangedPage(benchmark::State& state) {
  std::string page = Page();
  TextSettings settings = Settings();
  for (auto _ : state) benchmark::DoNotOptimize(Layout(page, settings));
}
BENCHMARK(UnchangedPage)->Unit(benchmark::kMicrosecond);

static void DrawnPage(benchmark::State& state) {
  auto layout = Layout(Page(), Settings());
  std::vector<GlyphQuad> quads;
  for (auto _ : state) {
    // Clearing keeps the vector's memory, so after the first round the time goes into the quads
    // and not into allocation.
    quads.clear();
    layout->Draw(quads, Color::White());
  }
}
BENCHMARK(DrawnPage)->Unit(benchmark::kMicrosecond);
