// What a child would wait for, at 1280x720: played twice, with and without the part that counts.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <chrono>

#include "tests/app/road/Play.h"

static double SecondsOf(benchmark::State& state, const std::string& script) {
  Play play;
  auto start = std::chrono::steady_clock::now();
  std::string log =
      play.Run(Play::kOpenChest + "expect 12 selected icon\nwait 2.5\ntap Icon-Hushwick\nwait 1\n" + script,
               "--size 1280x720");
  if (play.exitCode != 0) state.SkipWithError(log.c_str());
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// From the start of the process, with the most memory that it took.
static void FirstPicture(benchmark::State& state) {
  for (auto _ : state) {
    Play play;
    play.Run("shot first.png", "--size 1280x720");
    if (play.exitCode != 0) state.SkipWithError("no picture");
  }
  rusage usage;
  getrusage(RUSAGE_CHILDREN, &usage);
  state.counters["MB"] = static_cast<double>(usage.ru_maxrss) / 1024;
}
BENCHMARK(FirstPicture)->UseRealTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// All that happens before a frame is drawn.
static void MenuFrame(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime((SecondsOf(state, "wait 100") - SecondsOf(state, "")) / 6000);
}
BENCHMARK(MenuFrame)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// From the tap on play to the toy's first picture. Frames of the transitions pass as fast as they can.
static void OpenedModule(benchmark::State& state) {
  const std::string menu = "shot menu.png\n",
                    toy = "tap 0.6,0.8\nexpect 4 Navigate to\nwait 1.8\nshot toy.png";
  for (auto _ : state) state.SetIterationTime(SecondsOf(state, menu + toy) - SecondsOf(state, menu));
}
BENCHMARK(OpenedModule)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);
