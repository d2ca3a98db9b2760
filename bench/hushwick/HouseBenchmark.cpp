// The haunted house with all five people in one room, without drawing: played twice, with and without the
// part that counts.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "tests/modules/Hushwick/play/House.h"

// The fastest of some runs: whatever else the machine does only adds to it.
static double SecondsOf(benchmark::State& state, const std::string& script) {
  double fastest = 1e9;
  for (int i = 0; i < 5; ++i) {
    House play;
    auto start = std::chrono::steady_clock::now();
    std::string log = play.Run(House::kMenu + House::kIn + script);
    if (play.exitCode != 0) state.SkipWithError(log.c_str());
    fastest =
        std::min(fastest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }
  return fastest;
}

static const std::string kToNursery =
    "press Ghost\nmove DoorToNursery 0.5\nwait 0.2\nlift\nexpect 6 the party has 5 guests\n";

// The ghost, and everybody who lives in the house.
static void RoomFrame(benchmark::State& state) {
  for (auto _ : state)
    state.SetIterationTime(
        (SecondsOf(state, kToNursery + "wait 105") - SecondsOf(state, kToNursery + "wait 5")) / 6000);
}
BENCHMARK(RoomFrame)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// From the door to the moment when all are there.
static void OpenedRoom(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(SecondsOf(state, kToNursery) - SecondsOf(state, "wait 1"));
}
BENCHMARK(OpenedRoom)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
